/*
 * Loads scenes from a bundle written to memory, and checks what a scene change removes, keeps and
 * reports. The constructor registers the kinds of assets and components, then writes and opens the
 * bundle; each test loads from it through Scenes, and Dispose closes it before the base class
 * cleans up. MakeScene supplies Town and Hall with the same two objects, so tests tell them apart
 * by the name that Scenes.Entered passes on.
 */
using Engine.Generated;

namespace Engine.Tests.Scene;

public sealed class SceneTests : WorldTest
{
    private readonly Bundle bundle;

    public SceneTests()
    {
        AssetKind.Register(EngineAssets.All);
        ComponentKind.Register(EngineComponents.All);
        ComponentKind.Register(EngineTestsComponents.All);
        var stream = new MemoryStream();
        BundleFile.Write(stream, "scenes/town", [.. MakeScene("Town"), .. MakeScene("Hall"), new SceneAsset()], static _ => "");
        bundle = Bundle.Open(stream.ToArray());
    }

    public override void Dispose()
    {
        bundle.Close(destroyAssets: true);
        base.Dispose();
    }

    [Fact]
    public void A_scene_replaces_all_objects_except_those_that_survive_scene_changes()
    {
        new SceneObject("old");
        new SceneObject("kept").SurvivesSceneChange = true;
        Assert.True(Scenes.Load("town"));
        // The scene's own root does not appear: its children become top-level objects, placed
        // after the one that was kept.
        Assert.Equal(["kept", "Gate", "Guard"], World.Roots.ToArray().Select(static o => o.Name));
        Assert.Same(World.Find("Gate"), World.Find("Guard")!.Get<Holder>()!.Outside);
        Scenes.Unload("town");
        Assert.Equal(1, World.Roots.Length);
    }

    [Fact]
    public void A_scene_that_cannot_be_read_changes_nothing()
    {
        new SceneObject("old");
        Assert.False(Scenes.Load("nowhere"));
        Assert.False(Scenes.Load(""));
        // Each failed load logs one error and returns false, and does so before any existing
        // object is removed.
        Assert.Equal(2, LoggedErrors.Count());
        Assert.NotNull(World.Find("old"));
    }

    [Fact]
    public void An_error_in_a_listener_does_not_stop_a_scene_change()
    {
        Scenes.Entered += Fail;
        var loading = Scenes.LoadInBackground("town");
        StepFrames(3);
        // Entered is static, so a listener left behind would also fail in other tests.
        Scenes.Entered -= Fail;
        Assert.Equal((true, false), (loading.IsDone, loading.Failed));
        Assert.Contains("broken", Assert.Single(LoggedErrors));

        static void Fail(string scene) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void A_scene_can_be_loaded_inside_any_callback()
    {
        var entered = new List<string>();
        Scenes.Entered += entered.Add;
        var swapper = new SceneObject("swapper").Add<Swapper>();
        // Swap loads Town, which destroys its owner. The next object's call then loads Hall, and
        // Later, which has no owner, survives both changes and loads Town two frames after it
        // starts.
        swapper.StartRoutine(Swap());
        StepFrames(3);
        Assert.Equal(["Town", "Hall", "Town"], entered);

        var area = new SceneObject("area");
        area.Add<BoxCollider>().IsTrigger = true;
        area.Add<Swapper>();
        // The guest overlaps the trigger area, so the next step calls OnContactEnter, which loads
        // Hall in the middle of contact handling.
        new SceneObject("guest").Add<CapsuleController>();
        StepFrames(1);
        Assert.Equal("Hall", entered[^1]);
        // A tween of zero length ends in the next step, so this load happens while tweens are
        // being run.
        new SceneObject("tweened").TweenLocalX(1, 0).Then(static () => Scenes.Load("Town"));
        StepFrames(1);
        Scenes.Entered -= entered.Add;
        Assert.Equal(("Town", 5), (entered[^1], entered.Count));
        // Just Gate and Guard remain; anything more would have outlived a scene change.
        Assert.Equal(2, World.Roots.Length);
        // Also proves that Swap never resumed after its owner went, since its exception would have
        // been logged.
        Assert.Empty(LoggedErrors);

        static IEnumerator<Wait> Swap()
        {
            Scenes.Load("Town");
            new SceneObject("next").Add<Swapper>().CallAfter(0, static () => Scenes.Load("Hall"));
            Routines.Start(Later());
            yield return Wait.NextFrame;
            throw new InvalidOperationException("its owner is gone");
        }

        static IEnumerator<Wait> Later()
        {
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            Scenes.Load("Town");
        }
    }

    /// <summary>Two objects at the top, the second of which refers to the first.</summary>
    private static Asset[] MakeScene(string name)
    {
        var root = SceneObject.CreateStored(name);
        var gate = new SceneObject("Gate", root);
        // Guard's reference to Gate has to survive writing and reading, and lead to the loaded
        // Gate.
        new SceneObject("Guard", root).Add<Holder>().Outside = gate;
        var content = new Template(root) { Name = name + " content" };
        return [new SceneAsset(name, content), content];
    }

    private sealed class Swapper : Component
    {
        protected override void OnContactEnter(Collider other) => Scenes.Load("Hall");
    }
}
