/*
 * Puts four fighters through 600 random actions and compares a text snapshot of each one from
 * before and after, so that a change which a buff fails to undo shows up as a differing line. The
 * test draws arguments for the kinds of buff, fills the four places and takes the snapshots, then
 * calls Act again and again. At the end it revives the dead, waits, ends what is left and compares
 * place by place. Act may put a new fighter in a place, so AddFighter must set up each occupant
 * alike. The choices come from one seeded generator, so an added or moved draw changes the rest of
 * the run.
 */
using System.Reflection;

namespace Game.Tests.Combat;

/// <summary>Four fighters hit each other, die, leave and return, while buffs of all kinds begin and end at random.</summary>
public sealed class BuffEnduranceTests : BuffTest
{
    /// <summary>
    /// Settlement is kept out of the random levels, and Roll is the skill whose configuration goes
    /// with each buff that Act adds by level.
    /// </summary>
    private const int Settlement = 1062001, Roll = 2001;

    /// <summary>
    /// The index is the place of a fighter. Place 3 holds a monster and the others hold players;
    /// Act may replace the object in a place during a run.
    /// </summary>
    private readonly EntityBase[] fighters = new EntityBase[4];
    private Random random = null!;

    /// <summary>With these seeds, some buffs are ended by one of their own changes while others are still to follow.</summary>
    [Theory]
    [InlineData(301)]
    [InlineData(325)]
    public void Random_buffs_leave_no_changes_behind(int seed)
    {
        // Must be set before ArgsOf and Act draw from it. RandomSource gets a generator of its own
        // with the same seed, so draws made there do not shift the choices of the test.
        random = new Random(seed);
        RandomSource.Use(new Random(seed));
        SetDamage();
        // `Settle` buffs need the result of a formula, and summoned helpers would stay after the buff.
        BuffTypeEnum[] kinds = [.. Enum.GetValues<BuffTypeEnum>()
            .Where(static kind => kind is not (BuffTypeEnum.Settle or BuffTypeEnum.PassiveSummon)
                && GameBase.UtilsExt.ClassList<BuffBase>.Find((int)kind) is not null)];
        // Stored in the configuration, so a buff that another buff starts by its ID also finds
        // arguments. They are drawn once for the run, while Act draws new ones for each buff that
        // it gives directly.
        foreach (var kind in kinds) BuffManager.Instance.GetSkillBuff(LevelOf(kind))!.Args = ArgsOf(kind);
        int[] levels = [.. ConfigHelper<ConfigSerDataSkillBuff>.Default.Select(static row => row.ID)
            .Where(static id => id is < FirstBuff * 1000 and not Settlement)];
        for (var i = 0; i < fighters.Length; i++) AddFighter(i);
        // Needs both fighters, because the owner is stored as a gid.
        fighters[0].entityData.ownerId = fighters[1].gid;
        StepFrames(2, Frame);
        var before = fighters.Select(State).ToArray();

        for (var step = 0; step < 600; step++)
        {
            Act(step, kinds, levels);
            // The dead are revived in about one step of four, with 1 to 9999 HP. Until then they
            // stay among the targets, so buffs also begin and end on dead bearers.
            if (random.Next(4) != 0) continue;
            foreach (var fighter in fighters)
                if (fighter.IsDead) fighter.Rebirth(random.Next(1, 10000));
        }
        Revive();
        // Longer than the durations of 100 to 2999 that Act gives directly. Fighters may still die
        // in this time, hence the second revival before the remaining buffs are ended.
        StepSeconds(7);
        Revive();
        foreach (var fighter in fighters) EndAll(fighter);
        StepSeconds(5);
        // The occupant may not be the object that the first snapshot was taken from; the place is
        // what counts.
        for (var i = 0; i < fighters.Length; i++) Assert.Equal(before[i], State(fighters[i]));
        Assert.DoesNotContain(LoggedErrors, static line => line.Contains("Exception"));
    }

