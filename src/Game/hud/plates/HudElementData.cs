namespace UIHud;

/// <summary>The content of a plate. HP, MP and extra HP are fractions of the whole.</summary>
internal sealed class HudElementData
{
    /// <summary>False while a plate is being filled: then every part is set, even if its value isn't new.</summary>
    public bool isInit;

    /// <summary>1 for each part to show: first the name, second the HP bars, sixth the armor.</summary>
    public int[] display = [];
    public HUD_TEAM_TYPE teamType;
    public HUD_POWER_TYPE powerType;
    public string name = "";
    public float hp;
    public float mp;
    public int vip;
    public int teamJob;
    public string gangName = "";
    public int taskTag;
    public float extraHP;
    public int titleId;
    public Color color;

    public bool ShowsName => display is [1, ..];

    public bool ShowsHp => display is [_, 1, ..];

    public bool ShowsMp => display is [_, _, _, _, _, 1, ..];

    public bool IsHero => powerType is HUD_POWER_TYPE.ROLE or HUD_POWER_TYPE.PLAYER;

    public bool IsMonster => powerType is >= HUD_POWER_TYPE.NPC and <= HUD_POWER_TYPE.BOSS;
}
