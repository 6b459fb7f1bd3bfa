/*
 * Feeds hand-written rows, JSON timelines and JSON conditions to the readers and checks the
 * objects that come out. Single rows go through Read, which wraps them in the smallest table the
 * reader accepts; the test of the level order calls the reader itself and also queries the store
 * filled from the test tables. Timelines and conditions are written back with ToDict and read
 * again, so both directions have to agree. Only the condition test needs an entity in the field,
 * because conditions are evaluated against the skills of a caster.
 */
using Game.Tests.Entities;

namespace Game.Tests.Skills;

/// <summary>How skills are read from the tables and from the JSON of timelines and conditions.</summary>
public sealed class SkillTableTests : FieldTest
{
    private const int Wave = 1002;

    /// <summary>
    /// Set by AddTables and read at the end of the level order test, by which time the row of Wave
    /// must be found through it.
    /// </summary>
    private ConfigSerCsv<ConfigSerDataSkillBase>? earlyTable;

    /// <summary>A skill button may read the table before the skills are loaded.</summary>
    protected override void AddTables() => earlyTable = new ConfigSerCsv<ConfigSerDataSkillBase>("SkillBase", true);

    [Fact]
    public void The_cells_of_a_skill_level_are_parsed_into_the_arguments_of_each_hit()
    {
        // In most columns the number before # is the hit and the values after it are its
        // arguments. Hit 1 ends up without a damage argument although two cells name it, while the
        // 3 in the cell of hit 2 comes back as two flags, both true.
        var level = Read(new ConfigSerDataSkill
        {
            DamageArgs = ["1#4", "2#4,-1,3,1,500", "1#4,-1,0,0", "4,-1,0,0"],
            SettleArgs = ["1#2"],
            BuffAdd = ["3#4,-1,0,1001_4,-1,1,1002", "4#4"],
            ExtAttribute = ["1#5,200_30000,1001,-500"],
            ExtAttributePvP = ["-1", "1#5,200"],
            BlowflyAir = ["1#-1,2=3"],
            ComputeArgs = ["Rate=150", "Bad"],
            SummonMonster = "101,2,5,1,3000,0;102,1,1,0,0,1_103,1,1,0,0,1",
            MaxClearValue = [2000],
        });
        Assert.Equal((null, new ConfSkillArg_Damage(4, -1, true, true, 1, 500), 3),
            (level.GetDamageArg(1), level.GetDamageArg(2), level.DamageArgs!.Length));
        // The cell gives only the 2; the value that is left out becomes 0.
        Assert.Equal(new ConfSkillArg_Settle(2, 0), level.GetSettleArg(1));
        // An underscore separates two buffs of the same hit, and the third value, 0 or 1, becomes
        // the flag.
        Assert.Equal([new ConfSkillArg_Buffer(4, -1, false, 1001), new ConfSkillArg_Buffer(4, -1, true, 1002)],
            level.GetBuffer(3)!);
        // A cell whose only buff has too few values leaves an empty array, but a hit that no cell
        // names gives null. Callers have to expect both.
        Assert.Equal((0, null), (level.GetBuffer(4)!.Length, level.GetBuffer(5)));
        // With two values the middle argument is 0, as in 5,200; with three, as in
        // 30000,1001,-500, all are taken in order.
        Assert.Equal([new ConfSkillArg_Attribute(5, 0, 200), new ConfSkillArg_Attribute(30000, 1001, -500)],
            level.GetExtAttributes(1)!);
        // The column starts with a cell of -1, and hit 1 gets nothing although the next cell names
        // it.
        Assert.Null(level.GetExtAttributesPvP(1));
        // Commas and equals signs both separate the numbers here.
        Assert.Equal([-1, 2, 3], level.GetBlowflyAir(1)!);
        // Bad has no equals sign and is left out without an error.
        Assert.Equal([new ConfSkillArg_Compute("Rate", 150)], level.ComputeArgs!);
        // Semicolons separate groups and underscores the summons within a group, so 102 and 103
        // share the second one.
        Assert.Equal([[101], [102, 103]], level.SummonMonster!.Select(static group => group.Select(static summon => summon[0])));
        // One value is not enough for this column: both getters return 0 and not 2000.
        Assert.Equal((0, 0), (level.GetMaxClearValue(), level.GetMaxClearFixed()));

        // Unlike the short cells above, these must throw: a buff with three values instead of
        // four, a value that is no number, and a summon with three values instead of six.
        ConfigSerDataSkill[] faulty =
            [new() { BuffAdd = ["3#4,-1,0"] }, new() { DamageArgs = ["1#4,x"] }, new() { SummonMonster = "101,2,5" }];
        foreach (var wrong in faulty) Assert.ThrowsAny<Exception>(() => Read(wrong));
    }

