namespace UIHud;

/// <summary>The numbers that fly off fighters.</summary>
public static class FightHud
{
    // Gap: numbers fly.

    private const int FirstSecondary = 10001;

    public static ConfigSerDataHud? GetConfSerHud(FIGHT_HUD_TYPE hudType, PLAYER_TYPE playerType) =>
        GetConfSerHud((int)hudType, (int)playerType);

    public static ConfigSerDataHud? GetConfSerHud(int hudType, int playerType) => null;

    /// <summary>Numbers stay where they are in the world while the hero walks: the first place counts, then each new one.</summary>
    public static void StartUpdateRoleScreenPos(Vector3 rolePosition) { }

    public static void SetUpdateRoleScreenPos(Vector3 rolePosition) { }

    public static void ClearFightHudElement() { }

    /// <summary>How the number of a hit looks, by the server's list of what the hit was.</summary>
    public static FIGHT_HUD_TYPE CompareFightHitHud(int[]? args)
    {
        var strongest = (int)FIGHT_HUD_TYPE.NORMAL;
        foreach (var flag in args ?? [])
            if (flag < FirstSecondary && flag > strongest) strongest = flag;
        return (FIGHT_HUD_TYPE)strongest;
    }

    /// <summary>What the number says besides.</summary>
    public static HUD_UPDATE_CONFIG_CONTENT CompareFightHitSecondHud(int[]? args)
    {
        var strongest = 0;
        foreach (var flag in args ?? [])
            if (flag > FirstSecondary && flag > strongest) strongest = flag;
        return (HUD_UPDATE_CONFIG_CONTENT)strongest;
    }
}

/// <summary>Sums up the numbers of one kind, which are shown together. Times are milliseconds.</summary>
public sealed class FightHudGroup(PLAYER_TYPE playerType, FIGHT_HUD_TYPE hudType, int intervalTime, int hurtValue)
{
    public readonly PLAYER_TYPE PlayerType = playerType;
    public readonly FIGHT_HUD_TYPE HudType = hudType;
    public readonly int IntervalTime = intervalTime;
    public int HurtValue = hurtValue;
    public int LastTime;
}
