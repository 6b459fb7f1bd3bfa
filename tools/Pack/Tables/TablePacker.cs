using System.Collections;
using System.Reflection;
using Engine;
using GameData;
using Generators;
using MORV.EntityExt;
using MORV.SceneExt;
using Pack.Bundles;

namespace Pack.Tables;

/// <summary>Converts the texts of the design tables to the streams that the client reads.</summary>
public static class TablePacker
{
    private static readonly string[] Bundles = ["Skill", "Icon", "Usual", "Unusual", "Normal"];
    private static readonly List<TableSchema> Schemas = TableSchema.Parse(ReadSchema(), []);

    /// <summary>
    /// The stream of each table by its name. With any error in the tables there are no streams, and `faults` gets one line for
    /// each error, with file, row and column.
    /// </summary>
    public static Dictionary<string, byte[]> Pack(string folder, List<string> faults)
    {
        var known = faults.Count;
        var tables = Read(folder, faults);
        return faults.Count > known ? [] : tables.ToDictionary(static t => t.Key, static t => Write(t.Value));
    }

    /// <summary>The five bundles that hold tables. Tables refer to each other, so each bundle depends on all the files.</summary>
    internal static IEnumerable<BundleRecipe> Recipes(string content)
    {
        var folder = Path.Combine(content, "tables");
        var files = ContentFiles.FilesIn(folder);
        var read = new Lazy<(Dictionary<string, TableFile> Tables, List<string> Faults)>(() =>
        {
            var faults = new List<string>();
            return (Read(folder, faults), faults);
        });
        return Bundles.Select(bundle => new BundleRecipe("config/config_" + bundle.ToLowerInvariant(), files, _ =>
        {
            // Each bundle reports the errors in its own tables.
            var faults = read.Value.Faults.Where(fault => BundleOf(fault[..fault.IndexOf('.')]) == bundle).ToList();
            if (faults.Count > 0) throw new InvalidDataException(string.Join('\n', faults));
            return read.Value.Tables.Where(t => BundleOf(t.Key) == bundle)
                .Select(static t => new BytesAsset(t.Key, Write(t.Value)));
        }));
    }

    /// <summary>The assets that the tables refer to. Errors in the tables are reported when they are packed.</summary>
    internal static IEnumerable<NamedAsset> FindAssets(string content)
    {
        foreach (var (name, table) in Read(Path.Combine(content, "tables"), []))
        {
            foreach (var asset in table.Assets) yield return asset;
            foreach (var icon in table.Rows.OfType<ConfigSerDataIcon>())
                yield return new NamedAsset($"ui/sprites/{icon.Atlas}#{icon.Icon}", $"Icon.txt, row {icon.Icon}");
            foreach (var map in table.Rows.OfType<ConfigSerDataScene>().Where(HasPlayers))
                yield return new NamedAsset("config/config_findingconfs#" + map.SceneName.Replace("Scene", "FindingConfs_"),
                    $"Scene.txt, row {map.ID}: the map needs a WalkGrid in ArtRecipes.cs");
        }
    }

    /// <summary>
    /// The rows of one table, for files that are made from it. Errors in the table are reported when it is packed, also that its
    /// file is missing.
    /// </summary>
    internal static IEnumerable<T> ReadRows<T>(string file) where T : ConfigBase
    {
        var table = new TableFile(file, Schemas.Find(schema => schema.Name == Path.GetFileNameWithoutExtension(file))!, []);
        if (File.Exists(file)) table.Read();
        return table.Rows.Cast<T>();
    }

    private static Dictionary<string, TableFile> Read(string folder, List<string> faults)
    {
        var tables = new Dictionary<string, TableFile>();
        foreach (var schema in Schemas)
        {
            var path = Path.Combine(folder, schema.Name + ".txt");
            var table = tables[schema.Name] = new TableFile(path, schema, faults);
            if (File.Exists(path)) table.Read();
            else faults.Add($"{schema.Name}.txt: the file is missing.");
        }
        foreach (var stray in ContentFiles.FilesIn(folder).Where(static f => f.EndsWith(".txt"))
            .Select(Path.GetFileNameWithoutExtension).Except(tables.Keys))
            faults.Add($"{stray}.txt: no table has this name: rename or delete the file.");
        foreach (var table in tables.Values) table.CheckReferences(tables);
        faults.AddRange(FindMapFaults(tables));
        return tables;
    }

    /// <summary>Faults of maps that no single cell shows.</summary>
    private static IEnumerable<string> FindMapFaults(Dictionary<string, TableFile> tables)
    {
        // The client looks up the same number in both tables, so it may occur in only one of them.
        foreach (var id in tables["FightMake"].Keys.Intersect(tables["Scene"].Keys))
            yield return $"FightMake.txt, row {id}: a row of Scene.txt has the same number: change one of them.";
        var portals = tables["Char"].Rows.Cast<ConfigSerDataChar>()
            .Where(static look => look.Type == (int)EntityType.Portal).Select(static look => look.ID).ToHashSet();
        foreach (var entity in tables["SceneEntity"].Rows.Cast<ConfigSerDataSceneEntity>())
            if (entity.CharIdArr.Any(portals.Contains) && !tables["Scene"].Keys.Contains(entity.Thing.FirstOrDefault("")))
                yield return $"SceneEntity.txt, row {entity.key}, column Thing: "
                    + "a portal needs the row of Scene.txt to which it leads.";
        foreach (var map in tables["Scene"].Rows.Cast<ConfigSerDataScene>().Where(HasPlayers))
            if (map.BornPos1.Length < 3)
                yield return $"Scene.txt, row {map.ID}, column BornPos1: "
                    + "a map needs places for its players: say x;y;z in the table's lower part.";
    }

    /// <summary>Only the map behind the login has none.</summary>
    private static bool HasPlayers(ConfigSerDataScene map) => map.Type != (int)SceneType.Login;

    private static string BundleOf(string table)
    {
        if (table is "Skill" or "Icon") return table;
        if (table is "ChatUnicode" or "TransferClothes" or "VipRecharge" or "BattleRoyalepatrol" or "StarBoss") return "Unusual";
        var isForFights = table.StartsWith("Skill", StringComparison.Ordinal)
            || table.StartsWith("Fight", StringComparison.Ordinal);
        return isForFights ? "Usual" : "Normal";
    }

    private static byte[] Write(TableFile table)
    {
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(table.RowClass))!;
        foreach (var row in table.Rows) list.Add(row);
        return RowStream.Write(list);
    }

    private static string ReadSchema()
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("Tables.txt")!;
        return new StreamReader(stream).ReadToEnd();
    }
}
