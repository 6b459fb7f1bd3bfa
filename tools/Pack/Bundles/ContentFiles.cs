using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using BT;
using Client;
using Engine;
using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;
using MORV.SceneExt;
using Pack.Tables;
using Pack.Templates;
using Pack.Texts;

namespace Pack.Bundles;

/// <summary>The bundles that are made straight from files in the content folder.</summary>
internal static class ContentFiles
{
    private const string Strictness =
        "}, { __index = function(_, name) error('there is no message ' .. tostring(name), 2) end })\n";

    private static readonly string[] GoodsTables = ["Goods", "Equip", "Gem"];

    private const string NoUtf8 = ": the file is not in UTF-8: save it in that encoding.";

    /// <summary>
    /// The folders in "config", the class of record that each text contains, and whether it contains a list of them.
    /// </summary>
    private static readonly (string Name, Func<IJsonRecord> Make, bool IsList)[] TextGroups =
    [
        ("AIConfs", static () => new BTNodeBuilder(), false), ("AreaConfs", static () => new AreaRootData(), false),
        ("SkillInfoConfig", static () => new SkillInfo(), true), ("ChapterConfs", static () => new ChapterRoot(), false),
    ];

    /// <summary>The JSON texts: each group has a folder in "config" and a bundle of its own.</summary>
    public static IEnumerable<BundleRecipe> Texts(string content) => Texts(content, new Meanings(content));

    /// <summary>The assets that the texts refer to, also those with errors, which are reported when they are packed.</summary>
    public static IEnumerable<NamedAsset> FindAssets(string content)
    {
        var meanings = new Meanings(content);
        foreach (var recipe in Texts(content, meanings))
        {
            try
            {
                recipe.Make(new OtherBundles());
            }
            catch (InvalidDataException)
            {
                // Packing the text tells it.
            }
        }
        foreach (var effect in meanings.Effects) yield return effect;
    }

    /// <summary>
    /// All scripts in one bundle, by their file names with extension. Two scripts are generated: the descriptions of the messages
    /// and of the goods.
    /// </summary>
    public static IEnumerable<BundleRecipe> Scripts(string content)
    {
        var files = FilesIn(Path.Combine(content, "scripts"));
        yield return new BundleRecipe("luas64", [.. files, .. GoodsTables.Select(table => TableFile(content, table))], _ =>
        {
            BytesAsset[] scripts =
                [.. files.Select(static f => new BytesAsset(Path.GetFileName(f), File.ReadAllBytes(f))), Messages(), Goods(content)];
            var sameNames = files.GroupBy(Path.GetFileName).Where(static group => group.Count() > 1)
                .Select(static group => $"{string.Join(" and ", group)}: two scripts have the same name: rename one of them.");
            string[] faults = [.. sameNames, .. scripts.Select(FindFault).OfType<string>()];
            if (faults.Length > 0) throw new InvalidDataException(string.Join('\n', faults));
            return scripts;
        });
    }

    /// <summary>
    /// All message and record classes, with their fields in the order in which they are sent; records have no id.
    /// </summary>
    public static BytesAsset Messages()
    {
        var text = new StringBuilder("return setmetatable({\n");
        foreach (var type in MessageCatalogue.AllClasses())
        {
            var fields = type.Fields.Select(static f =>
                $"{f.Name}:{f.Record?.Name ?? f.Form.ToString().ToLowerInvariant()}{(f.IsArray ? "[]" : "")}");
            var mark = MessageCatalogue.Find(type.Id) is { IsHandledByCore: true } row && row.toc == type ? ", isOfCore = true" : "";
            text.Append($"  {type.Name} = {{ id = {type.Id}, fields = '{string.Join(' ', fields)}'{mark} }},\n");
        }
        return new BytesAsset("Messages.lua", Encoding.UTF8.GetBytes(text.Append(Strictness).ToString()));
    }

