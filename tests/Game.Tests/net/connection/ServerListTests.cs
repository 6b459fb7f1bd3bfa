/*
 * Checks how ServerListManager downloads, verifies and replaces the server list, with a local
 * WebServer that replies with whatever the answer field holds at that moment. Load prepares the
 * host's flags and account, builds a fresh loader and starts the download; Await then drives it
 * until the test's condition holds. ServerListManager.Instance outlives a test, so it is cleared
 * before and after each one. Within a test its list is kept on purpose, since several checks
 * depend on the previous list.
 */
using System.Text.Json;
using SampleServer;

namespace Game.Tests.Net;

public sealed class ServerListTests : ConnectionTest
{
    private const string List = """{"zone_list":{"1":"江湖"},"server_list":[]}""";

    /// <summary>
    /// Gets one entry per request that reaches the server, which lets a test count the attempts.
    /// </summary>
    private readonly List<string> answers = [];
    private string answer = List;
    private SceneObject? root;

    private readonly WebServer web;

    public ServerListTests()
    {
        web = new WebServer(0, Answer, ConnectionSettings.Current.SigningKey);
        ServerListManager.Instance.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        web.Dispose();
        ServerListManager.Instance.Clear();
    }

    /// <summary>
    /// The expected channel is the account's "shop", prefixed with the identification if there is
    /// one: "a" gives "a_shop". A channel set in the flags replaces both. The last case also proves
    /// that "&amp;" and spaces are escaped in the request.
    /// </summary>
    [Theory]
    [InlineData("", "", "shop")]
    [InlineData("", "a", "a_shop")]
    [InlineData("own & channel", "a", "own & channel")]
    public void A_signed_list_is_given_to_a_signed_request(string channel, string identification, string sent)
    {
        Load(WebServer.SignedList, channel, identification);
        Assert.Equal(List, ServerListManager.Instance.serverListStr);
        Assert.Contains((CoreEvent.SERVER_LIST_DOWNLOAD_FINISH, List), ScriptEvents);
        Assert.Contains(Logged,
            line => line.Text.Contains($"account=%E9%98%BF%20%E9%9D%92%3D1&channel={Uri.EscapeDataString(sent)}&"));
    }

    [Fact]
    public void After_three_failed_attempts_the_previous_or_the_built_in_list_is_used()
    {
        // Valid JSON, but without the list's members, so each attempt counts as failed.
        answer = """{"zones":[]}""";
        Load(WebServer.OpenList);
        Assert.Equal(3, answers.Count);
        using var builtIn = JsonDocument.Parse(ServerListManager.Instance.serverListStr!);
        var servers = builtIn.RootElement.GetProperty("server_list").EnumerateArray().ToArray();
        Assert.Equal(["8016", "8017", "8018"], servers.Select(server => server.GetProperty("game_port").GetString()));
        Assert.Equal(ConnectionSettings.Current.FallbackHost, servers[0].GetProperty("ip_addr").GetString());

        answer = List;
        Load(WebServer.OpenList);
        answer = "";
        // Three failures, one success and three more failures make seven requests. Waiting for
        // that count ends the wait at the last attempt.
        Load(WebServer.OpenList, isDone: () => answers.Count == 7);
        // The condition is never true, so time runs on to the limit and the loader can deal with
        // the last failure before the list is checked.
        PassUntil(() => false, most: 3);
        Assert.Equal(List, ServerListManager.Instance.serverListStr);
    }

    [Fact]
    public void A_list_that_the_scripts_reject_is_replaced_by_the_previous_one()
    {
        // The handler throws while answer differs from List, so changing that field also decides
        // whether the scripts accept the list.
        Script = (name, _) =>
        {
            if (name == CoreEvent.SERVER_LIST_DOWNLOAD_FINISH && answer != List) throw new FormatException("no list");
        };
        Load(WebServer.OpenList);
        answer = """{"zone_list":0}""";
        Load(WebServer.OpenList, isDone: () => LoggedErrors.Any());
        Assert.Equal(List, ServerListManager.Instance.serverListStr);
        // The previous list took over, so there was nothing to ask the player.
        Assert.Empty(Host.Alerts);

        // Without a previous list, the player is asked.
        ServerListManager.Instance.Clear();
        Load(WebServer.OpenList, isDone: () => Host.Alerts.Count > 0);
        Assert.Equal(["无法获得服务器列表，请检查网络设置！ 重新获取 退出游戏"], Host.Alerts);
        // Must change before the button is pressed, or the new download would be rejected again.
        answer = List;
        Host.PressFirst!(null);
        Await(() => ServerListManager.Instance.serverListStr == List);
    }

    private void Load(string path, string channel = "", string identification = "", Func<bool>? isDone = null)
    {
        Host.Flags = new ServerListFlags($"http://127.0.0.1:{web.Port}{path}", channel, identification);
        Host.Login = new ChannelAccount(Channel: "shop");
        ServerListManager.Instance.account = "阿 青=1";
        // Removes the loader of an earlier Load, so that Await looks at the new one.
        root?.DestroyNow();
        root = new SceneObject("Loader");
        ServerListManager.Instance.InitServerlistLoader(root);
        // Without this, the finish event of an earlier Load would satisfy the default condition at
        // once.
        ScriptEvents.Clear();
        ServerListManager.Instance.StartDownloadServerlist();
        // Starting again during a download must cause no extra requests; the exact count of 3
        // would reveal them.
        ServerListManager.Instance.StartDownloadServerlist();
        isDone ??= () => ScriptEvents.Any(e => e.Name == CoreEvent.SERVER_LIST_DOWNLOAD_FINISH);
        Await(isDone);
    }

    /// <summary>Time nearly stands still during a request, so that a busy machine reaches no time limit.</summary>
    private void Await(Func<bool> isDone)
    {
        var loader = root!.Get<ServerListLoader>()!;
        // Each round covers one request: time passes until it is under way, then the loop waits
        // for its answer without passing time. The limit allows one round more than MaxLoadTimes.
        for (var request = 0; request <= ServerListLoader.MaxLoadTimes && !isDone(); request++)
        {
            PassUntil(() => isDone() || loader.IsAwaitingAnswer, most: 10);
            Until(() => isDone() || !loader.IsAwaitingAnswer);
        }
        Assert.True(isDone());
    }

    private string Answer()
    {
        lock (answers) answers.Add(answer);
        return answer;
    }
}
