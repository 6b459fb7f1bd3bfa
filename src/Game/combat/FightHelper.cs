/// <summary>Questions about kinds of fights and fighters.</summary>
public static class FightHelper
{
    /// <summary>Whether the two sides are shown to each other while the fight loads.</summary>
    public static bool IsPvPLoading(int type) => (FightType)type is FightType.FAKE_PVP or FightType.PVP or FightType.GUILD_FIRE_PVP
        or FightType.PVP3v3 or FightType.GUILD_PVP or FightType.TREASURE_ZONE_ROB or FightType.FIGHT_TYPE_GUILD_PVPE
        or FightType.CULTIVATE_LAND_OCCUPY or FightType.CULTIVATE_LAND_RED_FIGHT or FightType.FIGHT_TYPE_MONI_3V3
        or FightType.GANG_FIGHT_MONSTER;
}
