/*
 * Checks what the buttons of the fight panel show and do for the state of their skills. LooksOf
 * turns the visible pieces of a button into a short text, and most tests compare that text with an
 * expected one. The usual order is to change the skill tables, reopen the panel so that it starts
 * from them, change the hero or its skills, and let time pass before looking. The first button
 * holds SwordWave and the normal button Attack, unless a test replaces them. Hero, panel and
 * tables are shared with the base class, so a change to them acts on whatever the test does next.
 */
namespace Game.Tests.Hud;

/// <summary>The button of the first skill, with an enemy in reach.</summary>
public sealed class SkillButtonTests : FightPanelTest
{
    private const int Attack = 1001, Dart = 1003, TiringAttack = 3019;

    /// <summary>
    /// Kept so that one of the states can move it out of reach.
    /// </summary>
    private readonly EntityBase enemy;

    /// <summary>
    /// Three units away, because a button without a target in reach shows Useless, as the state
    /// with the enemy at 60 expects.
    /// </summary>
    public SkillButtonTests() => enemy = AddMonster(Sprout, new Vector3(0, 0, 3));

    private static SceneObject Button => Panel.Find("SkillButtons/btnSkill1")!;

    /// <summary>
    /// For each state: a change of the skill's tables, what happens in the fight, and the visible pieces of the button besides
    /// its icon, with their text or fill.
    /// </summary>
    private static readonly Dictionary<string, State> States = new()
    {
        ["ready"] = new(null, null, ""),
        ["cooling down"] = new(null, static (_, skill) => skill.ChangeCDTick(3), "Mask 0.7, Seconds '3'"),
        ["charged"] = new(SetCharges, null, "Badge '2'"),
        ["without a charge"] = new(SetCharges, static (_, skill) => skill.ChangeUseCDTick(0, 7.5f), "Mask 1, Badge '0'"),
        ["without clearing value"] = new(static (level, skill) => SetClearing(level, skill, 1000), null, "Mask 1, Clearing 0"),
        ["with little clearing value"] = new(static (level, skill) => SetClearing(level, skill, 1000),
            static (test, _) => test.Hero.IncreaseClearing(5), "Clearing 0.1"),
        ["with half of the clearing value"] = new(static (level, skill) => SetClearing(level, skill, 1000),
            static (test, _) => test.Hero.IncreaseClearing(300), "Clearing 0.5"),
        ["with the full clearing value"] = new(static (level, skill) => SetClearing(level, skill, 1000),
            static (test, _) => test.Hero.IncreaseClearing(3000), "Clearing 1 full"),
        ["with a maximum clearing value of 0"] = new(static (level, skill) => SetClearing(level, skill, 0),
            static (test, _) => test.Hero.IncreaseClearing(5), "Clearing 1 full"),
        ["tired"] = new(static (level, _) => level.MaxTiredValue = 200, static (test, _) => test.Hero.IncreaseTired(50), "Tired 0.3"),
        ["too expensive"] = new(static (level, _) => level.CostMP = 100000, null, "Mana"),
        ["too expensive in HP, and before in MP"] = new(static (level, _) => (level.CostMP, level.CostHP) = (100, [0, 0, 5000]),
            static (test, _) => test.LackMpAndThenHp(), "Useless"),
        ["out of reach"] = new(null, static (test, _) => test.enemy.position = new Vector3(0, 0, 60), "Useless"),
        ["dead"] = new(null, static (test, _) => test.Hero.Kill(), "Useless"),
    };

    /// <summary>
    /// Only the names go to the test runner; the test looks the delegates up by name.
    /// </summary>
    public static TheoryData<string> StateNames => [.. States.Keys];

    [Theory]
    [MemberData(nameof(StateNames))]
    public void A_button_shows_the_state_of_its_skill(string state)
    {
        // Fills are rounded to one digit: 50 of 200 tiredness is 0.25 and reads 0.3. Clearing 300
        // makes half, so by that measure 5 would read 0; the expected 0.1 means that a little
        // value is shown larger than its share.
        var (change, happen, looks) = States[state];
        // Comes before Reopen, so that the button is set up from the changed tables.
        change?.Invoke(SkillCfgMgr.Instance.GetSkillCfg(SwordWave, 1)!, SkillCfgMgr.Instance.GetSkillBaseCfg(SwordWave)!);
        Reopen(0, null, 0);
        PassSeconds(0.1f);
        // Runs on the open panel, so the button has to follow a change and not just start out
        // right.
        happen?.Invoke(this, Hero.GetSkill(SwordWave, true)!);
        PassSeconds(0.05f);
        Assert.Equal(looks, LooksOf(Button));
        // News of the skill must not change the button for a frame.
        Hero.ReloadSkillCD();
        PassSeconds(Frame);
        Assert.Equal(looks, LooksOf(Button));
        // As after a return to a running fight.
        Reopen(0, null, 0);
        PassSeconds(0.05f);
        Assert.Equal(looks, LooksOf(Button));
    }

