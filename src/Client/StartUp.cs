/*
 * Leads from the packaged files to the login. OnCreate starts Run, which reads the flags and the
 * file list, opens the panel, imports the configuration and adds the connection's components. It
 * ends by starting LogIn, which waits for the server list, picks a server and enters the game.
 * ClientHost starts the same LogIn again when asked to, so a new login doesn't repeat the set-up.
 */
using System.Text.Json;
using Engine;
using GameBase.UtilsExt;
using GameData;
using GameEvent;
using GameLoad;

namespace Client;

/// <summary>From the packaged files to the town: flags, file list, configuration, server list, login.</summary>
internal sealed class StartUp : Component
{
    private const string PanelName = "Prefab/UI/Visit/VisitPanel";

    private VisitPanel panel = null!;

    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        StartRoutine(Run());
    }

    private static TxtConfig ReadFlags()
    {
        var flags = new TxtConfig();
        flags.Load(File.ReadAllText(ResURL.localGameDefineUrl));
        flags.Analyze();
        return flags;
    }

    private IEnumerator<Wait> Run()
    {
        // The flags come first, since the log switches on the next line are taken from them.
        GameDefine.Read(ReadFlags());
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = GameDefine.IsOpenLog;
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
        // Sets the panel field before it returns, so the next line can already use it.
        OpenPanel();

        panel.Say("正在读取配置……", 0);
        var importer = Object.Add<ConfigImporter>();
        importer.GetAbFullPath = ResURL.GetABFullPath;
        while (!importer.loadComplete)
        {
            // The import fills the first half of the bar: a progress of 0.8 shows as 0.4. LogIn
            // goes on at 0.6.
            panel.Say("正在读取配置……", importer.Progress * 0.5f);
            yield return Wait.NextFrame;
        }

        var visit = Object.Add<TownVisit>();
        visit.Panel = panel;
        ConnectionHost.Current = new ClientHost(panel, () => StartRoutine(LogIn()));
        Object.Add<NetAppLayer>();
        Object.Add<LoginControl>();
        CoreDispatcher.AddEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, visit.Hear);
        ServerListManager.Instance.InitServerlistLoader(Object);
        StartRoutine(LogIn());
    }

    /// <summary>Also the way back into the town after the session was lost.</summary>
    private IEnumerator<Wait> LogIn()
    {
        panel.Say("正在前往青石镇……", 0.6f);
        ServerListManager.Instance.StartDownloadServerlist();
        while (ServerListManager.Instance.serverListStr is null) yield return Wait.NextFrame;
        ChooseFirstServer(ServerListManager.Instance.serverListStr);
        LoginManager.Instance.EnterGame();
    }

    private void OpenPanel()
    {
        // Templates load inside the call.
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, PanelName, template =>
        {
            var root = template!.Copy();
            root.SurvivesSceneChange = true;
            panel = root.Find("Canvas")!.Add<VisitPanel>();
        });
    }

    private static void ChooseFirstServer(string list)
    {
        using var json = JsonDocument.Parse(list);
        // The list must have at least one server, since index 0 of an empty array throws.
        var server = json.RootElement.GetProperty("server_list")[0];
        ServerListManager.Instance.selectIp = server.GetProperty("ip_addr").GetString();
        // ToString takes the port as a JSON number or as a text, so 8001 and "8001" give the same.
        ServerListManager.Instance.selectPort = int.Parse(server.GetProperty("game_port").ToString());
    }
}
