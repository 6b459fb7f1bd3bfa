namespace UIHud;

/// <summary>Adds up numbers of one kind that are shown as one. Times are in milliseconds.</summary>
public sealed class FightHudGroup(PLAYER_TYPE playerType, FIGHT_HUD_TYPE hudType, int intervalTime, int hurtValue)
{
    public readonly PLAYER_TYPE PlayerType = playerType;
    public readonly FIGHT_HUD_TYPE HudType = hudType;
    public readonly int IntervalTime = intervalTime;
    public int HurtValue = hurtValue;
    public int LastTime;
}
