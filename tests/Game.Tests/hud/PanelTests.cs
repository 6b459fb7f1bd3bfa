/*
 * Works the fight panel from outside: the tests touch its buttons, change fighters or send events
 * through `CoreDispatcher`, let time pass, and read what texts, sliders and images show. Hero,
 * panel and clock come from the base class. `PassSeconds` is used where the real time counts,
 * `StepFrames` where a frame is enough. Tests that need other time limits or a fresh panel call
 * `Reopen`, and some close the panel in the middle of its work to see that nothing is left behind.
 */
namespace Game.Tests.Hud;

/// <summary>The panels that a fight opens by itself.</summary>
public sealed class PanelTests : FightPanelTest
{
    private static SceneObject Status => Panel.Find("FightStatusForPVE")!;

    private static SceneObject Target => Status.Find("Target")!;

    private static string TimeLeft => Panel.Find("Pause/timer/txtTimer")!.Get<UiText>()!.Text;

    [Fact]
    public void A_change_of_hp_makes_no_garbage()
    {
        EntityBase[] fighters = [Hero, AddMonster(Lion, new Vector3(3, 0, 0))];
        foreach (var fighter in fighters)
        {
            var hp = fighter.MaxHp / 2;
            // Flipping the lowest bit gives another value at every call, so no call can be skipped
            // as "unchanged". Half of the maximum keeps the fighter well away from death.
            Assert.Equal(0, GarbageOf(() => fighter.SetCurrHpValue(hp ^= 1)));
        }
        // Proves that the panel reacted to the changes; an idle panel would make no garbage
        // either.
        Assert.True(Target.Active);
    }

    [Fact]
    public void A_skill_whose_effect_does_not_exist_leaves_the_panel_whole()
    {
        var row = ConfigHelper<ConfigSerDataSkillBase>.Default[SwordWave]!;
        var effect = row.EffectId;
        row.EffectId = "missing";
        Reopen(90000, null, 0);
        // The row belongs to a shared table, so it's put back before the assertion, which might
        // throw.
        row.EffectId = effect;
        // Both the timer and the status part exist, so building the panel went on after the
        // missing effect.
        Assert.Equal(("01:30", "FightStatusForPVE"), (TimeLeft, Status.Name));
    }

