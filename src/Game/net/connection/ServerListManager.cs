/// <summary>The server list for the scripts, and the server that the player has chosen from it.</summary>
[ForScripts]
public sealed class ServerListManager : Singleton<ServerListManager>
{
    /// <summary>The chosen server, written by the scripts.</summary>
    public string? selectIp;
    public int selectPort;

    /// <summary>The account for which the list is requested without a channel.</summary>
    public string? account;

    private ServerListLoader? _serverlistLoader;

    public ServerListManager() => CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, Clear);

    /// <summary>The last list that the scripts accepted.</summary>
    public string? serverListStr { get; private set; }

    /// <summary>Adds a loader to the object, unless there is one already.</summary>
    [NotForScripts]
    public void InitServerlistLoader(SceneObject root)
    {
        if (_serverlistLoader.Exists()) return;
        _serverlistLoader = root.Add<ServerListLoader>();
        _serverlistLoader.FinishLoadServerList = OnFinishLoadServerList;
    }

    /// <summary>Does nothing for a channel's player who isn't logged in there yet.</summary>
    public void StartDownloadServerlist()
    {
        if (ConnectionHost.Current.Account is { IsUsed: true, IsLoggedIn: false }) return;
        _serverlistLoader.IfExists()?.StartDownLoad();
    }

    /// <summary>Passes a list to the scripts. If they reject it, the previous list stays.</summary>
    public void OnFinishLoadServerList(string text)
    {
        var previous = serverListStr;
        serverListStr = text;
        try
        {
            CoreDispatcher.DispatchToLua(CoreEvent.SERVER_LIST_DOWNLOAD_FINISH, text);
        }
        catch
        {
            serverListStr = previous;
            throw;
        }
    }

    /// <summary>Reports which server was recommended and which one the player chose instead.</summary>
    public void PostManualSelectServer(string uid, int recommend, int select)
    {
        var address = ConnectionHost.Current.ServerList.ChoiceAddress;
        if (address.Length == 0) return;
        var full =
            $"{address}?uid={Uri.EscapeDataString(uid)}&recommend={recommend}&select={select}&time={TimeUtil.GetTimeStamp()}";
        GameLogManager.Instance.Log(GameLogDefine.Default, $"PostManualSelectServer:{full}");
        _ = new UrlRequest(full);
    }

    public void Clear()
    {
        selectIp = account = serverListStr = null;
        selectPort = 0;
    }
}