    /// <summary>
    /// 2500 ms is shown as 3 because whole seconds are rounded up from 2.5, while {6} keeps the
    /// fraction of 1500 ms as 1.5. A cost of 500 is shown as 5 percent, and a cost that is 0 or
    /// missing as 无.
    /// </summary>
    [Theory]
    [InlineData("{0}s {1}/{2}% {5}", 0, "3s 无/5% 无")]
    [InlineData("{0}s {1}/{2}% {3} {4}", -1, "3s 无/无% 无 无")]
    [InlineData("{6} {7} {8}", 0, "1.5 2 0")]
    public void A_description_shows_the_cooldown_and_the_costs(string format, int hp, string text)
    {
        // A negative hp stands for an empty cost list, so that placeholders without any value
        // behind them are covered too.
        int[] cost = hp < 0 ? [] : [hp, 500, 0];
        var row = new ConfigSerDataSkill { SkillDes = format, CDTime = 2500, CostHP = cost, UseNumCD = 1500, UseNum = 2 };
        Assert.Equal(text, ConfigTools.GetSkillDes(Read(row)));
    }

    [Fact]
    public void The_levels_of_a_skill_keep_the_order_of_the_rows()
    {
        var rows = new[] { 1, 3, 2 }
            .Select(static level => new ConfigSerDataSkill { ID = 7, Level = level, DamageArgs = ["1#4,-1,0,0"] });
        var skill = new SkillTableReader().Read(
            [new ConfigSerDataSkillBase { ID = 7, SkillSign = [2, 4, 7], IsCanUse = 1, DestroyArmorFactor = 15000 }], rows)[7];
        // Levels[1] is level 3 here, so a position in the list must not be taken for a level
        // number.
        Assert.Equal([1, 3, 2], skill.Levels.Select(static level => level.Level));
        // Rows with equal cells share one parsed array; changing it through one level would change
        // the other as well.
        Assert.Same(skill.Levels[0].DamageArgs, skill.Levels[2].DamageArgs);
        // The mask is 65536 + 16 + 4, one bit for each of the three signs, and 15000
        // ten-thousandths make 1.5.
        Assert.Equal((65556, 1.5f, true), (skill.SpecMask, skill.DestroyArmorFactor, skill.HasSkillSign(34)));

        var store = SkillCfgMgr.Instance;
        // An unknown id gives null, but an unknown level of a known id throws. GetSkill, which
        // takes id and level as text, returns null for such a level instead.
        Assert.Equal((1, null), (store.GetSkillCfg(Wave, 1)!.Level, store.GetSkillCfg(77, 1)));
        Assert.Contains("Id:1002, Level:0", Assert.Throws<ArgumentOutOfRangeException>(() => store.GetSkillCfg(Wave, 0)).Message);
        Assert.Equal((Wave, null, null),
            (ConfigTools.GetSkill("1002,1")!.ID, ConfigTools.GetSkill("1002,0"), ConfigTools.GetSkill("1002,99")));
        Assert.Equal(Wave, earlyTable![Wave]!.ID);
    }

