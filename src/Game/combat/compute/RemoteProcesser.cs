/*
 * Reports hits to the server instead of computing their damage here. ProcessToServer has ReportOf
 * build one message from the attacker, the skill and the targets, and sends it; only then does
 * Infect queue chained hits. The effects are played last, even when there was nothing to send. The
 * static result and list are refilled on each call, so calls must not overlap.
 */
namespace MORV.EntityExt;

/// <summary>
/// Hits that the server computes: the client reports their targets and shows the hit effects at once. Numbers
/// and HP follow with the answer.
/// </summary>
public static class RemoteProcesser
{
    private const int BackHit = (int)FIGHT_HUD_TYPE.BEI_JI;

    /// <summary>
    /// Reused for each target with nothing but Target set here, since the damage isn't known yet.
    /// </summary>
    private static readonly DamageResult cacheDmgResult = new();
    private static readonly List<p_hit_c_data> Entries = [];

    public static bool MaybeToServer(ComputeContext context) =>
        context.Attacker.isNeedSync || FightHelper.IsTakeOverHit(context.Attacker.gid) || context.Attacker.isServerCtrl;

    public static void ProcessToServer(ComputeContext context, List<EntityBase> defs)
    {
        if (ReportOf(context, defs) is { } report)
        {
            ScenesManager.Instance.TOSEntityHit(new m_fight_hit_tos { hits = [report] });
            Infect(context, defs);
        }
        ProcessFakeVision(context, defs);
    }

    public static void ProcessFakeVision(ComputeContext context, List<EntityBase> defs)
    {
        foreach (var def in defs)
        {
            // A target that fails this test shows no effect, but ReportOf doesn't apply the test
            // and may still report it.
            if (!ComputePipeline.PreConditionDamage(context, def)) continue;
            cacheDmgResult.Target = def;
            VisionProcesser.HitEffect(context, cacheDmgResult);
        }
    }

    private static p_hit_c? ReportOf(ComputeContext context, List<EntityBase> defs)
    {
        var (attacker, skill) = (context.Attacker, context.Skill);
        // The clients of other players report the hits of their entities, unless the server hands these entities to this client.
        if (attacker.isServerCtrl && BelongsToPlayer(attacker.entityType) && !FightHelper.IsTakeOverHit(attacker.gid))
            return null;
        // The list still holds the entries of the previous report. The message gets its own copy
        // below, so clearing can't empty a report that was already built.
        Entries.Clear();
        var (hasPositions, own) = (false, (p_hit_c_data?)null);
        foreach (var def in defs)
        {
            if (def.gid <= 0 || (def == EntityManager.Instance.EntityRole && FightHelper.IsTakeOverHit(def.gid))) continue;
            var entry = new p_hit_c_data { gid = def.gid, hit_type = ComputePipeline.IsBackHit(context, def) ? BackHit : 0 };
            // The position goes along only if the skill's attack value exceeds the target's
            // SkinValue: 50 against 30 sends it, 30 against 30 doesn't. One such target is enough
            // to add the position and direction of the hit itself.
            if (skill.AtkValue > def.SkinValue)
            {
                entry.def_pos = PosOf(def.position);
                hasPositions = true;
            }
            // An attacker among its own targets is held back, so that its entry comes last in the
            // report.
            if (def == attacker) own = entry;
            else Entries.Add(entry);
        }
        if (own is not null) Entries.Add(own);
        if (Entries.Count == 0) return null;
        return new p_hit_c
        {
            atk_gid = attacker.gid,
            skill_id = skill.ID,
            seg = context.ImpactSection,
            atk_type = context.HitEffect.attackType,
            atk_pos = hasPositions ? PosOf(context.Position) : null,
            atk_dir = hasPositions ? PosOf(context.forward) : null,
            hits = [.. Entries],
        };
    }

    private static bool BelongsToPlayer(EntityType type) =>
        type is EntityType.Player or EntityType.Pet or EntityType.PlayerMirror or EntityType.RoleMirror or EntityType.Robot;

    private static p_pos PosOf(Vector3 position) => new() { tx = position.X, ty = position.Y, tz = position.Z };

    /// <summary>Chained hits are collected for a moment and reported together.</summary>
    private static void Infect(ComputeContext context, List<EntityBase> defs)
    {
        if (context.Indirect is not { } source || FindInfection(context) is not { } arg) return;
        var attacker = context.Attacker;
        DelayCombineHitProto? report = null;
        foreach (var def in defs)
        {
            if (def == source || (def.IsInvincible && !arg.IgnoreGod)
                || !ComputePipeline.IsTarget(attacker, def, arg.CampMask, arg.PowerMask)) continue;
            // Fetched only for the first accepted target, so a hit that infects nobody opens no
            // collected report.
            report ??= DelayRemoteProcesser.Instance.GetOrAdd(attacker.gid);
            report.AddHit(source.gid, def.gid);
        }
    }

    /// <summary>
    /// The first Infect buff of this impact section decides; a missing list counts as empty.
    /// </summary>
    private static ConfSkillArg_Buffer? FindInfection(ComputeContext context)
    {
        foreach (var arg in context.Skill.GetBuffer(context.ImpactSection) ?? [])
            if (BuffManager.Instance.GetBaseConfByLevelId(arg.BufferId) is { State: (int)BuffTypeEnum.Infect }) return arg;
        return null;
    }
}
