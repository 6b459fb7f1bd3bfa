using GameBase.LogExt;

/// <summary>Data of the player and the server's clock for the whole client. Most of it is set by scripts.</summary>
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

    /// <summary>The id of the last fight that was started.</summary>
    public long fightId;

    /// <summary>The screen size for which panels are designed.</summary>
    public float ScreenHeight = 750;
    public float ScreenWidth = Screen.Width * 750 / Screen.Height;
    public int ServerLoginTime;

    public static Global Instance => instance ??= new Global();

    /// <summary>The server's time, in whole seconds since 1970.</summary>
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

    /// <summary>Resets the player's id, hero type and level; the other values stay.</summary>
    public void ResetData()
    {
        roleId = 0;
        heroType = 0;
        level = 0;
    }
}
