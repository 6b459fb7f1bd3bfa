using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    [Fact]
    public void A_hero_that_does_nothing_loses_and_returns_to_the_town()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            EnterFight("竹院");
            SceneHost.Picture("lost-begin", 20);
            var hero = EntityManager.Instance.EntityRole!;
            // Now and then the pet keeps the hero alive until the time is up.
            for (var i = 0; i < 30 * 320 && !hero.IsDead && World.Find("ResultPanel") is null; i++) World.StepUnseen(1 / 30f);
            SceneHost.Picture("lost-fall", 30);
            LeaveResult("惜败", "lost-result");

            // Where the time ran out, the last enemies don't fall any more before the defeat shows.
            EnterFight("登塔");
            ScenesManager.Instance.currentScene!.FightFinish(0);
            Player.AwaitUnseen(() => CountReceived<m_fight_result_tos>(server) == 2, "the report");
            Pass(0.5f);
            Assert.NotNull(World.Find("ResultPanel"));
            LeaveResult("惜败", "lost-late");

            // The server may answer late. The hero in the panel must not meet the fight's monsters, nor its target the other hero.
            ViewTree.ShowView(ModulePanelID.PVP_RANK_PANEL);
            ViewTree.ShowView(ModulePanelID.SKILL_PANEL);
            LuaScrManager.Instance.GetMainState()!.Run("require('fight.Fight').enter(1, 2001)"u8.ToArray(), "tour");
            AwaitFight();
            Assert.Null(World.Find("RankPanel") ?? World.Find("SkillPanel"));
            ViewTree.ShowView(ModulePanelID.SKILL_PANEL);
            Assert.DoesNotContain(EntityManager.Instance.GetAllEntity(), static entity => entity is EntitySkillShow);

            // After a new login nothing could close the panel of a result that still comes.
            Send(server, 513, new m_fight_result_toc { victory_camp = 1, self_camp = 1 });
            Pass(1);
            LoginManager.Instance.ReturnLogin();
            Pass(5);
            Assert.NotNull(World.Find("LoginPanel"));
            Assert.Null(World.Find("ResultPanel"));
        });
    }

    [Fact]
    public void Two_heroes_fight_out_an_old_story()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            EnterFight("往事");
            // The server leads the player away, as when it answers an earlier request late.
            NetAppLayer.Instance.SendTos(new m_map_change_map_tos { change_id = 1001 });
            Player.AwaitUnseen(static () => ScenesManager.Instance.IsInCity && World.Find("LoadingPanel") is null, "the town again");
            Assert.Null(World.Find("NewcomerPanel"));
            AwaitTown();
            // Things from the town are no reward for the fight after it.
            Send(server, 1302, new m_common_award_notify_toc { awards = [new p_kvi { key = 3, value = 1 }] });
            EnterFight("往事");
            var rival = EntityManager.Instance.GetUpdateEntity(Global.Instance.roleId + 1)!;
            SceneHost.Picture("story-begin", 20);
            Player.Press("NewcomerPanel/Box/BtnBegin");
            Player.Press("UIFight/SkillButtons/Auto/btnAuto");
            Player.Press("UIFight/SkillButtons/Auto/Hang_1/HangUse");
            Player.AwaitUnseen(() => LeftOut(server) is [1002], "the skill that he leaves out, at the server");
            Player.AwaitUnseen(() => rival.Hp < rival.MaxHp / 2 || rival.IsDead, "the first wounds");
            SceneHost.Picture("story-fight", 10);
            rival.SetHp(int.MinValue, isMakeDead: true);
            Player.AwaitUnseen(static () => World.Find("ResultPanel") is not null, "the result");
            Assert.DoesNotContain(World.Find("ResultPanel/Box/Awards")!.Children.ToArray(), static award => award.Active);
            LeaveResult("得胜", "story-result");
        });
    }

    /// <summary>The server rolls the drops again, from nothing but the seed and the killed monsters.</summary>
    [Fact]
    public void The_winner_gets_what_the_killed_monsters_dropped()
    {
        Play(static _ =>
        {
            LogIn();
            AwaitTown();
            EnterFight("竹院");
            var fallen = new Dictionary<long, DropEntry>();
            Player.AwaitUnseen(() =>
            {
                foreach (var entity in EntityManager.Instance.GetAllEntity())
                {
                    if (entity.entityData.dropParams is DropEntry thing && fallen.TryAdd(entity.gid, thing) && fallen.Count == 1)
                        SceneHost.Picture("drops-first", 40);
                    else if (entity is EntityMonster { isBorn: true, IsDead: false, camp: EntityCampMask.Enemy })
                        entity.SetHp(int.MinValue, isMakeDead: true);
                }
                return World.Find("ResultPanel") is not null;
            }, "the result");
            SceneHost.Picture("drops-result", 10);
            var got = World.Find("ResultPanel/Box/Awards")!.Children.ToArray().Where(static award => award.Active)
                .Select(static award => Player.TextOf(award.Find("Text")));
            const int forVictory = 100;
            var experience = ScenesManager.Instance.currentScene!.dropLogic.allDrops.SelectMany(static drop => drop.dropStats)
                .SelectMany(static group => group).Where(static drop => drop.Key.AwardTypeID is 4 or 5).Sum(static drop => drop.Value);
            var expected = fallen.Values.Where(static thing => thing.Equip is not null).Select(static thing => $"{thing.Name} ×1");
            Assert.Equal(expected.Append($"经验 ×{forVictory + experience}").Order(), got.Order());
        });
    }

    /// <summary>The skills that auto-fight leaves out, as the server last heard of them.</summary>
    private static int[]? LeftOut(GameServer server)
    {
        var id = CProto.IdOf(new m_fight_hang_up_tos());
        return server.Journal.Where(message => message.Id == id)
            .Select(static message => new CProto().DecodeProto(new ByteStream(message.Body), m_fight_hang_up_tos.Class))
            .Select(static message => ((m_fight_hang_up_tos)message).skills).LastOrDefault();
    }

    /// <summary>Goes by the panel of places into a fight.</summary>
    private static void EnterFight(string fight)
    {
        Player.Press("MainPanel/Buttons/BtnPlaces");
        Player.Press(World.FindAll<UiText>().Single(text => text.Text == fight).Object.Parent!);
        AwaitFight();
    }

    private static void AwaitFight() =>
        Player.AwaitUnseen(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");

    private static void LeaveResult(string outcome, string picture)
    {
        Player.AwaitUnseen(static () => World.Find("ResultPanel") is not null, "the result");
        SceneHost.Picture(picture, 20);
        Assert.Equal(outcome, Player.TextOf("ResultPanel/Box/TxtOutcome"));
        Player.Press("ResultPanel/Box/BtnLeave");
        Player.AwaitUnseen(static () => World.Find("MainPanel") is not null && World.Find("LoadingPanel") is null,
            "the town once more");
    }
}
