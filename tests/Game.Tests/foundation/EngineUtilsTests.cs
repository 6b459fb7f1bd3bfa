/*
 * Checks the helpers that search, measure and change a tree of scene objects, together with a few
 * for layers, fields and numbers. The constructor builds the same small tree for each test, since
 * xUnit makes a new instance every time, so tests may freely destroy, move or scale its objects.
 * The helpers differ in whether they respect case, see hidden objects or include the starting
 * object, and the tests fix these differences. The last test copies the tree and looks at the
 * references held inside the copy.
 */
using GameBase.EngineExt;

namespace Game.Tests.Foundation;

/// <summary>The objects: Town with Gate (Lamp, hidden Door with Handle) and OldGate (Lamp2).</summary>
public sealed class EngineUtilsTests : GameTest
{
    private readonly SceneObject town, gate, lamp, door, handle, oldGate, lamp2;

    /// <summary>
    /// Parents are created before their children, and Gate before OldGate. Searches that return the
    /// first match depend on this order.
    /// </summary>
    public EngineUtilsTests()
    {
        town = new SceneObject("Town");
        gate = new SceneObject("Gate", town);
        lamp = new SceneObject("Lamp", gate);
        door = new SceneObject("Door", gate) { Active = false };
        handle = new SceneObject("Handle", door);
        oldGate = new SceneObject("OldGate", town);
        lamp2 = new SceneObject("Lamp2", oldGate);
    }

    [Fact]
    public void Paths_and_depths_count_from_an_ancestor()
    {
        Assert.Equal("Town/Gate/Door/Handle", EngineUtils.GetHierarchyPath(handle));
        Assert.Equal("Door/Handle", EngineUtils.GetHierarchyPathFrom(handle, gate));
        // If the given object is no ancestor, the path runs from the root, whereas the depth below
        // is -1.
        Assert.Equal("Town/Gate/Door/Handle", EngineUtils.GetHierarchyPathFrom(handle, oldGate));
        Assert.Equal(3, EngineUtils.GetHierarchyDepth(handle));
        // Depth counts the objects in between, so a direct parent gives 0 and Town, with Gate and
        // Door in between, gives 2.
        Assert.Equal(0, EngineUtils.GetHierarchyDepthFrom(handle, door));
        Assert.Equal(2, EngineUtils.GetHierarchyDepthFrom(handle, town));
        Assert.Equal(-1, EngineUtils.GetHierarchyDepthFrom(handle, oldGate));
        Assert.False(EngineUtils.CheckChild(door, door));
    }

    [Fact]
    public void Each_search_has_its_own_rules_for_names_and_hidden_objects()
    {
        // Both kinds of slash separate names. The path may begin below the root and pass through
        // the hidden Door, yet a path that begins with Door finds nothing.
        Assert.Same(handle, EngineUtils.Find("Gate\\Door/Handle"));
        Assert.Null(EngineUtils.Find("Door/Handle"));
        Assert.Null(EngineUtils.Find("Gate/Door/Lock"));
        // Part of a name is enough here, and the empty text is part of any name, so the first
        // child is returned. Case counts: dG fits OldGate but not Gate.
        Assert.Same(gate, EngineUtils.GetChildByName(town, ""));
        Assert.Same(oldGate, EngineUtils.GetChildByName(town, "dG"));
        Assert.Same(gate, EngineUtils.GetParentTrans(handle, "at"));
        Assert.Null(EngineUtils.GetParentTrans(handle, "Wall"));
        Assert.Same(handle, EngineUtils.SearchHierarchy(town, "HANDLE", ignoreCase: true));
        // This search ignores case but passes over hidden objects, hence null for door.
        Assert.Same(lamp, EngineUtils.FindChildContainsString(town, "LAMP"));
        Assert.Null(EngineUtils.FindChildContainsString(town, "door"));
        lamp2.Add<BoxCollider>();
        // Lamp comes earlier and fits the text too, but has no collider.
        Assert.Same(lamp2, EngineUtils.FindChildContainsStringWithBoxCollider(town, "lamp"));

        var found = new List<SceneObject>();
        EngineUtils.FindAllChildContainsString(town, "a", found);
        // Lamp and Lamp2 also contain an a, but they lie below matches and are not listed.
        Assert.Equal([gate, oldGate], found);

        var seen = new List<SceneObject>();
        EngineUtils.WalkHierarchy(town, at =>
        {
            seen.Add(at);
            return at != gate;
        });
        // Returning false for Gate keeps its children out but does not end the walk. Later
        // children are visited first, so OldGate and its branch come before Gate.
        Assert.Equal([town, oldGate, lamp2, gate], seen);
    }

