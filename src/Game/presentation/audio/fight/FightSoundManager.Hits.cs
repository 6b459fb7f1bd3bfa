/// <summary>Sounds of hits that the hero deals or takes.</summary>
public sealed partial class FightSoundManager
{
    private readonly HeroSound _AttackDefend = new("AttackDefend");

    /// <summary>The number of hit sounds in the current frame.</summary>
    private int attackSounds;

    private enum HitKind
    {
        Single,
        Multi,
        Crit,
        Rebound,

        /// <summary>Damage of a buff on the ground, which has no attacker's sound.</summary>
        Silent,
    }

    /// <summary>Plays the sounds of a hit that this client computed.</summary>
    public void LocalProcess(ComputeContext context)
    {
        var reflects = false;
        foreach (var other in context.ExtDamageResults)
            reflects |= (other.TypeFlags & FormulaConst.Damage_Flag_Reflect) != 0 && other.Attacker == context.Attacker;
        var isBuff = context.SourceType
            is DamageSourceType.SceneBuffEnter or DamageSourceType.SceneBuffTick or DamageSourceType.SceneBuffExit;
        foreach (var result in context.DamageResults)
        {
            var kind = reflects || (result.TypeFlags & FormulaConst.Damage_Flag_Rebound) != 0 ? HitKind.Rebound
                : isBuff ? HitKind.Silent
                : (result.TypeFlags & FormulaConst.Damage_Flag_Crit) != 0 ? HitKind.Crit
                : context.DamageResults.Count > 1 ? HitKind.Multi : HitKind.Single;
            Hit(context.Attacker, result.Target, kind, result.FirstBreakArmor, context.HitEffect.attackType);
        }
    }

    /// <summary>Plays the sounds of the hits in one message of the server.</summary>
    public void RemoteProcess(p_damage[] hits)
    {
        if (!ScenesManager.Instance.IsInFight) return;
        foreach (var hit in hits)
        {
            // Damage of buffs makes no sound.
            if (hit.buff_base_id >= 0 || EntityManager.Instance.GetUpdateEntity(hit.atk_gid) is not { } attacker
                || EntityManager.Instance.GetUpdateEntity(hit.gid) is not { } target) continue;
            var (strikes, isReflected) = LookAround(hits, hit.atk_gid);
            var kind = isReflected ? HitKind.Rebound
                : Has(hit, FIGHT_HUD_TYPE.BAO_JI) ? HitKind.Crit
                : strikes > 1 ? HitKind.Multi
                : HitKind.Single;
            Hit(attacker, target, kind, target.BrokeArmorFirst, hit.atk_type);
        }
    }

    /// <summary>How many targets an attacker hits, and whether damage is reflected to that attacker.</summary>
    private static (int Strikes, bool IsReflected) LookAround(p_damage[] hits, long attacker)
    {
        var (strikes, isReflected) = (0, false);
        foreach (var hit in hits)
        {
            if (hit.atk_gid == attacker) strikes++;
            if (hit.gid == attacker) isReflected |= Has(hit, FIGHT_HUD_TYPE.FAN_SHE) || Has(hit, FIGHT_HUD_TYPE.FAN_SHANG);
        }
        return (strikes, isReflected);
    }

    private static bool Has(p_damage hit, FIGHT_HUD_TYPE type) => hit.type is { } types && Array.IndexOf(types, (int)type) >= 0;

    private void Hit(EntityBase attacker, EntityBase target, HitKind kind, bool breaksArmor, int attackType)
    {
        if (breaksArmor)
        {
            BreakArmor(target);
            return;
        }
        if (IsHero(attacker)) Attack(attacker, target, kind, attackType);
        if (IsHero(target)) Defend(target, attackType);
    }

    private void Attack(EntityBase hero, EntityBase target, HitKind kind, int attackType)
    {
        var row = ConfOf(target);
        switch (kind)
        {
            case HitKind.Rebound:
                _AttackDefend.PlayOneShot(row is { Rebound: > 0 } ? row.Rebound : ConfOf(hero)?.Rebound ?? 0);
                break;
            case HitKind.Crit:
                _AttackDefend.PlayOneShot(row?.Crit ?? 0);
                break;
            case HitKind.Single:
                PlayAttack(Draw(row?.Attack, attackType));
                break;
            case HitKind.Multi when attackSounds < CommonConfigs.AttackSoundMax:
                PlayAttack(Draw(row?.AttackMulti, attackType));
                break;
        }
    }

    private void PlayAttack(int soundId)
    {
        if (soundId <= 0) return;
        attackSounds++;
        _AttackDefend.PlayOneShot(soundId);
    }

    private void Defend(EntityBase hero, int attackType)
    {
        _AttackDefend.PlayOneShot(Draw(ConfOf(hero)?.Defend, attackType));
        if (!IsArticulo) CameraSmoothManager.GetInstance()?.cameraMonoDanger.SetCameraAttack(1);
    }

    private void BreakArmor(EntityBase target)
    {
        if (target.power == EntityPowerMask.Boss || target.entityType is EntityType.Role or EntityType.Player)
            _AttackDefend.PlayOneShot(ByCamp(ConfOf(target)?.ArmorBreak, target.camp));
    }

    /// <summary>
    /// Chooses a random sound among those for an attack type, or among those for type 0 if the attack's own type has none. The
    /// list alternates types and sounds.
    /// </summary>
    internal static int Draw(int[]? pairs, int attackType)
    {
        if (pairs is null) return 0;
        return attackType != 0 && DrawOf(attackType) is not 0 and var sound ? sound : DrawOf(0);

        int DrawOf(int kind)
        {
            var first = 0;
            while (first + 1 < pairs.Length && pairs[first] != kind) first += 2;
            var end = first;
            while (end + 1 < pairs.Length && pairs[end] == kind) end += 2;
            return end == first ? 0 : pairs[first + RandomSource.Range(0, (end - first) / 2) * 2 + 1];
        }
    }
}
