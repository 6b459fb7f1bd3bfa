/*
 * Hits are shown through `UIHudManager` without a real fight: `Show` adds a number over the hero,
 * and the tests step frames and read text, position and scale from the object in the HUD layer.
 * Other tests place enemies and count the arrows that point at them, or drive the counter of hits
 * through `comboCounter`. The constructor pauses the scene, and `FollowWithCamera` lets it run
 * again for the tests in which fighters move. The pure functions that choose numbers, edges and
 * masks are called directly.
 */
namespace Game.Tests.Hud;

/// <summary>Numbers over entities that are hit, arrows that point at enemies, and the counter of hits.</summary>
public sealed class NumberTests : Entities.FieldTest
{
    private readonly EntityRole hero;

    public NumberTests()
    {
        hero = AddRole();
        ScenesManager.Instance.currentScene!.isPause = true;
        PlateTests.PlaceCamera();
    }

    private static SceneObject Layer => ViewTree.HudCanvas!.Find("FightHudContent")!;

    private static SceneObject Tips => ViewTree.HudCanvas!.Find("FightTipsHud")!;

    /// <summary>
    /// The letter in front names the colour set of the pictures, and the digits follow one by one.
    /// With `second` 0 both word and digits are written, with 1 only the word, with 2 only the
    /// digits. The value 0 adds no digit to the word.
    /// </summary>
    [Theory]
    [InlineData(FIGHT_HUD_TYPE.JIA_XUE, 1250, 0, "g+ g1 g2 g5 g0")]
    [InlineData(FIGHT_HUD_TYPE.BAO_JI, 47, 0, "y暴击 y4 y7")]
    [InlineData(FIGHT_HUD_TYPE.BAO_JI, 0, 0, "y暴击")]
    [InlineData(FIGHT_HUD_TYPE.BAO_JI, 47, 1, "y暴击")]
    [InlineData(FIGHT_HUD_TYPE.BAO_JI, 47, 2, "y4 y7")]
    public void Numbers_are_written_with_the_glyphs_of_their_type(FIGHT_HUD_TYPE type, int value, int second, string pictures)
    {
        // The table gives each picture a character code, and the text of a number consists of
        // these characters. The expected text is put together from the same table, so new codes
        // don't break the test.
        var letters = ConfigHelper<ConfigSerDataIconArtfont>.Default
            .ToDictionary(static row => row.Pic, static row => (char)row.Code);
        Show(value, type, (HUD_UPDATE_CONFIG_CONTENT)second);
        Assert.Equal(string.Concat(pictures.Split(' ').Select(name => letters[name])), Number(2).GetBelow<UiText>()!.Text);
    }

    [Fact]
    public void A_number_moves_along_its_curve_and_its_object_is_used_again()
    {
        Show(50, FIGHT_HUD_TYPE.XUAN_YUN);
        var number = Number(2);
        var start = number.LocalPosition;
        StepFrames(2, 1 / 30f);
        // Sizes are stored in ten-thousandths: 10000 means a scale of 1.
        var size = FightHud.GetConfSerHud(FIGHT_HUD_TYPE.XUAN_YUN, PLAYER_TYPE.ROLE)!.Size / 10000f;
        // The z of the offset is replaced by the scale, so that one comparison covers movement and
        // size. After two frames the number has risen by 30.8 and has 0.8667 of its full size.
        Assert.Equal(new Vector3(0, 30.8f, 0.8667f * size),
            (number.LocalPosition - start) with { Z = number.LocalScale.X }, Near);
        StepFrames(20, 1 / 30f);
        // A finished number is moved far away and kept, not destroyed.
        Assert.Equal(HudElement.HUD_TRANS_FAR_POS, number.LocalPosition);
        Show(60, FIGHT_HUD_TYPE.NORMAL);
        // The count stays at 3 although the second number has another type: it took over the
        // object of the first.
        Assert.Equal((3, number), (Layer.ChildCount, Number(2)));
        StepFrames(60, 1 / 30f);
        // The value 0 shows no text, not even that of the last number.
        Show(0, FIGHT_HUD_TYPE.NORMAL);
        Assert.Equal("", Number(2).GetBelow<UiText>()!.Text);
    }

    [Fact]
    public void A_revival_by_the_server_is_shown()
    {
        hero.Kill();
        var values = new p_attr_min { hp = 100, max_hp = 100 };
        Scenes.TOCEntityRelive(new m_fight_relive_char_toc
        {
            chars = [new p_char { player = hero.entityData.player, attrs = values }],
        });
        // The message restores HP, but what appears is the word for a revival, without digits.
        var word = ConfigHelper<ConfigSerDataIconArtfont>.Default.First(static row => row.Pic == "g复活");
        Assert.Equal($"{(char)word.Code}", Number(2).GetBelow<UiText>()!.Text);
    }

