using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Engine;
using GameBase.UtilsExt;
using Pack.Bundles;

namespace Pack.Texts;

/// <summary>
/// A text from the folder "config". The game's own classes read it here, so that fields which none of them uses are reported.
/// Names are replaced by the numbers that the game reads; everything else is copied unchanged.
/// </summary>
internal sealed class ConfigText
{
    private readonly string file;
    private readonly byte[] bytes;
    private readonly List<string> faults = [];

    /// <summary>The words to replace: their lengths and numbers, by their offsets in the text.</summary>
    private readonly SortedDictionary<int, (int Length, int Number)> numbers = [];

    /// <summary>The records of the text by their numbers and names.</summary>
    private readonly Dictionary<(Type Kind, int Number), string?> owned = [];
    private readonly Dictionary<(Type Kind, string Name), int> named = [];
    private readonly List<(FieldPlace Place, Type Kind, string Name)> references = [];

    private ConfigText(string file, Meanings meanings)
    {
        this.file = file;
        bytes = File.ReadAllBytes(file);
        Meanings = meanings;
    }

    public Meanings Meanings { get; }

    /// <summary>
    /// Reads the texts and replaces names by numbers. Errors become a single <see cref="InvalidDataException"/>, with one line
    /// for each error that names file, line and node.
    /// </summary>
    /// <param name="make">Creates the record that a text contains, or one record of its list.</param>
    public static List<BytesAsset> Read(string[] files, Func<IJsonRecord> make, bool isList, Meanings meanings)
    {
        var (texts, faults) = (new List<BytesAsset>(), new List<string>());
        foreach (var file in files)
        {
            try
            {
                // Reports texts that aren't valid JSON.
                ContentFiles.ReadJson(file);
                var text = new ConfigText(file, meanings);
                using var json = JsonDocument.Parse(text.bytes);
                text.Check(json.RootElement, make, isList);
                faults.AddRange(text.faults);
                texts.Add(new BytesAsset(Path.GetFileNameWithoutExtension(file), text.WithNumbers()));
            }
            catch (InvalidDataException exception)
            {
                faults.Add(exception.Message);
            }
        }
        return faults.Count == 0 ? texts : throw new InvalidDataException(string.Join('\n', faults));
    }

    public void AddFault(FieldPlace place, string what) => faults.Add($"{Describe(place)}: {what}");

    /// <summary>The file, line and node of a place, for error messages.</summary>
    public string Describe(FieldPlace place)
    {
        var line = bytes.AsSpan(0, OffsetOf(place.Json)).Count((byte)'\n') + 1;
        return $"{Path.GetFileName(file)}, line {line}{(place.Path.Length > 0 ? ", " : "")}{place.Path}";
    }

    public void Replace(JsonElement word, int number) =>
        numbers[OffsetOf(word)] = (JsonMarshal.GetRawUtf8Value(word).Length, number);

    /// <summary>Stores the number of a record and, if it has one, its name.</summary>
    public void Own(Type kind, int number, string? name)
    {
        if (name is not null && !named.TryAdd((kind, name), number))
            throw new InvalidDataException($"another {kind.Name} has the name \"{name}\".");
        // Several records may share a number, but not if a name stands for it.
        if (!owned.TryAdd((kind, number), name) && (name ?? owned[(kind, number)]) is not null)
            throw new InvalidDataException($"another {kind.Name} has the number {number}.");
    }

    /// <summary>Notes a reference by name, which is replaced by a number when all records are known.</summary>
    public void AddReference(FieldPlace place, Type kind, string name) => references.Add((place, kind, name));

    private void Check(JsonElement root, Func<IJsonRecord> make, bool isList)
    {
        if (!isList)
        {
            CheckedFields.Check(this, new FieldPlace(root, ""), _ => make());
        }
        else if (root.ValueKind != JsonValueKind.Array)
        {
            AddFault(new FieldPlace(root, ""), "the file must contain a list in square brackets.");
        }
        else
        {
            var names = new HashSet<string>();
            foreach (var item in root.EnumerateArray())
            {
                var place = new FieldPlace(item, NameOf(item));
                if (!names.Add(place.Path)) AddFault(place, "an earlier entry has the same id: give each its own.");
                CheckedFields.Check(this, place, _ => make());
            }
        }
        foreach (var (place, kind, name) in references)
        {
            if (named.TryGetValue((kind, name), out var number)) Replace(place.Json, number);
            else AddFault(place, $"there is no {kind.Name} \"{name}\"{Meanings.SuggestSimilar(name, NamesOf(kind))}.");
        }
    }

    private IEnumerable<string> NamesOf(Type kind) => named.Keys.Where(key => key.Kind == kind).Select(static key => key.Name);

    private static string NameOf(JsonElement item) =>
        item.ValueKind == JsonValueKind.Object && item.TryGetProperty("id", out var id) ? id.ToString() : "";

    private int OffsetOf(JsonElement json) =>
        bytes.AsSpan().Overlaps(JsonMarshal.GetRawUtf8Value(json), out var offset) ? offset : 0;

    private byte[] WithNumbers()
    {
        var written = new MemoryStream();
        var done = 0;
        foreach (var (start, (length, number)) in numbers)
        {
            written.Write(bytes, done, start - done);
            written.Write(Encoding.ASCII.GetBytes(number.ToString(CultureInfo.InvariantCulture)));
            done = start + length;
        }
        written.Write(bytes, done, bytes.Length - done);
        return written.ToArray();
    }
}
