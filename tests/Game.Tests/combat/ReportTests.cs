/*
 * Checks which hits the client reports to the server, reading the outgoing messages back from the
 * log. The constructor sets up a socket object, turns on the logging of messages and makes the
 * clock follow `now`, which the tests advance by hand. `Hit` runs a hit through
 * `ComputeProcesser`, and `Sent` finds the reports in `Logged`, which keeps growing during a test.
 * `Dispose` resets the clock, since its source is static.
 */
using GameBase.LogExt;

namespace Game.Tests.Combat;

/// <summary>Hits that the server computes: what is reported, when, and by which client.</summary>
public sealed class ReportTests : HitTest
{
    private const int Infection = 1061001;
    private const long Rival = 20, Other = 21;

    private readonly EntityBase rival, other;
    private double now = 100;

    public ReportTests()
    {
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        socket.Add<NetAppLayer>();
        socket.Add<FightModel>();
        StepFrames(1);
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
        // The lambda reads the field at each call, so raising `now` later moves the clock at once.
        Clock.RealTimeSource = () => now;
        rival = AddPlayer(Rival, isEnemy: true, new Vector3(0, 0, 2));
        other = AddPlayer(Other, isEnemy: true, new Vector3(1, 0, 2));
        (rival.forward, other.forward) = (-Vector3.UnitZ, Vector3.UnitZ);
        // Rival faces -Z and other +Z, so with this angle only other counts as hit from behind,
        // which the first test sees as hit_type=102.
        AttrOf(Hero).BackHitAngleValue = 60;
        SetDamage();
    }

    /// <summary>
    /// Whitespace is dropped so that the tests can look for parts such as `hit_type=0` whatever the
    /// layout of the log.
    /// </summary>
    private string[] Sent(string message) =>
        [.. Logged.Where(line => line.Text.Contains(message))
            .Select(static line => string.Concat(line.Text.Where(static c => !char.IsWhiteSpace(c))))];

    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        base.Dispose();
    }

    [Fact]
    public void A_hit_is_reported_and_HP_wait_for_the_servers_answer()
    {
        Hero.entityData.isNeedSync = true;
        // 1000 is enough to throw the targets back; below, a value equal to `SkinValue` no longer
        // is.
        Skill.AtkValue = 1000;
        var (first, second) = (rival.Hp, other.Hp);
        // Targets that only this client knows are not reported.
        Hit(0, null, Enemy, Hero, rival, other);
        var report = Assert.Single(Sent("m_fight_hit_tos"));
        Assert.Equal((first, second), (rival.Hp, other.Hp));
        // The last entry holds the place of the attacker.
        Assert.Equal([$"{Rival},hit_type=0", $"{Other},hit_type=102", $"{Hero.gid},hit_type=0"], EntriesOf(report));
        Assert.Equal(5, Count(report, "tx="));

        // For a target that can't be thrown back no place is reported.
        Skill.AtkValue = rival.SkinValue;
        Hit(0, null, rival);
        Assert.DoesNotContain("tx=", Sent("m_fight_hit_tos")[1]);
    }

    [Fact]
    public void Only_the_server_restores_the_armor_of_its_fighters()
    {
        var own = AddMonster(Sprout);
        Enemy.entityData.isServerCtrl = true;
        foreach (var fighter in new[] { Enemy, own })
        {
            Give(fighter, new FightAttr { HP = 10, Unhit = 500 });
            fighter.Charactor.mData!.ArmorRetime = 100;
            // Takes off all 500 points, so that both start at 0 and a rise can only come from
            // restoring.
            fighter.SetArmor(-500);
        }
        StepSeconds(0.2f);
        Assert.Equal((0, 500), (Enemy.Armor, own.Armor));
    }

    [Fact]
    public void Hits_by_another_fighter_are_reported_only_while_this_client_controls_it()
    {
        rival.entityData.isServerCtrl = true;
        Hit(0, rival, other);
        Assert.Empty(Sent("m_fight_hit_tos"));
        Scenes.TOCEntityTakeOver(Global.Instance.roleId, [Rival]);
        Hit(0, rival, other);
        Assert.Single(Sent("m_fight_hit_tos"));
        // Control goes to another id, so the count stays at the one report from before.
        Scenes.TOCEntityTakeOver(77, [Rival]);
        Hit(0, rival, other);
        Assert.Single(Sent("m_fight_hit_tos"));
    }

    [Fact]
    public void Chained_hits_are_reported_together_after_a_second()
    {
        Hero.entityData.isNeedSync = true;
        Skill.BuffAdd = [new(Section, [new ConfSkillArg_Buffer(EntityCampMask.Enemy, -1, false, Infection)])];
        Hit(Rival, null, rival, other);
        // The clock reads 100.9, within a second of the first hit at 100; the next step takes it
        // to 101.1 and the report goes out.
        now += 0.9;
        Hit(Rival, null, other);
        StepFrames(1);
        Assert.Empty(Sent("m_fight_combine_hit_tos"));
        now += 0.2;
        StepFrames(1);
        var report = Assert.Single(Sent("m_fight_combine_hit_tos"));
        Assert.Contains($"jump_gid={Rival}", report);
        // Other was struck by both hits, so two entries prove that neither got lost.
        Assert.Equal(2, Count(report[report.IndexOf("hits")..], Other.ToString()));
        now += 5;
        StepFrames(1);
        Assert.Single(Sent("m_fight_combine_hit_tos"));
    }

    private static int Count(string text, string part) => text.Split(part).Length - 1;

    /// <summary>
    /// The text before the first `{gid=` is skipped, and each entry is cut before its `def_pos`.
    /// </summary>
    private static string[] EntriesOf(string report) =>
        [.. report.Split("{gid=").Skip(1).Select(static entry => entry[..entry.IndexOf(",def_pos")])];

    private void Hit(long jumpedFrom, EntityBase? attacker, params EntityBase[] defs)
    {
        var source = EntityManager.Instance.GetUpdateEntity(jumpedFrom);
        using var hit = ComputeProcesser.CreateContext(
            attacker ?? Hero, source, Skill, SkillBase, Section, Hero.position, Hero.forward, DamageSourceType.None);
        ComputeProcesser.Process(hit, [.. defs]);
    }
}
