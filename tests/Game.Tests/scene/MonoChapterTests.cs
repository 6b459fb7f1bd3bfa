/*
 * Components that carry chapter triggers and map areas are put on scene objects, which are then
 * copied. The tests check that the copy has the same values but its own script or list.
 */
namespace Game.Tests.Scenes;

public sealed class MonoChapterTests : GameTest
{
    [Fact]
    public void A_trigger_on_an_object_gets_its_number_once_and_is_copied_with_the_object()
    {
        var original = new SceneObject("Birth");
        var birth = original.Add<MonoChapterTrigger_EntityBorn>();
        var script = Assert.IsType<ChapterTrigger_EntityBorn>(birth.script);
        Assert.Equal(0, script.protoId);
        birth.CheckProtoId();
        var number = script.protoId;
        Assert.InRange(number, 1, 99_999_999);
        // A number once given must stay, so the second call may not draw a new one.
        birth.CheckProtoId();
        Assert.Equal(number, script.protoId);
        script.configId = 1003;
        var copy = Assert.IsType<ChapterTrigger_EntityBorn>(original.Copy().Get<MonoChapterTriggerBase>()!.script);
        Assert.NotSame(script, copy);
        Assert.Equal((number, 1003), (copy.protoId, copy.configId));
    }

    [Fact]
    public void The_areas_of_a_map_are_copied_with_their_object()
    {
        var original = new SceneObject("Areas");
        var places = original.Add<AreaRoot>().script;
        places.sceneId = 1001;
        places.movePosList.Add(
            new AreaCubeData { position = new Vector3(1, 2.5f, -3), size = Vector3.One, rotation = new Vector3(0, 90, 0) });
        var copy = original.Copy().Get<AreaRoot>()!.script;
        // Emptying the original after the copy shows that the two do not share one list.
        places.movePosList.Clear();
        var place = Assert.Single(copy.movePosList);
        Assert.Equal((1001, new Vector3(1, 2.5f, -3), Vector3.One, new Vector3(0, 90, 0)),
            (copy.sceneId, place.position, place.size, place.rotation));
    }
}
