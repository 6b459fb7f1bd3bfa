/*
 * Checks that the ids in the sample game's tables and JSON texts lead to something that exists.
 * The constructor packs the tables and makes the texts in memory, keyed by name; the test then
 * follows the references from rows into texts and back, with Rows reading a table and Below
 * walking a tree.
 */
using Engine.Generated;
using Pack.Art;
using Pack.Bundles;
using Pack.Tables;

namespace Game.Tests.Data;

public sealed class ConfigTextTests : GameTest
{
    private readonly Dictionary<string, JsonNode> texts;
    private readonly Dictionary<string, byte[]> tables;

    public ConfigTextTests()
    {
        GameLayer.Configure();
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        // Climbs from the build output to the first folder that has content/tables, so the tests
        // must run from within the source tree.
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at!.FullName, "content", "tables"))) at = at.Parent;
        var content = Path.Combine(at.FullName, "content");
        tables = TablePacker.Pack(Path.Combine(content, "tables"), []);
        // Only recipes under config/ are made. The cast throws if one yields anything but bytes,
        // and a repeated name throws in ToDictionary.
        texts = ContentFiles.Texts(content).Concat(ArtRecipes.All(content))
            .Where(static recipe => recipe.Key.StartsWith("config/", StringComparison.Ordinal))
            .SelectMany(static recipe => recipe.Make(new OtherBundles())).Cast<BytesAsset>()
            .ToDictionary(static text => text.Name, static text => new JsonNode(Json.Deserialize(text.Text)));
    }

    [Fact]
    public void All_that_the_sample_tables_and_texts_refer_to_exists()
    {
        var skills = Rows<ConfigSerDataSkillBase>("SkillBase").Select(static row => row.ID).ToHashSet();
        var groups = Rows<ConfigSerDataMonsterGroup>("MonsterGroup").Select(static row => row.ID).ToHashSet();
        // Maps each skin to its number of bones. A missing skin fails at the indexer, one without
        // bones at the comparison.
        var dressed = texts["Avatar"]["ListSkin"].toList()
            .ToDictionary(static s => s["SkinId"].toInt(), static s => s["ListBone"].toList().Count);
        Assert.All(Rows<ConfigSerDataChar>("Char").Where(static row => row.BodySkinId > 0),
            row => Assert.True(dressed[row.BodySkinId] > 0));
        // The second argument of an ActionAttack node is its skill. Assert.Subset takes the
        // permitted set first.
        Assert.All(Rows<ConfigSerDataAI>("AI"), row => Assert.Subset(skills,
            Below(texts["AIConfs_" + row.BTreeId], "childs").Where(static node => node["type"].toString() == "ActionAttack")
                .Select(static node => node["args"][1].toInt()).ToHashSet()));
        Assert.All(Rows<ConfigSerDataFightMake>("FightMake"), row => Assert.Subset(groups,
            texts["ChapterConfs_" + row.FightModel]["nodes"].toList()
                .SelectMany(static node => node["necessityTriggers"].toList())
                .SelectMany(static trigger => trigger["configIdArray"].toList()).Select(static id => id.toInt()).ToHashSet()));
    }

    /// <summary>
    /// Yields the node itself, then its descendants depth first.
    /// </summary>
    private static IEnumerable<JsonNode> Below(JsonNode node, string children) =>
        node[children].toList().SelectMany(child => Below(child, children)).Prepend(node);

    private List<T> Rows<T>(string table) where T : ConfigBase, new() =>
        [.. RecordStream.ReadList<T>(tables[table], new T().Kind)];
}
