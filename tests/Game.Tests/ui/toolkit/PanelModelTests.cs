/*
 * Checks how UIModelManager puts entities into a panel under a string key, and how effects and
 * rendering agents behave inside one. The constructor builds a fresh panel and starts recording
 * the names of events sent to Lua, and Request makes the model data that the entity tests share.
 * Those tests go through ShowModelEntity and DisposeModel, then ask EntityManager whether a gid
 * still has an entity. The effect and overlap tests set up scene objects by hand and step frames,
 * since what they check is read after a frame has run.
 */
using Game.Tests.Visual;
using MORV.AvatarExt;

namespace Game.Tests.Entities;

/// <summary>Models of entities and effects in panels.</summary>
public sealed class PanelModelTests : FieldTest
{
    /// <summary>
    /// Names of the events dispatched to Lua, in the order of their arrival; the listener added in
    /// the constructor fills it.
    /// </summary>
    private readonly List<string> scriptEvents = [];
    private readonly SceneObject panel;

    public PanelModelTests()
    {
        panel = new SceneObject("Panel");
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, (name, _, _, _) => scriptEvents.Add(name));
    }

    private static UIModelManager Models => UIModelManager.Instance;

    /// <summary>
    /// Asking twice for model 0 returns the same entity, while model 1001 under the same key brings
    /// a new gid and removes the old entity.
    /// </summary>
    [Fact]
    public void A_key_keeps_its_entity_until_another_model_is_requested()
    {
        var first = Models.ShowModelEntity(Request(0))!;
        Assert.Equal((panel, new Vector3(1, 2, 3), true),
            (first.sceneObject.Parent, first.sceneObject.LocalPosition, first.entityData.isUIEntity));
        // Drops the events of the first request, so that the next check sees what the repeated one
        // sends: the loaded event comes again although the entity is kept.
        scriptEvents.Clear();
        Assert.Same(first, Models.ShowModelEntity(Request(0)));
        Assert.Equal(["C2L_ENTITY_UI_MODEL_LOADED,hero"], scriptEvents);
        var gid = first.gid;
        var second = Models.ShowModelEntity(Request(1001))!;
        Assert.NotEqual(gid, second.gid);
        Assert.Null(EntityManager.Instance.GetUpdateEntity(gid));
        Models.DisposeModel("hero");
        // A second disposal, and a skill for a key that has no model any more, must pass without
        // an exception.
        Models.DisposeModel("hero");
        Models.UseSkill("hero", 1001, 1);
        Assert.Null(EntityManager.Instance.GetUpdateEntity(second.gid));
    }

    /// <summary>
    /// The entity of "hero" is removed behind the manager's back, so the key must not lead to an
    /// entity that has since been given to "pet". Disposing "hero" at the end must therefore leave
    /// the pet's entity registered.
    /// </summary>
    [Fact]
    public void An_entity_that_other_code_removed_stands_in_one_panel_only()
    {
        ScenesManager.Instance.RemoveEntity(Models.ShowModelEntity(Request(0))!.gid);
        var other = Request(0);
        other.key = "pet";
        var pet = Models.ShowModelEntity(other);
        Assert.NotSame(pet, Models.ShowModelEntity(Request(0)));
        Models.DisposeModel("hero");
        Assert.Same(pet, EntityManager.Instance.GetUpdateEntity(pet!.gid));
    }

    [Fact]
    public void An_entity_that_is_destroyed_with_its_panel_is_not_reused()
    {
        const int model = 7;
        Package.Add($"prefab/model/{model}.bdlpack", [.. AvatarTests.MakeModel(model)]);
        var entity = Models.ShowModelEntity(Request(model))!;
        StepUntil(() => IsShown(entity));
        var gid = entity.gid;
        panel.Destroy();
        // The entity goes with its parent, without a call to DisposeModel; the frames let the
        // destruction take effect before the gid is looked up.
        StepFrames(2);
        Assert.Null(EntityManager.Instance.GetUpdateEntity(gid));
        // This request names no parent, because the panel is destroyed by now.
        var next = Models.ShowModelEntity(
            new UIModelData { key = "hero", lookDataForLua = new LookDataForLua { modelId = model } })!;
        Assert.NotSame(entity, next);
        StepUntil(() => IsShown(next));
        Assert.Empty(LoggedErrors);

        // The renderer comes some frames after the entity, so a missing one counts as not shown
        // and StepUntil goes on waiting.
        static bool IsShown(EntityBase figure) => figure.sceneObject.GetBelow<SkinnedRenderer>() is { Enabled: true };
    }

    [Fact]
    public void An_entity_that_a_script_removes_as_its_model_comes_stays_out_of_the_panel()
    {
        Models.ShowModelEntity(Request(0));
        // The listener is added after the first request, so it acts during the second one: the
        // loaded event of the kept entity disposes "hero" while ShowModelEntity is still running.
        // The call must then return null and leave nothing in the panel.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, static (_, _, _, _) => Models.DisposeModel("hero"));
        Assert.Null(Models.ShowModelEntity(Request(0)));
        Assert.Equal(0, panel.ChildCount);
    }

    [Fact]
    public void An_effect_is_clipped_by_the_mask_around_it()
    {
        var mask = new SceneObject("View", panel);
        mask.Add<UiRect>().Size = new Vector2(200, 100);
        mask.Add<UiRectMask>();
        // The mask reaches 100 to either side and 50 up and down from this point, which gives the
        // edges 300 - 100 = 200, 200 - 50 = 150, 400 and 250.
        mask.Position = new Vector3(300, 200, 0);
        var effect = new SceneObject("Effect", mask).Add<MeshRenderer>();
        effect.SharedMaterial = new Material();
        effect.Object.Add<UIEffectAddapter>();
        effect.Object.Add<UIDepth>().order = 15;
        StepFrames(2);
        Assert.Equal((200, 150, 400, 250, 15), (Edge("_MinX"), Edge("_MinY"), Edge("_MaxX"), Edge("_MaxY"), effect.SortingOrder));
        // The edges are stored in the material, so a replaced one has to receive them again in the
        // next frame.
        effect.SharedMaterial = new Material();
        StepFrames(1);
        Assert.Equal(200, Edge("_MinX"));
        effect.Object.SetParent(panel);
        StepFrames(1);
        // Outside the mask the lower edge moves so far away that it clips nothing.
        Assert.Equal(-99999, Edge("_MinX"));

        float Edge(string name) => effect.SharedMaterial!.GetFloat(name);
    }

    [Fact]
    public void An_effect_plays_for_its_time_and_can_begin_again()
    {
        var now = 10.0;
        Clock.RealTimeSource = () => now;
        var effect = new SceneObject("Effect", panel).Add<UIEffect>();
        effect.duration = 2;
        effect.Play();
        // Frames run at 10, 10.5, 11 and 11.5, all within the two seconds from the start at 10;
        // the frame at 12 is the one that ends the effect.
        for (; now < 11.9; now += 0.5) StepFrames(1);
        Assert.True(effect.Object.Active);
        now = 12;
        StepFrames(1);
        Assert.False(effect.Object.Active);
        effect.Play();
        StepFrames(1);
        Assert.True(effect.Object.Active);
        // The time source is static and would otherwise still drive the clock after this test.
        Clock.RealTimeSource = null;
    }

    [Fact]
    public void Elements_that_only_touch_do_not_overlap()
    {
        var camera = new SceneObject("UI") { Position = new Vector3(0, 0, -100) }.Add<Camera>();
        camera.IsOrthographic = true;
        var agent = new SceneObject("A", panel).Add<UiRect>().Object.Add<RenderingAgent>();
        var boundary = new SceneObject("B", panel).Add<UiRect>();
        (agent.UICamera, boundary.Object.Position) = (camera, new Vector3(100, 0, 0));
        // The centres are 100 apart, where the boxes share just an edge; at 99 they overlap by one
        // unit.
        agent.SetBoundary(boundary);
        StepFrames(2);
        Assert.False(agent._isOverlaped);
        boundary.Object.Position = new Vector3(99, 0, 0);
        StepFrames(1);
        Assert.True(agent._isOverlaped);
    }

    /// <summary>
    /// Returns new data on each call, so a test may change its key without touching other requests.
    /// The shared key "hero" is what makes one request replace another.
    /// </summary>
    private UIModelData Request(int modelId) => new()
    {
        key = "hero",
        parent = panel,
        position = new Vector3(1, 2, 3),
        lookDataForLua = new LookDataForLua { modelId = modelId },
    };
}