    /// <summary>
    /// One draw out of 20 picks the action, so the ranges are weights: a new buff has 7 chances in
    /// 20. When the condition of case 14, 15 or 16 fails, no other case matches and the step does
    /// nothing. The fighter and the giver may be the same.
    /// </summary>
    private void Act(int step, BuffTypeEnum[] kinds, int[] levels)
    {
        var chosen = random.Next(4);
        var (fighter, giver) = (fighters[chosen], fighters[random.Next(4)]);
        switch (random.Next(20))
        {
            case < 7:
                var kind = kinds[random.Next(kinds.Length)];
                Give(fighter, kind, ArgsOf(kind), random.Next(100, 3000), giver,
                    random.Next(2) == 0, random.Next(3), random.Next(1, 7));
                break;
            case < 10:
                BufferProcesser.AddBuffer(giver, SkillCfgMgr.Instance.GetSkillCfg(Roll, 1),
                    fighter, levels[random.Next(levels.Length)], random.Next(3) * 700);
                break;
            case 10:
                var buffs = BuffsOf(fighter);
                if (buffs.Count > 0) fighter.RemoveBuff(buffs[random.Next(buffs.Count)].GId);
                break;
            // Apart from the single frame in case 14, only this case steps the clock, so several
            // actions often fall into the same frame.
            case 11 or 12: StepFrames(random.Next(1, 30), Frame); break;
            case 13: fighter.SetHp(-random.Next(9000), isMakeDead: true); break;
            // The fighter leaves with its buffs still running. Half the time the new one arrives
            // without a frame in between.
            case 14 when random.Next(3) == 0:
                Field.RemoveEntity(fighter);
                if (random.Next(2) == 0) StepFrames(1, Frame);
                AddFighter(chosen);
                // The owner was set on the fighter that left, so the new one needs it again.
                if (chosen == 0) fighters[0].entityData.ownerId = fighters[1].gid;
                break;
            case 15 or 16 when !giver.IsDead:
                using (var hit = ComputeProcesser.CreateContext(
                        giver, null, Skill, SkillBase, Section, giver.position, giver.forward, DamageSourceType.None))
                    ComputeProcesser.ProcessLocal(hit, random.Next(2) == 0 ? [fighter] : [.. fighters]);
                break;
            case 17:
                var type = BuffHelper.ToBaseId(levels[random.Next(levels.Length)]);
                fighter.SyncBuff([new p_buff
                {
                    // The step makes the ID differ from those of earlier synced buffs: step 17
                    // sends 1017.
                    buff_id = 1000 + step,
                    buff_type = type,
                    level = 1,
                    from_gid = giver.gid,
                    param_int = [1, 2, 3, 4, 5, 6, 7],
                }]);
                break;
            case 18: fighter.BuffCtrl!.Remove(BuffsOf(fighter)); break;
            case 19: fighter.RemoveBuffByConfigId(BuffOf(kinds[random.Next(kinds.Length)])); break;
        }
    }

    private void AddFighter(int place)
    {
        var position = new Vector3(place, 0, 4);
        var fighter = fighters[place] = place == 3
            ? AddMonster(OldSprout, position)
            : AddPlayer(5 + place, isEnemy: place != 2, position);
        Give(fighter, new FightAttr
        {
            HP = 10000,
            Magic = 1000,
            Unhit = 500,
            PhyDef = 300,
            PhyAtk = 500,
            MovingSpeedFight = 500,
            DelayDmgPro = 5000,
            TemporaryHpValue = 50,
        });
        // Takes off whatever buffs the fighter has on arrival, so that each occupant starts from
        // the same state.
        EndAll(fighter);
    }

    private void Revive()
    {
        foreach (var fighter in fighters)
            if (fighter.IsDead) fighter.Rebirth(10000);
    }

    /// <summary>
    /// Fills a new list, so callers can remove buffs while they go through it.
    /// </summary>
    private static List<BuffBase> BuffsOf(EntityBase fighter)
    {
        var buffs = new List<BuffBase>();
        fighter.BuffCtrl!.GetBuffers(buffs);
        return buffs;
    }

    /// <summary>The end of a buff may give another one.</summary>
    private static void EndAll(EntityBase fighter)
    {
        // Each pass reads the buffs anew. If the end of A gives B, the first pass removes A and
        // the second removes B.
        for (var i = 0; i < 5; i++)
            foreach (var buff in BuffsOf(fighter)) fighter.RemoveBuff(buff.GId);
    }

