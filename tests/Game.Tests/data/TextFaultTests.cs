/*
 * Writes small JSON texts into a temporary folder laid out like the content folder, with
 * `config/<group>/<name>.json` beside a link to the sample's tables. `Read` packs one group and
 * returns its text, or throws at a fault in it. `FightFaults.Find` goes over the whole folder
 * instead, compares texts and tables, and returns its messages. Tests that need other tables call
 * `ReplaceTables` before that. One test leaves the packer out and gives a faulty text to the
 * game's own `SkillCfgMgr`.
 */
using Pack.Bundles;
using Pack.Texts;

namespace Game.Tests.Data;

/// <summary>How the JSON texts of skills, trees, chapters and areas are checked and packed.</summary>
public sealed class TextFaultTests : GameTest
{
    /// <summary>
    /// Each test case gets its own object and so its own folder; a text written by one case can't
    /// reach another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    /// <summary>
    /// The link makes the real tables visible without copying them. Writing through it would change
    /// the sample itself, which is why `ReplaceTables` removes it first.
    /// </summary>
    public TextFaultTests() =>
        Directory.CreateSymbolicLink(Path.Combine(folder, "tables"), Path.Combine(PackageFolder.Content, "tables"));

    public override void Dispose()
    {
        // A recursive deletion removes the link but doesn't follow it, so the sample's tables
        // stay.
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Theory]
    [InlineData("AIConfs", """{ "type": "SequenceNode", "childs": [{}] }""", ", childs[0]: the field type is missing.")]
    [InlineData("AIConfs", """{ "type": "SequenceNode", "childs": [{ "type": "ActionAtack", "args": [1, 2] }] }""",
        ", childs[0]/type: there is no BTNode \"ActionAtack\"; possible: ActionAttack, ActionAttackHitAttack.")]
    [InlineData("AIConfs", """{ "type": "ActionAttack", "args": [1, 2, 3] }""", ", args[2]: there are too many values: only 2 are allowed.")]
    [InlineData("AIConfs", """{ "type": "ActionAttack", "args": [1] }""", ", args[0]: args has only 1 of 2 values.")]
    [InlineData("AIConfs", """{ "type": "ActionRotate", "args": ["Back", 90] }""", ", args[0]: there is no DirMode \"Back\"; possible: Self, Target.")]
    [InlineData("AreaConfs", """{ "areaPosList": [{ "size": [1, 2] }] }""", ", areaPosList[0]/size: this must be a list of 3 numbers, not a list of 2.")]
    [InlineData("SkillInfoConfig",
        """[{ "id": 1001, "combos": [{ "event": 100, "times": 1, "children": [{ "event": 101, "times": 1 }, { "event": 2, "times": 1, "sondId": 1 }] }] }]""",
        ", 1001/combos[0]/children[1]: there is no field sondId; possible: soundId.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": 99, "times": 1 }] }]""", ", 1001/combos[0]/event: there is no SKILL_EVENT_TYPE 99.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": 100, "times": 1, "time": "0.1" }] }]""",
        ", 1001/combos[0]/time: this must be a number, not \"0.1\".")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": "Efect", "times": 1 }] }]""",
        ", 1001/combos[0]/event: there is no SKILL_EVENT_TYPE \"Efect\"; possible: Effect.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": "LogicCombo" }] }]""", ", 1001/combos[0]: the field times is missing.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": "Bullet", "times": 1, "bulletInfo": {} }] }]""",
        ", 1001/combos[0]/bulletInfo: the field lifetime is missing.")]
    [InlineData("SkillInfoConfig",
        """[{ "id": 1001, "combos": [{ "event": "Bullet", "times": 1, "bulletInfo": { "lifetime": 1, "effectCollideType": "Area", "effectEventCollide": { "campType": "Enemy", "ConfigIds": [1], "AOEType": "Rectangle", "width": 1, "maxRadius": 2 } } }] }]""",
        ", 1001/combos[0]/bulletInfo/effectEventCollide: the field maxLength is missing.")]
    [InlineData("SkillInfoConfig", """{ "id": 1001 }""", ": the file must contain a list in square brackets.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001, "dir": 1, "dir": 2 }]""", ", 1001: the field dir occurs twice: delete one of them.")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001 }, { "id": 1001 }]""", ", 1001: an earlier entry has the same id: give each its own.")]
    [InlineData("ChapterConfs", """{ "nodes": [{ "necessityTriggers": [{ "triggerType": 5, "configIDArray": [1] }] }] }""",
        ", nodes[0]/necessityTriggers[0]: there is no field configIDArray; possible: configIdArray.")]
    [InlineData("ChapterConfs", """{ "nodes": [{ "necessityTriggers": [{ "triggerType": 5, "configIdArray": [1, 99] }] }] }""",
        ", nodes[0]/necessityTriggers[0]/configIdArray[1]: the table MonsterGroup has no row 99.")]
    [InlineData("ChapterConfs", """{ "nodes": [{ "necessityConditions": [{ "conditionType": "Tyme" }] }] }""",
        ", nodes[0]/necessityConditions[0]/conditionType: there is no ChapterConditionType \"Tyme\"; possible: Time, Entity, Career, EntityCount.")]
    [InlineData("ChapterConfs", """{ "nodes": [{ "necessityConditions": [{ "conditionType": "EntityCount", "groupID": "Wave" }] }] }""",
        ", nodes[0]/necessityConditions[0]/groupID: there is no ChapterNode \"Wave\".")]
    [InlineData("ChapterConfs", """{ "nodes": [{ "nodeIndex": 2 }, { "nodeIndex": "Wave" }] }""",
        ", nodes[1]/nodeIndex: another ChapterNode has the number 2.")]
    public void A_fault_is_reported_with_file_line_and_node(string group, string text, string expected)
    {
        Write(group, text);
        // `Assert.Throws` wants exactly this type of exception, and the whole message is compared,
        // so a second fault in the text would have to be absent or unreported.
        Assert.Equal("Text.json, line 1" + expected, Assert.Throws<InvalidDataException>(() => Read(group)).Message);
    }

    [Fact]
    public void A_word_that_resembles_no_name_is_reported_with_all_names()
    {
        // "Boss" is not close to any name, so the message lists them all. Only one name from the
        // middle of the list is checked, so that new kinds don't break the test.
        Write("ChapterConfs", """{ "nodes": [{ "necessityConditions": [{ "conditionType": "Entity", "entityType": "Boss" }] }] }""");
        Assert.Contains(", Monster, ", Assert.Throws<InvalidDataException>(() => Read("ChapterConfs")).Message);
    }

    /// <summary>
    /// Numbers are accepted where names are possible, 1001.0 passes as an id, and so does a null in
    /// `_condition`. Both `"canBreak": 1` and `"onlySingle": true` are allowed.
    /// </summary>
    [Theory]
    [InlineData("AIConfs", """{ "type": "ActionSearchTarget", "args": [4, 3, 0, 10, 5, 1] }""")]
    [InlineData("SkillInfoConfig", """[{ "dir": 1, "id": 1001 }, { "dir": 1, "id": 1002 }]""")]
    [InlineData("SkillInfoConfig", """[{ "id": 1001.0, "combos": [{ "event": 3, "times": 1, "canBreak": 1, "onlySingle": true, "angle": 90 }, { "event": 1, "times": 1, "isScale": false, "localScale": [2, 2, 2] }, { "event": 22, "times": 1, "_condition": null }] }]""")]
    public void A_correct_text_is_packed_unchanged(string group, string text)
    {
        Write(group, text);
        // The comparison covers spaces and the form of the numbers too: a packer that parsed the
        // text and wrote it anew would turn 1001.0 into something else and fail.
        Assert.Equal(text, Read(group));
    }

    [Fact]
    public void Names_are_replaced_by_their_numbers_and_nothing_else_changes()
    {
        // The two nodes have names instead of numbers and get their positions, 1 and 2; `groupID`
        // refers to the first by name and must get the same 1. "Self, Friend" is two names in one
        // text and becomes the single number 3, and "All" becomes -1. The double space after
        // "First" and the empty line at the end are there to be preserved.
        Write("ChapterConfs", """
            { "nodes": [
                { "nodeIndex": "First",  "necessityTriggers": [{ "triggerType": "EntityGroupBorn", "configIdArray": [2] }] },
                { "nodeIndex": "Last", "necessityConditions": [{ "conditionType": "Entity", "groupID": "First", "entityType": "All", "campMask": "Self, Friend", "powerMask": "All", "num": -1 }] } ] }

            """);
        Assert.Equal("""
            { "nodes": [
                { "nodeIndex": 1,  "necessityTriggers": [{ "triggerType": 5, "configIdArray": [2] }] },
                { "nodeIndex": 2, "necessityConditions": [{ "conditionType": 1, "groupID": 1, "entityType": -1, "campMask": 3, "powerMask": -1, "num": -1 }] } ] }

            """, Read("ChapterConfs"));
    }

    [Fact]
    public void The_packer_finds_the_effects_of_a_skill_even_if_another_text_is_faulty()
    {
        // An empty object has no type, so packing this group would fail. The search for assets
        // must go on to the skills all the same.
        Write("AIConfs", "{}");
        Write("SkillInfoConfig", """[{ "id": 1001, "combos": [{ "event": "Effect", "times": 1, "effectId": 7 }] }]""");
        // The second value is the place where the asset is named, for use in messages. `Single`
        // also makes sure that the faulty text adds nothing.
        Assert.Equal(new Pack.Tables.NamedAsset("prefab/effect/7", "Text.json, line 1, 1001/combos[0]/effectId"),
            ContentFiles.FindAssets(folder).Single());
    }

    [Fact]
    public void Texts_are_compared_with_the_tables_and_each_other()
    {
        // Two areas, neither with places to move to. The chapter below is held against this: its
        // position "1" finds 0 places, and its group 3 of MonsterGroup wants area 3 of 2.
        Write("AreaConfs", """{ "areaPosList": [{}, {}] }""", "AreaConfs_Zhuyuan");
        // The number in the file's name is the fight. Of the two blurs, the one with three values
        // is reported and the one with six is not: more than five are accepted.
        Write("ChapterConfs",
            """
            { "nodes": [{
                "necessityConditions": [{ "conditionType": "Entity", "protoId": 1, "necessityDatas": [{ "changeType": "Displacement", "positionList": "1" }] }],
                "necessityTriggers": [{ "triggerType": 5, "configIdArray": [3] },
                    { "triggerType": "Camera", "cameraEffectType": "Blur", "cameraEffectArgument": "1;2;8" },
                    { "triggerType": "Camera", "cameraEffectType": "Blur", "cameraEffectArgument": "1;2;8;0;0;0" }] }] }
            """, "ChapterConfs_2001");
        // An empty chapter is enough to make the fight 2014 need the places of its map, for which
        // no AreaConfs file is written here.
        Write("ChapterConfs", "{}", "ChapterConfs_2014");
        // The ids used in the skill must have sections in its row of Skill.txt: 8 may be in
        // DamageArgs or BuffAdd, while 5 and 6 must be in BuffAdd. No fault is expected for 9,
        // whose event has `level` 2, nor for the event with `actionType` 3, which names no buff.
        Write("SkillInfoConfig",
            """
            [{ "id": 1001, "combos": [{ "event": 1, "times": 1, "effectId": 30073 },
                { "event": 4, "times": 1,
                    "bulletInfo": { "lifetime": 1, "deathInfo": { "deathType": 1, "maxRadius": 1, "ConfigIds": [8] } } },
                { "event": 3, "times": 1, "level": 2, "maxRadius": 1, "ConfigIds": [9] },
                { "event": 21, "times": 1, "actionType": 1, "buffConfId": 5 }, { "event": 21, "times": 1, "actionType": 3 },
                { "event": 7, "times": 1, "configId": 6 }] }]
            """, "SkillInfoConfig");
        // Even an empty list is reported, because it is the name of the file that counts.
        Write("SkillInfoConfig", "[]", "More");
        // This list is not sorted, so the order of the checks in `FightFaults.Find` is part of the
        // expectation. Faults about skills without a timeline are left out, since the sample's
        // tables name many skills and the text above describes just one.
        Assert.Equal(
        [
            "More.json: the client reads skills only from SkillInfoConfig.json: move them there.",
            "ChapterConfs_2001.json, positionList: the fight 2001 has no place \"1\": movePosList of AreaConfs_Zhuyuan.json has 0.",
            "MonsterGroup.txt, row 3, column Area: the fight 2001 has no area 3: AreaConfs_Zhuyuan.json has 2.",
            "FightMake.txt, row 2014: the map SceneShiling needs a file AreaConfs_Shiling.json with the places of its monsters.",
            "ChapterConfs_2001.json, cameraEffectArgument: a blur has 5 values, not 3.",
            "SkillInfo.txt, row 1001, column EffectIds: the skill shows the effect 30073: add it.",
            "Skill.txt, row 1001,1: neither DamageArgs nor BuffAdd has the section 8#, which SkillInfoConfig.json uses.",
            "Skill.txt, row 1001,1: BuffAdd has no section 5#, which SkillInfoConfig.json uses.",
            "Skill.txt, row 1001,1: BuffAdd has no section 6#, which SkillInfoConfig.json uses.",
        ], FightFaults.Find(folder).Where(static fault => !fault.Contains("does not say what happens")));
    }

    [Fact]
    public void What_a_new_monster_skill_or_buff_lacks_is_named()
    {
        // Skill 7 is the only one with a timeline; the rows below that use it are the correct
        // counterparts of the faulty ones.
        Write("SkillInfoConfig", """[{ "id": 7 }]""", "SkillInfoConfig");
        // Skill 7 has a row in SkillBase and 12 has none, so one of the two attacks is reported.
        Write("AIConfs", """{ "type": "SelectorNode", "childs": [{ "type": "ActionAttack", "args": [50, 12] }, { "type": "ActionAttack", "args": [50, 7] }] }""", "AIConfs_1");
        // In SkillBase, 8 and 9 both lack a timeline, but only 8, with SkillType 0, is reported.
        // Row 10 has a school and row 13 belongs to a pet, so these are checked on their own
        // account too. A row of SkillBuff belongs to the buff in front of its last three digits:
        // 1001 to 1, 3001 to 3. In 3001 the attribute 17 is followed by two numbers and 94, with
        // StructType 2, by three, so this row is correct; 3003 and 3004 are each one number short.
        ReplaceTables(("Copy", "ID  MonsterID  Power  SkillList  Talks  SayInBattle\n5  6  4  7,1;8,1;9,1  别跑！  别跑！\n"), ("Char", "ID  ModelId  Type\n6  3003  7\n7  5001  29\n"),
            ("SkillBase", "ID  SkillType  SchoolType\n7  0  -\n8  0  -\n9  1  -\n10  0  10001\n11  1  10001\n13  0  -\n"),
            ("Pet", "ID  CharID  SkillList\n1  7  13\n2  6  -\n3  -  -\n"),
            ("Skill", "ID  Level\n10  1\n"), ("SkillBuffBase", "ID  State  Overlap  Replace\n1  42  -  4\n2  999  1;3  -\n3  65  -  1\n"),
            ("AttributeTmp", "ID  StructType\n17  1\n94  2\n"),
            ("SkillBuff", "ID  Args\n1001  18\n3001  17;0;5;94;1022;0;5\n3002  17;0;5;18;0;5\n3003  17;5\n3004  94;0;5\n"));
        // The list is complete and in the order of the checks. Row 5 of Copy has the Power 4,
        // which leads to row 4000 of Monster, and its face is named for the ModelId 3003 that row
        // 6 of Char gives. For the buffs, Replace 4 in row 1 is not enough, while Replace 1 in row
        // 3 is.
        Assert.Equal(
        [
            "Copy.txt, row 5, column SkillList: SkillInfoConfig.json does not say what happens in the skill 8.",
            "Copy.txt, row 5: a boss needs a face for its bar: the icon Boss_3003, named for its model.",
            "Copy.txt, row 5, column Talks: each line needs its percentage of HP in TalksHp.",
            "Copy.txt, row 5, column SayInBattle: say {1;times;pause;duration;HP;line} or {2;times;pause;duration;area;line}.",
            "Copy.txt, row 5, column Level: the table Monster has no row 4000.",
            "SkillBase.txt, row 10: SkillInfoConfig.json does not say what happens in the skill.",
            "SkillBase.txt, row 11: the skill needs its first level in Skill.txt.",
            "SkillBase.txt, row 13: the skill needs its first level in Skill.txt.",
            "SkillBase.txt, row 13: SkillInfoConfig.json does not say what happens in the skill.",
            "Pet.txt, row 2, column CharID: a pet needs a row of Char.txt with the Type 29.",
            "Pet.txt, row 3, column CharID: a pet needs a row of Char.txt with the Type 29.",
            "SkillBuffBase.txt, row 1: Overlap or Replace must say what happens if the target has such a buff already.",
            "SkillBuffBase.txt, row 2, column State: no class has the mark [BuffKind] for 999.",
            "SkillBuff.txt, row 1001, column Args: Burn needs 5 numbers, not 1.",
            "SkillBuff.txt, row 3002, column Args: the table AttributeTmp has no row 18.",
            "SkillBuff.txt, row 3003, column Args: 2 numbers must follow the attribute 17.",
            "SkillBuff.txt, row 3004, column Args: 3 numbers must follow the attribute 94.",
            "AIConfs_1.json, ActionAttack: the table SkillBase has no row 12.",
        ], FightFaults.Find(folder));
    }

    [Fact]
    public void Rows_without_readable_numbers_are_left_to_the_check_of_their_table()
    {
        // The other tables don't exist now, and this one has no column Area. The comparison must
        // neither throw nor report this; `TablePacker` names missing files and columns.
        ReplaceTables(("MonsterGroup", "Id  Type\n1  1\n2  1\n"));
        Assert.Empty(FightFaults.Find(folder));
    }

    [Fact]
    public void In_the_game_a_faulty_timeline_disables_only_its_own_skill()
    {
        const string name = "SkillInfoConfig";
        SampleData.Import();
        // `Import` has already added the sample's own text under this name. It must be forgotten
        // before the faulty one is added, and both must happen before `Initialize` reads it.
        ConfigManager.Instance.ForgetConfig(name);
        ConfigManager.Instance.AddConfigText(name,
            """[{ "id": 1, "combos": [{ "event": 99 }] }, { "id": 2 }, { "id": 2, "dir": 1 }, { "id": 3 }]""");
        SkillCfgMgr.Initialize();
        // Skill 1 has an unknown event and is missing; 2 and 3 are there although they follow it
        // in the same text.
        Assert.Equal([null, 2, 3], new[] { 1, 2, 3 }.Select(static id => SkillCfgMgr.Instance.GetSkillInfo(id)?.skillId));
        // The id 2 occurs twice. Its direction shows which of the two entries is in use.
        Assert.Equal(SKILL_DIR_TYPE.CasterForward, SkillCfgMgr.Instance.GetSkillDirType(2));
        // Each logged line has the id of the skill between the name of the text and the next
        // colon. Skill 2 is logged for its second entry.
        Assert.Equal(["1", "2"], LoggedErrors.Select(static line => line.Split("[SkillInfoConfig] ")[1].Split(':')[0]));
    }

    [Theory]
    [InlineData(typeof(SKILL_EVENT_TYPE))]
    [InlineData(typeof(ChapterConditionType))]
    [InlineData(typeof(ChapterTriggerType))]
    public void The_readme_has_a_line_for_each_kind(Type kinds)
    {
        // Takes the first cell of each table line that begins with a name in backticks. Splitting
        // it at the backticks yields the names, even several in one cell, along with the text
        // between them.
        var lines = File.ReadLines(Path.Combine(PackageFolder.Content, "README.md"))
            .Where(static line => line.StartsWith("| `"))
            .Select(static line => line.Split('|')[1]);
        // The first argument is the larger set: the readme may list more than the names of this
        // enum, but none of them may be missing.
        Assert.Subset(lines.SelectMany(static names => names.Split('`')).ToHashSet(), Enum.GetNames(kinds).ToHashSet());
    }

    /// <summary>
    /// Puts a real folder with just the given tables in place of the link; any other table is then
    /// missing. To be called at most once in a test, because the deletion fails on a folder with
    /// files.
    /// </summary>
    private void ReplaceTables(params (string Name, string Text)[] others)
    {
        var tables = Path.Combine(folder, "tables");
        // Without `recursive` this removes the link alone and leaves the sample's folder as it is.
        Directory.Delete(tables);
        Directory.CreateDirectory(tables);
        foreach (var (name, text) in others) File.WriteAllText(Path.Combine(tables, name + ".txt"), text);
    }

    private void Write(string group, string text, string name = "Text")
    {
        // Returns the folder if it exists already, so a test can write several texts into one
        // group.
        var place = Directory.CreateDirectory(Path.Combine(folder, "config", group));
        File.WriteAllText(Path.Combine(place.FullName, name + ".json"), text);
    }

    /// <summary>
    /// Packs the group and returns the text as the client gets it. The group must yield exactly one
    /// asset, so tests that use this write one file. An exception for a faulty text passes through
    /// to the caller.
    /// </summary>
    private string Read(string group)
    {
        // The key of the recipe has the group in lower case: "AIConfs" is found as
        // `config/config_aiconfs`.
        var recipe = ContentFiles.Texts(folder).Single(recipe => recipe.Key == "config/config_" + group.ToLowerInvariant());
        return ((BytesAsset)recipe.Make(new OtherBundles()).Single()).Text;
    }
}
