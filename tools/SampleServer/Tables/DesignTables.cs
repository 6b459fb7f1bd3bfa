using System.Text.Json;

namespace SampleServer;

/// <summary>
/// The design tables as their authors wrote them. The client gets the same ones packed; nothing here is shared with its reader.
/// </summary>
internal sealed class DesignTables(string folder, string? package = null)
{
    private readonly Dictionary<string, DesignRow[]> tables = [];

    /// <summary>The server's events of all skills; their file lies in a folder beside the tables.</summary>
    private Dictionary<int, Combo[]> Timelines =>
        field ??= ReadTimelines(Path.Combine(folder, "..", "config", "SkillInfoConfig", "SkillInfoConfig.json"));

    /// <summary>What stops fighters in the bamboo court. The packer takes it from the map; older packages lack it.</summary>
    public Wall[] Walls => field ??= package is not null && Path.Combine(package, "walls.json") is var file && File.Exists(file)
        ? JsonSerializer.Deserialize<Wall[]>(File.ReadAllBytes(file))! : [];

    /// <summary>All rows of a table, in the order of the file.</summary>
    public DesignRow[] this[string name] =>
        tables.TryGetValue(name, out var rows) ? rows : tables[name] = Read(File.ReadLines(Path.Combine(folder, name + ".txt")));

    /// <summary>The server's events in each combo of a skill.</summary>
    public Combo[] TimelineOf(int skill) => Timelines.GetValueOrDefault(skill, []);

    public DesignRow? Find(string name, int id) => Array.Find(this[name], row => row.Key == id);

    private static Dictionary<int, Combo[]> ReadTimelines(string file)
    {
        using var skills = JsonDocument.Parse(File.ReadAllBytes(file));
        return skills.RootElement.EnumerateArray().ToDictionary(
            static skill => skill.GetProperty("id").GetInt32(),
            static skill => skill.GetProperty("combos").EnumerateArray()
                .Select(static combo => new Combo([.. EventsOf(combo)], LinkTimeOf(combo))).ToArray());

        static IEnumerable<SkillEvent> EventsOf(JsonElement combo)
        {
            var end = StepsOf(combo).Select(TimeOf).DefaultIfEmpty().Max();
            return from phase in StepsOf(combo)
                   from step in StepsOf(phase)
                   select SkillEvent.Read(step, TimeOf(phase), end) into skillEvent
                   where skillEvent is not null
                   select skillEvent;
        }

        // Each phase has its own place in the list, the recovery the third one.
        static float LinkTimeOf(JsonElement combo) => StepsOf(combo).Skip(2).Select(TimeOf).FirstOrDefault();

        static float TimeOf(JsonElement phase) => phase.TryGetProperty("time", out var time) ? time.GetSingle() : 0;

        static IEnumerable<JsonElement> StepsOf(JsonElement step) =>
            step.TryGetProperty("children", out var steps) ? steps.EnumerateArray() : [];
    }

    /// <summary>
    /// A wide table goes on below itself: another line of names that begins like the first, then the same rows again.
    /// </summary>
    internal static DesignRow[] Read(IEnumerable<string> lines)
    {
        var rows = new List<DesignRow>();
        string[] first = [], names = [], keys = [];
        foreach (var line in lines.Where(static line => line.Trim() is not ("" or ['#', ..])))
        {
            var cells = line.Split(["\t", "  "], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (first.Length == 0) first = names = cells;
            else if (cells[0] == first[0]) (names, keys) = (cells, [.. cells.Intersect(first)]);
            else if (keys.Length == 0) rows.Add(new DesignRow(names.Zip(cells)));
            else rows.Find(row => keys.All(key => row[key] == cells[Array.IndexOf(names, key)]))?.Add(names.Zip(cells));
        }
        return [.. rows];
    }
}
