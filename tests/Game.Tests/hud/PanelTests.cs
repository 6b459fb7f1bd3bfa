namespace Game.Tests.Hud;

/// <summary>The panels that a fight opens by itself.</summary>
public sealed class PanelTests : FightPanelTest
{
    private static SceneObject Status => Panel.Find("FightStatusForPVE")!;

    private static SceneObject Target => Status.Find("Target")!;

    private static string TimeLeft => Panel.Find("Pause/timer/txtTimer")!.Get<UiText>()!.Text;

    [Fact]
    public void Wounds_leave_no_garbage()
    {
        EntityBase[] fighters = [Hero, AddMonster(Lion, new Vector3(3, 0, 0))];
        foreach (var fighter in fighters)
        {
            var life = fighter.MaxHp / 2;
            Assert.Equal(0, GarbageOf(() => fighter.SetCurrHpValue(life ^= 1)));
        }
        Assert.True(Target.Active);
    }

    /// <summary>However short the tap was; a second one meets the cooldown, which is told.</summary>
    [Fact]
    public void A_tap_becomes_one_cast_after_a_moment()
    {
        AddMonster(Sprout, new Vector3(0, 0, 3));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        var button = Panel.Find("SkillButtons/btnSkill1")!;
        Live(0.2f);
        Tap(button);
        Live(0.05f);
        Assert.Empty(casts);
        Live(0.3f);
        Assert.Equal([SwordWave], casts);

        Live(2);
        var (mask, seconds) = (Piece<UiImage>(button, 2), Piece<UiText>(button, 4));
        Assert.Equal((true, true, "2"), (mask.Enabled, seconds.Enabled, seconds.Text));
        Assert.InRange(mask.FillAmount, 0.3f, 0.5f);
        Tap(button);
        Live(0.3f);
        Assert.Equal([SwordWave], casts);
        Assert.Contains("LUA_SHOW_QUICK_TIPS 技能冷却中", ScriptEvents);
        Live(2);
        Assert.Equal((false, false), (mask.Enabled, seconds.Enabled));
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    [Fact]
    public void A_held_attack_goes_on_and_a_dead_hero_does_nothing()
    {
        AddMonster(Lion, new Vector3(0, 0, 2));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        Input.TouchAt(Middle(Panel.Find("SkillButtons/btnNormal")!));
        Live(4);
        Assert.True(casts.Count > 2, $"{casts.Count} hits");
        Hero.Kill();
        casts.Clear();
        Live(1);
        Assert.Empty(casts);
        Input.Lift();
        StepFrames(1);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    /// <summary>As during a boss's showcase.</summary>
    [Fact]
    public void An_attack_let_go_while_its_button_is_hidden_is_over()
    {
        AddMonster(Lion, new Vector3(0, 0, 2));
        List<int> casts = [];
        EventCallback<int> count = casts.Add;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        Input.TouchAt(Middle(Panel.Find("SkillButtons/btnNormal")!));
        Live(0.5f);
        Assert.NotEmpty(casts);
        ViewTree.MainUICanvas.Active = false;
        Input.Lift();
        Live(2);
        casts.Clear();
        ViewTree.MainUICanvas.Active = true;
        Live(2);
        Assert.Empty(casts);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    /// <summary>The bar has five layers. Lost HP show at once; the paler trail takes a second for a layer.</summary>
    [Fact]
    public void A_boss_loses_its_layers_one_after_another()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        Live(1);
        var bar = Target.Find("item_Health")!;
        var (layer, solid, trail) = (bar.Find("txtLayer")!.Get<UiText>()!, bar.Find("imgTop")!, bar.Find("imgMiddle")!);
        Assert.Equal((false, "X5"), (Target.Active, layer.Text));
        lion.SetCurrHpValue(lion.MaxHp / 2);
        Live(1);
        Assert.Equal((true, "X4"), (Target.Active, layer.Text));
        Assert.False(IsSeen(solid));
        Live(2);
        Assert.Equal(("X3", true), (layer.Text, IsSeen(solid)));
        Assert.True(IsSeen(trail));
        lion.SetCurrHpValue(0);
        lion.Kill();
        Live(1);
        Assert.True(Target.Active);
        Live(3);
        Assert.False(Target.Active);

        static bool IsSeen(SceneObject image) => image.ActiveInScene && image.Get<UiImage>() is { Enabled: true };
    }

    [Fact]
    public void The_next_boss_has_none_of_the_last_ones_buffs()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        lion.GetBuffIconList()!.Add(new BuffDataForLua { icon = "icon_ling", num = 1 });
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_BUFF_ICON_LIST_CHANGE, lion.gid);
        var strip = Target.Find("BuffIconList")!;
        Assert.True(strip.Active);
        lion.Kill();
        AddMonster(Lion, new Vector3(0, 0, 5));
        Assert.False(strip.Active);
    }

