using System.Text.Json;
using System.Text.Json.Serialization;
using Client;
using GameLoad;
using Pack.Texts;

namespace Pack.Bundles;

/// <summary>Checks the settings and flags that client and servers read when they start, where a fault would end them.</summary>
internal static class StartFiles
{
    private static readonly JsonSerializerOptions Strict = new(JsonSerializerOptions.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
    };

    public static IEnumerable<string> FindFaults(string content)
    {
        var settings = Path.Combine(content, "settings");
        return new[]
        {
            FindFault<ConnectionSettings>(Path.Combine(settings, "connection.json")),
            FindFault<PhoneSettings>(Path.Combine(settings, "phone.json")),
            FindFault<ServiceSettings>(Path.Combine(settings, "services.json")),
            FindFault(static file => MaskSettings.Read(file), Path.Combine(settings, "mask.txt")),
            FindFault<NoticeInfo[]>(Path.Combine(content, "patch", "notices.json")),
        }.OfType<string>().Concat(FindFlagFaults(Path.Combine(content, ResURL.GAME_DEFINE_FILE_NAME)))
            .Concat(FindFlagFaults(Path.Combine(content, "patch", ResURL.CHECK_FILE_NAME), "version"));
    }

    private static string? FindFault<T>(string file) => FindFault(static file =>
    {
        ContentFiles.ReadJson(file);
        JsonSerializer.Deserialize<T>(File.ReadAllBytes(file), Strict);
    }, file);

    private static string? FindFault(Action<string> read, string file)
    {
        try
        {
            read(file);
            return null;
        }
        catch (JsonException exception)
        {
            return $"{Path.GetFileName(file)}, line {exception.LineNumber + 1}: {exception.Message.Split(" Path:")[0]}";
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            return exception.Message.Replace(file, Path.GetFileName(file));
        }
    }

    /// <summary>
    /// The client ignores unknown flags, but doesn't start with a repeated one, or with a word in place of a number; and "false"
    /// would switch a flag on. All words of a line belong to its value, also a comment.
    /// </summary>
    /// <param name="others">Texts that the file has besides the flags.</param>
    private static IEnumerable<string> FindFlagFaults(string file, params string[] others)
    {
        var known = typeof(GameDefine).GetFields().ToDictionary(static flag => flag.Name, static flag => flag.FieldType);
        foreach (var other in others) known[other] = typeof(string);
        var seen = new HashSet<string>();
        // Copying the file reports that it is missing.
        foreach (var line in File.Exists(file) ? File.ReadLines(file) : [])
        {
            if (line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries) is not [var name, .. var value]) continue;
            var fault = !seen.Add(name) ? $"{name} occurs twice: delete one of the lines"
                : name[0] == '#' ? null
                : !known.TryGetValue(name, out var type) ? $"there is no flag {name}{Meanings.SuggestSimilar(name, known.Keys)}"
                : value.Length > 0 && type != typeof(string) && !int.TryParse(string.Join(' ', value), out _)
                    ? $"{name} must be a whole number, not \"{string.Join(' ', value)}\""
                : null;
            if (fault is not null) yield return $"{Path.GetFileName(file)}: {fault}.";
        }
    }
}
