/*
 * Plays stories written as JSON through MCStoryCtrl in a running town scene and checks what is
 * seen during them and what is left after them. Request packs a text under the next number and
 * asks for it; Play also waits until the story's view exists or the story is over, and StepFrames
 * moves time on from there. The finish callback gathers the numbers of ended stories in a list,
 * which AssertOver compares while checking that cameras, time scale, entities and objects are as
 * before. Tests that expect logged errors make their final checks themselves, because AssertOver
 * demands an empty log.
 */
using DAruviva;
using Game.Tests.Scenes;
using Pack.Stories;
using Pack.Tables;

namespace Game.Tests.Presentation;

public sealed class StoryTests : SceneTest
{
    /// <summary>
    /// The step cases for Audio and BGMusic name this row as the literal 301, so the numbers must
    /// change together.
    /// </summary>
    private const int Voice = 301;

    /// <summary>
    /// These nodes have no "after", so they are no steps by themselves; a step gets its actor by
    /// naming one as a predecessor. The text ends with a comma, so another node must follow it.
    /// </summary>
    private const string Actors = """
        "Eye": { "type": "Camera", "position": [0, 2, -8] },
        "Elder": { "type": "Character", "position": [1, 0, 2], "angles": [0, 90, 0], "value": "201" },
        "Lamp": { "type": "Template", "position": [2, 0, 2], "value": "Prefab/Model/7" },
        "Place": { "type": "Empty", "position": [0, 0, 5] },
        """;

    private readonly List<int> ended = [];
    /// <summary>
    /// The number that the next request will use. After a request, next - 1 is the story just asked
    /// for.
    /// </summary>
    private int next = 1;

    public StoryTests()
    {
        // Real time is read from the game's unscaled clock, so durations measured with it depend
        // on the frames stepped and not on the speed of the machine.
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        Package.AddShaders().AddTemplate("prefab/ui/other/mcstoryui");
        Package.Add("music/voice_elder.bdlpack", new SoundClip("voice_elder", new short[100], SoundMixer.Rate, 1));
        Package.Add("prefab/model/7.bdlpack", new Template(SceneObject.CreateStored("7")) { Name = "7" });
        EnterLogin();
        Enter(Town);
        // The name given here is what the Dialog case expects in place of the placeholder in its
        // text.
        CityModel.Instance.TocSelfEnter(new SceneLuaToCs { id = 1, name = "阿青", heroType = 10001 });
    }

    /// <summary>
    /// A story hides the interface and the main camera, so the game counts as shown when the three
    /// parts are back together.
    /// </summary>
    private static bool IsGameShown =>
        ViewTree.UICamera!.IsRunning && ViewTree.HudCanvas!.Active && CameraManager.Instance.mainCamera!.IsRunning;

    protected override void AddTables() =>
        SetTable(new ConfigSerDataAudio { key = "301", ID = Voice, Path = "voice_elder", Volume = 1 });

    public override void Dispose()
    {
        // The source is static and would otherwise stay in force for the tests that run
        // afterwards.
        Clock.RealTimeSource = null;
        base.Dispose();
    }