    [Fact]
    public void A_hero_that_was_removed_and_revived_has_a_button_that_shows_its_skill()
    {
        var level = SkillCfgMgr.Instance.GetSkillCfg(SwordWave, 1)!;
        SetCharges(level, SkillCfgMgr.Instance.GetSkillBaseCfg(SwordWave)!);
        level.MaxTiredValue = 200;
        Reopen(0, null, 0);
        PassSeconds(0.1f);
        // Uses up all charges. Together with the tiredness below, this is the old state that must
        // not survive the revival.
        Hero.GetSkill(SwordWave, true)!.ChangeUseCDTick(0, 7.5f);
        Hero.IncreaseTired(50);
        // Taken before the removal, since the revival message needs the record.
        var record = Hero.entityData.player!;
        Scenes.RemoveEntity(Hero.gid);
        PassSeconds(0.1f);
        var condition = new p_attr_min { hp = 100, max_hp = 100 };
        Scenes.TOCEntityRelive(new m_fight_relive_char_toc { chars = [new p_char { player = record, attrs = condition }] });
        PassSeconds(2);
        // Set on the skill of the revived hero, to see that the button listens to this one and not
        // to the skill of the removed hero.
        Hero.GetSkill(SwordWave, true)!.ChangeCDTick(3);
        PassSeconds(0.05f);
        // The badge is back at 2, the starting number from SetCharges, and no Tired piece is left.
        Assert.Equal("Mask 0.7, Seconds '3', Badge '2'", LooksOf(Button));
    }

    [Fact]
    public void A_hero_that_joins_a_fight_dead_has_useless_buttons()
    {
        var record = Hero.entityData.player!;
        // The item has no value and so says 0: the hero enters the fight without hp and no Kill is
        // ever called.
        record.props_1 = [.. record.props_1!, new p_prop_item_1 { type = (int)FightAttrId.CurrentHP }];
        Enter(QuietFight, [0, new[] { record }, null, (int)FightType.SINGLE_NORMAL, false, null]);
        PassSeconds(3);
        Assert.Equal(("Useless", "Useless"), (LooksOf(Button), LooksOf(Panel.Find("SkillButtons/btnNormal")!)));
    }

    [Fact]
    public void The_ring_around_the_charges_is_closed_when_none_is_missing()
    {
        SetCharges(SkillCfgMgr.Instance.GetSkillCfg(SwordWave, 1)!, SkillCfgMgr.Instance.GetSkillBaseCfg(SwordWave)!);
        Reopen(0, null, 0);
        var ring = Button.Find("Badge/Mask")!.Get<UiImage>()!;
        // With one of three charges, 5 seconds of a UseNumCD of 10000 milliseconds leave the ring
        // half filled. With three of three nothing is missing, and the same 5 seconds must not
        // open it.
        foreach (var (charges, fill) in (ReadOnlySpan<(int, float)>)[(1, 0.5f), (3, 1)])
        {
            Hero.GetSkill(SwordWave, true)!.ChangeUseCDTick(charges, 5);
            PassSeconds(0.05f);
            Assert.Equal(fill, ring.FillAmount, 0.05f);
        }
    }

    [Fact]
    public void A_button_shows_the_state_of_a_skill_that_replaces_another_for_a_while()
    {
        var tables = SkillCfgMgr.Instance;
        // Without clearing value SwordWave would show a shade, and Dart gets charges that could
        // show a badge. Neither may appear while Dart stands in.
        SetClearing(tables.GetSkillCfg(SwordWave, 1)!, tables.GetSkillBaseCfg(SwordWave)!, 1000);
        SetCharges(tables.GetSkillCfg(Dart, 1)!, tables.GetSkillBaseCfg(Dart)!);
        Reopen(0, null, 0);
        PassSeconds(0.1f);
        Hero.ChangeSkillMap(SwordWave, Dart, 0);
        // A shade that lasts one frame would be seen as a flash.
        foreach (var seconds in (float[])[Frame, 0.1f])
        {
            PassSeconds(seconds);
            Assert.Equal("", LooksOf(Button));
        }
        // The replacement is still in force, so the new panel has to start with Dart and follow
        // its cooldown.
        Reopen(0, null, 0);
        PassSeconds(0.1f);
        Hero.GetSkill(Dart, false)!.ChangeCDTick(3);
        PassSeconds(0.1f);
        Assert.Contains("Seconds '3'", LooksOf(Button));
        // From here to RemoveSkillMap everything happens while Dart covers the button. Afterwards
        // the button must show the cooldown and clearing value that SwordWave gained meanwhile,
        // and no Tired piece, because the limit of 200 belongs to Dart.
        tables.GetSkillCfg(Dart, 1)!.MaxTiredValue = 200;
        Hero.IncreaseTired(50);
        Hero.GetSkill(SwordWave, false)!.ChangeCDTick(3);
        Hero.IncreaseClearing(3000);
        Hero.RemoveSkillMap(SwordWave);
        PassSeconds(0.1f);
        Assert.Equal("Mask 0.7, Clearing 1 full, Seconds '3'", LooksOf(Button));
    }

