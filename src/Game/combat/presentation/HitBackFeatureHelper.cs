namespace MORV.EntityExt;

/// <summary>Decides whether a hit throws its target back, and where to. Only in fights.</summary>
public static class HitBackFeatureHelper
{
    internal const int ArgsCount = 7;

    /// <summary>The level id of the knock-back buff.</summary>
    private const int HitBackLevelId = 100000001;

    private const int DeadHitStrength = 1;
    private const int StrongestThrownDead = 3;

    private static readonly bool resets = GameReset.Join(CleanCurrent);
    private static bool isFighting;

    public static void MakeCurrent() => isFighting = true;

    public static void CleanCurrent() => isFighting = false;

    public static void Exec(in HitBackArgs args)
    {
        if (!isFighting || (CheckDeadHitBack(args.def) ? MakeDead(args) : MakeSkill(args)) is not { } data) return;
        if (BuffManager.Instance.GetSkillBuff(HitBackLevelId) is not { } conf
            || BuffManager.Instance.GetBaseConfByLevelId(HitBackLevelId) is not { } baseConf) return;
        (data.Conf, data.BaseConf) = (conf, baseConf);
        args.def.AttackBuffer(args.atk, data);
    }

    /// <summary>Thrown entities pass through other entities, and lesser dead monsters also through walls.</summary>
    public static void SetLayer(EntityBase entity) =>
        GameLayer.SetLayer(entity.sceneObject, CheckDeadHitBack(entity) ? GameLayer.IgnoreWall : GameLayer.IgnoreNPC);

    /// <summary>After the landing a living entity collides with others again, and is pushed out of them.</summary>
    public static void ResetLayer(EntityBase entity)
    {
        if (entity.IsDead) return;
        GameLayer.SetLayer(entity.sceneObject, EntityManager.GetEntityLayer(entity.entityType));
        entity.MoveCtrl?.LeaveOthers();
    }

    /// <summary>The target is thrown away from the attacker, or in a direction relative to the attack.</summary>
    public static Vector3 CalcHitTargetPoint(Vector3 atkPos, Vector3 atkDir, EntityBase def, int[] blowfly)
    {
        var direction = blowfly[0] != 0 ? Vector3.Transform(atkDir, Space.FromAngles(0, blowfly[1], 0))
            : def.position == atkPos ? atkDir : def.position - atkPos;
        return def.position + direction.NormalizeOnXZ() * (blowfly[2] / Constants.UnitOfDistance);
    }

    /// <summary>Whether the target is a lesser monster that just died, and whose corpse doesn't fade out.</summary>
    private static bool CheckDeadHitBack(EntityBase def) =>
        def is { IsDead: true, entityType: EntityType.Monster, power: <= StrongestThrownDead }
        && CommonConfigs.Fight_DeadHitBack.Length > 0 && def.GetDieConfig() is { DieOutTime: <= 0 };

    private static BuffData? MakeDead(in HitBackArgs args) => Enabled(CommonConfigs.Fight_DeadHitBack) is { } list
        ? Make(args, list, DeadHitStrength,
            args.computeContext?.Position ?? args.atk.position, args.computeContext?.forward ?? args.atk.forward)
        : null;

    private static BuffData? MakeSkill(in HitBackArgs args)
    {
        if (args is not { computeContext: { } context, damageResult: not null, confSkillLevel: { } skill, def: var def })
            return null;
        var strength = skill.AtkValue - def.SkinValue;
        if (strength <= 0 || def.IsDizzy || def.IsPetrify || (!context.IgnoreSuperArmor && (def.IsSuperArmor || def.Armor > 0)))
            return null;
        var blowfly = def.CharactorState switch
        {
            CharactorStateType.Stand => skill.GetBlowflyStand(context.ImpactSection),
            CharactorStateType.Float => skill.GetBlowflyAir(context.ImpactSection),
            CharactorStateType.Down => skill.GetBlowflyTare(context.ImpactSection),
            _ => null,
        };
        return Enabled(blowfly) is { } list ? Make(args, list, strength, context.Position, context.forward) : null;
    }

    private static BuffData Make(in HitBackArgs args, int[] list, int strength, Vector3 position, Vector3 direction) => new()
    {
        AttackGId = args.atk.gid,
        Skill = args.confSkillLevel,
        Args = list,
        ExtraArgs = [strength, CalcHitTargetPoint(position, direction, args.def, list)],
    };

    /// <summary>Null for a list that causes no knock-back.</summary>
    private static int[]? Enabled(int[]? list)
    {
        if (list is not [>= 0, ..]) return null;
        if (list.Length >= ArgsCount) return list;
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "击退参数不足{0}个: {1}", ArgsCount, string.Join(",", list));
        return null;
    }
}

/// <summary>Attacker, target and cause of a knock-back.</summary>
public readonly record struct HitBackArgs(EntityBase atk, EntityBase def, ConfSkillLevel? confSkillLevel,
    ComputeContext? computeContext = null, DamageResult? damageResult = null)
{
    public static HitBackArgs FromContext(ComputeContext context, DamageResult damage) =>
        new(context.Attacker, damage.Target, context.Skill, context, damage);
}
