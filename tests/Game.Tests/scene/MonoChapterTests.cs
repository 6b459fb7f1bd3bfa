namespace Game.Tests.Scenes;

public sealed class MonoChapterTests : GameTest
{
    [Fact]
    public void What_a_designer_lays_out_is_kept_and_copied_and_gets_its_number_once()
    {
        var laid = new SceneObject("Birth");
        var birth = laid.Add<MonoChapterTrigger_EntityBorn>();
        var script = Assert.IsType<ChapterTrigger_EntityBorn>(birth.script);
        Assert.Equal(0, script.protoId);
        birth.CheckProtoId();
        var number = script.protoId;
        Assert.InRange(number, 1, 99_999_999);
        birth.CheckProtoId();
        Assert.Equal(number, script.protoId);
        script.configId = 1003;
        var copy = Assert.IsType<ChapterTrigger_EntityBorn>(laid.Copy().Get<MonoChapterTriggerBase>()!.script);
        Assert.NotSame(script, copy);
        Assert.Equal((number, 1003), (copy.protoId, copy.configId));
    }
}