    [Fact]
    public void Two_skills_replaced_by_the_same_one_return_to_their_own_buttons()
    {
        // With two skills replaced by one, the way back from Dart alone would be ambiguous. The
        // tap has to find Attack on the normal button, not SwordWave.
        foreach (var skill in (int[])[SwordWave, Attack]) Hero.ChangeSkillMap(skill, Dart, 0);
        foreach (var skill in (int[])[SwordWave, Attack]) Hero.RemoveSkillMap(skill);
        Tap(Panel.Find("SkillButtons/btnNormal")!);
        PassSeconds(0.3f);
        Assert.Equal(Attack, Hero.GetCurrentSkill()!.skillId);
    }

    [Fact]
    public void Auto_fight_can_be_forbidden_a_skill_that_replaces_another()
    {
        Hero.ChangeSkillMap(SwordWave, Dart, 0);
        // Asked with the id of the covered skill, before and after, although Dart is in its place.
        // The toggle of the first button must answer for it.
        Assert.True(FightMainUI.Instance.CanUseSkillInHang(SwordWave));
        Panel.Find("SkillButtons/Auto/Hang_1/HangUse")!.Get<UiToggle>()!.IsOn = false;
        Assert.False(FightMainUI.Instance.CanUseSkillInHang(SwordWave));
    }

    /// <summary>
    /// A positive limit is a level: 5 locks the skill for a hero of level 4. A negative one counts
    /// transfers: -1 locks at 0 and is open at 1, while -2 is still locked at 1. Null words mean
    /// unlocked, and the tap must then select the skill.
    /// </summary>
    [Theory]
    [InlineData(5, 0, "5级", "5级")]
    [InlineData(-1, 0, "转职", "尚未开放")]
    [InlineData(-2, 1, "2转", "2")]
    [InlineData(-1, 1, null, null)]
    public void A_locked_skill_shows_what_unlocks_it(int limit, int transfers, string? words, string? tip)
    {
        (Hero.level, Hero.entityData.transferType) = (4, transfers);
        var button = Button;
        // Destroyed at once, so that the object does not carry two of these components when AddTo
        // adds one with the limit of the row.
        button.Get<SkillButton>()!.DestroyNow();
        SkillButton.AddTo(button, SwordWave, 1, SkillButton.SkillPos.first, null, limit, 0);
        PassSeconds(0.05f);
        Assert.Equal(words is null ? "" : $"Lock '{words}'", LooksOf(button));
        Tap(button);
        PassSeconds(0.3f);
        var tips = ScriptEvents.Where(static text => text.StartsWith("LUA_SHOW_QUICK_TIPS", StringComparison.Ordinal)).ToArray();
        if (tip is null) Assert.Equal(SwordWave, Hero.SkillCtrl!.GetCurrentSkill()!.skillId);
        else Assert.Contains(tip, tips[^1]);
    }

    [Fact]
    public void A_button_is_highlighted_while_its_chain_of_attacks_can_go_on()
    {
        // Puts a skill with a chain of attacks on the first button; Reopen makes the panel take it
        // up.
        Hero.entityData.skillInUse![0] = Attack;
        Reopen(0, null, 0);
        PassSeconds(0.1f);
        Tap(Button);
        PassSeconds(0.3f);
        Assert.Contains("Combo", LooksOf(Button));
        // Long enough without a tap for the chain to run out. The scale is compared too, so
        // nothing of the highlight may stay behind.
        PassSeconds(3);
        Assert.Equal(("", Vector3.One), (LooksOf(Button), Button.LocalScale));
        Tap(Button);
        PassSeconds(0.3f);
        Hero.Kill();
        // No time passes after Kill, so the highlight has to go at once and not with the next
        // frame.
        Assert.Equal("Useless", LooksOf(Button));
    }

    /// <summary>The hero lacks the skill that limits tiring attacks, so the badge has no number to show.</summary>
    [Fact]
    public void A_tiring_attack_has_a_badge_even_without_a_limit()
    {
        var attack = Panel.Find("SkillButtons/btnNormal")!;
        Hero.ChangeSkillMap(Attack, TiringAttack, 0);
        Hero.IncreaseTired(50);
        PassSeconds(0.1f);
        Assert.True(attack.Find("Badge")!.Active);
        Hero.RemoveSkillMap(Attack);
        // Checked without a frame in between: RemoveSkillMap itself has to lead to the badge being
        // hidden.
        Assert.False(attack.Find("Badge")!.Active);
    }