    /// <summary>The names and qualities of all that heroes can own, and how weapons look in their hands.</summary>
    public static BytesAsset Goods(string content)
    {
        var lines = Rows<ConfigSerDataGoods>("Goods").Select(static row => Line(row.ItemId, row.Name, row.Quality))
            .Concat(Rows<ConfigSerDataEquip>("Equip").Select(static row =>
                Line(row.EquipId, row.Name, row.Quality, $", skin = {row.WeaponSkin}, material = {row.WeaponMaterial}")))
            .Concat(Rows<ConfigSerDataGem>("Gem").Select(static row => Line(row.Id, row.Name, row.Quality)));
        return new BytesAsset("Goods.lua", Encoding.UTF8.GetBytes($"return {{\n{string.Concat(lines)}}}\n"));

        static string Line(int id, string name, int quality, string look = "") =>
            $"  [{id}] = {{ name = [[{name}]], quality = {quality}{look} }},\n";

        IEnumerable<T> Rows<T>(string table) where T : ConfigBase => TablePacker.ReadRows<T>(TableFile(content, table));
    }

    /// <summary>One bundle for each template; the path of the file in "templates" is its name.</summary>
    public static IEnumerable<BundleRecipe> Templates(string content)
    {
        var folder = Path.Combine(content, "templates");
        var partsFile = PartsFile(content);
        var parts = new Lazy<TemplateParts>(() => TemplateText.ReadParts(partsFile));
        foreach (var file in FilesIn(folder))
        {
            var key = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/').ToLowerInvariant();
            yield return new BundleRecipe(key, [file, partsFile], others => [TemplateText.Read(file, parts.Value, others)]);
        }
    }

    /// <summary>The path of the parts that templates share.</summary>
    public static string PartsFile(string content) => Path.Combine(content, "parts.json");

    /// <summary>All files except the temporary ones of editors.</summary>
    public static string[] FilesIn(string folder) => !Directory.Exists(folder) ? []
        : [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
            .Where(static file => !Path.GetFileName(file).StartsWith('.') && !file.EndsWith('~')).Order(StringComparer.Ordinal)];

    /// <summary>Every error in the text becomes an <see cref="InvalidDataException"/> that names file and line.</summary>
    public static System.Text.Json.Nodes.JsonNode? ReadJson(string file, JsonDocumentOptions options = default)
    {
        var bytes = File.ReadAllBytes(file);
        if (!Utf8.IsValid(bytes)) throw new InvalidDataException(Path.GetFileName(file) + NoUtf8);
        if (bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble))
            throw new InvalidDataException($"{Path.GetFileName(file)}: it begins with a byte order mark: save it without.");
        try
        {
            return System.Text.Json.Nodes.JsonNode.Parse(bytes, null, options);
        }
        catch (JsonException exception)
        {
            var what = exception.Message.Split(" LineNumber")[0];
            // Of a letter such as a Chinese quotation mark, the parser names only the first byte.
            if (what.StartsWith("'0x", StringComparison.Ordinal)) what = $"'{LetterAt(file, exception)}'{what[6..]}";
            throw new InvalidDataException($"{Path.GetFileName(file)}, line {exception.LineNumber + 1}: {what}", exception);
        }
    }

    private static Rune LetterAt(string file, JsonException fault)
    {
        var line = Encoding.UTF8.GetBytes(File.ReadLines(file).ElementAt((int)fault.LineNumber!));
        Rune.DecodeFromUtf8(line.AsSpan((int)fault.BytePositionInLine!), out var letter, out _);
        return letter;
    }

    private static string TableFile(string content, string table) => Path.Combine(content, "tables", table + ".txt");

    private static string? FindFault(BytesAsset script)
    {
        if (!Utf8.IsValid(script.Bytes)) return script.Name + NoUtf8;
        try
        {
            LuaState.Check(script.Bytes, script.Name);
            return null;
        }
        catch (LuaException fault)
        {
            return fault.Message;
        }
    }

    private static IEnumerable<BundleRecipe> Texts(string content, Meanings meanings)
    {
        foreach (var (group, make, isList) in TextGroups)
        {
            var files = FilesIn(Path.Combine(content, "config", group));
            yield return new BundleRecipe("config/config_" + group.ToLowerInvariant(), [.. files, .. meanings.Files], _ =>
                ConfigText.Read(files, make, isList, meanings));
        }
    }
}
