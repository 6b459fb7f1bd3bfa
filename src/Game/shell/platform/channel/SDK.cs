/// <summary>
/// The state of the player's account with the channel, for the login and the scripts. Without a channel, all values stay at their
/// defaults.
/// </summary>
[ForScripts]
public sealed class SDK : Singleton<SDK>
{
    [NotForScripts] public const int Type_Init_Fail = 1;
    [NotForScripts] public const int Type_Init_Success = 2;
    [NotForScripts] public const int Type_Login_Fail = 3;
    [NotForScripts] public const int Type_Login_Success = 4;
    [NotForScripts] public const int Type_Logout = 5;
    [NotForScripts] public const int Type_Pay_Fail = 6;
    [NotForScripts] public const int Type_Pay_Success = 7;
    [NotForScripts] public const int Type_Exit_Channel = 8;
    [NotForScripts] public const int Type_Exit_Game = 9;
    [NotForScripts] public const int Type_GetServers_Success = 10;
    [NotForScripts] public const int Type_GetServers_Fail = 11;
    [NotForScripts] public const int Type_SelectServer_Success = 12;
    [NotForScripts] public const int Type_SelectServer_Fail = 13;
    [NotForScripts] public const int Type_Share_Fail = 14;
    [NotForScripts] public const int Type_Share_Success = 15;
    [NotForScripts] public const string LOG_TAG = "[SDK]";

    // Keys of a report about a role.
    public const string ACTION = nameof(ACTION);
    public const string ACTION_ENTER_SERVER = "1";
    public const string ACTION_LEVEL_UP = "2";
    public const string ACTION_CREATE_ROLE = "3";
    public const string ROLE_ID = nameof(ROLE_ID);
    public const string ROLE_NAME = nameof(ROLE_NAME);
    public const string ROLE_LEVEL = nameof(ROLE_LEVEL);
    public const string ZONE_ID = nameof(ZONE_ID);
    public const string ZONE_NAME = nameof(ZONE_NAME);
    public const string BALANCE = nameof(BALANCE);
    public const string VIP = nameof(VIP);
    public const string PARTYNAME = "PARTY_NAME";

    // Keys of the scripts' statistics.
    public const string APP_VERSION = "app_version";
    public const string APP_RES_VERSION = "app_res_version";
    public const string currency = nameof(currency);
    public const string amount = nameof(amount);
    public const string value = nameof(value);
    public const string kingdom = nameof(kingdom);
    public const string phylum = nameof(phylum);
    public const string classfield = nameof(classfield);
    public const string family = nameof(family);
    public const string genus = nameof(genus);
    public const string economyDate = nameof(economyDate);
    public const string economyTime = nameof(economyTime);
    public const string extra = nameof(extra);
    public const string udid = nameof(udid);
    public const string roleId = nameof(roleId);

    private static readonly bool resets = GameReset.Join(static () => isLogin = isInit = isInitSucc = loginPlatform = false);

    /// <summary>Whether an account is logged in with the channel.</summary>
    public static bool isLogin;

    /// <summary>Whether the start of the channel's service was requested.</summary>
    public static bool isInit;

    /// <summary>Whether the channel's service has started.</summary>
    public static bool isInitSucc;

    /// <summary>Whether players log in through the channel; without it, all of the channel's functions are off.</summary>
    public static bool loginPlatform;

    /// <summary>Null before the login.</summary>
    public string? uid;
    public string? channel;

    /// <summary>The account's name at the channel.</summary>
    public string? channelUid;
    public string? accessToken;

    /// <summary>The channel's version.</summary>
    public string? productId;

    /// <summary>The channel's name, as players see it.</summary>
    public string channelStr = "";
    public int agentId = 1;

    public PlatformSDKInit platformSdkInit => field ??= new PlatformSDKInit();

    public static bool IsIOS() => false;

    /// <summary>Starts the channel's service at the first call.</summary>
    public void InitSDK()
    {
        if (isInit) return;
        isInit = true;
        Log("InitSDK");
        platformSdkInit.InitSDK("initCallback", "loginCallback", "payCallback", "shareCallback");
    }

    /// <summary>
    /// Uses the basic logger, since the channel starts before the game's own logger and its first answers are important.
    /// </summary>
    internal static void Log(string text)
    {
        if (GameDefine.IsOpenLog) GameBase.LogExt.Log.Debug($"{LOG_TAG} {text}");
    }
}
