using Game.Tests.Entities;

namespace Game.Tests.Presentation;

public sealed class ShowcaseTests : FieldTest
{
    /// <summary>Two seconds to the shown entity, one at it, with everything on, and one back.</summary>
    private const string Way = "60,4,40,90,0,1,False,False,True,False,0.1,20,0.1,20;90,4,40,90,0,0,True,True,True,True,0.1,0,0.1,20;120,0,0,0,0,2,False,False,False,False,0.1,20,0.1,20";

    private readonly EntityRole hero;
    private readonly EntityBase lion;

    public ShowcaseTests()
    {
        var banner = SceneObject.CreateStored("stage_boss");
        _ = new SceneObject("Figure", banner);
        Package.Add("prefab/effect/stage_boss.bdlpack", new Template(banner) { Name = "stage_boss" });
        Package.AddTemplate("prefab/ui/other/showimportantentity");
        (hero, lion) = (AddRole(), AddMonster(Lion, new Vector3(20, 0, 0)));
        CameraSmoothManager.Instance.SetCameraFollowMainTarget(hero.transform);
        CameraSmoothManager.Instance.SetCameraFollowImme(hero.position);
    }

    private static Vector3 Eye => CameraManager.Instance.mainCamera!.Object.Position;

    [Fact]
    public void The_camera_goes_there_and_back_while_the_fight_stands_still()
    {
        var home = Eye;
        Show(lion, Way);
        StepSeconds(0.5f);
        Assert.Equal((true, false, false), (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active, ViewTree.MainUICanvas.Active));
        Assert.Null(World.Find("stage_boss"));
        StepSeconds(2);
        // From the west, as far away as the moment says.
        Assert.True(Vector3.Distance(Eye, lion.position + new Vector3(-4, 1.2f, 0)) < 0.3f, Eye.ToString());
        Assert.NotNull(World.Find("stage_boss"));
        Assert.Equal("镇宅石狮", World.Find("stage_boss")!.GetBelow<UiText>()!.Text);
        Assert.True(CameraSmoothManager.Instance.cameraMonoBlur2.Enabled);
        StepSeconds(2);
        AssertOver();
        Assert.True(Vector3.Distance(home, Eye) < 0.01f);
    }

    [Fact]
    public void A_shown_entity_that_leaves_leaves_all_as_it_was()
    {
        Show(lion, Way);
        StepSeconds(1);
        lion.OnDispose();
        StepFrames(3);
        AssertOver();
    }

    [Fact]
    public void Two_are_shown_one_after_the_other_and_the_scripts_hear_of_a_person()
    {
        var person = AddMonster(Sprout, new Vector3(0, 0, 9));
        Show(lion, Way);
        person.sceneObject.Add<ShowImportantEntity>().SetNpcUIModelData(7, 4001, 0, 0);
        person.sceneObject.Get<ShowImportantEntity>()!.StartFrame("", "", Way, 0, 0, true);
        StepSeconds(4.2f);
        Assert.Equal((false, false), (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active));
        Assert.DoesNotContain(ScriptEvents, static e => e.StartsWith(CoreEvent.C2L_GUIDE_START_AFTER_SHOW_ENTITY));
        StepSeconds(4);
        AssertOver();
        Assert.Contains("C2L_GUIDE_START_AFTER_SHOW_ENTITY C2L_GUIDE_START_AFTER_SHOW_ENTITY,7", ScriptEvents);
    }

    [Fact]
    public void An_entity_that_left_while_waiting_is_not_shown_in_its_next_life()
    {
        var person = AddMonster(Sprout, new Vector3(0, 0, 9));
        Show(lion, Way);
        Show(person, Way);
        StepSeconds(1);
        person.OnDispose();
        Assert.Same(person, AddMonster(Sprout, new Vector3(0, 0, 9)));
        StepSeconds(3.2f);
        AssertOver();
    }

    [Fact]
    public void The_round_about_a_kill_ends_with_its_scene()
    {
        CameraSmoothManager.Instance.SetCameraFocusKill(hero.transform, 60, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), null);
        StepSeconds(0.5f);
        Enter(Town);
        StepSeconds(0.1f);
        Assert.Equal((CameraMode.Follow, 1f), (CameraSmoothManager.Instance.cameraMode, Clock.TimeScale));
        Assert.False(CameraSmoothManager.Instance.cameraMonoBlur.Enabled);
    }

    [Theory]
    [InlineData("")]
    [InlineData("1,4,40,90,0,1,True,False,True,False,0.1,20,0.1,20;1,4,40,90,0,1,True,False,True,False,0.1,20,0.1,20")]
    public void A_way_without_time_is_over_at_once(string way)
    {
        Show(lion, way);
        StepFrames(5);
        AssertOver();
        Assert.False(float.IsNaN(Eye.X));
    }

    [Fact]
    public void Ways_are_written_as_they_are_read()
    {
        Assert.Equal(Way + ";", CameraParameter.ListToString(CameraParameter.StringToList(Way)));
        Assert.Throws<FormatException>(static () => CameraParameter.StringToList("60,4,40"));
    }

    private static void Show(EntityBase entity, string way)
    {
        var showcase = entity.sceneObject.GetOrAdd<ShowImportantEntity>();
        showcase.SetMonsterUIModelData(8101, 0, 0);
        showcase.StartFrame("stage_boss", "镇宅石狮", way, 0, 0, isDispose: true);
    }

    private void AssertOver()
    {
        Assert.Equal((false, true, true), (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active, ViewTree.MainUICanvas.Active));
        Assert.True(CameraSmoothManager.Instance.Enabled && !CameraSmoothManager.Instance.cameraMonoBlur2.Enabled);
        Assert.Null(World.Find("stage_boss"));
        Assert.Empty(World.FindAll<ShowImportantEntity>(hiddenToo: true));
        Assert.Empty(LoggedErrors);
    }
}