    /// <summary>
    /// No frame passes between Destroy and the searches, so they must skip what is marked as
    /// destroyed.
    /// </summary>
    [Fact]
    public void Objects_destroyed_in_this_frame_are_not_found()
    {
        door.Add<Mark>().Destroy();
        Assert.Null(EngineUtils.GetNearestComponentFromParents<Mark>(door));

        lamp.Destroy();
        Assert.Null(EngineUtils.SearchHierarchy(gate, "Lamp"));
        // The new Lamp stands behind the destroyed one among the children, so a search that just
        // took the first name would return the wrong object.
        var newLamp = new SceneObject("Lamp", gate);
        Assert.Same(newLamp, EngineUtils.Find("Gate/Lamp"));
        Assert.Same(newLamp, EngineUtils.GetChildByName(gate, "Lamp"));
        Assert.Same(newLamp, EngineUtils.FindChildContainsString(town, "lamp"));
    }

    [Fact]
    public void Components_are_found_down_to_a_depth_and_below_the_root_upwards()
    {
        var top = town.Add<Mark>();
        var low = handle.Add<Mark>();
        // Door is at depth 1 and Handle at depth 2 below Gate, so the limit of 1 stops just short.
        Assert.Null(EngineUtils.GetComponentInChildren<Mark>(gate, 1));
        Assert.Same(low, EngineUtils.GetComponentInChildren<Mark>(gate, 2));
        Assert.Equal([top, low], EngineUtils.GetComponentsInChildren<Mark>(town));
        // The condition leaves out the component of Town itself but not the objects below it.
        Assert.Equal([low], EngineUtils.GetComponentsInChildren<Mark>(town, at => at == town));
        // The way upwards stops before the root, so the Mark of Town is not found even when
        // starting there. The starting object does count, as the next check shows.
        Assert.Null(EngineUtils.GetNearestComponentFromParents<Mark>(town));
        Assert.Equal([low], EngineUtils.GetAllComponentsFromParents<Mark>(handle)!);

        EngineUtils.RequireComponent<Mark>(handle, out var isNew);
        Assert.False(isNew);
        EngineUtils.RequireComponent<Mark>(lamp, out isNew);
        Assert.True(isNew);
    }

    [Fact]
    public void Poses_are_reset_and_copied()
    {
        gate.LocalScale = new Vector3(2, 0, 4);
        lamp.LocalScale = new Vector3(6, 5, 8);
        EngineUtils.ResetLossyScale(lamp);
        // The scale of the parent is cancelled per axis: 1/2 and 1/4. For the parent's 0 there is
        // no such value, so that axis keeps its 5.
        Assert.Equal(new Vector3(0.5f, 5, 0.25f), lamp.LocalScale);

        lamp2.LocalPosition = new Vector3(1, 2, 3);
        // The first object is the source. The target also moves under the parent of the source, so
        // the equal local position means the same place.
        EngineUtils.CopyTransform(lamp2, lamp);
        Assert.Same(oldGate, lamp.Parent);
        Assert.Equal(lamp2.LocalPosition, lamp.LocalPosition);

        town.Position = new Vector3(5, 0, 0);
        var made = EngineUtils.RequireChildTransform(town, "Well");
        // The new child sits at the world origin, not at its parent's position of x = 5.
        Assert.Equal(Vector3.Zero, made.Position);
        Assert.Same(made, EngineUtils.RequireChildTransform(town, "Well"));
    }

    [Fact]
    public void Layer_masks_fields_and_powers_of_two_are_computed()
    {
        GameLayer.Configure();
        var npc = 1 << GameLayer.GetLayer(GameLayer.NPC);
        // A layer named twice still gives a single bit; adding the bits instead of combining them
        // would give the next layer.
        Assert.Equal(npc, EngineUtils.GetLayerMask(GameLayer.NPC, GameLayer.NPC));

        Vector3[] field = [new(0, 0, 0), new(0, 2, 0), new(3, 2, 0), new(3, 0, 0)];
        // The height along z is ignored, and a corner counts as inside.
        Assert.True(EngineUtils.IsPointInField2D(new Vector3(3, 2, 9), field));
        Assert.False(EngineUtils.IsPointInField2D(new Vector3(3, 2.1f, 0), field));
        Assert.True(EngineUtils.IsFieldAInFieldB2D([], field));
        Assert.Equal([1, 4, 8], EngineUtils.DecimalNumDecompse(13));
        Assert.Empty(EngineUtils.DecimalNumDecompse(0));
    }

    [Fact]
    public void A_copied_template_refers_to_its_own_parts()
    {
        var parts = town.Add<ScriptPropsProxy>();
        // The name lamp occurs twice, with Lamp2 as the second value; a lookup returns the first.
        parts.propNames = ["lamp", "mark", "lamp"];
        parts.propValues = [lamp, handle.Add<Mark>(), lamp2];
        var copy = town.Copy().Get<ScriptPropsProxy>()!;

        var copiedLamp = copy.GetSceneObject("lamp");
        Assert.Equal("Lamp", copiedLamp?.Name);
        Assert.NotSame(lamp, copiedLamp);
        Assert.IsType<Mark>(copy.GetObject("mark"));
        // The result keeps one place per requested name: null stands for a value that is a
        // component and for an unknown name alike.
        Assert.Equal([copiedLamp, null, null], copy.GetSceneObjects(["lamp", "mark", "none"]));
        Assert.Null(copy.Get<Mark>("lamp"));
    }

    private sealed class Mark : Component;
}
