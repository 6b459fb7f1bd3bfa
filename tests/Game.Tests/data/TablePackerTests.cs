/*
 * Runs `TablePacker.Pack` on the sample's tables and on damaged copies of them, and compares the
 * faults it reports with exact lists. `ContentTables` finds the sample. The tests for faults copy
 * its files into a temporary folder, then overwrite whole files or let `Change` replace a piece of
 * one, and only then pack the folder. `Pack` adds its messages to the list it is given and returns
 * one stream per table. The expected lists are sorted by ordinal comparison, so the order in which
 * the packer finds faults doesn't matter.
 */
using Pack.Tables;

namespace Game.Tests.Data;

public sealed class TablePackerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new object for each test, so no test sees the files that another one has
    /// damaged.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;

    /// <summary>
    /// The tests leave files in the folder, and without `recursive` the deletion of a folder that
    /// isn't empty throws.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_sample_tables_fit_together_and_reach_the_client_with_all_their_rows()
    {
        // The packer reports faults through this list instead of throwing, so it must be checked
        // before the streams are used.
        var faults = new List<string>();
        var streams = TablePacker.Pack(ContentTables(), faults);
        Assert.Empty(faults);
        // One stream per file: a table that was left out without a fault would show here.
        Assert.Equal(Directory.GetFiles(ContentTables()).Length, streams.Count);
        foreach (var (table, stream) in streams)
        {
            // The key of a stream is the name of its table, and the row class is found by it:
            // "Copy" leads to `GameData.ConfigSerDataCopy`. A table without a class fails here
            // with the name in the exception.
            var rowClass = typeof(ConfigBase).Assembly.GetType("GameData.ConfigSerData" + table, throwOnError: true)!;
            // An empty row is created only to ask it for its `Kind`, which `ReadList` takes to
            // read the rows of that class.
            Assert.NotEmpty(RecordStream.ReadList<ConfigBase>(stream, ((ConfigBase)Activator.CreateInstance(rowClass)!).Kind));
        }
        var monsters = RecordStream.ReadList<ConfigSerDataCopy>(streams["Copy"], new ConfigSerDataCopy().Kind);
        // `Single` fails both if the row is missing and if its key occurs twice.
        var lion = monsters.Single(row => row.key == "1003");
        Assert.Equal(("石狮子", 1003, 4), (lion.Name, lion.ID, lion.Power));
        // The skills arrive as texts that still hold ID and level, whereas `TalksHp` arrives as
        // numbers.
        Assert.Equal(["3001,1", "3002,1", "3003,1"], lion.SkillList);
        Assert.Equal([50, 20], lion.TalksHp);
    }

    [Fact]
    public void Columns_that_name_assets_exist_and_other_values_in_their_lists_are_skipped()
    {
        // These names are plain texts which the compiler can't check. A missing class gives null
        // through `?.`, and a missing member gives an empty array and so null too; either way the
        // assertion fails.
        foreach (var (table, column) in NamedAsset.KnownColumns)
            Assert.NotNull(typeof(ConfigBase).Assembly.GetType("GameData.ConfigSerData" + table)?.GetMember(column)
                .SingleOrDefault());
        // Of the six values only "30071" and "Stage" name effects, and the address is in lower
        // case. The small numbers in the same list are skipped without a fault.
        Assert.Equal(["prefab/effect/30071", "prefab/effect/stage"],
            NamedAsset.In("Char", "Effect", ["3", "30071", "0", "0", "1", "Stage"], "here")
                .Select(static asset => asset.Address));
    }

    [Fact]
    public void Faults_name_file_row_and_column_and_nothing_is_packed()
    {
        // Starts from the complete sample, so that the files replaced below are the ones with
        // faults of their own.
        foreach (var file in Directory.GetFiles(ContentTables())) File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(folder, "Goods.txt"),
            "ItemId  Name  Colour\n1  铜钱  2\n2  金疮药  很好  1\n4  经验  1");
        File.WriteAllText(Path.Combine(folder, "Gem.txt"),
            "Id  Quality\n# a comment\n7  high\n8  2\n08  3\n9\n-  4\nId  Name  Quality\n8  x  4\n80  x\n");
        File.WriteAllText(Path.Combine(folder, "AutoFight.txt"), "ID\tAIID\tSkillList\n10001\t99\t1002;5\n10002\t1002;1001\n");
        // The single spaces belong to the formula and don't split the cell. Row 1 has an unknown
        // word and two parts instead of three; row 2 has three parts, but its condition can't be
        // parsed.
        File.WriteAllText(Path.Combine(folder, "FightFormula.txt"),
            "ID  PreCondition  OddCorrect\n1  atk.Crti > 0  10000;0\n2  def.s.Odd => Damage  1;2;atk.PhyAtk\n");
        // A decimal comma is refused, whatever the culture of the machine that runs the test.
        File.WriteAllText(Path.Combine(folder, "BattleRoyalepatrol.txt"), "ID  MoveSpeed\n1  0,5\n");
        File.WriteAllText(Path.Combine(folder, "Nonsense.txt"), "");
        // No line for this file is expected below: a name that starts with a dot is passed over,
        // unlike "Nonsense.txt", which is reported.
        File.WriteAllText(Path.Combine(folder, ".Open.txt"), "left by an editor");
        // This name belongs to a table, so here the fault is the missing head and not the name of
        // the file.
        File.WriteAllText(Path.Combine(folder, "Pet.txt"), "");
        // Written as bytes because `WriteAllText` would produce valid UTF-8. 0xCF announces a
        // second byte, which 0xE6 can't be.
        File.WriteAllBytes(Path.Combine(folder, "Tips.txt"), [.. "Key  Tip\na  "u8, 0xCF, 0xE6]);
        File.Delete(Path.Combine(folder, "Title.txt"));
        var faults = new List<string>();
        Assert.Empty(TablePacker.Pack(folder, faults));
        // The sample's other tables may refer to rows that are missing here.
        Assert.Equal(
        [
            "AutoFight.txt, line 2, row 10001, column AIID: the table AI has no row \"99\".",
            "AutoFight.txt, line 2, row 10001, column SkillList: the table SkillBase has no row \"5\".",
            "AutoFight.txt, line 3, column AIID: the cell is missing (cells: 2, columns: 3).",
            "BattleRoyalepatrol.txt, line 2, row 1, column MoveSpeed: this must be a number, not \"0,5\".",
            "FightFormula.txt, line 2, row 1, column OddCorrect: there must be 3 parts, not 2.",
            "FightFormula.txt, line 2, row 1, column PreCondition: the word \"atk.Crti\" is unknown.",
            "FightFormula.txt, line 3, row 2, column PreCondition: \"def.s.Odd => Damage\" is not a valid formula.",
            "Gem.txt, line 10, row 80, column Id: the upper part of the table has no row with this key.",
            "Gem.txt, line 3, row 7, column Quality: this must be a whole number, not \"high\".",
            "Gem.txt, line 5, row 8, column Quality: an earlier line with the same key already has a value here.",
            "Gem.txt, line 6, column Quality: the cell is missing (cells: 1, columns: 2).",
            "Gem.txt, line 7, row -, column Id: the key of the row is missing.",
            "Gem.txt, line 8, column Quality: the table names this column twice.",
            "Goods.txt, line 1, column Colour: there is no such column.",
            "Goods.txt, line 3: there is no column for \"很好\" (cells: 4, columns: 3).",
            "Nonsense.txt: no table has this name: rename or delete the file.",
            "Pet.txt: the first line with the names of the columns is missing.",
            "Tips.txt, line 2: the file is not in UTF-8: save it in that encoding.",
            "Title.txt: the file is missing.",
        ], faults.Where(static fault => !fault.Contains("has no row \"") || fault.StartsWith("AutoFight"))
            .Order(StringComparer.Ordinal));
    }

    [Fact]
    public void References_in_parts_of_cells_and_to_one_of_several_tables_are_checked()
    {
        // Each edit below damages one cell or key of the sample. Most give one fault; the one in
        // FightMake gives two and the first one in StoryFightRole none.
        foreach (var file in Directory.GetFiles(ContentTables())) File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        Change("Billboard", "2099-12-31 23:59:59\n2 ", "2099-12-32 23:59:59\n2 ");
        Change("Char", " 180;210;180 ", " 180;210 ");
        Change("Copy", "2001,1;2012,1", "2001,1;2012");
        // The spaces around the number are part of the search text, so that it matches this cell
        // and not the same digits inside another one.
        Change("DropMonster", "       104  ", "       299  ");
        Change("EntitySound", "10001  2500           209       210      211;", "10001  2500           209       210      999;");
        Change("EntitySound", "5;212\n10002", "5;998\n10002");
        // The value has two parts joined by `&`, and both are searched: 98 in the first and 97 in
        // the second are reported as missing rows of MonsterGroup.
        Change("FightMake", "\n2001  2001        3001     102      1;2;3        -   ", "\n2001  2001        3001     102      1;2;3        2_-1;1;98&3_2;97");
        // Renaming an icon is reported in the table that needs it, not in Icon: this one in Equip,
        // the next two in Gem and Goods. The space at the end keeps longer names with the same
        // beginning unchanged.
        Change("Icon", "item_101 ", "item_199 ");
        Change("Icon", "item_201 ", "item_298 ");
        Change("Icon", "item_3 ", "item_9 ");
        Change("MonsterGroup", "2              2\n4 ", "2              9\n4 ");
        Change("Scene", "\n1002  0;0;-9    2;0;-9 ", "\n1002  -         2;0;-9 ");
        Change("Scene", "12;31;0;2;5;2;3;3  101\n1010", "12;31;0;2;5;2;3  101\n1010");
        Change("SceneEntity", " 1002   0 ", " 1099   0 ");
        Change("Skill", "1,-1,1,1004001", "1,-1,1,1004999");
        Change("Skill", " 1#0,0,400,0,0,150,100\n", " 1#0,0,400,0,0,150\n");
        Change("Skill", "1#41,2000 ", "1#941,2000 ");
        // The last three digits are not part of the buff's own number: 1099001 is looked up in
        // SkillBuffBase as row 1099.
        Change("SkillBuff", "\n1030001 ", "\n1099001 ");
        // A companion of a story fight is a servant.
        Change("StoryFightRole", "\n1   青锋  20     10001 ", "\n1   青锋  20     1 ");
        // The number 9 is in neither of the two tables allowed here. The fault names both.
        Change("StoryFightRole", "\n2   流火  20     10002 ", "\n2   流火  20     9 ");
        Change("Title", "255;214;150;255  - ", "255;214;150;255  title_lamp ");
        var faults = new List<string>();
        TablePacker.Pack(folder, faults);
        // Each fault is cut down to table, column and reason. The line and row between them are
        // dropped, so that rows can be added to the sample without changing this list. A fault
        // without a column would make the slice throw.
        Assert.Equal(
        [
            "Billboard, column FromTo: \"2099-12-32 23:59:59\" is no date or time.",
            "Char, column BodySize: a size has three numbers, not 2.",
            "Copy, column SkillList: the table Skill has no row \"2012\": say ID,Level.",
            "DropMonster, column AwardTypeID: the table Goods or Equip or Gem has no row \"299\".",
            "EntitySound, column Run: the table Audio has no row \"999\".",
            "EntitySound, column UseSkillFail: the table Audio has no row \"998\".",
            "Equip, column EquipId: the table Icon has no row \"item_101\".",
            "FightMake, column SpecialPara: the table MonsterGroup has no row \"97\".",
            "FightMake, column SpecialPara: the table MonsterGroup has no row \"98\".",
            "Gem, column Id: the table Icon has no row \"item_201\".",
            "Goods, column ItemId: the table Icon has no row \"item_3\".",
            "MonsterGroup, column DropTreasure: the table DropMonster has no row \"9\".",
            "Scene, column BornPos1: a map needs places for its players: say x;y;z in the table's lower part.",
            "Scene, column Camera: a view has 16 values, not 15.",
            "SceneEntity, column Thing: a portal needs the row of Scene.txt to which it leads.",
            "Skill, column BlowflyTare: \"1#0,0,400,0,0,150\" is not written as the head of the table says.",
            "Skill, column BuffAdd: the table SkillBuff has no row \"1004999\".",
            "Skill, column ExtAttribute: the table AttributeTmp has no row \"941\".",
            "SkillBuff, column ID: the table SkillBuffBase has no row \"1099\".",
            "StoryFightRole, column HeroId: the table Hero or Servant has no row \"9\".",
            "Title, column EffectName: the table Icon has no row \"title_lamp\".",
        ], faults.Select(static fault => fault[..fault.IndexOf('.')] + fault[fault.IndexOf(", column")..]).Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// Replaces every occurrence of `from`, so it must be long enough to occur once. The file must
    /// have been copied into the folder before.
    /// </summary>
    private void Change(string table, string from, string to)
    {
        var file = Path.Combine(folder, table + ".txt");
        var text = File.ReadAllText(file);
        // `Replace` does nothing if the text isn't found. This check stops the test at the edit
        // that no longer fits the sample, instead of at a fault missing from the list.
        Assert.Contains(from, text);
        File.WriteAllText(file, text.Replace(from, to));
    }

    private static string ContentTables()
    {
        // The tests run in their output folder, so the search climbs from there to the first
        // parent that holds `content/tables`. One of the parents must hold it.
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at!.FullName, "content", "tables"))) at = at.Parent;
        return Path.Combine(at.FullName, "content", "tables");
    }
}
