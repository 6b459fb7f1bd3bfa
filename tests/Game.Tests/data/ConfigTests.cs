/*
 * Exercises the configuration tables from bytes or loose text up to typed rows. Most tests call
 * Import, which writes rows under a name into ConfigManager, and then build a ConfigSerCsv or
 * ConfigHelper lookup from that name. Others run a ConfigImporter on a temporary folder and step
 * frames until it has finished. The manager and its switches are shared by the tests, so names
 * come from one counter and Dispose turns the editor switch off. Logged errors count as results,
 * and their order is often checked too.
 */
using System.Text;
using Pack.Tables;

namespace Game.Tests.Data;

public sealed class ConfigTests : GameTest
{
    /// <summary>
    /// The order in which the importer has to ask for its bundles. Positions matter: the import
    /// test writes good bundles for the first two names and from index 5 on, and leaves 2, 3 and 4
    /// to fail.
    /// </summary>
    private static readonly string[] Order =
    [
        "skill", "icon", "aiconfs", "areaconfs", "avatar", "skillinfoconfig", "chapterconfs", "findingconfs",
        "usual", "unusual", "normal",
    ];

    /// <summary>
    /// Static because xUnit creates a new instance for each test while the manager lives on. It is
    /// raised before use, so each generated name is new to the manager.
    /// </summary>
    private static int made;

    public override void Dispose()
    {
        // One test switches the editor mode on. The switch is static and would otherwise carry
        // over into the next test.
        ConfigManager.IsEditor = false;
        base.Dispose();
    }

    [Fact]
    public void A_table_finds_rows_by_key_and_shares_them_until_it_is_released()
    {
        // The key "7" occurs twice and the first row wins: three rows remain, and "四" is nowhere
        // to be found. A row can be reached by a number or by a text such as "3,1".
        var name = Import([Tip("b", "一"), Tip("7", "二"), Tip("3,1", "三"), Tip("7", "四")]);
        var table = new ConfigSerCsv<ConfigSerDataTips>(name, true);
        Assert.Equal((3, "二", "三"), (table.GetCount(), table[7]!.Tip, table["3,1"]!.Tip));
        Assert.Equal(["一", "二", "三"], table.Select(row => row.Tip));
        Assert.Equal((true, false), (table.ContainsKey(7), table.ContainsKey("9")));
        // Index 2 is the last row. An index past the end gives null without an error, as does a
        // failed ContainsKey; only the indexer below logs a missing key.
        Assert.Equal(("三", null), (table.GetDataByIndex(2)?.Tip, table.GetDataByIndex(3)));
        Assert.Equal(table.GetCopy(), table.All(_ => true));
        Assert.Empty(LoggedErrors);
        Assert.Null(table[99]);
        Assert.Equal([$"读取配置失败: {name}[99]"], LoggedErrors);

        // No table has this name, yet the rows are the very objects of the first table: rows are
        // shared by row class, not by name.
        var second = new ConfigSerCsv<ConfigSerDataTips>("not there", true);
        Assert.Same(table[7], second[7]);
        var kept = ConfigExtensions.ToDict(table, row => KeyValuePair.Create(row.key!, row));
        // Releasing one of the two tables empties both. The dictionary still holds its three row
        // objects, and the next table reads new ones.
        second.Dispose();
        Assert.Equal((0, 0, 3), (table.GetCount(), second.GetCount(), kept.Count));
        using var third = new ConfigSerCsv<ConfigSerDataTips>(name, true);
        Assert.NotSame(kept["7"], third[7]);
    }

