/*
 * Checks the plates that float over scene objects: which parts a plate gets, what its bars and
 * texts show, where it lies on the screen, and what is left of it after removal. The constructor
 * sets up one anchor object, the hero and the camera. A test then puts a plate on an object,
 * mostly through Add, changes it through Update or the manager, and steps frames where places or
 * visible texts matter. Results are read in two ways: from the elements that UIHud keeps for an
 * object, and from the scene objects in the numbered layers under PlayerHudContent. Manager,
 * canvas and scene are shared singletons, so the tests build on the base class having emptied the
 * world.
 */
namespace Game.Tests.Hud;

/// <summary>Plates over plain scene objects and fighters.</summary>
public sealed class PlateTests : Entities.FieldTest
{
    /// <summary>
    /// Owner of the plate in most tests. Its name, 77, comes back in the script event that the
    /// chest test looks for.
    /// </summary>
    private readonly SceneObject anchor;

    public PlateTests()
    {
        // A field initializer would run before the base class has emptied the world.
        anchor = new SceneObject("77") { Position = new Vector3(1, 0, -1) };
        AddRole();
        ScenesManager.Instance.currentScene!.isPause = true;
        PlaceCamera();
    }

    private static UIHudManager Display => UIHudManager.Instance;

    /// <summary>
    /// Looked up anew on each access. Without a plate the result is null in spite of the
    /// exclamation mark, so use it only after Add and before RemoveHud.
    /// </summary>
    private HudElement Plate => UIHud.Hud.Find(anchor)!;

