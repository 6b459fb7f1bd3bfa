/*
 * Checks the debug shapes that CollisionVisual draws for hit areas, and the counts it keeps of
 * them. One test prompts shapes with drawing off and on, reads the drawn meshes back as world
 * extents through Extent, and then steps past the moment when they vanish.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

public sealed class CollisionVisualTests : FieldTest
{
    private readonly CollisionVisual visual = new();

    [Fact]
    public void Collision_shapes_are_always_counted_but_shown_only_if_enabled()
    {
        visual.PromptCollideBox(Vector3.Zero, Vector3.UnitX, 1, 2, 5, -1, 3);
        Assert.Null(World.Find("_AOE_Prompts"));

        visual.PromptEnable = true;
        visual.PromptCollideBox(Vector3.One, Vector3.UnitX, 1, 2, 5, -1, 3);
        visual.PromptCollideSphere(Vector3.One, 2);
        visual.PromptCollideCircle(Vector3.One, 2, -1, 3);
        visual.PromptCollideSector(Vector3.One, -Vector3.UnitZ, 90, 1, 2);
        // The shapes sit at (1, 1, 1). The box looks along X, so it spans 1+2 to 1+5 there, 1-1 to
        // 1+3 in height and 1 in width.
        Assert.Equal(
            ["Box <3, 0, 0.5> <6, 4, 1.5>", "Sphere <-1, -1, -1> <3, 3, 3>",
                "Circle <-1, 0, -1> <3, 4, 3>", "Sector <-0.4, 1, -0.4> <2.4, 1, 0.3>"],
            World.Find("_AOE_Prompts")!.Children.ToArray().Select(Extent));

        // OnUpdate moves the finished counts to BackCounter; its 2 boxes include the undrawn one.
        visual.OnUpdate();
        var (front, back) = (visual.FrontCounter, visual.BackCounter);
        Assert.Equal((0, 2, 1, 1, 1), (front.box, back.box, back.sphere, back.circle, back.sector));
        StepSeconds(0.4f);
        Assert.Equal(0, World.Find("_AOE_Prompts")!.ChildCount);
    }

    private static string Extent(SceneObject shape)
    {
        var corners = shape.Get<MeshRenderer>()!.Mesh!.Positions.Select(shape.PointToWorld).ToList();
        return $"{shape.Name} {Rounded(corners.Aggregate(Vector3.Min))} {Rounded(corners.Aggregate(Vector3.Max))}";
    }

    /// <summary>
    /// Adding 0 turns a negative zero into 0, which would otherwise print as -0.
    /// </summary>
    private static Vector3 Rounded(Vector3 v) =>
        new(MathF.Round(v.X, 1) + 0f, MathF.Round(v.Y, 1) + 0f, MathF.Round(v.Z, 1) + 0f);
}