    [Fact]
    public void A_missing_table_is_empty_and_a_wrong_one_throws_and_is_not_shared()
    {
        using (var empty = new ConfigSerCsv<ConfigSerDataTips>("Nowhere", true)) Assert.Equal(0, empty.GetCount());
        Assert.Equal(["Can't find config: Nowhere"], LoggedErrors);

        var name = Import([Tip("1", "一")]);
        // The bytes hold rows of another class, and the next line tries a row without a key.
        // Neither failure may leave a shared table behind, so the valid table afterwards still
        // finds its one row.
        Assert.Throws<InvalidDataException>(() => new ConfigSerCsv<ConfigSerDataGoods>(name, true));
        Assert.Throws<InvalidDataException>(() => new ConfigSerCsv<ConfigSerDataTips>(Import([new ConfigSerDataTips()]), true));
        using var next = new ConfigSerCsv<ConfigSerDataTips>(name, true);
        Assert.Equal(1, next.GetCount());
    }

    [Fact]
    public void A_table_is_named_for_its_row_class_and_lookups_made_from_it_outlast_it()
    {
        // Both rows have the Id 7. In a lookup made by ToDict the later row wins, unlike in a
        // table, where the first row with a key stays.
        ConfigSerDataGem[] rows = [new() { key = "a", Id = 7, Name = "旧" }, new() { key = "b", Id = 7, Name = "新" }];
        Import(rows, "Gem");
        var gems = ConfigHelper<ConfigSerDataGem>.ToDict(row => row.Id, autoRelease: true);
        Assert.Equal("新", Assert.Single(gems).Value.Name);
        // The lookup's table was released after use, so Default reads the rows again and holds a
        // different object for the same row "b".
        Assert.NotSame(gems[7], ConfigHelper<ConfigSerDataGem>.Default["b"]);

        ConfigSerDataMiscConfig[] parameters =
            [new() { key = "1", Parameter = "2500" }, new() { key = "3", Parameter = "#F00000" }];
        Import(parameters, "MiscConfig");
        // The text 2500 comes out as 2.5, a thousandth of it, and the hexadecimal F0 as 240.
        Assert.Equal((2.5f, Color.FromBytes(240, 0, 0)), (MiscConfig.ComboTime, MiscConfig.CorpseColor));
    }

    [Fact]
    public async Task A_worker_builds_tables_from_cached_bytes_beside_the_main_thread()
    {
        var name = Import(Enumerable.Range(0, 2000).Select(i => Tip(i.ToString(), "提示" + i)));
        for (var round = 0; round < 20; round++)
        {
            // Needed in each round because the worker removes the cached bytes. The worker is
            // awaited before the next round; caching a name that is still cached would throw.
            ConfigManager.Instance.CacheConfigBytes(name);
            var worker = Task.Run(() =>
            {
                var table = new ConfigSerCsv<ConfigSerDataTips>(name, true);
                ConfigManager.Instance.RemoveConfigText(name);
                return table;
            });
            var own = new ConfigSerCsv<ConfigSerDataTips>(name, true);
            // Keeps the main thread reading from the manager while the worker reads and removes
            // its entry.
            for (var i = 0; i < 100; i++) ConfigManager.Instance.GetConfigText("other");
            var theirs = await worker;
            // Row i has the key i, so index 1999 and key 1999 must lead to the same object. Rows
            // lost or misplaced by concurrent reading would break this or the count.
            foreach (var table in new[] { own, theirs, new ConfigSerCsv<ConfigSerDataTips>(name, true) })
                Assert.Equal((2000, table.GetDataByIndex(1999)), (table.GetCount(), table[1999]));
            // Without this release the next round would share the rows already read instead of
            // building them again.
            own.Dispose();
        }
    }