    /// <summary>
    /// Each call draws anew, and the number of draws depends on the kind. Kinds without an arm of
    /// their own get the nine numbers of the last one.
    /// </summary>
    private int[] ArgsOf(BuffTypeEnum kind) => kind switch
    {
        BuffTypeEnum.CommonValue => Changes(),
        BuffTypeEnum.Talisman_PanGuFu => [random.Next(3), 2000, 8000, 1000, .. Changes()],
        BuffTypeEnum.Skill_Passive_ShiJiChuFa =>
            [random.Next(1, 5), random.Next(1, 3), random.Next(1, 5), AnyBuff(), 1, AnyBuff(), 1],
        BuffTypeEnum.Skill_Passive_PetEvent => [random.Next(1, 4), random.Next(1, 3), AnyBuff(), 1, AnyBuff(), 1],
        BuffTypeEnum.Talisman_FuXiQin =>
            [random.Next(1, 5), random.Next(1, 5), random.Next(2), random.Next(3) * 100, 2, AnyBuff(), 1, AnyBuff(), 1],
        BuffTypeEnum.DamageTransfer => [2000, random.Next(3), random.Next(2)],
        BuffTypeEnum.KuangShenShiXue => [(int)FightAttrId.DelayDmgPro],
        BuffTypeEnum.SkillCD or BuffTypeEnum.SkillChange => [Wave, Whirl, Leap],
        BuffTypeEnum.Skill_TianShenShouHu or BuffTypeEnum.Skill_KuangNu => [Wave, random.Next(2000), random.Next(2000)],
        BuffTypeEnum.SkillCommon_FangZhuanGong => [5000, 100, 5000, -1, -1, -1],
        BuffTypeEnum.Pet_A_ChongSheng or BuffTypeEnum.Skill_ShenYou => [random.Next(8000), 1],
        BuffTypeEnum.Talisman_NvWaShi => [random.Next(10), 10000, 3000, 5],
        BuffTypeEnum.HitBack => [0, 0, random.Next(3000), 0, random.Next(3000), 0, 500],
        BuffTypeEnum.BuffIntensify => [random.Next(42, 44), 5000, 0, 2000],
        BuffTypeEnum.DuBao => [0, random.Next(2), 3000, 0, 0, 1, random.Next(2)],
        _ => [random.Next(1, 5), random.Next(1, 5) * 1000, random.Next(1, 3), 100, 1000, random.Next(2), 100, 1000, 50],
    };

    /// <summary>
    /// Picks among all kinds, not just those that the test gives directly. Settle is swapped for
    /// Stun, as it cannot run without the result of a formula.
    /// </summary>
    private int AnyBuff()
    {
        var kinds = Enum.GetValues<BuffTypeEnum>();
        var kind = kinds[random.Next(kinds.Length)];
        return BuffOf(kind == BuffTypeEnum.Settle ? BuffTypeEnum.Stun : kind);
    }

    private int[] Changes() => [.. Change(), .. Change(), .. Change()];

    /// <summary>
    /// Draws 0 and 1 give a cooldown change of four numbers; 2 to 11 select one of the ten simple
    /// attributes, so 5 takes simple[3], which is Magic. The bound of 12 must stay two above the
    /// length of that list.
    /// </summary>
    private int[] Change()
    {
        FightAttrId[] simple =
        [
            FightAttrId.PhyAtkx, FightAttrId.HP, FightAttrId.HPx, FightAttrId.Magic, FightAttrId.Magicx, FightAttrId.Unhit,
            FightAttrId.Unhitx, FightAttrId.MovingSpeedFight, FightAttrId.CurrentHP, FightAttrId.CurrentHPx,
        ];
        return random.Next(12) switch
        {
            0 => [(int)FightAttrId.SkillCDAddx, Wave, 0, random.Next(2000)],
            1 => [(int)FightAttrId.SkillCDAdd, 0, 0, random.Next(2000)],
            var i => [(int)simple[i - 2], random.Next(3000), random.Next(3000)],
        };
    }

    /// <summary>
    /// All that buffs could change for good. The last damage, fatigue, the series of hits and the posture change by themselves.
    /// </summary>
    private static string State(EntityBase fighter)
    {
        // Reflection covers a newly added public field without a change here. Fields of reference
        // types are left out.
        var state = typeof(Charactor).GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Where(static field => field.FieldType.IsValueType
                && field.Name is not (nameof(Charactor.mBeDamageClearing) or nameof(Charactor.mCurTired)
                    or nameof(Charactor.curContHit) or nameof(Charactor.mStatus)))
            .Select(field => $"{field.Name} {field.GetValue(fighter.Charactor)}").ToList();
        foreach (var id in Enum.GetValues<FightAttrId>())
        {
            // Zeros are skipped here and below, so a value that was never set and one that came
            // back to zero look the same.
            if (AttrOf(fighter).GetSimple(id) is not 0 and var value) state.Add($"{id} {value}");
            foreach (var (subId, part) in AttrOf(fighter).GetComplex((int)id) ?? [])
                if (part != 0) state.Add($"{id} {subId} {part}");
        }
        state.Add($"{fighter.MoveSpeed} {fighter.CanMoveUnderBuff()} {fighter.CanRotateUnderBuff()}");
        state.Add($"{fighter.CanUseSkillUnderBuff(Wave)} {fighter.IsHitBacking()}");
        state.Add($"{fighter.TemporaryHp} {fighter.Charactor.MaxCounteractHp} {fighter.Charactor.CurCounteractHp}");
        state.Add($"{fighter.GetMapSkillId(Wave)} {fighter.GetSkill(Wave, useMap: false)?.CDTime}");
        return string.Join('\n', state);
    }
}
