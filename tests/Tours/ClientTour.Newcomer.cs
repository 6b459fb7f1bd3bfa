/*
 * Takes a new account from the choice of a hero to the end of the first tasks, and in a second
 * test through trial fights back to that choice. ChooseSorceress opens both and leaves the client
 * at HeroPanel with the name filled in. The first test then relies on its order: the companion is
 * invited before TeamPanel is opened, and FightAndReturn earns the weapon that FollowNextStep puts
 * on. BeatWave kills the waves one by one, because each appears only in its turn.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    /// <summary>
    /// A long, as it is looked up among the entities by gid, unlike the mayor, who is clicked as an
    /// NPC.
    /// </summary>
    private const long Fisher = 2;
    private const int Mayor = 1;

    [Fact]
    public void A_newcomer_picks_a_hero_and_looks_around_in_the_town()
    {
        Play(static server =>
        {
            ChooseSorceress(server);
            SceneHost.Picture("newcomer-heroes", 10);
            // A double click creates one hero, however slow the server is.
            var enter = World.Find("HeroPanel/BtnEnter")!.Get<UiButton>()!;
            // Clicked directly and with no frame between, so the second click comes before any
            // answer of the server could be handled.
            enter.Click();
            enter.Click();
            AwaitTown();
            // The server's journal has to hold a single request, though the button was clicked
            // twice.
            Assert.Equal(1, CountReceived<m_client_create_role_tos>(server));
            Assert.Equal("小乙", Player.TextOf("MainPanel/BtnCard/TxtName"));
            Assert.Equal("去见镇长", Player.TextOf("MainPanel/BtnNext/Text"));
            // Companions arrive at the right.
            Player.Await(static () => EntityManager.Instance.EntityRole is { followingPet: { } pet } hero
                && pet.position.X < hero.position.X - 1, "the pet at the hero's left side");
            SceneHost.Picture("newcomer-town", 60);

            Open("BtnPlaces", "PlacesPanel");
            Open("BtnBag", "BagPanel");
            Invite(Fisher);
            // One who comes from the pet's side stops where it stands.
            var (companion, fox) = (EntityManager.Instance.GetUpdateEntity(Fisher)!, EntityManager.Instance.EntityRole!.followingPet!);
            // Both now stand on the same spot at distance 0, so the wait passes only if one of
            // them moves more than 0.8 away.
            companion.position = fox.position;
            Player.Await(() => Vector3.Distance(companion.position, fox.position) > 0.8f, "room for the companion");
            // Comes after the invitation, so that the picture shows a team with a member in it.
            Open("BtnTeam", "TeamPanel");
            Talk();
            FightAndReturn();
        });
    }

    [Fact]
    public void A_trial_fight_leads_back_to_the_choice_of_a_hero()
    {
        Play(static server =>
        {
            ChooseSorceress(server);
            Player.Press("HeroPanel/BtnTry");
            Player.AwaitUnseen(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight },
                "the trial");
            // What a click on the portrait asks for. The points of a hero that is not chosen yet would be lost.
            ViewTree.ShowView(ModulePanelID.MAIN_ROLE_PANEL);
            Assert.Null(World.Find("RolePanel"));
            // The pause panel is asked for by the event that scripts listen to, as no button for
            // it is pressed here.
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, ModulePanelID.FIGHT_PAUSE_PANEL);
            Player.Press("PausePanel/Box/BtnLeave");
            Player.Await("HeroPanel");
            SceneHost.Picture("newcomer-tried", 10);
            // The choice of a hero belongs to the login scene, but the player must come back to it
            // without having to log in again.
            Assert.Equal(SceneType.Login, ScenesManager.Instance.currSceneType);
            Assert.Null(World.Find("LoginPanel"));

            // The second trial is won instead of left, since that way out goes through
            // ResultPanel.
            Player.Press("HeroPanel/BtnTry");
            Player.AwaitUnseen(static () =>
            {
                // Runs at each check and strikes monsters of any camp, so waves that are born
                // later fall as well until the result shows.
                foreach (var entity in EntityManager.Instance.GetAllEntity())
                    if (entity is EntityMonster { isBorn: true, IsDead: false }) entity.SetHp(int.MinValue, isMakeDead: true);
                return World.Find("ResultPanel") is not null;
            }, "the victory");
            SceneHost.Picture("newcomer-trial-won", 10);
            Assert.Equal("得胜", Player.TextOf("ResultPanel/Box/TxtOutcome"));
            var sounds = AudioManager.Instance.GetAudioSource(AudioManager.AudioType.UISound);
            Player.Await(() => sounds.Clip?.Name == "fight_win", "its sound");
            // The choice must not come up behind the result; it returns only after BtnLeave.
            Assert.Null(World.Find("HeroPanel"));
            Player.Press("ResultPanel/Box/BtnLeave");
            Player.Await("HeroPanel");
            // The press puts the focus on the name field, where Enter has to do the same as
            // BtnEnter.
            Player.Press("HeroPanel/InputName");
            Input.Press(Key.Enter);
            // The key stays down for one frame, or the client might never see it pressed.
            World.StepUnseen();
            Input.Release(Key.Enter);
            AwaitTown();
            // The name was written before both trials, so this also shows that it outlived them.
            Assert.Equal("小乙", Player.TextOf("MainPanel/BtnCard/TxtName"));
        });
    }

    /// <summary>Picks the sorceress for a new account; `BtnEnter` then enters the game.</summary>
    private static void ChooseSorceress(GameServer server)
    {
        // Must be set before the login, or the account has a hero and goes straight to the town.
        server.GivesHeroes = false;
        LogIn();
        Player.Await("HeroPanel");
        // A trial fight can start from here, so shadows must be on already.
        Assert.Equal(1, GameQualityManager.Instance.ShadowLevel);
        Player.Press("HeroPanel/Heroes/TogHero2");
        Player.Write("HeroPanel/InputName", "小乙");
    }

    private static void Open(string button, string panel)
    {
        Player.Press("MainPanel/Buttons/" + button);
        Player.Await(panel);
        SceneHost.Picture("newcomer-" + panel, 10);
        Player.Press(panel + "/Window/BtnClose");
        // Checked without waiting: the panel has to be gone as soon as the press is done.
        Assert.Null(World.Find(panel));
    }

    /// <summary>Invites a clicked townsperson into the team.</summary>
    private static void Invite(long person)
    {
        // Raises the event of a click on the person, so the test doesn't depend on where that
        // person stands on the screen.
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, ModulePanelID.MAIN_ROLE_OTHER_HEAD, person);
        SceneHost.Picture("newcomer-other", 5);
        Player.Press("OtherPanel/Box/BtnInvite");
        Player.Press("MainPanel/Buttons/BtnTeam");
        // The server has to answer first, so the word for a companion may appear only some frames
        // after the list is opened.
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text == "同行"), "the new member");
        Player.Press("TeamPanel/Window/BtnClose");
    }

    private static void Talk()
    {
        // The bubble must not look for an emoji that does not exist.
        const string words = "有人吗？<emoji_none>";
        Player.Press("MainPanel/Buttons/BtnChat");
        Player.Write("ChatPanel/Window/InputWords", words);
        Player.Press("ChatPanel/Window/BtnSay");
        Player.Await(static () => World.Find("ChatPanel/Window/Log/Content")!.GetAllBelow<UiText>()
            .Exists(static text => text.Text == words), "the words");
        SceneHost.Picture("newcomer-chat", 5);
        var log = World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!;
        // Twelve lines are meant to overfill the log, so that there is something to scroll.
        for (var i = 0; i < 12; i++) Hear();
        // Y is 0 at the newest line and 1 at the oldest, so the log has followed the new lines
        // down.
        Assert.Equal(0, log.Position.Y, 0.01f);
        // New lines don't take the player away from earlier ones.
        log.Position = Vector2.One;
        Hear();
        Assert.Equal(1, log.Position.Y, 0.01f);

        // The chat makes room for a talk.
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_CLICK_NPC, Mayor);
        Player.Await("TalkPanel");
        SceneHost.Picture("newcomer-talk", 5);
        Assert.Null(World.Find("ChatPanel"));
        Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "我再想想").Object.Parent!);
        Assert.Null(World.Find("TalkPanel"));
        // The chat was only hidden: after the talk it is back and can be closed by its own button.
        Player.Press("ChatPanel/Window/BtnClose");

        // Within Talk this hides the Hear of the class, which takes a message and its fields. It
        // gives the scripts a line of chat without the server, then six frames for the log to lay
        // it out before its position is read.
        static void Hear()
        {
            LuaScrManager.Instance.GetMainState()!.Run("""
                require('base.Events').send('m_chat_receive_chat_toc', { from = '7', name = '小满', content = '来吗？', channel = 2 })
                """u8, "tour");
            for (var i = 0; i < 6; i++) World.StepUnseen();
        }
    }

    /// <summary>From the mayor into the fight and back, with the drops as a reward.</summary>
    private static void FightAndReturn()
    {
        Player.Press("MainPanel/BtnNext");
        Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the mayor");
        Player.Press("TalkPanel/Box/BtnClose");
        // Beside the mayor the talk opens at once. The second click of a double click does not lead the hero away from it.
        Player.Press("MainPanel/BtnNext");
        Player.Press("MainPanel/BtnNext");
        SceneHost.Picture("newcomer-task", 5);
        // Finding the answer proves that the talk survived the second click.
        Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "我去竹院看看").Object.Parent!);
        Player.AwaitUnseen(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");
        SceneHost.Picture("newcomer-fight", 60);
        Assert.Null(World.Find("MainPanel"));

        BeatWave(1, 3);
        BeatWave(2, 2);
        // The gate is an object of the scene that disappears after the second wave. The third is
        // awaited only after that.
        Player.AwaitUnseen(static () => World.Find("SceneZhuyuan/SceneWall/1") is null, "the open gate");
        BeatWave(3, 1);
        // Slow motion follows the last kill and ends by itself, so it has to be caught before the
        // wait for the result.
        Player.AwaitUnseen(static () => Clock.TimeScale < 0.3f, "the slow fall");
        SceneHost.Picture("newcomer-last", 5);
        Player.AwaitUnseen(static () => World.Find("ResultPanel") is not null, "the result");
        SceneHost.Picture("newcomer-result", 10);
        // The award slots exist even when unused, so only an active one counts as a reward.
        Assert.Contains(World.Find("ResultPanel/Box/Awards")!.Children.ToArray(), static award => award.Active);

        Player.Press("ResultPanel/Box/BtnLeave");
        Player.Await("MainPanel");
        Player.Await(static () => World.Find("LoadingPanel") is null, "the town once more");
        FollowNextStep();
    }

    /// <summary>Puts on the new weapon, returns to the mayor and looks at the traits. After that no next step is shown.</summary>
    private static void FollowNextStep()
    {
        // The same button leads to each step, so its words are awaited before each press; pressed
        // too early, it would still lead to the step before.
        AwaitNext("换上新兵器");
        Player.Press("MainPanel/BtnNext");
        SceneHost.Picture("newcomer-bag", 20);
        Player.Press("BagPanel/Window/Card/BtnWear");
        Player.Press("BagPanel/Window/BtnClose");
        AwaitNext("告诉镇长");
        Player.Press("MainPanel/BtnNext");
        Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the mayor's thanks");
        SceneHost.Picture("newcomer-thanks", 5);
        Player.Press("TalkPanel/Box/BtnClose");
        AwaitNext("分配资质");
        Player.Press("MainPanel/BtnNext");
        // With the new weapon in hand.
        SceneHost.Picture("newcomer-traits", 20);
        Player.Press("RolePanel/Window/Traits/Trait1/Image1/Plus");
        Player.Press("RolePanel/Window/BtnClose");
        // Closing without BtnKeep does not complete the step, so the same words are still there
        // and lead to the panel again. The button goes away only after BtnKeep.
        AwaitNext("分配资质");
        Player.Press("MainPanel/BtnNext");
        Assert.Equal("余 51 点", Player.TextOf("RolePanel/Window/TxtFree"));
        Player.Press("RolePanel/Window/BtnKeep");
        Player.Press("RolePanel/Window/BtnClose");
        // The button stays in the tree and is only inactive, so it is looked up and its state
        // checked, instead of expecting null.
        Assert.False(World.Find("MainPanel")!.Find("BtnNext")!.Active);
        SceneHost.Picture("newcomer-free", 5);

        static void AwaitNext(string words) =>
            Player.Await(() => World.Find("MainPanel/BtnNext") is { } next && Player.TextOf(next.Find("Text")) == words, words);
    }

    /// <summary>Waits for a wave of the court and kills it.</summary>
    private static void BeatWave(int node, int least)
    {
        // Works in three waits: the wave's data is there, its monsters are born, the showcase is
        // over. A kill before the last of them would come while the timers stand still.
        var fight = ScenesManager.Instance.currentScene!;
        var wave = new List<EntityData>();
        Player.AwaitUnseen(() => FindWave() >= least, $"wave {node}");
        SceneHost.Picture($"newcomer-wave{node}", 90);
        // A gid without an entity counts as not born. The list can't be empty here, because the
        // first wait asked for at least one entry.
        Player.AwaitUnseen(() => wave.TrueForAll(
            static data => EntityManager.Instance.GetUpdateEntity(data.gid) is { isBorn: true }), "their birth");
        Player.AwaitUnseen(static () => !CTimerManager.Instance.isPause, "the end of the showcase");
        // The entity may be gone by now, hence the null check.
        foreach (var data in wave) EntityManager.Instance.GetUpdateEntity(data.gid)?.SetHp(int.MinValue, isMakeDead: true);

        int FindWave()
        {
            // The list is shared with the outer method and filled again at each check, so old
            // entries must go first or they would be counted twice.
            wave.Clear();
            // The last argument picks the wave by its node times 100, so wave 2 asks for 200.
            fight.GetEntityBornData(wave, 1 << (int)EntityType.Monster, EntityCampMask.Enemy,
                EntityPowerMask.All, Global.Instance.roleId, EntityCampMask.Self, node * 100);
            return wave.Count;
        }
    }
}