    [Fact]
    public void Another_row_changes_glyphs_size_and_flight()
    {
        // The key consists of `PlayerType` and `FightHudType`. The first entry of `Content` is the
        // word, empty here, and the second is put before each digit, so that 4 asks for the
        // picture "y4".
        SetTable(new ConfigSerDataHud
        {
            key = "1,101",
            PlayerType = 1,
            FightHudType = 101,
            Content = ["", "y"],
            Size = 20000,
            MovementType = (int)HUD_DIRECTION.UP,
            Visible = 1,
        });
        // The HUD is set up again once the row is in place, so that `Show` finds the new row.
        FightHud.InitFightHud(ViewTree.HudCanvas!, Camera.Main!);
        Show(4, FIGHT_HUD_TYPE.NORMAL);
        var number = Number(2);
        var yellow = ConfigHelper<ConfigSerDataIconArtfont>.Default.First(static row => row.Pic == "y4");
        var start = number.LocalPosition;
        StepFrames(2, 1 / 30f);
        // A size of 20000 doubles the scale: 0.8667 * 2 = 1.7333.
        Assert.Equal(new Vector3(0, 30.8f, 1.7333f), (number.LocalPosition - start) with { Z = number.LocalScale.X }, Near);
        Assert.Equal($"{(char)yellow.Code}", number.GetBelow<UiText>()!.Text);
    }

