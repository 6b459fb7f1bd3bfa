namespace UIHud;

/// <summary>The parts that a plate can have, one of each.</summary>
public enum HUD_UPDATE_ELEMENT
{
    HERO_HP,
    MONSTER_HP,
    NPC_TASK_TAG,
    NAME,
    GANG_NAME,
    TIME_COUNT,
    NICK_NAME,
    TEAMER,
    NPC_CHAT,
    SLIDER,
    BUFF_ICON_LIST,
    DROP_NAME,
    TREASURE_ZONE,
}
