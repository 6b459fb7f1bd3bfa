/*
 * Tests the showcase that moves the camera to an important entity and back, and the view of a
 * kill, which uses the same cameras. `Show` requests a showcase, frames are stepped to chosen
 * moments of the four seconds of `CameraPath`, and `AssertOver` checks that everything has been
 * given back. Showcases run one at a time, so a further request waits. Pauses, stories, scene
 * changes and removed entities interrupt them at awkward moments. The managers for camera, timers
 * and scenes are shared by all these parts.
 */
using Game.Tests.Entities;

namespace Game.Tests.Presentation;

public sealed class ShowcaseTests : FieldTest
{
    /// <summary>Two seconds to the shown entity, one second there with all options on, and one second back.</summary>
    private const string CameraPath = "60,4,40,90,0,1,False,False,True,False,0.1,20,0.1,20;"
        + "90,4,40,90,0,0,True,True,True,True,0.1,0,0.1,20;"
        + "120,0,0,0,0,2,False,False,False,False,0.1,20,0.1,20";

    private readonly EntityRole hero;
    private readonly EntityBase lion;

    public ShowcaseTests()
    {
        // The banner needs a figure below it and the name that `Show` passes on; the tests look
        // for it in the world under that name.
        var banner = SceneObject.CreateStored("stage_boss");
        _ = new SceneObject("Figure", banner);
        Package.Add("prefab/effect/stage_boss.bdlpack", new Template(banner) { Name = "stage_boss" });
        Package.AddTemplate("prefab/ui/other/showimportantentity");
        (hero, lion) = (AddRole(), AddMonster(Lion, new Vector3(20, 0, 0)));
        CameraSmoothManager.Instance.SetCameraFollowMainTarget(hero.transform);
        // Moves the camera to its place at once, so that `Eye` is already the position to which a
        // showcase must return.
        CameraSmoothManager.Instance.SetCameraFollowImme(hero.position);
    }

    private static Vector3 Eye => CameraManager.Instance.mainCamera!.Object.Position;

    [Fact]
    public void The_camera_moves_to_the_entity_and_back_while_the_fight_is_paused()
    {
        var home = Eye;
        Show(lion, CameraPath);
        StepSeconds(0.5f);
        // The fight is paused and both canvases are hidden from the start, but the banner waits
        // until the camera has arrived.
        Assert.Equal((true, false, false),
            (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active, ViewTree.MainUICanvas.Active));
        Assert.Null(World.Find("stage_boss"));
        // This is 2.5 seconds in, the middle of the stay between seconds 2 and 3.
        StepSeconds(2);
        // The camera is 4 to the west of the lion, as the second keyframe says.
        Assert.True(Vector3.Distance(Eye, lion.position + new Vector3(-4, 1.2f, 0)) < 0.3f, Eye.ToString());
        Assert.NotNull(World.Find("stage_boss"));
        Assert.Equal("镇宅石狮", World.Find("stage_boss")!.GetBelow<UiText>()!.Text);
        Assert.True(CameraSmoothManager.Instance.cameraMonoBlur2.Enabled);
        // After 4.5 seconds the path of 4 seconds is done, with some frames to spare for cleaning
        // up.
        StepSeconds(2);
        AssertOver();
        Assert.True(Vector3.Distance(home, Eye) < 0.01f);
    }

    [Fact]
    public void The_camera_leaves_a_view_from_the_air_and_returns_to_it_without_a_cut()
    {
        CameraSmoothManager.Instance.SetCameraFollowInAirImme(
            hero.position, [1, 1, 1, 1, 1, 1, 0, 50, 20, 60, 90, 2, 5, 2, 3, 3]);
        Show(lion, CameraPath);
        AssertNoCut();
    }

    /// <summary>`ShowImportantEntity` may start before `SceneFight` sets the camera to the `cameraParam` of the boss.</summary>
    [Fact]
    public void The_camera_returns_without_a_cut_to_a_view_that_is_chosen_after_the_beginning()
    {
        Show(lion, CameraPath);
        // The view changes after the request, so returning to a position remembered at the
        // beginning would end in a jump.
        CameraSmoothManager.Instance.cameraCtrlFollow.Reload([1, 1, 1, 1, 1, 1, 0, 50, 20, 60, 90, 2, 5, 2, 3, 3]);
        AssertNoCut();
    }