    /// <summary>A type of step, its fields, its seconds (-1: endless), and a part of `Describe` shortly before its end.</summary>
    [Theory]
    [InlineData("Move", """ "value": "2", "value2": "0", "position": [1, 0, 6] """, 1.95f, "Elder at 1 0 5.7 2")]
    [InlineData("Move", """ "value": "-1", "value2": "1", "position": [1, 0, 6] """, 0, "")]
    [InlineData("Rotation", """ "value": "90" """, 1, "Elder at 1 0 2 9")]
    [InlineData("LookAt", """ "value": "-1", "position": [1, 0, 6] """, 0, "")]
    [InlineData("Curve", """ "value": "0", "value2": "10", "points": [[1, 0, 2], [1, 0, 8]] """, 0.5f, "")]
    [InlineData("Curve", """ "value": "0", "value2": "10" """, 0, "")]
    [InlineData("Curve", """ "value": "0", "value2": "-1", "points": [[1, 0, 2], [1, 0, 8]] """, -1, "")]
    [InlineData("CurveNoLook", """ "value": "0", "value2": "10", "points": [[1, 0, 2], [1, 0, 8]] """, 0.5f, "")]
    [InlineData("Timer", """ "value": "1" """, 1, "")]
    [InlineData("Timer", """ "value": "NaN" """, 0, "")]
    [InlineData("Timer", """ "value": "-1" """, 0, "")]
    [InlineData("CamShake", """ "value": "1", "value2": "0.2" """, 1, "")]
    [InlineData("CamSlot", """ "value": "4", "position": [0, 2, -4] """, 1, "")]
    [InlineData("CamFOV", """ "value": "30", "value2": "5" """, 1, "")]
    [InlineData("CamFOV", "", 0, "")]
    [InlineData("CamLookAt", """ "value": "1" """, 1, "")]
    [InlineData("SlowMotion", """ "value": "1", "value2": "0.25" """, 1, "time 0.25")]
    [InlineData("Fade", """ "value": "1" """, 1, "fade")]
    [InlineData("Fade", """ "value": "0" """, 0, "")]
    [InlineData("Audio", """ "value": "301" """, 0, "")]
    [InlineData("BGMusic", """ "value": "301" """, 0, "")]
    [InlineData("Dialog", """ "value": "[玩家昵称]，你来了", "value2": "30" """, 3.5f, "words <color=#996600>阿青</color>，你来了")]
    [InlineData("Hud", """ "value": "[玩家昵称]！" """, 0, "")]
    [InlineData("Mask", """ "value": "入夜" """, 4, "")]
    [InlineData("MaskImg", """ "value": "head_1" """, 4, "")]
    [InlineData("Remove", "", 0, "")]
    [InlineData("Anim", """ "value": "Story1" """, -1, "")]
    public void Each_type_of_step_has_its_duration_and_leaves_the_game_as_it_was(
        string type, string fields, float seconds, string seen)
    {
        // The step follows Start, which sets it off, and Elder, which is its actor. The comma is
        // added when there are fields, since JSON allows none before a closing brace.
        var story = $$"""{ {{Actors}} "Start": { "type": "Entry" }, "Step": { "type": "{{type}}", "after": ["Start", "Elder"] {{(fields.Length > 0 ? "," : "")}} {{fields}} } }""";
        // An endless step cannot be played to its end, so it goes straight to the part that skips.
        if (seconds >= 0)
        {
            Play(story);
            var frames = 0;
            // The limit of 600 frames, ten seconds, turns a step that does not end into a failed
            // range check instead of a hanging test.
            for (; ended.Count == 0 && frames < 600; frames++)
            {
                // Looks six frames before the expected end. For Move that is frame 1.95 * 60 - 6 =
                // 111: at 2 units a second Elder has gone about 3.7 of the 4 units from z = 2 to z
                // = 6, which gives the 5.7 of the case.
                if (frames == (int)(seconds * 60) - 6 && seen.Length > 0) Assert.Contains(seen, Describe());
                StepFrames(1);
            }
            // The end may come up to 0.1 seconds early or 0.6 late, which leaves room for the
            // frames around the step itself.
            Assert.InRange(frames / 60f, seconds - 0.1f, seconds + 0.6f);
            AssertOver([1]);
        }
        // The same story again, skipped while it plays.
        Play(story);
        StepFrames(4);
        // After four frames a step without duration is over and its view with the skip button is
        // gone, so there is nothing to click.
        if (seconds != 0) Skip();
        // An endless step was not played through before, so its skipped story is the first one and
        // has the number 1.
        AssertOver(seconds >= 0 ? [1, 2] : [1]);
    }