    /// <summary>A second tap, during the cooldown, only shows a tip.</summary>
    [Fact]
    public void A_tap_casts_the_skill_once()
    {
        AddMonster(Sprout, new Vector3(0, 0, 3));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        var button = Panel.Find("SkillButtons/btnSkill1")!;
        PassSeconds(0.2f);
        Tap(button);
        PassSeconds(0.05f);
        // The cast doesn't come with the tap itself: there is none after 0.05 seconds, and exactly
        // one after 0.35.
        Assert.Empty(casts);
        PassSeconds(0.3f);
        Assert.Equal([SwordWave], casts);

        PassSeconds(2);
        // The mask shrinks with the cooldown, and the text counts the seconds that are left.
        var (mask, seconds) = (Piece<UiImage>(button, 2), Piece<UiText>(button, 4));
        Assert.Equal((true, true, "2"), (mask.Enabled, seconds.Enabled, seconds.Text));
        Assert.InRange(mask.FillAmount, 0.3f, 0.5f);
        Tap(button);
        PassSeconds(0.3f);
        // The list still has one entry, so the second tap neither cast the skill nor was kept for
        // later.
        Assert.Equal([SwordWave], casts);
        Assert.Contains("LUA_SHOW_QUICK_TIPS 技能冷却中", ScriptEvents);
        PassSeconds(2);
        Assert.Equal((false, false), (mask.Enabled, seconds.Enabled));
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    [Fact]
    public void A_held_button_repeats_the_attack_until_the_hero_is_dead()
    {
        AddMonster(Lion, new Vector3(0, 0, 2));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        // The finger stays down until `Lift`, also while the hero dies.
        Input.TouchAt(Middle(Panel.Find("SkillButtons/btnNormal")!));
        PassSeconds(4);
        Assert.True(casts.Count > 2, $"{casts.Count} hits");
        Hero.Kill();
        // Cleared after the death, so that only attacks of a dead hero would be counted.
        casts.Clear();
        PassSeconds(1);
        Assert.Empty(casts);
        Input.Lift();
        StepFrames(1);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    /// <summary>The showcase of a boss hides the buttons.</summary>
    [Fact]
    public void A_button_released_while_it_is_hidden_ends_the_attack()
    {
        AddMonster(Lion, new Vector3(0, 0, 2));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        Input.TouchAt(Middle(Panel.Find("SkillButtons/btnNormal")!));
        PassSeconds(0.5f);
        Assert.NotEmpty(casts);
        // The finger is lifted while the button is inactive, so the button can't rely on being
        // told of the release.
        ViewTree.MainUICanvas.Active = false;
        Input.Lift();
        PassSeconds(2);
        // An attack that was already under way has had two seconds to end. What is counted from
        // here on could only come from a button that still believes it is held.
        casts.Clear();
        ViewTree.MainUICanvas.Active = true;
        PassSeconds(2);
        Assert.Empty(casts);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    /// <summary>The bar has five layers. Lost HP disappear at once; the paler trail takes a second for each layer.</summary>
    [Fact]
    public void The_hp_bar_of_a_boss_loses_one_layer_after_another()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        PassSeconds(1);
        var bar = Target.Find("item_Health")!;
        var (layer, solid, trail) = (bar.Find("txtLayer")!.Get<UiText>()!, bar.Find("imgTop")!, bar.Find("imgMiddle")!);
        Assert.Equal((false, "X5"), (Target.Active, layer.Text));
        // Half of five layers leaves 2.5. The trail needs a second per layer, so after one second
        // it stands at four. The solid bar, already at 2.5, has nothing to show in that layer.
        lion.SetCurrHpValue(lion.MaxHp / 2);
        PassSeconds(1);
        Assert.Equal((true, "X4"), (Target.Active, layer.Text));
        Assert.False(IsSeen(solid));
        PassSeconds(2);
        // After 2.5 seconds the trail has caught up, and the third layer is half full.
        Assert.Equal(("X3", true), (layer.Text, IsSeen(solid)));
        Assert.True(IsSeen(trail));
        lion.SetCurrHpValue(0);
        lion.Kill();
        // The trail still has 2.5 layers to lose, so the bar of the dead boss stays for a while
        // and is gone after four seconds.
        PassSeconds(1);
        Assert.True(Target.Active);
        PassSeconds(3);
        Assert.False(Target.Active);

        // An image can be hidden in two ways, by an inactive object or by being disabled itself.
        static bool IsSeen(SceneObject image) => image.ActiveInScene && image.Get<UiImage>() is { Enabled: true };
    }

    [Fact]
    public void The_next_boss_has_none_of_the_last_ones_buffs()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        // The list is changed directly, so the event has to be sent by hand for the strip to
        // notice.
        lion.GetBuffIconList()!.Add(new BuffDataForLua { icon = "icon_ling", num = 1 });
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_BUFF_ICON_LIST_CHANGE, lion.gid);
        var strip = Target.Find("BuffIconList")!;
        Assert.True(strip.Active);
        lion.Kill();
        AddMonster(Lion, new Vector3(0, 0, 5));
        // No event about buffs is sent for the second lion: its arrival alone must clear the
        // strip.
        Assert.False(strip.Active);
    }

    [Fact]
    public void A_boss_without_a_row_has_an_hp_bar_with_one_layer()
    {
        var data = ScenesManager.GetSceneEntityConfig(Lion)!;
        (data.configId, data.camp, data.bornPos, data.aiId, data.bornParam, data.treasureId) =
            (99999, EntityCampMask.Enemy, new Vector3(0, 0, 9), 0, null, 0);
        var lion = Field.AddEntity(data)!;
        PassSeconds(4);
        lion.SetCurrHpValue(lion.MaxHp / 2);
        PassSeconds(1);
        var bar = Target.Find("item_Health")!;
        Assert.True(Target.Active);
        // A bar that writes no number of layers passes too, but any other than "X1" fails.
        Assert.DoesNotContain(bar.GetAllBelow<UiText>(), static text => text.Text.Contains('X') && text.Text != "X1");
    }