    [Fact]
    public void A_number_that_cannot_be_written_waits_for_the_next_hit()
    {
        // "nothing" and the digit 5 make the name "nothing5", for which there is no picture.
        var row = new ConfigSerDataHud { FightHudType = 101, PlayerType = 1, Content = ["", "nothing"], Size = 10000 };
        UIHudManager.Instance.AddHurtHud(hero.hudPoint, 5, 1, row, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        Assert.Contains(LoggedErrors, static line => line.EndsWith("= nothing5", StringComparison.Ordinal));
        Show(60, FIGHT_HUD_TYPE.NORMAL);
        // Still one number object besides the two other children: the failed one was free for this
        // hit and didn't stay behind.
        Assert.Equal(3, Layer.ChildCount);
    }

    [Fact]
    public void Numbers_stay_over_their_place_while_the_camera_moves()
    {
        var place = hero.position;
        // As in every frame once the camera has been placed.
        hero.UpdateScreenPosition();
        Show(50, FIGHT_HUD_TYPE.XUAN_YUN);
        var start = Number(2).Position;
        var aside = new Vector3(1, 0, 0);
        hero.transform!.Position += aside;
        Camera.Main!.Object.Position += aside;
        hero.UpdateScreenPosition();
        // Hero and camera have moved by the same step, so `place + aside` is now where `place` was
        // on the screen before. The difference is the way that the old place has gone on the
        // screen, and the number must have gone the same way.
        var moved = UIHudManager.WorldPosToScreenPos(place) - UIHudManager.WorldPosToScreenPos(place + aside);
        Assert.True(Vector3.Distance(start + moved with { Z = 0 }, Number(2).Position) < 1,
            $"{start} {moved} {Number(2).Position}");
    }

    [Fact]
    public void A_running_hero_leaves_its_numbers_behind()
    {
        FollowWithCamera();
        // The tuple is evaluated from left to right, so the hero is measured at rest before it
        // runs.
        var (standing, running) = (OffsetOfNumber(false), OffsetOfNumber(true));
        // Without this check the test would also pass if the key had no effect.
        Assert.True(hero.position.X > 1);
        Assert.True(Vector3.Distance(standing, running) < 15, $"{standing} {running}");

        Vector3 OffsetOfNumber(bool runs)
        {
            var place = hero.position;
            Show(50, FIGHT_HUD_TYPE.XUAN_YUN);
            if (runs) Input.Press(Key.D);
            StepSeconds(0.5f);
            // Measured from the place of the hit, not from the hero, who has run on in the
            // meantime. A number that followed the hero would have a much larger offset.
            var offset = Number(2).Position - UIHudManager.WorldPosToScreenPos(place);
            Input.Release(Key.D);
            StepSeconds(1);
            return offset with { Z = 0 };
        }
    }

    [Fact]
    public void Numbers_stay_over_fighters_that_leave_the_dead_hero_behind()
    {
        var friend = AddPlayer(2, isEnemy: false);
        hero.Kill();
        FollowWithCamera();
        friend.transform!.Position = new Vector3(0, 0, 12);
        // Gives the camera time to turn from the dead hero to the friend.
        StepSeconds(2);
        UIHudManager.Instance.AddHurtHud(friend.hudPoint, 50, 1.8f,
            FightHud.GetConfSerHud(FIGHT_HUD_TYPE.XUAN_YUN, PLAYER_TYPE.ROLE), null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        var place = friend.position;
        for (var i = 0; i < 30; i++)
        {
            friend.transform.Position += new Vector3(0, 0, 5 * Frame);
            StepFrames(1, Frame);
        }
        // The friend has walked on for 30 frames, but the number belongs over the spot where the
        // hit took place.
        var offset = Number(2).Position - UIHudManager.WorldPosToScreenPos(place);
        Assert.InRange(offset.Y, 0, 200);
    }

    /// <summary>
    /// 101 with 0 is the result if no flag decides, as for null. The flags 50 and 10001 change
    /// nothing here, whereas 108 chooses the number and 10002 its content, wherever they stand in
    /// the list.
    /// </summary>
    [Theory]
    [InlineData(new[] { 108, 10002, 50 }, 108, 10002)]
    [InlineData(new[] { 50, 10001 }, 101, 0)]
    [InlineData(null, 101, 0)]
    public void The_strongest_flags_of_a_hit_choose_the_number(int[]? flags, int first, int second) =>
        Assert.Equal((first, second), ((int)FightHud.CompareFightHitHud(flags), (int)FightHud.CompareFightHitSecondHud(flags)));

    [Fact]
    public void Arrows_point_at_enemies_out_of_sight_and_without_enemies_to_the_next_area()
    {
        var enemies = Enumerable.Range(0, 12).Select(static i => AddMonster(Sprout, new Vector3(30 + i, 0, 0))).ToArray();
        UIHudManager.Instance.HudMonsterTips();
        // Twelve enemies are out of sight, but at most ten arrows are shown.
        Assert.Equal(10, Shown());
        Assert.Equal(266.7f - 133.4f, Tips.Find("HudMonsterTips/Arrow1")!.LocalPosition.X, 0.2f);
        AreaCubeData.currentMonsterArea = new AreaCubeData { position = new Vector3(0, 0, 9) };
        UIHudManager.Instance.HudGoTips();
        // The way to the next area is not shown as long as enemies are left, even though an area
        // is set.
        Assert.False(Tips.Find("HudGoTips")!.Active);

        enemies[0].transform!.Position = new Vector3(0, 0, 2);
        UIHudManager.Instance.HudMonsterTips();
        // One enemy in sight is enough to hide all arrows, also those for the eleven others.
        Assert.Equal(0, Shown());
        // An enemy behind the camera isn't in sight, wherever the projection would put it.
        enemies[0].transform!.Position = new Vector3(0, 0, -40);
        UIHudManager.Instance.HudMonsterTips();
        Assert.Equal(10, Shown());

        foreach (var enemy in enemies) ScenesManager.Instance.RemoveEntity(enemy);
        StepFrames(2);
        UIHudManager.Instance.HudMonsterTips();
        UIHudManager.Instance.HudGoTips();
        Assert.Equal((0, true, new Vector3(0, 150, 0)),
            (Shown(), Tips.Find("HudGoTips")!.Active, Tips.Find("HudGoTips")!.LocalPosition));

        // Once the server has sent a result, there is no next area to go to, although
        // `currentMonsterArea` is still set.
        CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_SERVER_RESULT, true);
        UIHudManager.Instance.HudGoTips();
        Assert.False(Tips.Find("HudGoTips")!.Active);
    }

    /// <summary>The hero's updates normally hide the arrows.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Arrows_disappear_with_the_hero(bool isFightOver)
    {
        AddMonster(Sprout, new Vector3(30, 0, 0));
        UIHudManager.Instance.HudMonsterTips();
        Assert.Equal(1, Shown());
        if (isFightOver) Enter(SceneId.Login);
        else ScenesManager.Instance.RemoveEntity(hero);
        // `HudMonsterTips` is not called again, so the arrow has to be hidden by the change
        // itself.
        Assert.Equal(0, Shown());
    }

    /// <summary>
    /// Arrows that aren't needed stay in the scene as inactive objects, so only active ones count.
    /// </summary>
    private static int Shown() => Tips.Find("HudMonsterTips")!.Children.ToArray().Count(static arrow => arrow.Active);

    /// <summary>An arrow with the angle 0 points upwards; larger angles turn it counterclockwise.</summary>
    [Theory]
    [InlineData(0.5f, 1.7f, 0.5f, 0.6f, -14.04f)]
    [InlineData(2, 0.5f, 0.6f, 0.5f, -75.96f)]
    [InlineData(-1, 0.5f, 0.4f, 0.5f, 75.96f)]
    [InlineData(-1, 1.1f, 0.4f, 0.54f, 70.71f)]
    [InlineData(0.5f, -2, 0.5f, 0.4f, 180)]
    public void Arrows_lie_on_the_edge_of_a_box_and_point_outwards(float x, float y, float edgeX, float edgeY, float angle)
    {
        // The box reaches from 0.4 to 0.6 on both axes, and the point is drawn towards the centre
        // (0.5, 0.5) until it meets the edge. For (-1, 1.1) the offset (-1.5, 0.6) shrinks to a
        // fifteenth, (-0.1, 0.04), which gives (0.4, 0.54).
        var edge = FightTipsHud.LeaveBox(new Vector2(x, y))!.Value;
        Assert.True(Vector2.Distance(new Vector2(edgeX, edgeY), edge) < 0.001f, edge.ToString());
        Assert.Equal(angle, FightTipsHud.AngleAt(edge), 0.01f);
    }

    [Fact]
    public void Camp_type_and_power_of_a_target_decide_how_a_hit_is_shown()
    {
        var (lion, elite) = (AddMonster(Lion, new Vector3(3, 0, 0)), AddMonster(Sprout, new Vector3(-3, 0, 0)));
        Assert.Equal((true, true), (FightHudCondition.TimeScale(lion), FightHudCondition.BreakArmor(lion)));
        Assert.Equal((false, true), (FightHudCondition.TimeScale(elite), FightHudCondition.BreakArmor(elite)));
        Assert.False(FightHudCondition.BreakArmor(hero));
    }

    /// <summary>
    /// A positive number sets its bit. Negative ones alone start from a full mask and take their
    /// bits away. A 0 drops what came before it, so that [3, 0, 7] leaves only bit 7.
    /// </summary>
    [Theory]
    [InlineData(new[] { 7 }, 1 << 7)]
    [InlineData(new[] { -1, -20 }, ~(1 << 1 | 1 << 20))]
    [InlineData(new[] { 3, 0, 7 }, 1 << 7)]
    [InlineData(null, 0)]
    public void Lists_of_types_add_remove_and_clear_bits(int[]? types, int mask) =>
        Assert.Equal(mask, FightHudCondition.InternalCondition.ToMask(types, asMask: false));

    [Fact]
    public void The_counter_of_hits_disappears_three_seconds_after_the_last_hit()
    {
        var panel = AddCounter();
        var (picture, count) = (panel.Find("imgCombo")!.Get<UiImage>()!, panel.Find("txtSolidNum")!.Get<UiText>()!);
        StepSeconds(0.2f);
        Assert.False(picture.Enabled);
        hero.SkillCtrl!.comboCounter = 7;
        StepSeconds(0.2f);
        Assert.Equal((true, "7"), (picture.Enabled, count.Text));
        // The counter falls to 0 at once, but the picture stays: it's still there after 2.5
        // seconds and gone after 3.2.
        hero.SkillCtrl.comboCounter = 0;
        StepSeconds(2.5f);
        Assert.True(picture.Enabled);
        StepSeconds(0.7f);
        Assert.False(picture.Enabled);
    }

    [Fact]
    public void Slow_motion_does_not_slow_the_swelling_count()
    {
        var swelling = AddCounter().Find("txtTransNum")!.Get<UiText>()!;
        hero.SkillCtrl!.comboCounter = 7;
        StepSeconds(0.15f);
        Assert.Equal("7", swelling.Text);
        Clock.TimeScale = 0.1f;
        // At a tenth of the speed, 0.4 seconds are only 0.04 of game time, too little for the
        // swelling to end if it followed that time.
        StepSeconds(0.4f);
        Assert.Equal("", swelling.Text);
    }

    private void FollowWithCamera()
    {
        ScenesManager.Instance.currentScene!.isPause = false;
        CameraSmoothManager.Instance.Enabled = true;
        CameraSmoothManager.Instance.SetCameraFollowImme(hero.position, [1, 1, 1, 1, 1, 1, 0, 45, 12, 40, 0, 2, 5, 2, 3, 3]);
        StepSeconds(1);
    }

    private static SceneObject AddCounter()
    {
        // The children exist before `FightCombo` is added, so that it can find them by name.
        var panel = new SceneObject("Combo", ViewTree.MainUICanvas);
        new SceneObject("imgCombo", panel).Add<UiImage>();
        foreach (var name in (string[])["txtSolidNum", "txtTransNum"]) new SceneObject(name, panel).Add<UiText>();
        panel.Add<FightCombo>();
        return panel;
    }

    private static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.01f;

    /// <summary>
    /// The layer has two other children in front, so the first number is child 2 and a layer with
    /// one number has three children.
    /// </summary>
    private static SceneObject Number(int index) => Layer.Child(index);

    private void Show(int value, FIGHT_HUD_TYPE type, HUD_UPDATE_CONFIG_CONTENT second = HUD_UPDATE_CONFIG_CONTENT.NONE) =>
        UIHudManager.Instance.AddHurtHud(
            hero.hudPoint, value, 1.8f, FightHud.GetConfSerHud(type, PLAYER_TYPE.ROLE), null, second);
}
