using System.Globalization;
using System.Reflection;
using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;
using Pack.Bundles;
using Pack.Tables;

namespace Pack.Texts;

/// <summary>What the numbers of texts stand for: the code's enumerations and constants, and the rows of the tables.</summary>
internal sealed class Meanings(string content)
{
    private const string RowClass = "ConfigSerData";

    /// <summary>So many names can be told in one line.</summary>
    private const int Few = 12;

    private readonly string tables = Path.Combine(content, "tables");
    private readonly Dictionary<Type, HashSet<string>> rows = [];

    /// <summary>The effects that the texts name.</summary>
    public List<NamedAsset> Effects { get; } = [];

    /// <summary>The files that decide what is right.</summary>
    public string[] Files => ContentFiles.FilesIn(tables);

    /// <summary>Whether texts give names to the things of this kind.</summary>
    public static bool IsNamedInText(Type meaning) => meaning.IsAssignableTo(typeof(IJsonRecord));

    /// <summary>The number that stands for a word; those of masks can be joined by commas.</summary>
    public static int NumberOf(Type meaning, string word)
    {
        var names = NamesOf(meaning);
        if (names.Count == 0) throw new InvalidDataException($"\"{word}\" is no number.");
        string[] words = meaning.IsEnum && !meaning.IsDefined(typeof(FlagsAttribute)) ? [word] : word.Split(',', StringSplitOptions.TrimEntries);
        return words.Aggregate(0, (sum, one) => names.TryGetValue(one, out var number) ? sum | number
            : throw new InvalidDataException($"there is no {meaning.Name} \"{one}\"{But(names.Count > Few ? Alike(one, names.Keys) : names.Keys)}."));
    }

    /// <summary>What else a wrong word could have been: those that begin most like it.</summary>
    public static string ButAlike(string word, IEnumerable<string> names) => But(Alike(word, names));

    /// <summary>A number that nothing has is an error. 0 is as good as none, and -1 names no row.</summary>
    /// <param name="place">Where the number stands.</param>
    public void Check(Type meaning, int number, Func<string> place)
    {
        if (meaning == typeof(Effect) && number > 0) Effects.Add(new NamedAsset($"prefab/effect/{number}", place()));
        if (meaning.IsEnum && number != 0 && int.TryParse(Enum.ToObject(meaning, number).ToString(), out _))
            throw new InvalidDataException($"there is no {meaning.Name} {number}.");
        if (!meaning.IsAssignableTo(typeof(ConfigBase)) || number is 0 or -1) return;
        var table = meaning.Name[RowClass.Length..];
        if (!rows.TryGetValue(meaning, out var keys))
            rows[meaning] = keys = [.. TablePacker.ReadRows<ConfigBase>(Path.Combine(tables, table + ".txt")).Select(static row => row.key!)];
        if (!keys.Contains(number.ToString(CultureInfo.InvariantCulture))) throw new InvalidDataException($"the table {table} has no row {number}.");
    }

    private static string But(IEnumerable<string> names) => names.Any() ? ", but " + string.Join(", ", names) : "";

    private static IEnumerable<string> Alike(string word, IEnumerable<string> names)
    {
        var most = names.Max(Shared);
        return names.Where(name => most > 0 && Shared(name) == most);

        int Shared(string name) => word.ToLowerInvariant().AsSpan().CommonPrefixLength(name.ToLowerInvariant());
    }

    private static Dictionary<string, int> NamesOf(Type meaning) => meaning.GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(static field => field.IsLiteral).ToDictionary(static field => field.Name, static field => Convert.ToInt32(field.GetRawConstantValue()));
}