    [Fact]
    public void A_tap_while_the_hero_is_dead_tells_why_nothing_happens()
    {
        Hero.Kill();
        PassSeconds(0.1f);
        Tap(Button);
        PassSeconds(0.3f);
        // The tip has to be the last event, so the tap must not set off another after it.
        Assert.Equal("LUA_SHOW_QUICK_TIPS 你已倒下", ScriptEvents[^1]);
    }

    [Fact]
    public void A_hero_that_dies_again_during_a_revival_can_not_attack()
    {
        Hero.Rebirth(100);
        PassSeconds(0.1f);
        Hero.Kill();
        // A whole second, so that a late step of the revival that enabled the buttons again would
        // be noticed.
        PassSeconds(1);
        Assert.Equal("Useless", LooksOf(Panel.Find("SkillButtons/btnNormal")!));
    }

    [Fact]
    public void Skills_can_be_clicked_while_keys_move_the_hero()
    {
        List<int> casts = [];
        // Held in a variable so that the last line removes the same listener that was added.
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        Input.Press(Key.S);
        PassSeconds(0.2f);
        Assert.True(Hero.isMoving);
        Tap(Button);
        PassSeconds(0.3f);
        // Exactly one cast: the held key must neither swallow the tap nor double it.
        Assert.Equal([SwordWave], casts);
        // The key is still down, so the hero has to walk on by itself once the cast is over.
        PassSeconds(2);
        Assert.True(Hero.isMoving);
        Input.Release(Key.S);
        PassSeconds(0.1f);
        Assert.False(Hero.isMoving);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    /// <summary>
    /// Ends with a lack of hp alone, after both values were short for a moment. The pauses let the
    /// button see each step; without them it would meet just the final values. The return of the mp
    /// must not clear the look that the missing hp demand.
    /// </summary>
    private void LackMpAndThenHp()
    {
        Hero.SetCurrMpValue(0);
        PassSeconds(0.05f);
        Hero.SetCurrHpValue(1);
        PassSeconds(0.05f);
        Hero.SetCurrMpValue(Hero.MaxMp);
    }

    /// <summary>
    /// At most three charges, two at the start, and 10000 milliseconds for a new one. It takes both
    /// tables so that it fits the Skill delegate of State.
    /// </summary>
    private static void SetCharges(ConfSkillLevel level, ConfSkillBase skill) =>
        (level.UseMaxNum, level.UseNum, level.UseNumCD) = (3, 2, 10000);

    /// <summary>
    /// Sets the bit for clearing and keeps the other signs of the skill. A ratio of 1000 gives the
    /// limits 1000 and 100; a ratio of 0 gives 0 twice, which the button has to show as full.
    /// </summary>
    private static void SetClearing(ConfSkillLevel level, ConfSkillBase skill, int ratio)
    {
        skill.SpecMask |= 1 << SkillSign.Clearing;
        level.MaxClearValue = [ratio, ratio / 10];
    }

    /// <summary>
    /// Looks at direct children in their order and joins them, such as "Mask 0.7, Seconds '3'". A
    /// button with nothing but its icon gives an empty text.
    /// </summary>
    private static string LooksOf(SceneObject button) =>
        string.Join(", ", button.Children.ToArray().Where(IsSeen).Select(Describe));

    /// <summary>
    /// A piece without a graphic of its own counts as seen while it is active; one with a disabled
    /// graphic does not.
    /// </summary>
    private static bool IsSeen(SceneObject piece) =>
        piece is { Name: not "Icon", Active: true } && piece.Get<UiGraphic>() is not { Enabled: false };

    private static string Describe(SceneObject piece)
    {
        var fill = piece.GetAllBelow<UiImage>().Find(static image => image.Mode == ImageMode.Filled);
        var text = piece.GetBelow<UiText>();
        // A text wins over a fill, so the badge reads '2' although it also contains the ring.
        return piece.Name + (text is not null ? $" '{text.Text}'" : fill is not null ? $" {fill.FillAmount:0.#}" : "")
            + (piece.Find("ringGo") is { Active: true } ? " full" : "");
    }

    /// <summary>
    /// Skill changes the tables before the panel opens, Then acts on the running fight; null means
    /// that nothing is changed at that point. Looks is what LooksOf must return.
    /// </summary>
    private sealed record State(
        Action<ConfSkillLevel, ConfSkillBase>? Skill, Action<SkillButtonTests, Skill>? Then, string Looks);
}
