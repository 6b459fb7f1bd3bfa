using GameBase.LogExt;

/// <summary>What the whole client knows of the player and of the server's clock. Most of it is written by the scripts.</summary>
[ForScripts]
public sealed class Global
{
    private static readonly bool resets = GameReset.Join(static () => instance = null);
    private static Global? instance;

    public bool openVip = true;

    /// <summary>0 before the player is known.</summary>
    public long roleId;
    public int heroType;
    public int level;
    public int vip;

    /// <summary>The player's fight power.</summary>
    public int fp;
    public string? roleName;

    /// <summary>The last fight that was started.</summary>
    public long fightId;

    /// <summary>The size that panels are made for.</summary>
    public float ScreenHeight = 750;
    public float ScreenWidth = Screen.Width * 750 / Screen.Height;
    public int ServerLoginTime;

    public static Global Instance => instance ??= new Global();

    /// <summary>Whole seconds since 1970, by the server's clock.</summary>
    public int ServerNowTime
    {
        get => ServerClock.Now;
        set
        {
            Log.Debug(TimeUtil.ConvertIntDateTime(value).ToString("yyyy/M/d H:mm:ss"));
            ServerClock.Now = value;
        }
    }

    public int Platform => 1;

    /// <summary>Forgets whose role it was; the rest stays.</summary>
    public void ResetData()
    {
        roleId = 0;
        heroType = 0;
        level = 0;
    }
}