    [Fact]
    public void The_shake_of_a_hit_does_not_go_on_after_a_showcase()
    {
        CameraSmoothManager.Instance.SetCameraShake(Vector3.One, 2, 9);
        Show(lion, CameraPath);
        // The shake must already be gone while the showcase is running, not just after it.
        StepSeconds(1);
        Assert.Equal(0, CameraSmoothManager.Instance.cameraCtrlFollow.shakeTick);
    }

    /// <summary>The model of a strong monster may arrive while the player has paused the fight.</summary>
    [Fact]
    public void A_showcase_waits_for_the_end_of_a_pause()
    {
        Scenes.Pause();
        Show(lion, CameraPath);
        StepSeconds(5);
        // The time scale of the player's pause is untouched after 5 seconds, longer than a whole
        // showcase, so the request has neither run nor lifted the pause.
        Assert.Equal(0.001f, Clock.TimeScale);
        Scenes.Continue();
        StepSeconds(1);
        // Now the timers are paused by the showcase itself, which has begun after `Continue`. Four
        // more seconds take it past its end.
        Assert.True(CTimerManager.Instance.isPause);
        StepSeconds(4);
        AssertOver();
    }

    /// <summary>The next fight is on the same map, so it is entered while the other players still load.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_that_cuts_off_a_showcase_or_the_view_of_a_kill_stays_paused_until_all_have_loaded(bool isShowcase)
    {
        // The connection has to outlive the scene change, since the fight entered through it is
        // still waiting for the others.
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        var net = socket.Add<NetAppLayer>();
        socket.Add<FightModel>();
        if (isShowcase) Show(lion, CameraPath);
        else CameraSmoothManager.Instance.SetCameraFocusKill(hero.transform, 2, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), null);
        // Half a second is well inside both views, so the start message really cuts one off.
        StepSeconds(0.5f);
        net.Dispatch([new m_fight_start_toc { stage_id = QuietFight, is_sync = true, roles = [] }]);
        StepSeconds(3);
        // Ending the interrupted view normally lifts its pause. Here the pause belongs to the new
        // fight and must remain.
        Assert.Equal((true, true), (Scenes.IsInSyncFight, CTimerManager.Instance.isPause));
    }

    [Fact]
    public void Removing_the_shown_entity_ends_the_showcase()
    {
        Show(lion, CameraPath);
        StepSeconds(1);
        // The showcase has three seconds left, so it can be over three frames later only because
        // the entity is gone.
        lion.OnDispose();
        StepFrames(3);
        AssertOver();
    }

    [Fact]
    public void Two_entities_are_shown_one_after_the_other_and_scripts_are_told_about_an_npc()
    {
        var person = AddMonster(Sprout, new Vector3(0, 0, 9));
        Show(lion, CameraPath);
        person.sceneObject.Add<ShowImportantEntity>().SetNpcUIModelData(7, 4001, 0, 0);
        person.sceneObject.Get<ShowImportantEntity>()!.StartFrame("", "", CameraPath, 0, 0, true);
        StepSeconds(4.2f);
        // The first showcase ended after 4 seconds. The hidden canvas shows that the second is
        // running, and an npc's showcase does not pause the timers.
        Assert.Equal((false, false), (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active));
        Assert.DoesNotContain(ScriptEvents, static e => e.StartsWith(CoreEvent.C2L_GUIDE_START_AFTER_SHOW_ENTITY));
        StepSeconds(4);
        AssertOver();
        // The 7 is the first value given to `SetNpcUIModelData`. Scripts get it when the showcase
        // ends, not when it begins.
        Assert.Contains("C2L_GUIDE_START_AFTER_SHOW_ENTITY C2L_GUIDE_START_AFTER_SHOW_ENTITY,7", ScriptEvents);
    }

    [Fact]
    public void A_showcase_that_is_requested_at_the_end_of_another_waits_for_the_next_one()
    {
        var (person, next) = (AddMonster(Sprout, new Vector3(0, 0, 9)), AddMonster(Sprout, new Vector3(0, 0, -9)));
        var guest = person.sceneObject.Add<ShowImportantEntity>();
        guest.SetNpcUIModelData(7, 4001, 0, 0);
        guest.StartFrame("", "", CameraPath, 0, 0, true);
        // This request is already waiting when the npc's showcase ends and the listener asks for
        // the lion, so it must come first.
        Show(next, CameraPath);
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, ShowLion);
        // The stays fall in seconds 2 to 3, 6 to 7 and 10 to 11. The checks at 6.5 and 10.5
        // therefore meet the second and third showcase close to their entity.
        StepSeconds(6.5f);
        Assert.InRange(Vector3.Distance(Eye, next.position), 0, 5);
        StepSeconds(4);
        Assert.InRange(Vector3.Distance(Eye, lion.position), 0, 5);
        StepSeconds(3);
        // The dispatcher is static, so the listener has to be taken off again.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, ShowLion);
        AssertOver();

        void ShowLion(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_GUIDE_START_AFTER_SHOW_ENTITY) Show(lion, CameraPath);
        }
    }

    /// <summary>A story hides all entities; their objects may be used again meanwhile.</summary>
    [Fact]
    public void A_showcase_that_is_requested_during_a_story_begins_after_it()
    {
        var (person, removed) = (AddMonster(Sprout, new Vector3(0, 0, 9)), AddMonster(Sprout, new Vector3(0, 0, -9)));
        var all = EntityManager.Instance.EntityTransformParent;
        all.Active = false;
        Show(removed, CameraPath);
        var guest = person.sceneObject.Add<ShowImportantEntity>();
        guest.SetNpcUIModelData(7, 4001, 0, 0);
        guest.StartFrame("", "", CameraPath, 0, 0, true);
        // The request for this entity is still waiting when it is removed and its object is used
        // for a new one. That new entity must not inherit the showcase.
        removed.OnDispose();
        StepFrames(1);
        Assert.Same(removed, AddMonster(Sprout, new Vector3(0, 0, -9)));
        // Nothing has begun while the entities are hidden.
        Assert.True(ViewTree.HudCanvas!.Active);
        all.Active = true;
        StepSeconds(1);
        // A hidden canvas without paused timers means that the npc is shown. The showcase of the
        // removed monster would have paused them.
        Assert.False(ViewTree.HudCanvas.Active || CTimerManager.Instance.isPause);
        StepSeconds(3.2f);
        Assert.Contains("C2L_GUIDE_START_AFTER_SHOW_ENTITY C2L_GUIDE_START_AFTER_SHOW_ENTITY,7", ScriptEvents);
        Assert.True(ViewTree.HudCanvas.Active);
    }

    [Fact]
    public void An_entity_that_is_removed_before_its_showcase_is_not_shown_when_it_is_used_again()
    {
        var person = AddMonster(Sprout, new Vector3(0, 0, 9));
        Show(lion, CameraPath);
        Show(person, CameraPath);
        StepSeconds(1);
        person.OnDispose();
        StepFrames(1);
        // The object is used again while the lion is still shown, so the old request would find a
        // living entity if it had been kept.
        Assert.Same(person, AddMonster(Sprout, new Vector3(0, 0, 9)));
        StepSeconds(3.2f);
        // After 4.2 seconds just the lion's showcase has run; one for the new entity would still
        // be going on.
        AssertOver();
    }

    [Fact]
    public void The_view_of_a_kill_ends_with_its_scene()
    {
        // With 60 seconds the view can't end by itself in this test, so the change of scene must
        // restore the mode, the time scale and the blur.
        CameraSmoothManager.Instance.SetCameraFocusKill(hero.transform, 60, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), null);
        StepSeconds(0.5f);
        Enter(Town);
        StepSeconds(0.1f);
        Assert.Equal((CameraMode.Follow, 1f), (CameraSmoothManager.Instance.cameraMode, Clock.TimeScale));
        Assert.False(CameraSmoothManager.Instance.cameraMonoBlur.Enabled);
    }

    /// <summary>The circling camera can't be saved, and the values of an earlier cast no longer count.</summary>
    [Fact]
    public void A_cast_during_the_view_of_a_kill_leaves_the_camera_alone()
    {
        var (cameras, cast) = (CameraSmoothManager.Instance, new SkillCamera());
        float[] values = [1, 1, 1, 1, 1, 1, 0, 50, 8, 30, 100, 2, 2, 2, 2, 2];
        cast.SetCamera(CameraMode.Follow, values);
        cast.Reset();
        // Index 8 is the distance. The finished cast saw 8 and the camera now has 5, so a `Reset`
        // that restored the earlier values would show up as 8.
        values[8] = 5;
        cameras.SetCameraFollow(values);
        cameras.SetCameraFocusKill(hero.transform, 0.2f, 5, 2, 1.5f, 1, 2, 15, new Vector2(0.5f), null);
        cast.SetCamera(CameraMode.Follow, values);
        // The view of the kill lasts 0.2 seconds and is over here, before the cast is reset.
        StepSeconds(0.3f);
        cast.Reset();
        Assert.Equal(5, cameras.cameraCtrlFollow.distance);
    }

    /// <summary>The last hit of a wave may end the cast in the same moment, and the fight goes on.</summary>
    [Fact]
    public void The_view_of_a_kill_leaves_neither_the_view_of_the_cast_nor_the_shake_of_the_hit()
    {
        var (cameras, cast) = (CameraSmoothManager.Instance, new SkillCamera());
        float[] values = [1, 1, 1, 1, 1, 1, 0, 50, 8, 30, 100, 2, 2, 2, 2, 2];
        cameras.SetCameraFollow(values);
        // The cast changes the distance from 8 to 5. In the end 8 must be back, although the view
        // of the kill began in between.
        cast.SetCamera(CameraMode.Follow, [.. values[..8], 5, .. values[9..]]);
        cameras.SetCameraShake(Vector3.One, 2, 9);
        cameras.SetCameraFocusKill(hero.transform, 0.2f, 5, 2, 1.5f, 1, 2, 15, new Vector2(0.5f), null);
        cast.Reset();
        Assert.Equal((8, 0), (cameras.cameraCtrlFollow.distance, cameras.cameraCtrlFollow.shakeTick));
    }

    [Theory]
    [InlineData("")]
    [InlineData("1,4,40,90,0,1,True,False,True,False,0.1,20,0.1,20;1,4,40,90,0,1,True,False,True,False,0.1,20,0.1,20")]
    public void A_camera_path_without_time_ends_at_once(string path)
    {
        Show(lion, path);
        StepFrames(5);
        AssertOver();
        Assert.False(float.IsNaN(Eye.X));
    }

    [Fact]
    public void Camera_paths_are_written_as_they_are_read()
    {
        // Writing puts a semicolon after the last keyframe too, which the constant leaves out.
        Assert.Equal(CameraPath + ";", CameraParameter.ListToString(CameraParameter.StringToList(CameraPath)));
        Assert.Throws<FormatException>(static () => CameraParameter.StringToList("60,4,40"));
    }

    /// <summary>
    /// The model is set before `StartFrame`. `GetOrAdd` reuses a component that the entity still
    /// carries, and `AssertOver` expects it to be gone at the end.
    /// </summary>
    private static void Show(EntityBase entity, string path)
    {
        var showcase = entity.sceneObject.GetOrAdd<ShowImportantEntity>();
        showcase.SetMonsterUIModelData(8101, 0, 0);
        showcase.StartFrame("stage_boss", "镇宅石狮", path, 0, 0, isDispose: true);
    }

    /// <summary>
    /// Compares the camera between neighboring frames, so a jump is caught wherever it happens. The
    /// 270 frames must reach past the end of the path, because `AssertOver` follows.
    /// </summary>
    private void AssertNoCut()
    {
        for (var i = 0; i < 270; i++)
        {
            var before = Eye;
            World.StepUnseen();
            Assert.True(Vector3.Distance(before, Eye) < 1.5f, $"frame {i}: {before} {Eye}");
        }
        AssertOver();
    }

    private void AssertOver()
    {
        Assert.Equal((false, true, true),
            (CTimerManager.Instance.isPause, ViewTree.HudCanvas!.Active, ViewTree.MainUICanvas.Active));
        Assert.True(CameraSmoothManager.Instance.Enabled && !CameraSmoothManager.Instance.cameraMonoBlur2.Enabled);
        Assert.Null(World.Find("stage_boss"));
        // Hidden objects are searched as well, so a request still waiting on an inactive entity
        // would be found.
        Assert.Empty(World.FindAll<ShowImportantEntity>(hiddenToo: true));
        Assert.Empty(LoggedErrors);
    }
}