    [Fact]
    public void Cached_texts_go_before_imported_ones_and_only_they_can_be_removed()
    {
        var store = ConfigManager.Instance;
        var name = "Text" + ++made;
        // The first asset under a name stays; "later" never shows up in the results below.
        store.AddConfigText(name, new BytesAsset(name, "青石"u8.ToArray()));
        store.AddConfigText(name, new BytesAsset(name, "later"u8.ToArray()));
        store.CacheConfigBytes(name);
        Assert.Throws<ArgumentException>(() => store.CacheConfigBytes(name));
        store.AddConfigText(name, "loose");
        // Three sources answer in turn: the cached bytes, then the loose string, then the imported
        // asset. One removal uncovers "loose", further ones uncover the asset, which no removal
        // takes away.
        Assert.Equal("青石", store.GetConfigText(name));
        store.RemoveConfigText(name);
        Assert.Equal("loose", store.GetConfigText(name));
        store.RemoveConfigText(name);
        store.RemoveConfigText(name);
        Assert.Equal("青石", store.GetConfigText(name));
        Assert.Equal("", store.GetConfigText("Nowhere"));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void A_copy_of_a_row_has_its_columns_but_neither_its_key_nor_values_set_by_scripts()
    {
        var row = new ConfigSerDataSceneEntity { key = "5", ID = 5, Name = "阿青", BornPos = [1, 2, 3], scale = 2, mapSceneId = 7 };
        var copy = (ConfigSerDataSceneEntity)row.CopyData();
        // The key and the values set by scripts fall back to null and 0. The array is not cloned,
        // so a change to its elements would show in both rows.
        Assert.Equal((null, 5, "阿青", 0, 0), (copy.key, copy.ID, copy.Name, copy.scale, copy.mapSceneId));
        Assert.Same(row.BornPos, copy.BornPos);
    }

    [Fact]
    public void A_loose_text_table_is_read_and_its_faults_are_logged()
    {
        // The first three records hold names, types and remarks. The two int_k columns are joined
        // to the key, so ID 3 and Fake 1 give "3,1". The quoted line break does not start a new
        // record.
        const string text = "ID\tFake\tName\tNormalSkillList\tPropFactor\tRace\r\n"
            + "int_k\tint_k\tstring\tint[]\tfloat\tstring\r\n"
            + "编号\t\"两行\n注释\"\t\t\t\t\r\n"
            + "3\t1\t-1\t1;2;x\t0.5\t1\r\n"
            + "4\t1\t\"阿 青\"\t1;2;x\tabc\t1\r\n"
            + "3\t1\t\t\t\t\r\n"
            + "\r\n"
            + "5\r\n";
        var rows = TabTextTable.Parse<ConfigSerDataServant>("Servant", text).InOrder;
        Assert.Equal(["3,1", "4,1"], rows.Select(row => row.key));
        // A cell of -1 gives an empty string and "abc" gives 0. In the list, "x" becomes 0 as
        // well, and equal cell texts share one array.
        Assert.Equal(("", 0.5f, "阿 青", 0f), (rows[0].Name, rows[0].PropFactor, rows[1].Name, rows[1].PropFactor));
        Assert.Equal([1, 2, 0], rows[0].NormalSkillList);
        Assert.Same(rows[0].NormalSkillList, rows[1].NormalSkillList);
        // Records are counted from 0, including the empty one: the first data row is 3, the
        // repeated key is in 5, and the row with nothing but "5" is 7. Distinct keeps the order of
        // first appearance.
        Assert.Equal(
        [
            "配置找不到字段: Servant.HeroType",
            "配置对应代码类型错误,请重新生成代码: ConfigSerData line:3 Servant.Race",
            "配置对应代码类型错误,请重新生成代码: ConfigSerData line:4 Servant.Race",
            "Parse float failed：Servant.abc",
            "配置对应代码类型错误,请重新生成代码: ConfigSerData line:5 Servant.Race",
            "配置表ID重复，请修改: Servant.3,1",
            "获取key失败: Servant 7行",
        ], LoggedErrors.Distinct());
    }

    [Fact]
    public void Eleven_bundles_are_imported_in_order_though_some_are_missing_or_damaged()
    {
        var folder = Directory.CreateTempSubdirectory("config").FullName;
        var prefix = "Import" + ++made;
        var asked = new List<string>();
        // Both bundles contain a text named a. As each text holds the name of its bundle, the
        // result shows that the earlier bundle wins.
        WriteBundle("skill", $"{prefix}.a", $"{prefix}.b", $"{prefix}.c");
        WriteBundle("icon", $"{prefix}.a", $"{prefix}.d", $"{prefix}.e");
        File.WriteAllText(Path.Combine(folder, "config_avatar.bdlpack"), "no bundle");
        foreach (var name in Order[5..]) WriteBundle(name);

        var importer = new SceneObject("Loader").Add<ConfigImporter>();
        var done = 0;
        importer.GetAbFullPath = (path, byRequest, addsTag) =>
        {
            Assert.True(byRequest && addsTag);
            asked.Add(path);
            // The file lists lack `aiconfs`. They name `areaconfs`, but there is no such file.
            if (path.Contains("aiconfs")) throw new ArgumentException("no address");
            return Path.Combine(folder, Path.GetFileName(path));
        };
        // The exception must end up in the log, neither stopping the loader from completing nor
        // causing a second call.
        importer.SetCompleteHandler(() =>
        {
            done++;
            throw new InvalidOperationException("in the handler");
        });
        Assert.Equal(0, importer.Progress);
        StepUntil(() => importer.loadComplete);

        Directory.Delete(folder, recursive: true);
        Assert.Equal((1, 1f), (done, importer.Progress));
        Assert.Equal(Order, asked.Select(path => path["config/config_".Length..^".bdlpack".Length]));
        Assert.Equal("skill", ConfigManager.Instance.GetConfigText($"{prefix}.a"));
        Assert.Equal("icon", ConfigManager.Instance.GetConfigText($"{prefix}.e"));
        Assert.Collection(LoggedErrors,
            line => Assert.Contains("aiconfs", line),
            line => Assert.Contains("areaconfs", line),
            line => Assert.Contains("avatar", line),
            line => Assert.Contains("in the handler", line));

        // Writes each text with the bundle's name as its content. Without texts the bundle is
        // valid but empty.
        void WriteBundle(string name, params string[] texts)
        {
            AssetKind.Register(Engine.Generated.EngineAssets.All);
            using var file = File.Create(Path.Combine(folder, $"config_{name}.bdlpack"));
            var assets = Array.ConvertAll(texts, text => new BytesAsset(text, Encoding.UTF8.GetBytes(name)));
            BundleFile.Write(file, "config/" + name, assets, _ => "");
        }
    }

    [Fact]
    public void A_developers_client_reads_texts_and_tables_from_loose_files()
    {
        var folder = Directory.CreateTempSubdirectory("config").FullName;
        var name = "Loose" + ++made;
        Directory.CreateDirectory(Path.Combine(folder, "sub"));
        // The text lies in a subfolder and is still found by its file name without the extension.
        File.WriteAllText(Path.Combine(folder, "sub", name + ".json"), "[\"青石\"]");
        File.WriteAllText(Path.Combine(folder, name + "Tips.txt"), "Key\tTip\nstring_k\tstring\n\na\t一\n");
        ConfigManager.IsEditor = ConfigManager.isResourcesLoad = ConfigImporter.isResourcesLoad = true;
        // Platform becomes a relative path that leads from the config folder to the temporary one.
        ConfigImporter.platform = Path.GetRelativePath("../config", folder);

        var importer = new SceneObject("Loader").Add<ConfigImporter>();
        Assert.Equal(0, importer.Progress);
        StepFrames(3);
        using var table = new ConfigSerCsv<ConfigSerDataTips>(name + "Tips", true);
        // The folder is gone before the checks, so the text must already be in memory.
        Directory.Delete(folder, recursive: true);
        Assert.True(importer.loadComplete);
        Assert.Equal("[\"青石\"]", ConfigManager.Instance.GetConfigText(name));
        Assert.Equal("一", table["a"]!.Tip);
    }

    private static ConfigSerDataTips Tip(string key, string tip) => new() { key = key, Key = key, Tip = tip };

    /// <summary>
    /// Registers the rows and returns the name to read them by. Pass a name where the code under
    /// test derives it from the row class, as "Gem" from ConfigSerDataGem. A name used before would
    /// still give the earlier rows.
    /// </summary>
    private static string Import<T>(IEnumerable<T> rows, string? name = null) where T : ConfigBase
    {
        name ??= "Table" + ++made;
        ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, RowStream.Write(rows.ToList())));
        return name;
    }
}