    /// <summary>A boss without a row in the tables has a bar too.</summary>
    [Fact]
    public void A_boss_without_a_row_has_one_layer()
    {
        var data = ScenesManager.GetSceneEntityConfig(Lion)!;
        (data.configId, data.camp, data.bornPos, data.aiId, data.bornParam, data.treasureId) = (99999, EntityCampMask.Enemy, new Vector3(0, 0, 9), 0, null, 0);
        var lion = Field.AddEntity(data)!;
        Live(4);
        lion.SetCurrHpValue(lion.MaxHp / 2);
        Live(1);
        var bar = Target.Find("item_Health")!;
        Assert.True(Target.Active);
        Assert.DoesNotContain(bar.GetAllBelow<UiText>(), static text => text.Text.Contains('X') && text.Text != "X1");
    }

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
        Hero.NotifyAttrChanged();
        Assert.Equal([1, 1, 0.5f, 0, 0], Pips(Status.Find("Role/StatusBar/Armor/num")!));
    }

    /// <summary>In steps of a tenth of a second, over as many whole seconds as are needed.</summary>
    [Fact]
    public void Broken_armor_fills_again()
    {
        var lion = AddMonster(Lion, new Vector3(0, 0, 9));
        lion.Charactor.mData!.ArmorRetime = 5500;
        lion.Charactor.mData.CurArmor = 0;
        Target.Active = true;
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, lion.gid, 0f);
        var row = Target.Find("item_Armor/num")!;
        Live(2.55f);
        Assert.InRange(Pips(row).Sum(), 2.3f, 2.7f);
        // Nothing that is told meanwhile counts.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, lion.gid, 0.1f);
        Assert.InRange(Pips(row).Sum(), 2.3f, 2.7f);
        lion.Charactor.mData.CurArmor = lion.MaxArmor;
        Live(0.2f);
        Assert.Equal(5, Pips(row).Sum());
    }

    [Theory]
    [InlineData(90000, null, 0, "01:30", "01:29")]
    [InlineData(90000, "坚持", 300, "坚持05:00", "坚持04:59")]
    [InlineData(0, null, 0, "无限时间", "无限时间")]
    public void Time_runs_down(int length, string? words, int fact, string first, string next)
    {
        Reopen(length, words, fact);
        Assert.Equal(first, TimeLeft);
        Live(1.05f);
        Assert.Equal(next, TimeLeft);
    }

    [Fact]
    public void The_servers_time_and_the_scripts_words_count()
    {
        Reopen(90000, null, 0);
        FightMainUI.Instance.RefreshPauseTimer(30);
        Assert.Equal("00:59", TimeLeft);
        CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_MAIN_UI_TIME_STRING, "决战");
        Live(1.5f);
        Assert.Equal("决战", TimeLeft);
    }

    [Fact]
    public void Heads_follow_the_fighters_that_come_and_go()
    {
        var head = Status.Find("Role/Avatar_2")!;
        Assert.False(head.Active);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, new[] { Friend(2, "甲"), Friend(3, "乙") });
        Assert.Equal((true, "甲"), (head.Active, NameOn(head)));
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, "open");
        Assert.True(head.Active);
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, 1);
        Assert.False(head.Active);
        CoreDispatcher.Dispatch<object>(CoreEvent.MAIN_VIEW_CHAT, 2);
        FightStatusForPVE.Instance.SetWord(2, "先走一步", 3);
        Assert.True(Says("先"));
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT_PLAYER, 2L);
        Assert.Equal((true, "乙", false), (head.Active, NameOn(head), Status.Find("Role/Avatar_3")!.Active));
        Assert.False(Says("先"));
    }

    [Fact]
    public void A_script_may_leave_the_fight_when_it_hears_of_the_teams()
    {
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, static (name, _, _, _) =>
        {
            if (name == CoreEvent.FIGHT_FRIEND_TEAM) FightUIManager.Destroy();
        });
        Enter(QuietFight, [0, new[] { Friend(2, "甲") }, null, (int)FightType.SINGLE_NORMAL, false, null]);
        StepUntil(() => ScriptEvents.Contains("FIGHT_FRIEND_TEAM System.String[]"));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>One of a player's pets fights at a time.</summary>
    [Fact]
    public void The_next_pet_comes_when_one_has_fallen()
    {
        var players = new[] { Pet(11), Pet(12) };
        EntityRobot[] pets = [.. players.Select(static player => (EntityRobot)Field.AddEntity(Field.WrapEntityData(player))!)];
        Live(2);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, players);
        Assert.Equal([false, true], pets.Select(static pet => pet.GetAwait()));
        CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_BORN, pets[0]);
        pets[0].SetCurrHpValue(0);
        pets[0].Kill();
        Live(0.1f);
        Assert.False(pets[1].GetAwait());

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
        // A line between two fights silences no later one.
        FightStatusForPVE.Instance.SetWord(Hero.gid, "走吧。", 1);
        Reopen(0, null, 0);
        FightStatusForPVE.Instance.SetWord(Hero.gid, "来战！", 1);
        Assert.True(Says("战"));
        Live(1.2f);
        Assert.False(Says("战"));
    }

    [Fact]
    public void A_developers_speed_holds_until_the_panel_goes()
    {
        FightSpeedDebugController.IsOn = true;
        Reopen(0, null, 0);
        for (var i = 0; i < 5; i++)
        {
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
    public void The_hero_who_shows_skills_hides_while_scenes_change()
    {
        var stage = new SceneObject("Stage");
        var model = (UISkillModel)UtilsForUI.AddComponent(stage, "UISkillModel")!;
        StepFrames(1);
        model.Init(null, 10001, new UIModelData { key = "skills", parent = stage });
        var figure = stage.Child(0);
        Assert.True(figure.Active);
        CoreDispatcher.Dispatch(CoreEvent.SCENE_START_CHANGE_SCENE);
        Assert.False(figure.Active);
        CoreDispatcher.Dispatch(CoreEvent.SCENE_ENTER_SCENE);
        Assert.True(figure.Active);
        UISkillModel.SetActive(false);
        Assert.False(stage.Active);
        model.Dispose();
        StepFrames(1);
        Assert.Null(UISkillModel.UISkillModelGO);
        Assert.Equal(0, stage.ChildCount);
    }

    /// <summary>A skill that costs HP would kill the hero after a while.</summary>
    [Fact]
    public void Showing_a_skill_costs_nothing()
    {
        var model = new SceneObject("Stage").Add<UISkillModel>();
        model.Init(null, 10002, new UIModelData { key = "skills", parent = model.Object });
        var hero = EntityManager.Instance.GetUpdateEntity(long.Parse(model.Object.Child(0).Name))!;
        var before = (hero.Hp, hero.Mp);
        model.UseSkill(1104, 1);
        Live(0.2f);
        Assert.Equal((before, 1104, false), ((hero.Hp, hero.Mp), hero.GetCurrentSkill()?.skillId, hero.IsDead));
        model.Dispose();
    }

    private static bool Says(string word) => Panel.GetAllBelow<UiText>().Exists(text => text.Object.ActiveInScene && text.Text.Contains(word));

    private static p_player Friend(long id, string name) => new() { role_id = id, role_name = name, hero_type = 10001, level = 5 };

    private static string NameOn(SceneObject head) => Piece<UiText>(head, 10).Text;

    private static float[] Pips(SceneObject row) =>
        [.. row.Children.ToArray().Select(static pip => pip.Active ? pip.Get<UiImage>()!.FillAmount : 0)];
}
