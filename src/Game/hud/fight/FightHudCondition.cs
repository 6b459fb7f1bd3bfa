/// <summary>
/// Which hits are shown in which way, by the side, kind and power of the target: the first rule that fits it decides. The rules are
/// read on a worker; until then, and outside fights, the answer is no.
/// </summary>
public static class FightHudCondition
{
    private const string Table = "FightHudCondition";

    /// <summary>Rules of any other kind take no part.</summary>
    private const int FightTypeInUse = 1;

    private static readonly bool resets = GameReset.Join(static () => Conditions = null);
    private static volatile InternalCondition[]? Conditions;

    public static bool Initialized => Conditions is not null;

    public static void Initialize()
    {
        if (Initialized) return;
        using (var table = new ConfigSerCsv<ConfigSerDataFightHudCondition>(Table, true))
            Conditions = [.. table.Where(static row => row.FightType == FightTypeInUse).Select(static row => new InternalCondition(row))];
        ConfigManager.Instance.RemoveConfigText(Table);
    }

    public static bool Armor(EntityBase entity) => GetCondition(entity) is { Armor: true };

    public static bool BreakArmor(EntityBase entity) => GetCondition(entity) is { BreakArmor: true };

    public static bool TimeScale(EntityBase entity) => GetCondition(entity) is { TimeScale: true };

    /// <summary>Whether one of these flags shows, or any at all if none is given.</summary>
    public static bool DamageFlags(EntityBase entity, int flags)
    {
        var shown = GetCondition(entity)?.DamageFlags ?? 0;
        return (flags == 0 ? shown : shown & flags) != 0;
    }

    private static InternalCondition? GetCondition(EntityBase entity)
    {
        if (ScenesManager.Instance.currentScene is not SceneFight || Conditions is not { } conditions) return null;
        // A robot in a pet's place is one.
        var type = FightHelper.IsPet(entity) ? EntityType.Pet : entity.entityType;
        foreach (var condition in conditions)
            if (condition.Match(entity.camp, (int)type, entity.power)) return condition;
        return null;
    }

    public sealed class InternalCondition(ConfigSerDataFightHudCondition row)
    {
        private readonly int CampMask = ToMask(row.Camps, true);
        private readonly int TypeMask = ToMask(row.Types, false);
        private readonly int PowerMask = ToMask(row.Powers, true);

        public readonly bool Armor = row.Armor != 0;
        public readonly bool BreakArmor = row.BArmorEffect != 0;
        public readonly int DamageFlags = ToMask(row.Damage, false);
        public readonly bool TimeScale = row.TimeScale != 0;

        public bool Match(int camp, int type, int power) =>
            (camp & CampMask) != 0 && (TypeMask & 1 << type) != 0 && (power & PowerMask) != 0;

        /// <summary>
        /// Masks add up. Of bit numbers, 0 forgets all before it, -1 at the beginning stands for all, and others below 0 take one
        /// away.
        /// </summary>
        public static int ToMask(int[]? entries, bool asMask)
        {
            var mask = 0;
            for (var i = 0; i < entries?.Length; i++)
            {
                var entry = entries[i];
                if (asMask)
                {
                    mask |= entry;
                    continue;
                }
                if (entry == 0) mask = 0;
                if (entry == -1 && i < 2) mask = -1;
                if (entry < 0) mask &= ~(1 << -entry);
                if (entry > 0) mask |= 1 << entry;
            }
            return mask;
        }
    }
}
