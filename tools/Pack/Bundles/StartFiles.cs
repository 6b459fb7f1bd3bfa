using System.Text.Json;
using System.Text.Json.Serialization;
using Client;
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
        }.OfType<string>().Concat(FindUnknownFlags(Path.Combine(content, "game.txt")));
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

    private static IEnumerable<string> FindUnknownFlags(string file)
    {
        var flags = typeof(GameDefine).GetFields().Select(static field => field.Name).ToList();
        return File.ReadLines(file).Select(static line => line.Split([' ', '='], 2)[0])
            .Where(flag => flag.Length > 0 && !flags.Contains(flag))
            .Select(flag => $"{Path.GetFileName(file)}: there is no flag {flag}{Meanings.SuggestSimilar(flag, flags)}.");
    }
}
