/*
 * Loads the texts and tables that the checks of fights compare. The texts are all read and parsed
 * when an instance is made, while a table is read on the first request for its row class and then
 * kept. Rows and Find both go through TableOf, so they share one copy of the rows.
 */
using Engine;
using GameBase.UtilsExt;
using GameData;
using Pack.Bundles;
using Pack.Tables;

namespace Pack.Texts;

/// <summary>The texts and tables of fights, each read once. Rows are found by their keys, as in the client.</summary>
internal sealed class FightContent(string folder)
{
    /// <summary>
    /// Keyed by row class; the inner order is that of the rows in the file.
    /// </summary>
    private readonly Dictionary<Type, OrderedDictionary<string, ConfigBase>> tables = [];

    /// <summary>
    /// If two recipes make a text of the same name, the first one wins; without DistinctBy,
    /// ToDictionary would throw.
    /// </summary>
    public Dictionary<string, JsonNode> Texts { get; } =
        ContentFiles.Texts(folder).SelectMany(static recipe => recipe.Make(new OtherBundles())).Cast<BytesAsset>()
            .DistinctBy(static text => text.Name)
            .ToDictionary(static text => text.Name, static text => new JsonNode(Json.Deserialize(text.Text)));

    /// <summary>What happens in skills, by their ids.</summary>
    public ILookup<int, JsonNode> Skills => field ??=
        Texts.GetValueOrDefault("SkillInfoConfig", JsonNode.null_node).toList().ToLookup(static skill => skill["id"].toInt());

    public IEnumerable<string> SkillFiles =>
        ContentFiles.FilesIn(Path.Combine(folder, "config", "SkillInfoConfig")).Select(static file => Path.GetFileName(file));

    public IEnumerable<T> Rows<T>() where T : ConfigBase => TableOf<T>().Values.Cast<T>();

    /// <summary>
    /// The key is compared as text: the number 5 finds the row "5", and a row with two keys needs a
    /// string such as "5,1".
    /// </summary>
    public T? Find<T>(object key) where T : ConfigBase => (T?)TableOf<T>().GetValueOrDefault(key.ToString()!);

    private OrderedDictionary<string, ConfigBase> TableOf<T>() where T : ConfigBase
    {
        if (tables.TryGetValue(typeof(T), out var rows)) return rows;
        // ConfigSerDataFightMake leads to FightMake.txt, so T must be a class whose name begins
        // with this prefix.
        var file = Path.Combine(folder, "tables", typeof(T).Name["ConfigSerData".Length..] + ".txt");
        return tables[typeof(T)] = new(
            TablePacker.ReadRows<ConfigBase>(file).Select(static row => KeyValuePair.Create(row.key!, row)));
    }
}