    /// <summary>
    /// A bar needs lost hp, a fitting kind of plate and a 1 as the second number of display. Rows
    /// two and three differ only in that number, and the DROP row gets no bar although its hp are
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(1, HUD_POWER_TYPE.MONSTER, new[] { 1, 1 }, false)]
    [InlineData(0.4f, HUD_POWER_TYPE.MONSTER, new[] { 1, 1 }, true)]
    [InlineData(0.4f, HUD_POWER_TYPE.MONSTER, new[] { 1, 0 }, false)]
    [InlineData(0, HUD_POWER_TYPE.DROP, new[] { 1, 1 }, false)]
    public void A_monster_has_an_hp_bar_once_it_has_lost_hp(float hp, HUD_POWER_TYPE power, int[] display, bool hasBar)
    {
        Add(power, hp, display);
        Assert.Equal(hasBar, Plate.GetHudElement(HUD_UPDATE_ELEMENT.MONSTER_HP) is not null);
        // Only the first row goes on. It starts without a bar, the fall to 0.5 creates one, and
        // the return to full hp must keep that same element instead of taking it away.
        if (hp < 1) return;
        Update(hp: 0.5f);
        var bar = Plate.GetHudElement(HUD_UPDATE_ELEMENT.MONSTER_HP);
        Assert.NotNull(bar);
        Update(hp: 1);
        Assert.Same(bar, Plate.GetHudElement(HUD_UPDATE_ELEMENT.MONSTER_HP));
    }

    [Fact]
    public void Temporary_hp_are_shown_with_full_hp_too()
    {
        var friend = AddPlayer(2, isEnemy: false, new Vector3(-1, 0, 2));
        (friend.Charactor.MaxTemporaryHp, friend.Charactor.CurTemporaryHp) = (600, 300);
        // This call tells the plate about the new values; 300 of 600 give the 0.5 expected below.
        // The test never lowers the ordinary hp, so the bar has to come from the temporary ones.
        friend.OnChangeTempHp();
        var bar = UIHud.Hud.Find(friend.hudPoint)!.GetHudElement(HUD_UPDATE_ELEMENT.HERO_HP);
        Assert.NotNull(bar);
        Assert.Equal(0.5f, SliderOf("0", "ExtraHp").Value);
    }

    [Fact]
    public void The_hero_enters_with_the_temporary_hp_of_a_passive_skill()
    {
        const int passive = 1010, shieldingSkill = 1105;
        var tables = SkillCfgMgr.Instance;
        // The passive skill gets the buffs of the shielding skill, so merely having it should give
        // temporary hp.
        tables.GetSkillCfg(passive, 1)!.BuffAdd = tables.GetSkillCfg(shieldingSkill, 1)!.BuffAdd;
        var record = EntityManager.Instance.EntityRole!.entityData.player!;
        record.skills = [new p_skill { id = passive, level = 1 }];
        // The hero is already in the scene, so it has to leave and enter again with the changed
        // record. The buff then acts during the entrance, and its hp must still reach the plate.
        Scenes.RemoveEntity(record.role_id);
        Field.AddEntity(record);
        Assert.True(SliderOf("0", "ExtraHp") is { Value: 1, Object.Active: true });
    }

    [Fact]
    public void The_plate_of_a_called_pet_shows_the_hp_that_come_with_the_call()
    {
        var pet = Field.AddEntity(new p_player
        {
            role_id = 31,
            hero_type = 1,
            level = 1,
            ai_type = 2,
            props_1 = [new() { type = (int)FightAttrId.HP, value = 500 }],
        })!;
        // The plate exists before the call, so the call has to update it rather than build it with
        // the right values.
        pet.HudCtrl!.InitHudInfo([1, 1], pet.hudPoint, "", 1, 1, 0, 0, 0, 0, 0, "", 0);
        // The call brings its own hp: 200 of 800 make the 0.25 below, whatever the 500 in the
        // record.
        ScenesManager.Instance.TOCFightChangePet(0, 31, new p_attr_min { hp = 200, max_hp = 800 }, needMove: false);
        Assert.NotNull(UIHud.Hud.Find(pet.hudPoint)!.GetHudElement(HUD_UPDATE_ELEMENT.HERO_HP));
        Assert.Equal(0.25f, SliderOf("0", "Hp").Value);
    }

    [Fact]
    public void The_plate_of_a_revived_fighter_shows_the_armor_that_comes_with_the_revival()
    {
        var friend = AddPlayer(2, isEnemy: false, new Vector3(-1, 0, 2));
        friend.SetHp(-1, isMakeDead: false);
        // Full hp give 1 on the Hp slider. Armor is shown on the slider named Mp, and as no
        // maximum is sent with it, a quarter for 125 means that the fighter already has a maximum
        // of 500.
        var condition = new p_attr_min { hp = 5000, max_hp = 5000, armor = 125 };
        Scenes.TOCEntityRelive(new m_fight_relive_char_toc
        {
            chars = [new p_char { player = friend.entityData.player, attrs = condition }],
        });
        Assert.Equal((1, 0.25f), (SliderOf("0", "Hp").Value, SliderOf("0", "Mp").Value));
    }

    [Fact]
    public void A_plate_that_is_used_again_shows_nothing_of_its_last_owner()
    {
        Add(HUD_POWER_TYPE.PLAYER, 0.3f, [1, 1], title: 101);
        Display.AddNameStateImage(anchor, "icon_ling");
        StepFrames(1);
        // Kept from before the removal, to prove below that the next plate gets these very
        // elements.
        var (name, title) = (Plate.GetHudElement(HUD_UPDATE_ELEMENT.NAME), Plate.GetHudElement(HUD_UPDATE_ELEMENT.NICK_NAME));
        Display.RemoveHud(anchor);

        var next = new SceneObject("78") { Position = anchor.Position };
        Display.AddHud(next, [1, 1], HUD_TEAM_TYPE.ENEMY_TEAM, HUD_POWER_TYPE.PLAYER, "乙", default, Color.White,
            0.8f, 0, 1, 0, 1003, 0, 0, null, 0);
        // The title belongs to a boss on the maps that has no row, so its text stays empty.
        var plate = UIHud.Hud.Find(next)!;
        // If the elements were new, the checks that follow would pass without testing any reuse.
        Assert.Equal((name, title),
            (plate.GetHudElement(HUD_UPDATE_ELEMENT.NAME), plate.GetHudElement(HUD_UPDATE_ELEMENT.NICK_NAME)));
        StepFrames(1);
        Assert.Equal(["乙", ""], ShownTexts());
        Assert.Equal(0.8f, SliderOf("0", "Hp").Value);
        // The icon of the first owner may still hang below the reused name, but it must be
        // inactive.
        Assert.DoesNotContain(Layer("304").Children[0].Children.ToArray(), static icon => icon.Active);
    }

    /// <summary>In fights between players, the plates show no names.</summary>
    [Fact]
    public void A_plate_without_a_name_keeps_its_icons()
    {
        Add(HUD_POWER_TYPE.PLAYER, 1, [0, 1]);
        Display.AddNameStateImage(anchor, "icon_ling");
        // Passes the name again, which must not bring it back on a plate whose first display
        // number is 0.
        Update(hp: 0.5f);
        StepFrames(1);
        // Distinct ignores how many empty texts there are, but at least one has to be visible.
        Assert.Equal([""], ShownTexts().Distinct());
        Assert.Contains(Layer("304").Children[0].Children.ToArray(), static icon => icon.Active);
    }

    /// <summary>Such as a thing on a map, when the scene changes.</summary>
    [Fact]
    public void A_plate_disappears_with_its_object()
    {
        Add(HUD_POWER_TYPE.NPC, 0, [1, 1]);
        StepFrames(1);
        Assert.Equal(["甲"], ShownTexts());
        // Nothing calls RemoveHud here, so the plate has to notice the loss of its object in the
        // frames that follow.
        anchor.Destroy();
        StepFrames(2);
        Assert.Empty(ShownTexts());
    }

    [Fact]
    public void A_part_added_to_a_hidden_plate_appears_with_the_plate()
    {
        Add(HUD_POWER_TYPE.NPC, 0, [1, 1]);
        Display.SetHudShow(anchor, false);
        // Added while the plate is hidden. A part that came in visible by itself would fail the
        // empty check below.
        Display.ShowChatTips(anchor, "在吗？", null, null);
        StepFrames(2);
        // Hiding is judged by place: ShownTexts leaves out texts whose Z is 1000 or more.
        Assert.Empty(ShownTexts());
        Display.SetHudShow(anchor, true);
        StepFrames(1);
        Assert.Equal(["甲", "在吗？"], ShownTexts());
    }

    [Fact]
    public void Plates_follow_their_objects_shrink_with_distance_and_hide_outside_the_picture()
    {
        Add(HUD_POWER_TYPE.PLAYER, 1, [1, 1]);
        StepFrames(1);
        Assert.Equal(1, Plate.m_localScale);
        // The plate lies in the plane of the canvas, so the depth in the projected point is
        // dropped before comparing.
        Assert.True(Vector3.Distance(Plate.m_position, UIHudManager.WorldPosToScreenPos(anchor.Position) with { Z = 0 }) < 0.01f);

        // Moving from z -1 to z 8 about doubles the distance to the camera, from 8 to 16 units.
        // The range leaves the exact formula for the scale open.
        anchor.Position = new Vector3(1, 0, 8);
        StepFrames(1);
        Assert.InRange(Plate.m_localScale, 0.4f, 0.9f);

        // Far ahead, far to the side, and behind the camera. The last needs its own case, because
        // a point behind a camera can still project into the picture.
        foreach (var place in new Vector3[] { new(0, 0, 40), new(60, 0, 3), new(0, 0, -30) })
        {
            anchor.Position = place;
            StepFrames(1);
            Assert.Equal(HudElement.HUD_TRANS_FAR_POS, Plate.m_position);
        }
    }

    [Fact]
    public void The_name_lies_above_the_hp_bar_and_the_title_above_the_name()
    {
        Add(HUD_POWER_TYPE.PLAYER, 0.5f, [1, 1], title: 101);
        StepFrames(1);
        // The bar lies in layer 0, the name in 303 and the title in 602. Y grows upwards, so
        // rising values mean that each lies above the one before.
        var places = new[] { "0", "303", "602" }.Select(layer => Layer(layer).Child(0).LocalPosition.Y).ToArray();
        Assert.True(places[0] < places[1] && places[1] < places[2], string.Join(' ', places));
        Assert.Equal(Plate.m_position.Y + 12, places[0], 0.01f);
    }

    [Fact]
    public void The_plate_of_the_players_hero_lies_over_later_ones()
    {
        var hero = EntityManager.Instance.EntityRole!.hudPoint;
        // Losing hp gives the hero a bar before the other plate exists, so the order of creation
        // alone would put the hero's bar below.
        Display.UpdateHudRoleInfo(hero, Color.White, 0.5f, 0, 1, "hero 1", 0, 0, 0, 0, null, 0);
        var bar = Layer("0").Child(0);
        Add(HUD_POWER_TYPE.PLAYER, 0.5f, [1, 1]);
        // Later children are drawn over earlier ones. The hero's bar was there first and must
        // still end up at index 1 of 2.
        Assert.Equal((2, bar), (Layer("0").ChildCount, Layer("0").Child(1)));
        Assert.Equal("hero 1", Layer("303").Child(1).Get<UiText>()!.Text);
    }

    /// <summary>
    /// A null text stands for an id without a title: the plate shows an empty text, and an error
    /// ending with that id is logged. Rows with a text must log no such error.
    /// </summary>
    [Theory]
    [InlineData(101, "初入江湖")]
    [InlineData(2500, "封妖")]
    [InlineData(3001, "挑战人数已满")]
    [InlineData(3005, "可挑战")]
    [InlineData(4000, null)]
    public void Titles_come_from_tables_or_show_the_state_of_a_boss(int id, string? text)
    {
        // The name is switched off, which leaves the title as the single text to compare.
        Add(HUD_POWER_TYPE.PLAYER, 1, [0, 1]);
        Display.SetNickName(anchor, id);
        StepFrames(1);
        Assert.Equal([text ?? ""], ShownTexts());
        Assert.Equal(text is null, LoggedErrors.Any(line => line.EndsWith($"titleId：{id}", StringComparison.Ordinal)));
    }

    [Fact]
    public void At_most_thirty_unused_parts_are_kept()
    {
        // One more than the limit, so one of the released parts has to be dropped.
        var anchors = Enumerable.Range(0, 31).Select(static i => new SceneObject($"drop {i}")).ToArray();
        foreach (var drop in anchors)
            Display.AddHud(drop, null, HUD_TEAM_TYPE.FRIEND_TEAM, HUD_POWER_TYPE.DROP, "铜钱", default, Color.White,
                0, 0, 1, 0, 0, 0, 0, null, 0);
        Assert.Equal(31, Layer("1102").ChildCount);
        foreach (var drop in anchors) Display.RemoveHud(drop);
        StepFrames(1);
        Assert.Equal(0, Layer("1102").ChildCount);
        // Kept parts are counted by their text, which they still carry until they are used again.
        Assert.Equal(30, ViewTree.HudCanvas!.Find("PlayerHudDisuse")!.Children.ToArray()
            .Count(static part => part.Get<UiText>() is { Text: "铜钱" }));
    }

    [Fact]
    public void Buff_icons_fill_rows_and_show_their_numbers()
    {
        Add(HUD_POWER_TYPE.MONSTER, 1, [1, 1]);
        var buffs = Enumerable.Range(1, 5).Select(static i => new BuffDataForLua { icon = "icon_ling", num = i }).ToList();
        Display.SetBuffIconList(anchor, buffs);
        // Five icons take 4 * 27 + 24 = 132 in width and 27 + 24 + 2 = 53 in height.
        Assert.Equal(new Vector2(4 * 27 + 24, 27 + 24 + 2), Plate.GetHudElement(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST)!.m_wh);
        StepFrames(1);
        // The icon with num 1 has an empty text; numbers appear from 2 on.
        Assert.Equal(["甲", "", "2", "3", "4", "5"], ShownTexts());
        // An empty list takes the whole element away instead of leaving an empty one.
        Display.SetBuffIconList(anchor, []);
        Assert.Null(Plate.GetHudElement(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST));
    }

    [Fact]
    public void A_progress_bar_lies_over_the_middle_of_the_plate()
    {
        Add(HUD_POWER_TYPE.NPC, 0, [0, 0]);
        // Has to be registered before ShowSlider asks for the bar.
        Package.AddTemplate("prefab/ui/other/npcprogress");
        Display.ShowSlider(anchor, 0.5f, "采集", "");
        StepFrames(2);
        Assert.Equal(Plate.m_position.X, SliderOf("900", "NpcProgress/Slider").Object.Position.X, 0.1f);
    }

    [Fact]
    public void A_plate_can_be_removed_although_its_progress_bar_does_not_exist()
    {
        Add(HUD_POWER_TYPE.NPC, 0, [0, 0]);
        // No template is added under this path, so the bar never comes into being. RemoveHud must
        // cope with that and still forget the plate.
        Display.ShowSlider(anchor, 0.5f, "采集", "Prefab/UI/Other/Nothing");
        Display.RemoveHud(anchor);
        Assert.Null(UIHud.Hud.Find(anchor));
    }

    /// <summary>
    /// Looked up on each use, so the test does not depend on a restarted countdown keeping its text
    /// object.
    /// </summary>
    private static SceneObject Countdown => Layer("500").Child(0);

    [Fact]
    public void A_countdown_follows_the_clock_and_can_start_again()
    {
        var now = DateTimeOffset.UnixEpoch;
        // The lambda captures the variable, not its value, so each later addition to now moves the
        // clock.
        Clock.UtcSource = () => now;
        Add(HUD_POWER_TYPE.NPC, 0, [0, 0]);
        Display.SetCountTime(anchor, 90, "mm:ss");
        Assert.Equal("01:30", Text());
        now += TimeSpan.FromSeconds(80);
        // The clock has jumped by 80 seconds, but the text changes only while frames run. 90 - 80
        // leaves 00:10.
        StepSeconds(1.1f);
        Assert.Equal("00:10", Text());
        Display.SetCountTime(anchor, 3, "ss秒");
        // Exactly at the end the text must be empty and not show a zero.
        now += TimeSpan.FromSeconds(3);
        StepSeconds(1.1f);
        Assert.Equal("", Text());

        Display.SetCountTime(anchor, 100, "ss秒");
        StepFrames(2);
        // 100秒 and 99秒 differ in width, so an equal middle shows that the text is centred again
        // when it changes.
        var middle = MiddleOfText();
        now += TimeSpan.FromSeconds(1);
        StepSeconds(1.1f);
        Assert.Equal(("99秒", middle), (Text(), MiddleOfText()));
        // UtcSource is static; left set, it would go on returning the stopped time of this test.
        Clock.UtcSource = null;

        // LocalPosition.X is taken as the left edge, and half of the scaled width leads to the
        // middle. Rounding absorbs small fractions.
        float MiddleOfText() => MathF.Round(Countdown.LocalPosition.X + Countdown.Rect!.Width * Countdown.LocalScale.X / 2);

        string Text() => Countdown.Get<UiText>()!.Text;
    }

    [Fact]
    public void Only_a_chest_that_is_in_sight_can_be_clicked()
    {
        Add(HUD_POWER_TYPE.NPC, 0, [0, 0]);
        Display.AddTreasureZoneEffect(anchor, "2", 3);
        var chest = Layer("1200").Child(0).Get<UiButton>()!;
        // No frame has run since the chest was added, so it has no place in the picture yet and
        // the click must be ignored.
        chest.Click();
        Assert.DoesNotContain("SCENE_TREASURE_ZONE_CLICK_CHEST 77", ScriptEvents);
        StepFrames(2);
        // Goes through the input, unlike Click. Ten to the right and ten down from the button's
        // position lies inside the chest.
        Input.Tap(new Vector2(chest.Object.Position.X + 10, chest.Object.Position.Y - 10));
        StepFrames(2);
        Assert.Contains("SCENE_TREASURE_ZONE_CLICK_CHEST 77", ScriptEvents);
    }

    /// <summary>The camera looks down at the origin from behind.</summary>
    internal static void PlaceCamera()
    {
        // Left enabled, the manager could move the camera away from the place set here.
        CameraSmoothManager.Instance.Enabled = false;
        var camera = Camera.Main!;
        (camera.FieldOfView, camera.Object.Angles) = (45, new Vector3(40, 0, 0));
        // Must follow the angles, because Forward depends on them. Nine units back along the view
        // puts the origin in the middle of the picture, with the camera at about y 5.8 and z -6.9.
        camera.Object.Position = -camera.Object.Forward * 9;
    }

    /// <summary>
    /// hp is a share from 0 to 1. The first number of display switches the name, the second the hp
    /// bar.
    /// </summary>
    private void Add(HUD_POWER_TYPE power, float hp, int[] display, int title = 0) =>
        Display.AddHud(anchor, display, HUD_TEAM_TYPE.ENEMY_TEAM, power, "甲", default, Color.White,
            hp, 0, 1, 0, title, 0, 0, null, 0);

    private void Update(float hp) => Display.UpdateHudRoleInfo(anchor, Color.White, hp, 0, 1, "甲", 0, 0, 0, 0, null, 0);

    private static SceneObject Layer(string name) => ViewTree.HudCanvas!.Find("PlayerHudContent/" + name)!;

    /// <summary>
    /// Takes the last child of the layer. Once the hero has a bar, it lies over later ones and is
    /// the one found here.
    /// </summary>
    private static UiSlider SliderOf(string layer, string name) => Layer(layer).Children[^1].Find(name)!.Get<UiSlider>()!;

    /// <summary>The texts of all visible plates but the hero's, from the lowest layer up.</summary>
    private static string[] ShownTexts() =>
        [.. ViewTree.HudCanvas!.Find("PlayerHudContent")!.GetAllBelow<UiText>()
            .Where(static text => text.Object.Position.Z < 1000)
            .Select(static text => text.Text)
            .Where(static text => text != "hero 1")];
}