    [Fact]
    public void Reading_a_written_timeline_gives_the_same_timeline()
    {
        var info = new SkillInfo { skillId = 7 };
        info.AddCombo();
        // One event of each type below LogicCombo goes into the first phase, so a new type in that
        // range is covered without a change here.
        foreach (var type in Enum.GetValues<SKILL_EVENT_TYPE>().Where(static type => type < SKILL_EVENT_TYPE.LogicCombo))
            info.skillEvents[0].children[0].children.Add(SkillEventBase.InstanceSkillEvent(type));
        var text = Json.Serialize(info.ToDict());
        var back = new SkillInfo();
        back.FromJsonNode(new JsonNode(Json.Deserialize(text)));
        Assert.Equal(text, Json.Serialize(back.ToDict()));

        // A field that the JSON leaves out is 0, even if a new event has another default.
        var sphere = new JsonNode(Json.Deserialize(
            """{ "event": 3, "aoeType": 3, "minRadius": 2, "maxRadius": 3, "angle": 4, "relativePoint": [1, 2] }"""));
        // The factory only picks the class from the node; FromJsonNode has to follow to fill the
        // fields. For this shape only maxRadius is kept, and minRadius and angle stay 0 although
        // the JSON gives 2 and 4.
        var bare = (SkillEventAOE)SkillEventBase.InstanceSkillEvent(sphere);
        bare.FromJsonNode(sphere);
        Assert.Equal((0, 0, true, 0f, 3f, 0f),
            (bare.times, bare.effectPoint, bare.hitEffect.hasBreakBleed,
                bare.shape.minRadius, bare.shape.maxRadius, bare.shape.angle));
        Assert.Equal(default, bare.relativePoint);
        Assert.Throws<ArgumentOutOfRangeException>(() => SkillEventBase.InstanceSkillEvent((SKILL_EVENT_TYPE)(-1)));
        Assert.Equal(0, new SkillLogicCombo().GetLogicStateValue(SKILL_LOGIC_STATE_TYPE.Windup));
    }

    [Fact]
    public void A_condition_tests_the_state_and_attributes_of_the_caster()
    {
        var role = AddRole();
        // Raises the attribute for Wave alone, which is why the two cases with Key1 30000 differ:
        // Key2 1002 holds and 1003 does not.
        role.IncreaseAttrValue(FightAttrId.SkillCDAdd, Wave, 5);
        const int noAttribute = 999;
        // Serves as the side that is true, while a plain Leaf(4) is the false one. A side passed
        // as an empty string counts as false.
        var truth = Leaf(5);
        (string Json, bool Holds)[] cases =
        [
            (Leaf(4, """, "IsNot": true"""), true),
            (Leaf(1), false),
            (Leaf(2, """, "Op": 4, "Value": 1"""), false),
            (Leaf(2, """, "Op": 5, "Value": 1"""), true),
            (Leaf(3, """, "Key1": 30000, "Key2": 1002, "Op": 3"""), true),
            (Leaf(3, """, "Key1": 30000, "Key2": 1003, "Op": 3"""), false),
            (Leaf(3, $$""", "Key1": {{(int)FightAttrId.MovingSpeedFight}}, "Op": 1, "Value": 500"""), true),
            (Leaf(3, $$""", "Key1": {{noAttribute}}, "Op": 3, "Value": 9"""), true),
            (Set(0, truth, truth), true), (Set(0, truth, ""), false), (Set(1, truth, ""), true), (Set(1, "", Leaf(4)), false),
            (Set(2, truth, truth), false), (Set(2, Leaf(4), truth), true), (Set(3, truth, truth), false),
        ];
        // Each condition is evaluated as read and again after a trip through ToDict, so a field
        // lost in writing shows up as a changed result.
        Assert.All(cases, test =>
        {
            var item = ConditionItem.Create(new JsonNode(Json.Deserialize(test.Json)))!;
            Assert.Equal(test.Holds, item.Eval(role.SkillCtrl!));
            var written = item.ToDict();
            Assert.Equal(test.Holds, ConditionItem.Create(new JsonNode(written))!.Eval(role.SkillCtrl!));
            Assert.False(item is ConditionSet { LogicOp: SKILL_LOGIC_CONDITION_OP.Not } && written.ContainsKey("RValue"));
        });
        // The same leaf holds when it carries __TYPE_NAME__; without that name no condition is
        // created.
        Assert.Null(ConditionItem.Create(new JsonNode(Json.Deserialize("""{ "Type": 5 }"""))));

        // The extra text is placed right after the type, so it has to begin with a comma.
        static string Leaf(int type, string more = "") =>
            $$"""{ "__TYPE_NAME__": "ConditionParams", "Type": {{type}}{{more}} }""";

        static string Set(int op, string left, string right) =>
            $$"""{ "__TYPE_NAME__": "ConditionSet", "LogicOp": {{op}}, "LValue": {{(left == "" ? "{}" : left)}}, "RValue": {{(right == "" ? "{}" : right)}} }""";
    }

    /// <summary>
    /// Both rows keep the default id 0, which joins them and is the key looked up here, so the row
    /// passed in must not set an id. Parsing errors reach the caller.
    /// </summary>
    private static ConfSkillLevel Read(ConfigSerDataSkill row) =>
        new SkillTableReader().Read([new ConfigSerDataSkillBase()], [row])[0].Levels[0];
}
