/*
 * Plays duels of the client against a sample server and checks who decides what: the server grants
 * casts and settles health and buffs, while the client shows hits at once and reports them. Tests
 * reach a fight through GoTo, then steer the server by its switches and by ShowInFight, which
 * makes it send a named message. Results are read from the entities and from the server's journal,
 * which Find decodes. HoldsCasts and HoldsHits are released within the step that sets them, as the
 * steps share one fight.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    private const long Rival = 900_001;
    private const string FirstSkill = "UIFight/SkillButtons/btnSkill1", SecondSkill = "UIFight/SkillButtons/btnSkill2";

    [Fact]
    public void A_player_fights_a_hero_that_the_server_moves()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            // Kept to check at the end that the hero comes back to within 0.5 of where he left the
            // town.
            var place = EntityManager.Instance.EntityRole!.position;
            GoTo("切磋", "duel-loading");
            var (hero, rival) = (EntityManager.Instance.EntityRole!, EntityManager.Instance.GetUpdateEntity(Rival)!);
            Approach(hero, rival);
            SceneHost.Picture("duel-begin");

            // Else a fighter could die while the pictures are taken.
            server.RivalsRest = true;
            // These steps share one journal, and two of them read all of it: TakeOverRival needs
            // that no hit of the rival has been reported so far, and KeepShadows that its skill
            // has not been cast before.
            RefuseCast(server, hero);
            HitLate(server, hero, rival);
            Burn(server, rival);
            TakeOverRival(server);
            KeepShadows(server, hero);

            server.RivalsRest = false;
            Player.Press("UIFight/SkillButtons/Auto/btnAuto");
            // Three signs of an end are accepted, since the winner is not known beforehand and the
            // panel may be seen first.
            Player.AwaitUnseen(() => rival.IsDead || hero.IsDead || World.Find("ResultPanel") is not null, "an end");
            SceneHost.Picture("duel-end", 20);
            Player.AwaitUnseen(static () => World.Find("ResultPanel") is not null, "the result");
            SceneHost.Picture("duel-result", 20);
            Assert.Equal(rival.IsDead ? "得胜" : "惜败", Player.TextOf("ResultPanel/Box/TxtOutcome"));
            Player.Press("ResultPanel/Box/BtnLeave");
            Player.Await("MainPanel");
            Player.Await(static () => World.Find("LoadingPanel") is null, "the town once more");
            Assert.True(Vector3.Distance(place, EntityManager.Instance.EntityRole!.position) < 0.5f);

            // Opened in the town so that the next fight begins with the chat on the screen.
            Player.Press("MainPanel/Buttons/BtnChat");
            GoTo("守擂", "arena-loading");
            // The skill buttons make room for the chat that is open already.
            Player.AwaitUnseen(static () => World.Find("UIFight/SkillButtons")!.Rect!.AnchoredPosition.Y == -500, "room for the chat");
            Player.Press("ChatPanel/Window/BtnClose");
            SceneHost.Picture("arena", 5);
            Assert.NotNull(World.Find("FightStatusForGVG"));
        });
    }

    [Fact]
    public void A_duel_begins_once_all_have_loaded()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            var steps = new List<string>();
            // Both listeners are in place before the way begins, so steps records the order in
            // which the events come. They are removed below because the dispatcher is shared and
            // would go on calling them.
            CoreDispatcher.AddEventListener(CoreEvent.FIGHT_GO, Go);
            CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE, Enter);
            Player.Press("MainPanel/Buttons/BtnPlaces");
            Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "切磋").Object.Parent!);
            Player.Await("UIPVPLoading");
            SceneHost.Picture("duel-sides-loading", 10);
            Player.Await(() => steps.Count > 0, "the server's word");
            SceneHost.Picture("duel-sides-loaded", 15);
            Player.Await(static () => World.Find("UIPVPLoading") is null, "the court");
            SceneHost.Picture("duel-entered", 10);
            CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_GO, Go);
            CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_ENTER_SCENE, Enter);
            Assert.Equal(["go after 1 report", "entered"], steps);

            // The reports are counted at the moment of the event. Exactly 1 shows that the client
            // had reported its loading before the fight was let go.
            void Go() => steps.Add($"go after {CountReceived<m_fight_load_finish_tos>(server)} report");

            void Enter() => steps.Add("entered");
        });
    }

    [Fact]
    public void Every_message_of_the_server_takes_effect_in_a_duel()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            GoTo("切磋", "words-loading");
            var (hero, rival) = (EntityManager.Instance.EntityRole!, Find(Rival)!);
            Approach(hero, rival);
            server.RivalsRest = true;
            // offline starts at 0, so it equals Rival only after the event has brought that id.
            var (offline, lines) = (0L, new List<string>());
            CoreDispatcher.AddEventListener<long>(CoreEvent.FIGHT_OFFLINE_PLAYER, Note);
            EngineLog.Written += Keep;
            var pet = (EntityRobot)EntityManager.Instance.GetAllEntity()
                .Single(static entity => entity is EntityRobot { entityData.ai_type: 2 });
            var gate = World.Find("SceneZhuyuan/SceneWall/1")!;
            Assert.True(gate.Active && !pet.GetAwait());

            // The pet leaves first: it would go on fighting.
            SendAndAwait("change_pet", pet.GetAwait);
            SendAndAwait("relive_char", () => hero.Hp == hero.MaxHp);
            // The order matters: the move takes the rival more than 3 away, so a distance below
            // 1.5 afterwards proves that the path was walked. It is repeated before the second
            // kind of path, whose condition would otherwise hold already.
            SendAndAwait("move", () => rival.position.X > hero.position.X + 3);
            SendAndAwait("navmesh_path", () => Vector3.Distance(hero.position, rival.position) < 1.5f);
            SendAndAwait("move", () => rival.position.X > hero.position.X + 3);
            SendAndAwait("path", () => Vector3.Distance(hero.position, rival.position) < 1.5f);
            SendAndAwait("skill", rival.IsSkillExecuting);
            SendAndAwait("hit", () => hero.Hp < hero.MaxHp);
            SendAndAwait("buff_change", () => rival.IsDizzy);
            // This cast puts skill 1002 out of use, so that skill_cd_sync has something to clear.
            Cast(server, hero, FirstSkill, 1002);
            Player.AwaitUnseen(hero.IsSkillExecuting, "the cast");
            Player.AwaitUnseen(() => !hero.IsSkillExecuting(), "its end");
            Assert.NotEqual(SkillResult.None, hero.CanUseSkill(1002, false));
            SendAndAwait("skill_cd_sync", () => hero.CanUseSkill(1002, false) == SkillResult.None);
            SendAndAwait("take_over", static () => ((SceneFight)ScenesManager.Instance.currentScene!).IsTakeOverHit(Rival));
            var attributes = hero.Charactor.mData!.Attr;
            var speed = attributes.GetSimple(FightAttrId.MovingSpeedFight);
            SendAndAwait("notify_attr_change", () => attributes.GetSimple(FightAttrId.MovingSpeedFight) > speed);
            SendAndAwait("rare_notify", () => (hero.Charactor.MaxTemporaryHp, hero.Charactor.MaxCounteractHp) == (500, 400));
            SendAndAwait("join", static () => Find(900_002) is { isBorn: true });
            SendAndAwait("exit_pvp", static () => Find(900_002) is null);
            SendAndAwait("offline", () => offline == Rival);
            // This condition holds at once, so the step rests on ShowInFight returning true.
            SendAndAwait("online", static () => true);
            SendAndAwait("add_scene_buff", static () => Has(EntityType.SceneBuff));
            SendAndAwait("enter_dragon_copy",
                static () => EntityManager.Instance.GetAllEntity().Any(static entity => entity.name == "寻龙客"));
            // The next four steps are pairs: del_gid takes away what add_char brought, and
            // attr_change what drop brought, so each second condition depends on the step before
            // it.
            SendAndAwait("add_char", static () => Has(EntityType.Monster));
            SendAndAwait("del_gid", static () => !Has(EntityType.Monster));
            SendAndAwait("drop", static () => Has(EntityType.Drop));
            SendAndAwait("attr_change", static () => !Has(EntityType.Drop));
            Assert.False(hero.IsDead || rival.IsDead || pet.IsDead);
            SendAndAwait("notify_block_open", () => !gate.Active);
            // The same word that sent the pet away at the start now brings it back, so GetAwait
            // turns false again.
            SendAndAwait("change_pet", () => !pet.GetAwait());
            SendAndAwait("buff_remove", static () => true);
            SendAndAwait("cultivate_land_test_hehe",
                () => lines.Exists(static line => line.Contains("m_cultivate_land_test_hehe_toc.type: 7")));
            EngineLog.Written -= Keep;
            CoreDispatcher.RemoveEventListener<long>(CoreEvent.FIGHT_OFFLINE_PLAYER, Note);

            void SendAndAwait(string word, Func<bool> happens)
            {
                // A fighter that casts ignores messages that move it.
                Player.AwaitUnseen(() => !rival.IsSkillExecuting(), "the end of his last skill");
                // A result of false fails at once under the word's name, instead of waiting for an
                // effect that cannot come.
                Assert.True(server.ShowInFight(word), word);
                Player.AwaitUnseen(happens, word);
                SceneHost.Picture("words-" + word);
            }

            void Note(long id) => offline = id;

            void Keep(LogEntry entry) => lines.Add(entry.Text);
        });

        static EntityBase? Find(long gid) => EntityManager.Instance.GetUpdateEntity(gid);

        static bool Has(EntityType kind) => EntityManager.Instance.GetAllEntity().Any(entity => entity.entityType == kind);
    }

    /// <summary>Leads the hero to the rival, which may have turned to the pet and stay with it.</summary>
    private static void Approach(EntityBase hero, EntityBase rival)
    {
        // PathTo aims at where the rival stands at that moment, so a new path begins when the old
        // one has ended and he is still 6 or more away.
        Player.AwaitUnseen(() =>
        {
            if (!hero.isPathing) hero.PathTo(rival.position, null, false);
            return Vector3.Distance(hero.position, rival.position) < 6;
        }, "the rival");
        hero.StopPath();
    }

    /// <summary>Goes by the panel of places into a fight that waits until both sides have loaded.</summary>
    private static void GoTo(string place, string picture)
    {
        Player.Press("MainPanel/Buttons/BtnPlaces");
        Player.Press(World.FindAll<UiText>().Single(text => text.Text == place).Object.Parent!);
        // The beginning of the loading is awaited first, so that the picture shows it. The fight
        // counts as reached only when loading is over and the current scene is a SceneFight.
        Player.Await(static () => ScenesManager.Instance.IsLoading, "the way");
        SceneHost.Picture(picture, 20);
        Player.AwaitUnseen(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");
    }

    /// <summary>
    /// Presses a skill's button until the hero casts. A hero that was hit gets up first, and follows a rival that was thrown
    /// away. The press takes effect a moment later, and is repeated when the rival is out of reach by then.
    /// </summary>
    private static void Cast(GameServer server, EntityBase hero, string button, int skill)
    {
        var rival = EntityManager.Instance.GetUpdateEntity(Rival)!;
        // Counts the hero's cast messages in the server's journal. Cast therefore returns when the
        // wish has reached the server, not when the skill begins, and works even while the server
        // holds or refuses casts. Callers that need the skill itself wait for IsSkillExecuting.
        var before = CountCasts();
        for (var presses = 0; CountCasts() == before; presses++)
        {
            // Ten presses are allowed, counted 0 to 9; the test fails before an eleventh.
            Assert.True(presses < 10, $"{skill} is never cast");
            Player.AwaitUnseen(() =>
            {
                // Only NoTarget sets the hero walking; other refusals, such as a cooldown, are
                // waited out on the spot.
                var result = hero.CanUseSkill(skill, false);
                if (result == SkillResult.NoTarget && !hero.isPathing) hero.PathTo(rival.position, null, ignoreFollow: false);
                return result == SkillResult.None;
            }, "a hero who can cast");
            hero.StopPath();
            Player.Press(button);
            // A second press could end a skill that the first one has begun, so the wish gets all the time that it may need.
            var end = Clock.UnscaledTime + 1;
            Player.Await(() => CountCasts() > before || Clock.UnscaledTime > end, "the wish to cast");
        }

        int CountCasts() => Find<m_fight_skill_tos>(server).Count(cast => cast.gid == hero.gid);
    }

    /// <summary>The hero does nothing until the server has answered a cast; a refusal frees the hero at once.</summary>
    private static void RefuseCast(GameServer server, EntityBase hero)
    {
        server.HoldsCasts = true;
        Cast(server, hero, FirstSkill, 1002);
        // The wait ends early if the hero casts or turns, and the check below then fails. Skill
        // 1003 was not pressed, yet it too has to answer WaitingServer: one pending cast blocks
        // the others as well.
        var (face, end) = (hero.forward, Clock.UnscaledTime + 2);
        Player.AwaitUnseen(() => hero.IsSkillExecuting() || hero.forward != face || Clock.UnscaledTime >= end, "two seconds");
        Assert.Equal((false, face, SkillResult.WaitingServer),
            (hero.IsSkillExecuting(), hero.forward, hero.CanUseSkill(1003, false)));
        server.HoldsCasts = false;
        Player.AwaitUnseen(hero.IsSkillExecuting, "the cast");
        SceneHost.Picture("duel-cast", 5);
        Player.AwaitUnseen(() => !hero.IsSkillExecuting(), "its end");
        HealRival(server);
        // No button is pressed here: the hero has to perform the cast again on the server's word
        // alone.
        server.RepeatCast();
        Player.AwaitUnseen(hero.IsSkillExecuting, "the same cast once more");
        Player.AwaitUnseen(() => !hero.IsSkillExecuting(), "its end");
        HealRival(server);

        server.RefuseNextCast();
        Cast(server, hero, SecondSkill, 1003);
        Player.AwaitUnseen(static () => World.FindAll<UiText>().Any(static text => text.Text == "技能冷却中"), "the refusal");
        SceneHost.Picture("duel-refused", 5);
        // None for the refused skill shows that neither the wait for the server nor a cooldown is
        // left.
        Assert.Equal((false, SkillResult.None), (hero.IsSkillExecuting(), hero.CanUseSkill(1003, false)));
    }

    /// <summary>Hits show at once, but health is lost only when the server says so.</summary>
    private static void HitLate(GameServer server, EntityBase hero, EntityBase rival)
    {
        server.HoldsHits = true;
        // Results that are already on their way arrive first, which takes real time.
        var end = Clock.UnscaledTime + 1;
        Player.Await(() => Clock.UnscaledTime > end, "the last results");
        // Taken after the pause, so that late results cannot alter the numbers. Both elements of
        // the second tuple would be called Hp, so C# gives them no names, and Item2 below is the
        // rival's health.
        var (hits, before) = (CountReceived<m_fight_hit_tos>(server), (hero.Hp, rival.Hp));
        Cast(server, hero, SecondSkill, 1003);
        Player.AwaitUnseen(() => CountReceived<m_fight_hit_tos>(server) > hits, "the report of a hit");
        SceneHost.Picture("duel-preview");
        Player.AwaitUnseen(() => !hero.IsSkillExecuting(), "the last hit");
        // At least one hit has been reported by now, but the results are held, so neither side's
        // health may have changed.
        Assert.Equal(before, (hero.Hp, rival.Hp));
        server.HoldsHits = false;
        Player.AwaitUnseen(() => rival.Hp < before.Item2, "what the hits did");
        SceneHost.Picture("duel-numbers", 5);
    }

    /// <summary>Buffs show on the rival at once; the server decides their damage and their end.</summary>
    private static void Burn(GameServer server, EntityBase rival)
    {
        const int burn = 1001;
        HealRival(server);
        // While hits are held the burn shows but takes no health: hp is read after half a second
        // and has to be the same one second later. Once they are released, the damage and the end
        // of the stun have to arrive.
        server.HoldsHits = true;
        Assert.True(server.ShowInFight("buff_change"));
        Player.AwaitUnseen(() => rival.IsDizzy && rival.HasBuffId(burn), "stun and burn");
        SceneHost.Picture("duel-stunned", 10);
        Pass(0.5f);
        var hp = rival.Hp;
        Pass(1);
        Assert.Equal(hp, rival.Hp);
        server.HoldsHits = false;
        Player.AwaitUnseen(() => rival.Hp < hp && !rival.IsDizzy, "the burn's damage and the stun's end");
    }

    /// <summary>The hits of two casts can kill the rival. One more may be on its way, so nearly full health is enough.</summary>
    private static void HealRival(GameServer server)
    {
        var rival = EntityManager.Instance.GetUpdateEntity(Rival)!;
        Assert.True(server.ShowInFight("relive_char"));
        Player.AwaitUnseen(() => rival.Hp > rival.MaxHp * 0.75f, "a rival who is well again");
    }

    private static void Pass(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        Player.AwaitUnseen(() => Clock.UnscaledTime >= end, "the time");
    }

    private static void TakeOverRival(GameServer server)
    {
        Assert.False(HasHit());
        // The && sends take_over before skill. The order counts, because the client is to report
        // the rival's hits only after it has taken him over.
        Assert.True(server.ShowInFight("take_over") && server.ShowInFight("skill"));
        Player.AwaitUnseen(HasHit, "the report of a stranger's hit");

        // Looks at the attacker of the first hit in each report, so a report must hold at least
        // one hit.
        bool HasHit() => Find<m_fight_hit_tos>(server).Any(static report => report.hits![0].atk_gid == Rival);
    }

    /// <summary>Casts a skill that lasts until its button is pressed again.</summary>
    private static void KeepShadows(GameServer server, EntityBase hero)
    {
        const string fourthSkill = "UIFight/SkillButtons/btnSkill4";
        const int shadows = 1005;
        var mana = hero.Mp;
        Cast(server, hero, fourthSkill, shadows);
        // The shadows have to be seen at work first; otherwise the wait for their end could be
        // over before they had begun.
        Player.AwaitUnseen(() => IsStronger(hero) && hero.Mp < mana && hero.TiredValue > 0, "the shadows and what they cost");
        SceneHost.Picture("duel-shadows", 10);
        Cast(server, hero, fourthSkill, shadows);
        Player.AwaitUnseen(() => !IsStronger(hero), "the shadows' end");
        SceneHost.Picture("duel-shadows-end", 5);
        var casts = Find<m_fight_skill_tos>(server).Where(static cast => cast.skill_id == shadows);
        // Exactly two messages may have reached the server: index 0 from the press that begins the
        // skill, index 1 from the press that ends it.
        Assert.Equal([0, 1], casts.Select(static cast => cast.index));
    }

    private static int CountReceived<T>(GameServer server) where T : BaseToSC, new() => Find<T>(server).Count();

    /// <summary>All messages of one kind that the server received.</summary>
    private static IEnumerable<T> Find<T>(GameServer server) where T : BaseToSC, new()
    {
        // The sample only supplies the message's id and the Class to decode with. The query is
        // lazy: messages are filtered and decoded when the result is enumerated, and anew at each
        // further enumeration.
        var sample = (IWireObject)new T();
        var id = CProto.IdOf((T)sample);
        return server.Journal.Where(message => message.Id == id)
            .Select(message => (T)new CProto().DecodeProto(new ByteStream(message.Body), sample.Class));
    }
}