    /// <summary>
    /// The rate is spread over five pieces: 0.5 * 5 = 2.5, that is two full ones, a half and two
    /// empty ones.
    /// </summary>
    [Theory]
    [InlineData(0.5f, new[] { 1, 1, 0.5f, 0, 0 })]
    [InlineData(1, new[] { 1f, 1, 1, 1, 1 })]
    public void Armor_shows_in_five_pieces(float rate, float[] fills)
    {
        AddMonster(Lion, new Vector3(0, 0, 9));
        Hero.Charactor.mData!.MaxArmor = 1000;
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, Hero.gid, rate);
        Assert.Equal(fills, Pips(Status.Find("Role/StatusBar/Armor/num")!));
    }

    [Fact]
    public void Armor_that_the_server_sets_shows_with_the_other_values()
    {
        Hero.Charactor.mData!.CurArmor = Hero.MaxArmor / 2;
        // Here the fills come from the fighter's own values, since no `FIGHT_CHANGE_ARMOR` is
        // sent.
        Hero.NotifyAttrChanged();
        Assert.Equal([1, 1, 0.5f, 0, 0], Pips(Status.Find("Role/StatusBar/Armor/num")!));
    }

    /// <summary>The pieces fill in steps of 0.1 s, over the whole seconds of `ArmorRetime`.</summary>
    [Fact]
    public void Broken_armor_fills_again()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        // 5500 ms count as 5 whole seconds, so one piece fills per second, and about 2.5 are full
        // after 2.55 seconds.
        lion.Charactor.mData!.ArmorRetime = 5500;
        lion.Charactor.mData.CurArmor = 0;
        // The boss hasn't been hit, so its part of the panel would otherwise still be hidden.
        Target.Active = true;
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, lion.gid, 0f);
        var row = Target.Find("item_Armor/num")!;
        PassSeconds(2.55f);
        Assert.InRange(Pips(row).Sum(), 2.3f, 2.7f);
        // Changes during the recovery are ignored.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, lion.gid, 0.1f);
        Assert.InRange(Pips(row).Sum(), 2.3f, 2.7f);
        // Armor that is full again ends the recovery early: the remaining pieces don't wait for
        // their seconds.
        lion.Charactor.mData.CurArmor = lion.MaxArmor;
        PassSeconds(0.2f);
        Assert.Equal(5, Pips(row).Sum());
    }

    /// <summary>
    /// The length is in milliseconds. Seconds from the loading data take precedence: 300 gives
    /// 05:00 in spite of 90000. A length of 0 means no limit, so the text stays the same.
    /// </summary>
    [Theory]
    [InlineData(90000, null, 0, "01:30", "01:29")]
    [InlineData(90000, "坚持", 300, "坚持05:00", "坚持04:59")]
    [InlineData(0, null, 0, "无限时间", "无限时间")]
    public void Time_runs_down(int length, string? aim, int seconds, string first, string next)
    {
        Reopen(length, aim, seconds);
        Assert.Equal(first, TimeLeft);
        PassSeconds(1.05f);
        Assert.Equal(next, TimeLeft);
    }

    [Fact]
    public void The_server_sets_the_time_and_a_script_may_replace_its_text()
    {
        Reopen(90000, null, 0);
        // The argument is the time that has passed: 30 of 90 seconds are gone, and the text starts
        // just below the remaining minute.
        FightMainUI.Instance.RefreshPauseTimer(30);
        Assert.Equal("00:59", TimeLeft);
        CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_MAIN_UI_TIME_STRING, "决战");
        // Longer than one second, so the running timer had the chance to overwrite the text.
        PassSeconds(1.5f);
        Assert.Equal("决战", TimeLeft);
    }

    [Fact]
    public void Heads_show_the_friends_who_are_in_the_fight()
    {
        var head = Status.Find("Role/Avatar_2")!;
        Assert.False(head.Active);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, new[] { Friend(2, "甲"), Friend(3, "乙") });
        Assert.Equal((true, "甲"), (head.Active, NameOn(head)));
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, "open");
        Assert.True(head.Active);
        // Only the number 1 hides the heads; the text "open" before it left them alone, and 2
        // brings them back.
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, 1);
        Assert.False(head.Active);
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, 2);
        FightStatusForPVE.Instance.SetWord(2, "先走一步", 3);
        Assert.True(ShowsText("先"));
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT_PLAYER, 2L);
        // The second friend moves up to the free head, so the last head is empty and the words of
        // the one who left must not stay over the new face.
        Assert.Equal((true, "乙", false), (head.Active, NameOn(head), Status.Find("Role/Avatar_3")!.Active));
        Assert.False(ShowsText("先"));
    }

    [Fact]
    public void The_head_of_a_fighter_that_was_removed_and_revived_shows_its_hp()
    {
        var life = Piece<UiSlider>(Status.Find("Role/Avatar_1")!, 1);
        var record = Hero.entityData.player;
        Field.RemoveEntity(Hero);
        Assert.Equal(0, life.Value);
        var condition = new p_attr_min { hp = 100, max_hp = 100 };
        // The record of the removed hero is sent along, because the fighter has to be created
        // again from it.
        Scenes.TOCEntityRelive(new m_fight_relive_char_toc { chars = [new p_char { player = record, attrs = condition }] });
        PassSeconds(2);
        Assert.Equal(1, life.Value);
    }

    [Fact]
    public void A_script_may_close_the_panel_when_it_receives_the_teams()
    {
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, static (name, _, _, _) =>
            {
                // Closes the panel while it's still being set up, in the middle of entering the
                // fight.
                if (name == CoreEvent.FIGHT_FRIEND_TEAM) FightUIManager.Destroy();
            });
        Enter(QuietFight, [0, new[] { Friend(2, "甲") }, null, (int)FightType.SINGLE_NORMAL, false, null]);
        StepUntil(() => ScriptEvents.Contains("FIGHT_FRIEND_TEAM System.String[]"));
        Assert.Empty(LoggedErrors);
        // A panel that went on setting itself up after it was closed would have left this listener
        // behind.
        Assert.False(CoreDispatcher.HasEventListener(CoreEvent.MAIN_VIEW_CHAT));
    }

    [Fact]
    public void The_cards_of_a_running_fight_show_wounds_departures_and_returns()
    {
        var enemy = Friend(2, "甲");
        (enemy.camp, enemy.camp_job) = (1, 1);
        enemy.props_1 =
        [
            new p_prop_item_1 { type = (int)FightAttrId.HP, value = 500 },
            new p_prop_item_1 { type = (int)FightAttrId.CurrentHP, value = 200 },
        ];
        Enter(QuietFight, [0, new[] { Hero.entityData.player, enemy }, null, (int)FightType.CLEAR_SPY, false, null]);
        // The panel is opened anew in a fight that already runs, so the card must take 200 / 500 =
        // 0.4 from the fighter; no event has told it.
        FightUIManager.Destroy();
        FightUIManager.Load(FightType.CLEAR_SPY, true);
        var life = Panel.Find("FightStatusForGVG/EnemyTeam/leader")!.GetBelow<UiSlider>()!;
        Assert.Equal(0.4f, life.Value);
        // Sets the card to full first, so that the 0 after the removal and the 0.4 after the
        // return can't be left over from before.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_HP_ARMOR, enemy.role_id, 1f, 0f);
        Field.RemoveEntity(enemy.role_id);
        Assert.Equal(0, life.Value);
        Field.AddEntity(enemy);
        PassSeconds(3);
        Assert.Equal(0.4f, life.Value);
    }

    /// <summary>One of a player's pets fights at a time.</summary>
    [Fact]
    public void The_next_pet_fights_when_one_has_died()
    {
        var players = new[] { Pet(11), Pet(12) };
        EntityRobot[] pets = [.. players.Select(static player => (EntityRobot)Field.AddEntity(Field.WrapEntityData(player))!)];
        PassSeconds(2);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, players);
        // Both pets are in the field, but the second has to wait for its turn.
        Assert.Equal([false, true], pets.Select(static pet => pet.GetAwait()));
        CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_BORN, pets[0]);
        pets[0].SetCurrHpValue(0);
        pets[0].Kill();
        PassSeconds(0.1f);
        Assert.False(pets[1].GetAwait());
        // The player leaves, and returns with the first pet alone.
        pets[0].Rebirth(500);
        // The pets leave under the id of their owner, not under their own.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT_PLAYER, Hero.gid);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, players[..1]);
        // The second pet was the last to fight, yet the first must not be left waiting for it.
        Assert.False(pets[0].GetAwait());

        p_player Pet(long id) => new()
        {
            role_id = id,
            role_name = "灯笼狐",
            ai_type = 2,
            owner_id = Hero.gid,
            hero_type = 1,
            quality = 9,
            level = 5,
            props_1 = [new p_prop_item_1 { type = (int)FightAttrId.HP, value = 500 }],
        };
    }

    [Fact]
    public void Closing_the_panels_twice_does_no_harm()
    {
        FightUIManager.Destroy();
        FightUIManager.Destroy();
        // A line that comes between two fights must not block those of the next fight.
        FightStatusForPVE.Instance.SetWord(Hero.gid, "走吧。", 1);
        Reopen(0, null, 0);
        FightStatusForPVE.Instance.SetWord(Hero.gid, "来战！", 1);
        Assert.True(ShowsText("战"));
        PassSeconds(1.2f);
        Assert.False(ShowsText("战"));
    }

    [Fact]
    public void The_speed_for_debugging_lasts_until_the_panel_closes()
    {
        FightSpeedDebugController.IsOn = true;
        Reopen(0, null, 0);
        for (var i = 0; i < 5; i++)
        {
            // A press counts once, so the key must be released for a frame before the next one.
            Input.Press(Key.LeftShift);
            StepFrames(1);
            Input.Release(Key.LeftShift);
            StepFrames(1);
        }
        Assert.Equal(1.5f, Clock.TimeScale);
        FightUIManager.Destroy();
        StepFrames(1);
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void The_hero_that_shows_skills_is_hidden_while_scenes_change()
    {
        var stage = new SceneObject("Stage");
        // Added by name, the way a caller without the type would do it.
        var model = (UISkillModel)UtilsForUI.AddComponent(stage, "UISkillModel")!;
        StepFrames(1);
        model.Init(null, 10001, new UIModelData { key = "skills", parent = stage });
        var figure = stage.Child(0);
        Assert.True(figure.Active);
        CoreDispatcher.Dispatch(CoreEvent.SCENE_START_CHANGE_SCENE);
        Assert.False(figure.Active);
        CoreDispatcher.Dispatch(CoreEvent.SCENE_ENTER_SCENE);
        Assert.True(figure.Active);
        // Hides the whole stage, whereas the change of scenes above hides only the figure on it.
        UISkillModel.SetActive(false);
        Assert.False(stage.Active);
        model.Dispose();
        StepFrames(1);
        // The static reference must go as well, or the next user would get a destroyed object.
        Assert.Null(UISkillModel.UISkillModelGO);
        Assert.Equal(0, stage.ChildCount);
    }

    /// <summary>Otherwise a skill that costs HP would kill the shown hero after a while.</summary>
    [Fact]
    public void Showing_a_skill_costs_no_hp_or_mp()
    {
        var model = new SceneObject("Stage").Add<UISkillModel>();
        model.Init(null, 10002, new UIModelData { key = "skills", parent = model.Object });
        // The shown figure is a real entity, and its object bears the entity's id as name.
        var hero = EntityManager.Instance.GetUpdateEntity(long.Parse(model.Object.Child(0).Name))!;
        var before = (hero.Hp, hero.Mp);
        model.UseSkill(1104, 1);
        PassSeconds(0.2f);
        // The id of the current skill proves that it's really being cast; otherwise unchanged HP
        // and MP would mean nothing.
        Assert.Equal((before, 1104, false), ((hero.Hp, hero.Mp), hero.GetCurrentSkill()?.skillId, hero.IsDead));
        model.Dispose();
    }

    private static bool ShowsText(string word) =>
        Panel.GetAllBelow<UiText>().Exists(text => text.Object.ActiveInScene && text.Text.Contains(word));

    private static p_player Friend(long id, string name) =>
        new() { role_id = id, role_name = name, hero_type = 10001, level = 5 };

    private static string NameOn(SceneObject head) => Piece<UiText>(head, 10).Text;

    /// <summary>
    /// An inactive piece counts as empty, whatever fill its image still holds.
    /// </summary>
    private static float[] Pips(SceneObject row) =>
        [.. row.Children.ToArray().Select(static pip => pip.Active ? pip.Get<UiImage>()!.FillAmount : 0)];
}
