/*
 * Checks two effects on a scene in a bare world: the colour that BlackOut writes to a global
 * shader value, and a teleporter with a trigger. Each check steps frames of known length, then
 * reads the green channel or an object's position.
 */
namespace Game.Tests.Scenes;

public sealed class SceneEffectTests : GameTest
{
    [Fact]
    public void The_scene_alternates_between_two_colours_and_returns_to_white()
    {
        new SceneObject("Timers").Add<CTimerManager>();
        SceneEffectManager.Instance.BlackOut(new Color(1, 0, 0), 1, 2, Color.White);
        // The frames end at 0.001, 0.251, 0.501, 0.751 and 0.999 s, so with 2 as the third
        // argument green goes from 0 to 1 and back within the one second.
        Assert.Equal([0, 0.5f, 1, 0.5f, 0], Greens(0.001f, 0.25f, 0.25f, 0.25f, 0.248f));
        StepFrames(1, 0.01f);
        Assert.Equal(1, Green);
        // With 0 as the third argument the colour holds: green is 0 at both 0.3 s and 0.7 s.
        SceneEffectManager.Instance.BlackOut(new Color(1, 0, 0), 1, 0, Color.White);
        Assert.Equal([0, 0], Greens(0.3f, 0.4f));
    }

    [Fact]
    public void A_teleporter_moves_its_object_when_something_enters()
    {
        var gate = new SceneObject("Gate");
        gate.Add<BoxCollider>().IsTrigger = true;
        // The field posion holds the object that is moved, and tagobj the one whose place it
        // takes.
        var teleportation = gate.Add<Teleportation>();
        (teleportation.tagobj, teleportation.posion) =
            (new SceneObject("There") { Position = new(5, 0, 5) }, new SceneObject("Moved"));
        StepFrames(2);
        Assert.Equal(default, teleportation.posion.Position);
        var visitor = new SceneObject("Visitor");
        // Gate and visitor both stand at the default position, so their colliders overlap.
        visitor.Add<BoxCollider>();
        StepFrames(3);
        Assert.Equal(new(5, 0, 5), teleportation.posion.Position);
    }

    private static float Green =>
        MathF.Round(ShaderGlobals.GetVector(SceneEffectManager.GLOBAL_SCENE_COLOR).Y, 1, MidpointRounding.AwayFromZero);

    private static List<float> Greens(params float[] steps) => [.. steps.Select(static step =>
    {
        StepFrames(1, step);
        return MathF.Round(ShaderGlobals.GetVector(SceneEffectManager.GLOBAL_SCENE_COLOR).Y, 2);
    })];
}
