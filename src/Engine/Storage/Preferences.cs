using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The player's stored settings: a small file that is replaced in one step, so that a crash while saving keeps the previous one.
/// Values are texts, whole numbers or floats; reading a value as another type returns the default.
/// </summary>
[ForScripts]
public static class Preferences
{
    /// <summary>Seconds. A dragged slider changes its value in every frame, which would be too many writes.</summary>
    private const double LongestUnsaved = 5;

    private static readonly Dictionary<string, object> Values = [];

    /// <summary>What was set or deleted since the last save; all else may have been saved by another client meanwhile.</summary>
    private static readonly HashSet<string> Changed = [];
    private static double saveDue = double.PositiveInfinity;
    private static string? file;

    /// <summary>Opens a file; with null, values are only kept in memory.</summary>
    public static void Open(string? path)
    {
        Values.Clear();
        Changed.Clear();
        file = path;
        ReadFile(Values);
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int missing = 0) => Values.GetValueOrDefault(key) is int value ? value : missing;

    public static float GetFloat(string key, float missing = 0) => Values.GetValueOrDefault(key) is float value ? value : missing;

    public static string GetText(string key, string missing = "") => Values.GetValueOrDefault(key) as string ?? missing;

    public static void Set(string key, int value) => Store(key, value);

    public static void Set(string key, float value) => Store(key, value);

    public static void Set(string key, string value) => Store(key, value ?? "");

    public static void Delete(string key)
    {
        if (Values.Remove(key)) Note(key);
    }

    /// <summary>Called in every frame. Saves changes after a few seconds, for the case that the client is killed.</summary>
    internal static void Step()
    {
        if (Clock.RealSeconds >= saveDue) Save();
    }

    /// <summary>Writes the file if anything has changed. The frame loop calls this when the client closes, too.</summary>
    public static void Save()
    {
        saveDue = double.PositiveInfinity;
        if (Changed.Count == 0 || file is null) return;
        // Clients that are closed together save one after another: otherwise the changes of one of them would be lost.
        using var claim = ProcessClaim.Await(Path.ChangeExtension(file, ".claim"));
        // A new dictionary, since this client goes on with the values that it has read at its start.
        var stored = new Dictionary<string, object>();
        IEnumerable<string> own = ReadFile(stored) ? Changed : Values.Keys;
        foreach (var key in own)
            if (Values.TryGetValue(key, out var value)) stored[key] = value;
        try
        {
            // The folder may have been cleared away meanwhile.
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            SafeFile.Write(file, ToJson(stored));
            Changed.Clear();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The preferences could not be saved: {exception.Message}");
        }
    }

    /// <summary>Names begin with a letter for the type of their value.</summary>
    private static byte[] ToJson(Dictionary<string, object> values)
    {
        var json = new MemoryStream();
        using (var writer = new Utf8JsonWriter(json, new JsonWriterOptions { Indented = true }))
        {
            writer.WriteStartObject();
            foreach (var (key, value) in values)
            {
                var (kind, text) = value switch
                {
                    int number => ('i', number.ToString(CultureInfo.InvariantCulture)),
                    float number => ('f', number.ToString("R", CultureInfo.InvariantCulture)),
                    _ => ('t', (string)value),
                };
                writer.WriteString(kind + key, text);
            }
            writer.WriteEndObject();
        }
        return json.ToArray();
    }

    /// <summary>Reads the file's values, except those that were changed here; false if it is missing or damaged.</summary>
    private static bool ReadFile(Dictionary<string, object> into)
    {
        if (!File.Exists(file)) return false;
        try
        {
            using var text = JsonDocument.Parse(SafeFile.Read(file));
            foreach (var property in text.RootElement.EnumerateObject())
                if (property.Value.ValueKind == JsonValueKind.String) Read(property.Name, property.Value.GetString()!, into);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException
            or IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"{Path.GetFileName(file)} cannot be read, so its values are ignored: {exception.Message}");
            return false;
        }
    }

    /// <summary>Reads a value; an invalid one is skipped.</summary>
    private static void Read(string name, string value, Dictionary<string, object> into)
    {
        if (name.Length == 0) return;
        var (kind, key) = (name[0], name[1..]);
        if (Changed.Contains(key)) return;
        if (kind == 't') into[key] = value;
        else if (kind == 'i' && int.TryParse(value, CultureInfo.InvariantCulture, out var whole)) into[key] = whole;
        else if (kind == 'f' && float.TryParse(value, CultureInfo.InvariantCulture, out var number)) into[key] = number;
    }

    private static void Store(string key, object value)
    {
        if (Values.TryGetValue(key, out var old) && old.Equals(value)) return;
        Values[key] = value;
        Note(key);
    }

    private static void Note(string key)
    {
        Changed.Add(key);
        saveDue = Math.Min(saveDue, Clock.RealSeconds + LongestUnsaved);
    }
}
