using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Unicode;

namespace SampleServer;

/// <summary>
/// Everything that the client talks to: the game server, the second server for fights between servers, and the web server.
/// </summary>
public sealed class SampleHost : IDisposable
{
    private static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.Create(UnicodeRanges.All) };

    /// <param name="settings">The folder of the settings that client and server share.</param>
    /// <param name="fileRoot">
    /// The folder of the packaged game, which the web server hands out. Without it no wall stops a fighter.
    /// </param>
    /// <param name="tables">The folder of the design tables; the ones beside the program if it is left out.</param>
    public SampleHost(
        string settings, string? fileRoot = null, int gamePort = 0, int crossPort = 0, int webPort = 0, string? tables = null)
    {
        var mask = Mask.Read(Path.Combine(settings, "mask.txt"));
        using var connection = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(settings, "connection.json")));
        Game = new GameServer(mask, gamePort, tables, fileRoot);
        Cross = new GameServer(mask, crossPort, tables, fileRoot);
        Web = new WebServer(webPort, List, connection.RootElement.GetProperty("signingKey").GetString()!, fileRoot);
    }

    public GameServer Game { get; }

    public GameServer Cross { get; }

    public WebServer Web { get; }

    public void Dispose()
    {
        Game.Dispose();
        Cross.Dispose();
        Web.Dispose();
    }

    private string List() => JsonSerializer.Serialize(
        new
        {
            zone_list = new Dictionary<string, string> { ["1"] = "江湖", ["2"] = "湖畔" },
            server_list = new[] { Describe(1, 1, "青石镇", "open"), Describe(1, 2, "竹院听风", "busy"), Describe(2, 3, "渡口灯火", "full") },
        },
        Readable);

    /// <summary>All entries of the list lead to the same game server.</summary>
    private object Describe(int zone, int id, string name, string state) => new
    {
        zone_id = zone.ToString(),
        server_id = id.ToString(),
        recommend = id == 1 ? "1" : "0",
        ip_addr = "127.0.0.1",
        game_port = Game.Port.ToString(),
        server_name = name,
        state,
    };
}