    [Fact]
    public void A_routine_begins_and_ends_with_its_step()
    {
        // Beside runs along with Talk and must take Slow and Shake with it after one second,
        // although both ask for 60. Last follows Slow and so begins when Slow is cut off. Again
        // shakes the same camera from 0.1 to 1.1 seconds, which overlaps the end of Shake.
        Play($$"""
            { {{Actors}} "Start": { "type": "Entry" },
              "Talk": { "type": "Timer", "after": ["Start"], "value": "1" },
              "Beside": { "type": "Routine", "after": ["Talk"] },
              "Slow": { "type": "SlowMotion", "after": ["Beside"], "value": "60", "value2": "0.5" },
              "Shake": { "type": "CamShake", "after": ["Beside"], "value": "60", "value2": "0.5" },
              "Pause": { "type": "Timer", "after": ["Start"], "value": "0.1" },
              "Again": { "type": "CamShake", "after": ["Pause"], "value": "1", "value2": "0.5" },
              "Last": { "type": "Timer", "after": ["Slow"], "value": "1" } }
            """);
        StepFrames(30);
        var eye = World.Find("_MCStory/Eye")!;
        Assert.Equal(0.5f, Clock.TimeScale);
        Assert.NotEqual(new Vector3(0, 2, -8), eye.Position);
        // This is frame 75: Talk ended near frame 60 and Again near frame 66. At half speed a Talk
        // counted in scaled time would still be running, so its second does not stretch with the
        // slow motion.
        StepFrames(45);
        // The camera must be back exactly at its place although two shakes overlapped; a shake
        // that restored a position already displaced by the other would leave an offset.
        Assert.Equal((1f, new Vector3(0, 2, -8)), (Clock.TimeScale, eye.Position));
        // Last still holds the story open, until about frame 120.
        Assert.Empty(ended);
        StepFrames(60);
        AssertOver([1]);
    }

    [Fact]
    public void Parallel_fades_have_separate_durations()
    {
        Play("""
            { "Start": { "type": "Entry" }, "Slow": { "type": "Fade", "after": ["Start"], "value": "1" },
              "Fast": { "type": "Fade", "after": ["Start"], "value": "0.5" }, "Wait": { "type": "Timer", "after": ["Slow"], "value": "0.5" } }
            """);
        // Fast was over near frame 30 while Slow runs to frame 60, so the shared fade object must
        // outlive the shorter step.
        StepFrames(45);
        Assert.NotNull(World.Find("CameraFade"));
        // At frame 70 both fades are over, but Wait, which runs from frame 60 to 90, keeps the
        // story going. The fade must therefore vanish with its step and not with the story.
        StepFrames(25);
        Assert.Null(World.Find("CameraFade"));
        Assert.Empty(ended);
        StepFrames(30);
        AssertOver([1]);
    }

    [Fact]
    public void A_mask_at_the_beginning_covers_the_first_picture_of_the_stage()
    {
        Play($$"""{ {{Actors}} "Start": { "type": "Entry" }, "Dark": { "type": "Mask", "after": ["Start"], "value": "入夜" } }""");
        // No frame is stepped between finding the view and this check, so the mask has to be up as
        // soon as the view is there; otherwise the bare stage would be seen for a moment.
        Assert.True(World.Find("MCStoryUI")!.FindAnywhere("mask")!.Active);
    }

    [Fact]
    public void A_story_that_ends_at_once_hides_nothing()
    {
        // A duration of NaN counts as none, and the Routine stands beside Start, which takes no
        // time either. The story can be over before its view is ever found.
        Play("""
            { "Start": { "type": "Entry" }, "Beside": { "type": "Routine", "after": ["Start"] },
              "Slow": { "type": "SlowMotion", "after": ["Beside"], "value": "NaN", "value2": "0.5" } }
            """);
        AssertOver([1]);
    }

    [Fact]
    public void A_circle_of_steps_that_take_no_time_ends_the_story_with_an_error()
    {
        // A Hud without text takes no time, so Hush and Again would follow each other endlessly
        // within one frame. Wait lets the story run for half a second before it enters the circle.
        Play("""
            { "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "0.5" },
              "Hush": { "type": "Hud", "after": ["Wait", "Again"] }, "Again": { "type": "Hud", "after": ["Hush"] } }
            """);
        StepFrames(60);
        Assert.Contains("follows itself", Assert.Single(LoggedErrors));
        // The error expected above rules out AssertOver, so the end and the game's view are
        // checked here.
        Assert.Equal([1], ended);
        Assert.True(IsGameShown);
    }

