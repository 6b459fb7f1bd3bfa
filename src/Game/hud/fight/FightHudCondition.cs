/// <summary>
/// Which hits are shown in which way, depending on the target's side, kind and power: the first matching rule counts. The rules
/// are read on a worker thread; until then, and outside fights, nothing is shown.
/// </summary>
public static class FightHudCondition
{
    private const string Table = "FightHudCondition";

    /// <summary>Only rules of this type are used.</summary>
    private const int FightTypeInUse = 1;

    private static readonly bool resets = GameReset.Join(static () => Conditions = null);
    private static volatile InternalCondition[]? Conditions;

    public static bool Initialized => Conditions is not null;

    public static void Initialize()
    {
        if (Initialized) return;
        using (var table = new ConfigSerCsv<ConfigSerDataFightHudCondition>(Table, true))
        {
            Conditions = [.. table.Where(static row => row.FightType == FightTypeInUse)
                .Select(static row => new InternalCondition(row))];
        }
        ConfigManager.Instance.RemoveConfigText(Table);
    }

    public static bool Armor(EntityBase entity) => GetCondition(entity) is { Armor: true };

    public static bool BreakArmor(EntityBase entity) => GetCondition(entity) is { BreakArmor: true };

    public static bool TimeScale(EntityBase entity) => GetCondition(entity) is { TimeScale: true };

    /// <summary>Whether the entity shows one of the flags; with `flags` 0, whether it shows any.</summary>
    public static bool DamageFlags(EntityBase entity, int flags)
    {
        var shown = GetCondition(entity)?.DamageFlags ?? 0;
        return (flags == 0 ? shown : shown & flags) != 0;
    }

    private static InternalCondition? GetCondition(EntityBase entity)
    {
        if (ScenesManager.Instance.currentScene is not SceneFight || Conditions is not { } conditions) return null;
        // A robot that serves as a pet counts as a pet.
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
        /// Combines entries to a mask. Masks are or-ed. Of bit numbers, 0 clears all earlier ones, -1 among the first two stands
        /// for all, and other negative numbers remove a bit.
        /// </summary>
        public static int ToMask(int[]? entries, bool asMask)
        {
            if (asMask) return (entries ?? []).Aggregate(0, static (all, entry) => all | entry);
            var mask = 0;
            for (var i = 0; i < entries?.Length; i++)
            {
                var entry = entries[i];
                if (entry == 0) mask = 0;
                if (entry == -1 && i < 2) mask = -1;
                if (entry < 0) mask &= ~(1 << -entry);
                if (entry > 0) mask |= 1 << entry;
            }
            return mask;
        }
    }
}
