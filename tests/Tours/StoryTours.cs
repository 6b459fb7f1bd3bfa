/*
 * Plays stories, a film and a showcase over the town and checks that the game is whole again
 * afterwards. Each test opens the sample game at the login, calls EnterTown inside the scene
 * host's callback and steps frames from there. Play and AskElder start a story, from C# and from
 * Lua, and return once its interface is up. Finished stories and films report their number to a
 * list, so its length shows how often an end was told and its values show which one.
 */
using System.Diagnostics;
using DAruviva;
using Pack.Stories;
using Pack.Tables;
using Tours.Scenes;

namespace Tours;

/// <summary>Stories and films over the town.</summary>
public sealed class StoryTours
{
    private const int Town = 1001, Elder = 1;

    /// <summary>Seconds at which each picture is taken, by what it shows.</summary>
    private static readonly (string Name, float At)[] Moments =
    [
        ("mask", 1), ("come", 5), ("bow", 6.4f), ("ask", 8), ("bubble", 10.5f), ("curve", 13), ("shake", 14), ("fade", 16),
        ("picture", 19),
    ];

    /// <summary>
    /// Plays story 2 once to its end, then 21 times with a skip after 1 to 21 seconds. Each play
    /// must add one 2 to the list, which makes 22. The elder's story runs before the list is
    /// compared as well, so a callback left over from an earlier play would add an entry and fail
    /// the test.
    /// </summary>
    [Fact]
    public void A_story_with_every_kind_of_step_can_be_skipped_at_any_moment()
    {
        var (ended, isShown) = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            EnterTown();
            var ended = new List<int>();
            SceneHost.Picture("story-before");
            Play(2, ended);
            // Counts stepped time from the moment the story's interface is up and runs on across
            // the moments: from mask at 1 to come at 5 there are about 240 steps. Frames that a
            // picture takes are not counted.
            var time = 0f;
            foreach (var (name, at) in Moments)
            {
                for (; time < at; time += 1 / 60f) World.StepUnseen();
                SceneHost.Picture("story-" + name);
                if (name == "curve")
                    Assert.EndsWith("Run", World.Find("_MCStory/Hero")!.GetBelow<Animator>()!.CurrentState(1).FullName);
            }
            // Lets the story end by itself, but gives up at 60 counted seconds, so a story that
            // hangs fails the comparison instead of blocking the run.
            for (; ended.Count == 0 && time < 60; time += 1 / 60f) World.StepUnseen();
            SceneHost.Picture("story-after", 30);
            for (var skip = 1; skip < 22; skip++)
            {
                Play(2, ended);
                for (var frame = 0; frame < skip * 60; frame++) World.StepUnseen();
                World.Find("MCStoryUI/continue")!.Get<UiButton>()!.Click();
                World.StepUnseen();
                // One step after the click the story's objects must be gone and time must run at
                // normal speed. A failure after 5 seconds adds -5, which spoils the list and names
                // the moment at fault.
                if (World.Find("_MCStory") is not null || World.Find("MCStoryUI") is not null || Clock.TimeScale != 1)
                    ended.Add(-skip);
            }
            // Scripts play the elder's story, and open the talk again when they hear of its end.
            AskElder();
            for (var frame = 0; frame < 600; frame++) World.StepUnseen();
            SceneHost.Picture("story-other");
            // The player couldn't see the question, which would appear after the story.
            Input.Press(Key.Escape);
            World.StepUnseen();
            Input.Release(Key.Escape);
            Assert.Null(World.Find("AlertBox"));
            World.Find("MCStoryUI/continue")!.Get<UiButton>()!.Click();
            Player.Await("TalkPanel");
            SceneHost.Picture("story-told", 20);
            // The next scene ends the story, too, but has no place for the talk.
            AskElder();
            EnterTown();
            Assert.Null(World.Find("TalkPanel"));
            // Both cameras must be running again at the very end, after a story was cut off by a
            // change of scene.
            return (ended, ViewTree.UICamera!.IsRunning && CameraManager.Instance.mainCamera!.IsRunning);
        });
        Assert.Equal(Enumerable.Repeat(2, 22), ended);
        Assert.True(isShown);
    }

    /// <summary>
    /// Asks Lua for story 99, which is missing, and gives the game 300 steps to recover. The HUD
    /// and the main canvas must both be on then, or the player would be left without an interface.
    /// </summary>
    [Fact]
    public void The_interface_comes_back_if_a_story_is_missing()
    {
        Assert.True(SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            EnterTown();
            LuaScrManager.Instance.GetMainState()!.Run("require('town.Stories').play(99)"u8, "tour");
            for (var frame = 0; frame < 300; frame++) World.StepUnseen();
            return ViewTree.HudCanvas!.Active && ViewTree.MainUICanvas.Get<Canvas>()!.Enabled;
        }));
    }

    [Fact]
    public void A_film_pauses_the_game_until_a_key_ends_it()
    {
        var (moved, ended) = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            EnterTown();
            var ended = new List<int>();
            // The process number in the name keeps test runs at the same time from writing to each
            // other's film.
            var film = Path.Combine(Path.GetTempPath(), $"film{Environment.ProcessId}.mp4");
            string[] arguments =
                ["-loglevel", "error", "-y", "-f", "lavfi", "-i", "testsrc=duration=20:size=640x360:rate=30", film];
            // The film is played only after ffmpeg has exited, since the file isn't complete
            // before. It lasts 20 seconds, so it can't run out while the test looks at it.
            using (var maker = Process.Start("ffmpeg", arguments)) maker.WaitForExit();
            MCStoryCtrl.instance.AddOnFinish(ended.Add);
            MCStoryCtrl.instance.PlayMovie(7, film);
            // The second click of a double click that starts the film.
            Input.Tap(Vector2.One);
            // Scaled time is measured from before the film appears until after its picture, and
            // may grow by less than 0.1 seconds in all.
            var start = Clock.ScaledTime;
            Player.Await(static () => World.Find("Movie/Film")!.Get<UiRawImage>()!.Enabled, "the film");
            SceneHost.Picture("film", 60);
            var moved = Clock.ScaledTime - start;
            // The tap above must not have ended the film; only the space key below may, and then 7
            // is reported once.
            Assert.Empty(ended);
            Input.Press(Key.Space);
            GameWindow.ShowFrame(1 / 60f);
            Input.Release(Key.Space);
            SceneHost.Picture("film-after", 5);
            File.Delete(film);
            return (moved, ended);
        });
        Assert.True(moved < 0.1, moved.ToString());
        Assert.Equal([7], ended);
    }

    [Fact]
    public void A_person_of_the_town_is_shown_while_the_town_goes_on()
    {
        var (near, passed) = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            EnterTown();
            var scenes = ScenesManager.Instance;
            // The elder may arrive after the town is ready, and the showcase needs the born
            // entity's object and model numbers.
            Player.Await(() => scenes.GetNpcEntityByConfigId(Elder) is { isBorn: true }, "the elder");
            var elder = scenes.GetNpcEntityByConfigId(Elder)!;
            var stage = scenes.GetConfigEntityStage(2)!;
            var showcase = elder.sceneObject.GetOrAdd<ShowImportantEntity>();
            showcase.SetNpcUIModelData(Elder, elder.entityData.modelId, elder.entityData.bodySkinId, elder.entityData.bodyMatId);
            showcase.StartFrame(stage.ShowStageEffect, stage.ShowStageDes, stage.ShowStage, 0, 0, isDispose: true);
            var start = Clock.ScaledTime;
            for (var frame = 0; frame < 100; frame++) World.StepUnseen();
            SceneHost.Picture("showcase-person");
            var near = Vector3.Distance(Camera.Main!.Object.Position, elder.position);
            Assert.False(CTimerManager.Instance.isPause);
            var passed = Clock.ScaledTime - start;
            for (var frame = 0; frame < 200; frame++) World.StepUnseen();
            SceneHost.Picture("showcase-person-after");
            return (near, passed);
        });
        Assert.True(near < 10, near.ToString());
        // At a sixtieth of a second for each step, 100 steps make about 1.67 seconds, so 1.5
        // leaves a little room but fails if time was stopped or slowed.
        Assert.True(passed > 1.5);
    }

    /// <summary>
    /// Hands over the player's data before the swap, then waits until the city is loaded and the
    /// loading panel is gone. It can be called again from within the town, which the skipping test
    /// uses to end a story by a change of scene.
    /// </summary>
    private static void EnterTown()
    {
        var scenes = ScenesManager.Instance;
        CityModel.Instance.TocSelfEnter(new SceneLuaToCs
        {
            id = 1,
            name = "阿青",
            heroType = 10001,
            modelId = 1001,
            bodySkin = 1001,
            bodyMat = 1001,
            weaponSkin = 1101,
            weaponMat = 1001,
        });
        scenes.SwapScene(Town, 0, null);
        Player.Await(() => scenes.IsInCity && !scenes.IsLoading && World.Find("LoadingPanel") is null, "the town");
        // Real time now follows the stepped frames, so waits that read it keep pace with steps
        // that run faster or slower than a wall clock.
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
    }

    /// <summary>
    /// Runs the second answer of the elder's talk, as Lua counts from one, and waits for the story
    /// that it starts.
    /// </summary>
    private static void AskElder()
    {
        LuaScrManager.Instance.GetMainState()!.Run("""
            local people = require 'town.People'
            local _, answers = people.talk(1)
            answers[2].act()
            """u8, "tour");
        Player.Await(static () => World.Find("MCStoryUI") is not null, "the elder's story");
    }

    /// <summary>
    /// Registers the callback before the story starts, so that its end can't be missed. The wait
    /// stops after 500 steps without an error; a caller that then looks for the continue button
    /// fails there. The short sleep leaves other threads time to work.
    /// </summary>
    private static void Play(int story, List<int> ended)
    {
        MCStoryCtrl.instance.AddOnFinish(ended.Add);
        MCStoryCtrl.instance.PlayStory(story);
        for (var i = 0; i < 500 && World.Find("MCStoryUI") is null; i++)
        {
            World.StepUnseen();
            Thread.Sleep(1);
        }
    }
}