    [Fact]
    public void A_new_line_replaces_the_last_one_and_shows_the_speakers_portrait()
    {
        // First and Second both follow Start and so begin together; the one written later is the
        // line that stays on the screen.
        Play($$"""
            { {{Actors}} "Start": { "type": "Entry" },
              "First": { "type": "Dialog", "after": ["Start", "Elder"], "value": "一" },
              "Shake": { "type": "Timer", "after": ["First"], "value": "1" },
              "Second": { "type": "Dialog", "after": ["Start", "Elder"], "value": "二" } }
            """);
        var view = World.Find("MCStoryUI")!.Get<MCView>()!;
        StepFrames(10);
        Assert.Contains("words 二", Describe());
        // The stage for portraits is built here and handed to the view directly. ModelParent is
        // the child under which the speaker's figure has to appear.
        var place = SceneObject.CreateStored("Portraits");
        _ = new SceneObject("ModelParent", place);
        view.OnLoadModelView(new Template(place));
        var portrait = World.Find("Portraits/ModelParent")!;
        // Two lines were spoken, but one portrait may stand there, under the name of the actor.
        Assert.Equal("Elder", Assert.Single(portrait.Children.ToArray()).Name);
        // The layer is checked on the model below the portrait's root, since setting it on the
        // root alone would not reach the children.
        Assert.Equal(GameCore.LayerExt.GameLayer.GetLayer("UIModel"), portrait.Child(0).Child(0).Layer);
        StepUntil(() => ended.Count > 0);
        Assert.Null(World.Find("Portraits"));
        AssertOver([1]);
    }

