using System.Globalization;
using System.Reflection;
using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;
using Pack.Bundles;
using Pack.Tables;

namespace Pack.Texts;

/// <summary>The meaning of numbers in texts: the code's enumerations and constants, and the rows of tables.</summary>
internal sealed class Meanings(string content)
{
    private const string RowClass = "ConfigSerData";

    /// <summary>
    /// The largest number of names that an error message lists: for a word that was mistyped, and for one that resembles no name.
    /// </summary>
    private const int Few = 12, Many = 40;

    private readonly string tables = Path.Combine(content, "tables");
    private readonly Dictionary<Type, HashSet<string>> rows = [];

    /// <summary>The effects to which the texts refer.</summary>
    public List<NamedAsset> Effects { get; } = [];

    /// <summary>The files against which the texts are checked.</summary>
    public string[] Files => ContentFiles.FilesIn(tables);

    /// <summary>Whether texts give names to records of this class.</summary>
    public static bool IsNamedInText(Type meaning) => meaning.IsAssignableTo(typeof(IJsonRecord));

    /// <summary>The number for a word; several words for the bits of a mask can be joined by commas.</summary>
    public static int NumberOf(Type meaning, string word)
    {
        var names = NamesOf(meaning);
        if (names.Count == 0) throw new InvalidDataException($"this must be a number, not \"{word}\".");
        string[] words = meaning.IsEnum && !meaning.IsDefined(typeof(FlagsAttribute))
            ? [word]
            : word.Split(',', StringSplitOptions.TrimEntries);
        var sum = 0;
        foreach (var one in words)
        {
            if (!names.TryGetValue(one, out var number))
            {
                var isMistyped = names.Keys.Any(name => IsMistyped(one, name));
                var known = names.Count > (isMistyped ? Few : Many) ? FindSimilar(one, names.Keys) : names.Keys;
                throw new InvalidDataException($"there is no {meaning.Name} \"{one}\"{Suggest(known)}.");
            }
            sum |= number;
        }
        return sum;
    }

    /// <summary>The names with the most similar beginning, for an error message about an unknown word.</summary>
    public static string SuggestSimilar(string word, IEnumerable<string> names) => Suggest(FindSimilar(word, names));

    /// <summary>Throws for a number without a meaning. 0 stands for none, and -1 for no row.</summary>
    /// <param name="place">The place of the number, for error messages.</param>
    public void Check(Type meaning, int number, Func<string> place)
    {
        if (meaning == typeof(Effect) && number > 0) Effects.Add(new NamedAsset($"prefab/effect/{number}", place()));
        if (meaning.IsEnum && number != 0 && int.TryParse(Enum.ToObject(meaning, number).ToString(), out _))
            throw new InvalidDataException($"there is no {meaning.Name} {number}.");
        if (!meaning.IsAssignableTo(typeof(ConfigBase)) || number is 0 or -1) return;
        var table = meaning.Name[RowClass.Length..];
        if (!rows.TryGetValue(meaning, out var keys))
        {
            var file = Path.Combine(tables, table + ".txt");
            rows[meaning] = keys = [.. TablePacker.ReadRows<ConfigBase>(file).Select(static row => row.key!)];
        }
        if (!keys.Contains(number.ToString(CultureInfo.InvariantCulture)))
            throw new InvalidDataException($"the table {table} has no row {number}.");
    }

    private static string Suggest(IEnumerable<string> names) => names.Any() ? "; possible: " + string.Join(", ", names) : "";

    /// <summary>Whether a word begins and ends like the name, but for one letter.</summary>
    private static bool IsMistyped(string word, string name)
    {
        var (first, second) = (word.ToLowerInvariant(), name.ToLowerInvariant());
        var end = first.Reverse().Zip(second.Reverse()).TakeWhile(static pair => pair.First == pair.Second).Count();
        return first.AsSpan().CommonPrefixLength(second) + end >= word.Length - 1;
    }

    private static IEnumerable<string> FindSimilar(string word, IEnumerable<string> names)
    {
        var most = names.Select(Shared).DefaultIfEmpty().Max();
        return names.Where(name => most > 0 && Shared(name) == most);

        int Shared(string name) => word.ToLowerInvariant().AsSpan().CommonPrefixLength(name.ToLowerInvariant());
    }

    private static Dictionary<string, int> NamesOf(Type meaning) =>
        meaning.GetFields(BindingFlags.Public | BindingFlags.Static).Where(static field => field.IsLiteral)
            .ToDictionary(static field => field.Name, static field => Convert.ToInt32(field.GetRawConstantValue()));
}