    [Fact]
    public void The_end_of_a_story_keeps_an_entity_that_was_made_from_a_removed_actor()
    {
        Play($$"""{ {{Actors}} "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start", "Elder"], "value": "1" } }""");
        var people = EntityManager.Instance;
        var elder = people.GetAllEntity().Single(static entity => entity is EntityStoryRole);
        // The actor's entity is taken away behind the story's back while the story is still
        // running.
        Scenes.currentScene!.RemoveEntity(elder);
        StepFrames(1);
        var other = Scenes.currentScene.AddEntity(new EntityData
        {
            name = "other",
            lifeTime = -1,
            entityType = elder.entityType,
            display = new int[5],
        })!;
        // This is the condition for the test and not its result: if the object were not used
        // again, a reference kept by the story could do no harm to the new entity.
        Assert.Same(elder, other);
        StepUntil(() => ended.Count > 0);
        // The end must leave the reused object alone. AssertOver cannot be used here, because this
        // entity is itself an EntityStoryRole and is meant to stay.
        Assert.Same(other, people.GetUpdateEntity(other.gid));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void In_editor_mode_a_story_shows_models_without_entities()
    {
        const int model = 4001;
        var figure = SceneObject.CreateStored("figure");
        new SceneObject("Skin", figure).Add<SkinnedRenderer>();
        Package.Add($"prefab/model/{model}.bdlpack", new Template(figure) { Name = "figure" });
        Package.Add($"prefab/model/skin/s_{model}01.bdlpack", new Mesh { Name = "skin" });
        Package.Add($"prefab/model/material/m_{model}01.bdlpack", new Material { Name = "cloth" });
        // The player is added to an object of its own without MCStoryCtrl, so the actors hang
        // below Stage and not below _MCStory. No story number exists, and the callback adds 0
        // instead.
        var player = new SceneObject("Stage").Add<MovieExcute>();
        (player.EditorMode, player.AutoPlayOnAwake, player.onFinish) = (true, true, () => ended.Add(0));
        player.info = Read($$"""{ {{Actors}} "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start", "Elder"], "value": "9" } }""");
        // Mesh and material are separate packages, so the wait goes on until both have arrived on
        // the renderer.
        StepUntil(static () =>
            World.Find("Stage/Elder")?.GetBelow<SkinnedRenderer>() is { Mesh: not null, SharedMaterial: not null });
        // Unlike a story in the game, one in editor mode leaves the interface and the main camera
        // running.
        Assert.True(IsGameShown && player.isPlaying);
        Skip();
        AssertOver([0]);
    }

    [Fact]
    public void Actors_wait_far_away_for_their_first_step()
    {
        // Elder's first step is Speak, after half a second. Stay keeps the story running long
        // enough to see the text disappear by itself.
        Play($$"""
            { {{Actors}} "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "0.5" },
              "Speak": { "type": "Hud", "after": ["Wait", "Elder"], "value": "来了" }, "Stay": { "type": "Timer", "after": ["Wait"], "value": "9" } }
            """);
        StepFrames(10);
        var elder = World.Find("_MCStory/Elder")!;
        // Until then the actor is already loaded, as its one child shows, but parked out of sight
        // high above the stage.
        Assert.Equal(new Vector3(0, 1000, 0), elder.Position);
        Assert.Equal(1, elder.ChildCount);
        Assert.False(IsGameShown);
        StepFrames(40);
        Assert.Equal(new Vector3(1, 0, 2), elder.Position);
        // An actor without a point over its head is itself the anchor of the text, and stays active.
        Assert.True(elder.Child(0).Active);
        // One child of Hud remains when no text is shown, as the count further down confirms; the
        // second is the text being spoken.
        Assert.Equal(2, World.Find("MCStoryUI/Hud")!.ChildCount);
        // This is frame 240. The text began near frame 30, so it lasts no longer than about 3.5
        // seconds, while the story itself goes on.
        StepFrames(190);
        Assert.Equal(1, World.Find("MCStoryUI/Hud")!.ChildCount);
        Skip();
        AssertOver([1]);
    }

    [Fact]
    public void A_new_story_replaces_the_present_one_and_only_one_end_is_reported()
    {
        const string text = """{ "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "2" } }""";
        Play(text);
        StepFrames(30);
        // The second story's object has the same name, so the first one has to be held by
        // reference to see it disappear.
        var first = World.Find("_MCStory");
        Play(text);
        StepUntil(() => !first.Exists());
        // The replaced story is gone by now and must not have reported an end; the callback hears
        // from the second one alone.
        Assert.Empty(ended);
        StepUntil(() => ended.Count > 0);
        AssertOver([2]);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void A_story_that_cannot_be_loaded_leaves_the_present_one_alone(bool isSkippedMeanwhile, bool isDamaged)
    {
        Play("""{ "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "1" } }""");
        // Two ways to fail: bytes that are no readable story, and an asset of another type under
        // the story's name.
        Package.Add("mcstory/_story77.bdlpack", isDamaged
            ? new BytesAsset("_story77", [255, 255, 255]) : new Texture(1, 1, new byte[4]) { Name = "_story77" });
        MCStoryCtrl.instance.PlayStory(77);
        if (isSkippedMeanwhile) Skip();
        StepUntil(() => ended.Count > 0);
        // Two more frames give the failed request a chance to report the number 77 late, which
        // must not happen.
        StepFrames(2);
        Assert.Equal([1], ended);
        Assert.True(IsGameShown);
    }

    [Fact]
    public void A_change_of_scene_ends_the_story_first()
    {
        Play("""{ "Start": { "type": "Entry" }, "Wait": { "type": "SlowMotion", "after": ["Start"], "value": "90", "value2": "0.5" } }""");
        StepFrames(30);
        // The checks follow with no frame in between, so the story has to end within this call,
        // taking its slow motion with it.
        Scenes.SwapScene(TownGate, 0, null);
        Assert.Equal([1], ended);
        Assert.Equal((1f, true), (Clock.TimeScale, IsGameShown));
    }

    [Fact]
    public void A_story_that_is_still_loading_ends_with_its_scene()
    {
        // Request does not wait for the view, so the scene changes while the story is still
        // loading. Its end must be reported all the same.
        Request("""{ "Start": { "type": "Entry" }, "Wait": { "type": "SlowMotion", "after": ["Start"], "value": "90", "value2": "0.5" } }""");
        Enter(SceneId.Login);
        AssertOver([1]);
    }

    [Fact]
    public void A_film_that_is_replaced_by_another_one_reports_its_end()
    {
        // This list hides the field of the same name and also notes whether the clock was held at
        // the moment of the report.
        var ended = new List<(int Film, bool IsHeld)>();
        MCStoryCtrl.instance.AddOnFinish(film => ended.Add((film, Clock.IsHeld)));
        MCStoryCtrl.instance.PlayMovie(4, "missing.mp4");
        MCStoryCtrl.instance.PlayMovie(5, "missing.mp4");
        MovieManager.Instance.PlayMovie("other.mp4");
        StepUntil(static () => !Clock.IsHeld);
        // Film 4 was replaced by another film of the controller and is not reported. Film 5 was
        // replaced through MovieManager and is, while the clock is still held.
        Assert.Equal([(5, true)], ended);
        Assert.False(MCStoryCtrl.instance.isPlayMovie);
    }

    [Fact]
    public void Missing_stories_and_models_are_logged()
    {
        MCStoryCtrl.instance.AddOnFinish(ended.Add);
        // No package has this number: the failure is logged and the game stays shown, and 99 must
        // not turn up among the ended stories later.
        MCStoryCtrl.instance.PlayStory(99);
        StepFrames(5);
        Assert.True(IsGameShown);
        Assert.Contains("_story99", Assert.Single(LoggedErrors));
        Play($$"""{ "Thing": { "type": "Template", "value": "Prefab/Model/no" }, "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start", "Thing"], "value": "1" } }""");
        StepFrames(30);
        // The node of the missing model still exists, but empty, and the story plays on to its
        // end.
        Assert.Equal(0, World.Find("_MCStory/Thing")!.ChildCount);
        Assert.Contains(LoggedErrors,
            static text => text.EndsWith("Load prefab failed : Prefab/Model/no", StringComparison.Ordinal));
        StepFrames(60);
        Assert.Equal([1], ended);
    }

    [Fact]
    public void Smooth_curves_begin_and_end_at_their_outermost_points()
    {
        Assert.Equal(Enumerable.Repeat(Vector3.One, 30), MathTool.MakeSmoothCurve([Vector3.One], 30));
        // Two points at 30 samples each give 60 samples. Over a distance of 59 that makes 59 steps
        // of length 1, so the sample at index 17 lies at x = 17.
        var way = MathTool.MakeSmoothCurve([Vector3.Zero, new Vector3(59, 0, 0)], 30);
        Assert.Equal((60, 0f, 59f), (way.Length, way[0].X, way[^1].X));
        Assert.Equal(17, way[17].X, 3);
        Assert.Empty(MathTool.MakeSmoothCurve([], 30));
    }

    [Fact]
    public void An_actor_that_has_arrived_stays_there_at_any_speed()
    {
        // Start and target coincide, so there is no direction to move in; the result must be the
        // target, and a negative step must not lead away from it.
        Assert.Equal(Vector3.One, MathTool.Towards(Vector3.One, Vector3.One, -2));
        Assert.Equal(Quaternion.Identity, MathTool.Towards(Quaternion.Identity, Quaternion.Identity, -2));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_story_and_the_view_of_a_kill_never_run_together(bool isKillFirst)
    {
        const string text = """{ "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "60" } }""";
        var cameras = CameraSmoothManager.Instance;
        if (!isKillFirst) Play(text);
        // The view of a kill comes before or after the story, depending on the case; its slow
        // motion may be in force in neither.
        cameras.SetCameraFocusKill(new SceneObject("Target"), 2, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), null);
        if (isKillFirst) Play(text);
        StepFrames(10);
        Assert.Equal(1, Clock.TimeScale);
        // The camera is set to follow while the story is still running, and that mode must be the
        // one found after the skip.
        cameras.SetCameraFollow([1, 1, 1, 1, 1, 1, 0, 50, 8, 30, 100, 2, 2, 2, 2, 2]);
        Skip();
        AssertOver([1]);
        Assert.Equal((CameraMode.Follow, false), (cameras.cameraMode, cameras.cameraMonoBlur.Enabled));
    }

    [Fact]
    public void A_story_that_ends_the_view_of_a_kill_leaves_the_pause_of_the_scripts()
    {
        CameraSmoothManager.Instance.SetCameraFocusKill(
            new SceneObject("Target"), 2, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), null);
        Scenes.Pause();
        // The value is taken from the running pause, so the test does not depend on how slow a
        // pause is.
        var paused = Clock.TimeScale;
        Play("""{ "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "60" } }""");
        // Starting the story ends the view of the kill. Restoring the time scale at that point
        // would lift the pause that was laid over it.
        StepFrames(10);
        Assert.Equal(paused, Clock.TimeScale);
        Scenes.Continue();
        // With the pause gone the time scale is 1 and not the slow motion of the kill, which has
        // ended in the meantime.
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void A_pause_that_begins_during_the_slow_motion_of_a_story_outlasts_it()
    {
        Play("""{ "Start": { "type": "Entry" }, "Slow": { "type": "SlowMotion", "after": ["Start"], "value": "60", "value2": "0.5" } }""");
        StepFrames(5);
        Scenes.Pause();
        StepFrames(5);
        // Otherwise the slow motion of a hit could take the pause's place.
        Assert.True(ScenesManager.IsStandingStill);
        Skip();
        // Skipping ends the slow motion, but the pause set later keeps its own time scale until
        // Continue; restoring 1 here would set the game running during a pause.
        Assert.Equal(0.001f, Clock.TimeScale);
        Scenes.Continue();
        AssertOver([1]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_effects_of_a_hit_are_over_after_a_story_but_the_frame_for_low_HP_stays(bool isLow)
    {
        var cameras = CameraSmoothManager.Instance;
        cameras.GetCameraCtrl(CameraMode.Follow);
        cameras.SetCameraShake(Vector3.One, 2, 9);
        cameras.cameraMonoBlur.SetCameraBlur(2, 2, 15, new Vector2(0.5f));
        // The warning for low HP and the flash of an attack share one effect. The flash belongs to
        // the hit and must be over after the story, while the warning describes a state that still
        // holds.
        if (isLow) cameras.cameraMonoDanger.SwithCameraDanger(true);
        else cameras.cameraMonoDanger.SetCameraAttack(2);
        Play("""{ "Start": { "type": "Entry" }, "Wait": { "type": "Timer", "after": ["Start"], "value": "60" } }""");
        Skip();
        StepFrames(1);
        Assert.Equal((0, false, isLow),
            (cameras.cameraCtrlFollow.shakeTick, cameras.cameraMonoBlur.Enabled, cameras.cameraMonoDanger.Enabled));
    }

    /// <summary>Plays a story under the next number, which is reported at its end.</summary>
    private void Play(string text)
    {
        Request(text);
        // Request has already moved next on, so next - 1 is this story. Without the second
        // condition a story that is over at once would be waited for in vain, as its view is gone.
        StepUntil(() => World.Find("MCStoryUI") is not null || ended.Contains(next - 1));
    }

    private void Request(string text)
    {
        Package.Add($"mcstory/_story{next}.bdlpack", new BytesAsset($"_story{next}", Write(text)));
        // The same callback is registered with each request, yet the tests find each number once
        // in the list, so registering again does not double the reports.
        MCStoryCtrl.instance.AddOnFinish(ended.Add);
        // The package above uses the same number; next may move on only here, after both have used
        // it.
        MCStoryCtrl.instance.PlayStory(next++);
    }

    private static MCNodeInfo Read(string text) => MCNodeInfo.Read(Write(text));

    /// <summary>
    /// StoryText.Read takes a path, so the text makes a detour through a temporary file that is
    /// deleted once its bytes are made.
    /// </summary>
    private static byte[] Write(string text)
    {
        var file = Path.Combine(Directory.CreateTempSubdirectory("story").FullName, "_story.json");
        File.WriteAllText(file, text);
        var story = RowStream.Write(StoryText.Read(file));
        Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);
        return story;
    }

    /// <summary>
    /// Needs a story whose view is on the screen; without one the button is not found and the test
    /// stops here.
    /// </summary>
    private static void Skip() => World.Find("MCStoryUI/continue")!.Get<UiButton>()!.Click();

    /// <summary>
    /// Puts the visible state into one line, of which the step cases name a part. It needs the
    /// actor Elder and the view, and the invariant culture keeps the decimal point of 5.7 the same
    /// on every machine.
    /// </summary>
    private static string Describe()
    {
        var elder = World.Find("_MCStory/Elder")!;
        var words = World.Find("MCStoryUI/bgBottom/msg")!.Get<UiText>()!.Text;
        return string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"Elder at {elder.Position.X:0.#} {elder.Position.Y:0.#} {elder.Position.Z:0.#} {elder.Angles.Y:0} "
            + $"time {Clock.TimeScale} {(World.Find("CameraFade") is null ? "" : "fade")} words {words}");
    }

    /// <summary>
    /// The numbers are the whole list since the test began, in the order of the ends, not just the
    /// latest one. Two frames pass first, so that what is removed at the end of a story has time to
    /// disappear.
    /// </summary>
    private void AssertOver(int[] numbers)
    {
        StepFrames(2);
        Assert.Equal(numbers, ended);
        Assert.Equal((true, 1f), (IsGameShown, Clock.TimeScale));
        foreach (var left in new[] { "_MCStory", "MCStoryUI", "CameraFade" }) Assert.Null(World.Find(left));
        Assert.DoesNotContain(EntityManager.Instance.GetAllEntity(), static entity => entity is EntityStoryRole);
        Assert.Empty(LoggedErrors);
    }
}
