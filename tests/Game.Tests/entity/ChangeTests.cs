/*
 * Puts monsters, a hero or a pet into an otherwise empty field, changes them through their own
 * methods and checks what is left of HP, helpers, speech or state. The base class supplies the
 * field, the log and the clock: time passes only when a test calls `StepFrames` or `StepSeconds`,
 * so a speech bubble appears or ends at a known moment. `Spoken` reads the bubble and knows only
 * the texts in `Lines`. Removed entities may be used again for new ones, and several tests check
 * that nothing of the former one remains.
 */
namespace Game.Tests.Entities;

/// <summary>Changes of HP and attributes, speech, summoned helpers, and pets that wait.</summary>
public sealed class ChangeTests : FieldTest
{
    /// <summary>
    /// The id under which a master counts its helpers; `Summon`, `CanSummon` and `SummonDie` must
    /// be given the same one.
    /// </summary>
    private const int Group = 1;

    /// <summary>
    /// `Spoken` picks the bubble out of all texts on the canvas by this list. A test that lets an
    /// entity say something else must add it here, or `First` throws.
    /// </summary>
    private static readonly string[] Lines = ["half", "broken", "scratch", "low", "never", "first", "second"];

    /// <summary>
    /// With 30 temporary HP, a loss of 20 leaves 10 and the HP untouched; a loss of 50 uses up the
    /// 30 and takes the other 20 from the HP, leaving 80. The last two cases are the limits of
    /// `int`: the smallest value has no positive counterpart, and adding the largest to 100 would
    /// overflow. A gain stops at the maximum and doesn't touch the temporary HP.
    /// </summary>
    [Theory]
    [InlineData(-100, false, 0, 0, 1, false)]
    [InlineData(-100, true, 0, 0, 0, true)]
    [InlineData(-99, true, 0, 0, 1, false)]
    [InlineData(-20, true, 30, 10, 100, false)]
    [InlineData(-50, true, 30, 0, 80, false)]
    [InlineData(int.MinValue, true, 30, 0, 0, true)]
    [InlineData(int.MaxValue, true, 30, 30, 100, false)]
    public void Damage_takes_temporary_HP_first_and_leaves_1_HP_if_it_must_not_kill(
        int change, bool kills, int shield, int shieldLeft, int left, bool isDead)
    {
        var enemy = AddMonster(Sprout);
        // The list holds pairs of id and value. `HP` is the maximum and `CurrentHP` what the
        // entity has.
        enemy.SetAttrValue([(int)FightAttrId.HP, 100, (int)FightAttrId.CurrentHP, 100]);
        (enemy.Charactor.CurTemporaryHp, enemy.Charactor.MaxTemporaryHp) = (shield, shield > 0 ? 50 : 0);
        enemy.SetHp(change, kills);
        Assert.Equal((left, shieldLeft, isDead), (enemy.Hp, enemy.TemporaryHp, enemy.IsDead));
    }

    [Fact]
    public void HP_MP_and_armor_stay_as_they_are_once_the_entity_has_left_the_scene()
    {
        var enemy = AddMonster(Sprout);
        foreach (var id in new[] { FightAttrId.HP, FightAttrId.Magic, FightAttrId.Unhit }) enemy.SetAttrValue([(int)id, 100]);
        // Half of the maximum, so that a change in either direction would be visible afterwards.
        enemy.SetAttrValue(
            [(int)FightAttrId.CurrentHP, 50, (int)FightAttrId.CurrentMagic, 50, (int)FightAttrId.CurrentUnhit, 50]);
        // The calls after this one arrive too late, and each must leave its value at 50.
        enemy.OnDispose();
        enemy.SetHp(-10, isMakeDead: true);
        enemy.SetCurrHpValue(30);
        enemy.ChangeMp(-10);
        enemy.SetArmor(-10);
        Assert.Equal((50, 50, 50), (enemy.Hp, enemy.Mp, enemy.Armor));
    }

    /// <summary>
    /// The first list ends with an id that has no value. The second has an unknown id in the
    /// middle, and the pair 9, 800 behind it must no longer count: the maximum stays 700. Each list
    /// gives one message in the log, not one per pair.
    /// </summary>
    [Theory]
    [InlineData(new[] { 9, 700, 174 })]
    [InlineData(new[] { 9, 700, 987654, 5, 9, 800 })]
    [InlineData(new[] { 9, 700, 30000, 1001 })]
    public void A_faulty_list_of_attributes_counts_up_to_its_fault(int[] list)
    {
        var enemy = AddMonster(Sprout);
        enemy.SetAttrValue(list);
        Assert.Equal(700, enemy.MaxHp);
        Assert.Single(LoggedErrors, static text => text.Contains("属性列表"));
    }

    [Fact]
    public void A_missing_row_is_logged_and_leaves_default_values()
    {
        var known = EntityManager.GetCharactor(1, 1018, null, null);
        var unknown = EntityManager.GetCharactor(1, 99999, new p_monster { level = 5 }, null);
        Assert.True(known.mLevel > 1);
        // The level is 1 although the `p_monster` passed in says 5: without a row, the defaults
        // win.
        Assert.Equal((1, 1), (unknown.mLevel, unknown.mRace));
        Assert.NotNull(unknown.mData);
        // The same for a player, whose id 99999 has no row either: `mData` must still be there for
        // code that reads it.
        Assert.NotNull(EntityManager.GetCharactor(99999, 0, new p_player { ai_type = 1, hero_type = 77, level = 4 }).mData);
        Assert.Contains(LoggedErrors, static text => text.Contains("Monster配置不存在id为99999的字段"));
    }

    [Fact]
    public void Of_all_lines_for_lost_HP_the_one_for_the_lowest_HP_is_said_repeatedly()
    {
        var enemy = AddMonster(Sprout);
        enemy.HudCtrl!.InitHudInfo([1, 1, 1, 1, 1, 1], enemy.hudPoint, "", 1, 1, 1, 0, 0, 0, 0, "", 0);
        // The parts are kind, times, pause, duration in milliseconds, HP in ten-thousandths, and
        // the line. `{broken}` has too few parts and kind 3 is not one that speaks here; both are
        // passed over without stopping the lines after them.
        enemy.HudCtrl.InitSayInfo("{1;2;0;500;5000;half}{broken}{1;1;0;500;8000;scratch}{1;2;0;500;2000;low}{3;1;0;1000;never}");
        // At 10 percent, the limits of 50, 80 and 20 percent have all been passed at once. The
        // lowest, 2000, decides, so "low" is said and the other two are not.
        enemy.SetCurrHpValue(enemy.MaxHp / 10);
        var heard = new List<string>();
        for (var i = 0; i < 120; i++)
        {
            StepFrames(1, Frame);
            var text = Spoken(enemy);
            // Notes a text only when it changes, so `heard` is the sequence of bubbles and not of
            // frames.
            if (heard.LastOrDefault() != text) heard.Add(text);
        }
        Assert.Equal(["low", ""], heard.Where(static text => text.Length > 0).Distinct().Append(heard[^1]));
        // The line must come twice, with or without an empty frame between. With one, `heard` is
        // low, empty, low, empty and the count is 2 + 0; without one, it is low, empty and the
        // count is 1 + 1.
        Assert.Equal(2, heard.Count(static text => text == "low")
            + (heard.Contains("") && heard.IndexOf("") < heard.Count - 1 ? 0 : 1));
    }

    [Fact]
    public void A_line_stays_for_its_full_time_whatever_was_said_before()
    {
        var enemy = AddMonster(Sprout);
        enemy.HudCtrl!.InitHudInfo([1, 1, 1, 1, 1, 1], enemy.hudPoint, "", 1, 1, 1, 0, 0, 0, 0, "", 0);
        enemy.Say("first", 0, 3);
        StepSeconds(2);
        enemy.Say("second", 0, 3);
        // A script may pass no text.
        enemy.Say(null, 0, 3);
        // Now 4 seconds have passed. "first" would have ended at 3, but "second" began at 2 and
        // lasts until 5, so the end of the older line must not clear it. At 5.2 seconds the bubble
        // is empty.
        StepSeconds(2);
        Assert.Equal("second", Spoken(enemy));
        StepSeconds(1.2f);
        Assert.Equal("", Spoken(enemy));

        // A line from `InitSayInfo` that ends meanwhile doesn't remove the newer one.
        enemy.HudCtrl.InitSayInfo("{1;1;0;1000;10000;low}");
        // "low" would last until 1 second. "first" replaces it at 0.5 and lasts until 3.5, so it
        // must still be there when "low" would have ended.
        StepSeconds(0.5f);
        Assert.Equal("low", Spoken(enemy));
        enemy.Say("first", 0, 3);
        StepSeconds(2);
        Assert.Equal("first", Spoken(enemy));

        // Nor does a line of the entity that used the object before.
        Field.RemoveEntity(enemy);
        // Gives the field a frame to release the entity; the next monster is then the same object,
        // as `Assert.Same` confirms.
        StepFrames(1);
        var next = AddMonster(Sprout);
        Assert.Same(enemy, next);
        next.HudCtrl!.InitHudInfo([1, 1, 1, 1, 1, 1], next.hudPoint, "", 1, 1, 1, 0, 0, 0, 0, "", 0);
        next.HudCtrl.InitSayInfo("{1;1;0;9000;10000;half}");
        // "first" had 1 second left when its entity was removed. That moment has passed now, and
        // "half", which lasts 9 seconds, must have survived it.
        StepSeconds(1.5f);
        Assert.Equal("half", Spoken(next));
    }

    [Theory]
    [InlineData(0, 3, 2)]
    [InlineData(1, 3, 2)]
    public void An_entity_has_no_more_helpers_than_allowed(int mode, int calls, int most)
    {
        var master = AddMonster(OldSprout);
        var helpers = new List<EntityBase>();
        for (var i = 0; i < calls; i++)
        {
            // Each call asks for one helper, so the third exceeds the limit of two. Both modes
            // must end with two alive.
            master.Summon(
                new SummonData { summonId = Group, count = 1, max = most, Mode = mode, summonPoint = new Vector3(0, 0, 2) });
            helpers.AddRange(EntityManager.Instance.GetAllEntity()
                .Where(one => one.entityData.masterGId == master.gid && !helpers.Contains(one)));
        }
        var alive = EntityManager.Instance.GetAllEntity()
            .Where(one => one.entityData.masterGId == master.gid && !one.IsDead).ToArray();
        Assert.Equal((most, false), (alive.Length, master.CanSummon(Group)));
        alive[0].Kill();
        Assert.True(master.CanSummon(Group));
        // A second report of the same death makes no room for another helper.
        master.SummonDie(Group, alive[0].gid);
        // Asks for five, but one helper is alive and the limit is two, so the group is full again
        // after one more.
        master.Summon(new SummonData { summonId = Group, count = 5, max = most, Mode = 1 });
        Assert.False(master.CanSummon(Group));
    }

    /// <summary>
    /// The wall is 1 unit in front of the master. The ground behind it is higher, and so nearer to places in the air.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void Helpers_appear_on_their_master_s_side_of_a_wall(int count)
    {
        // Two fields without a connection: the near one ends at Z = 1 with height 0, the far one
        // begins at 1.5 with height 1. The summon point at Z = 2 lies beyond the gap, so taking
        // the nearest ground would put helpers on the wrong side.
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh(
            [new NavField(-9, -9, 9, 1, 0, 0, 0, 0), new NavField(-9, 1.5f, 9, 9, 1, 1, 1, 1)], [[], []]);
        var master = AddMonster(OldSprout);
        master.Summon(
            new SummonData { summonId = Group, count = count, max = count, summonPoint = new Vector3(0, 0, 2), randomRange = 3 });
        var helpers = EntityManager.Instance.GetAllEntity().FindAll(one => one.entityData.masterGId == master.gid);
        Assert.Equal(count, helpers.Count);
        // The helper that is farthest forward stands for all of them. The small surplus over 1
        // allows for rounding at the edge.
        Assert.InRange(helpers.Max(static helper => helper.position.Z), 0, 1.01f);
    }

    [Fact]
    public void A_master_far_from_the_walkable_ground_has_its_helper_beside_it()
    {
        // The only walkable field begins 50 units away. The helper must keep its distance of 2
        // from the master instead of being moved there.
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(50, 50, 60, 60, 0, 0, 0, 0)], [[]]);
        var master = AddMonster(OldSprout);
        master.Summon(new SummonData { summonId = Group, count = 1, max = 1, summonPoint = new Vector3(0, 0, 2) });
        var helper = EntityManager.Instance.GetAllEntity().Single(one => one.entityData.masterGId == master.gid);
        Assert.Equal(2, Vector3.Distance(master.position, helper.position), 0.1f);
    }

    [Fact]
    public void Skills_without_a_level_get_the_masters_level_in_a_copy()
    {
        // Level 0 means that none is given. Skill 1 takes the master's 4, skill 2 keeps its 3
        // although the master has 9, and skill 3, which the master lacks, gets 1.
        var shared = new Dictionary<int, int> { [1] = 0, [2] = 3, [3] = 0 };
        Assert.Equal(new Dictionary<int, int> { [1] = 4, [2] = 3, [3] = 1 },
            SummonCtrl.EnsureSkillLevel(shared, new Dictionary<int, int> { [1] = 4, [2] = 9 }));
        // The dictionary passed in may belong to several entities, so it must not be filled in
        // itself.
        Assert.Equal(0, shared[1]);
    }

    [Fact]
    public void A_skill_without_summons_summons_nothing()
    {
        var enemy = AddMonster(Sprout);
        var skill = SkillCfgMgr.Instance.GetSkillCfg(1001, 1)!;
        // No list, an empty list, a list with a null group, and a group without numbers: none may
        // throw or add an entity.
        foreach (var groups in new int[][][]?[] { null, [], [null!], [[]] })
        {
            skill.SummonMonster = groups;
            enemy.Summon(1001, 1, default);
        }
        Assert.Single(EntityManager.Instance.GetAllEntity());
    }

    [Theory]
    [InlineData(false, 50)]
    [InlineData(true, 50)]
    [InlineData(false, 1)]
    public void A_pet_that_waited_keeps_the_invincibility_that_it_had_before(bool wasInvincible, int hpLeft)
    {
        var hp = new p_prop_item_1 { type = (int)FightAttrId.HP, value = 500 };
        var data = new EntityData
        {
            entityType = EntityType.Robot,
            ai_type = 2,
            attrId = 10001,
            charId = 10001,
            lifeTime = -1,
            SoleDustId = 30031,
            player = new p_player { ai_type = 2, hero_type = 2, level = 1, props_1 = [hp] },
        };
        var pet = (EntityRobot)Field.AddEntity(data)!;
        pet.SetCurrHpValue(hpLeft);
        pet.Charactor.mGod = wasInvincible ? 1 : 0;
        Assert.Equal((false, false), (pet.canBeFind, pet.canBeAttack));
        // Called twice on purpose. The first call makes the pet invincible; if the second stored
        // that as the earlier state, the pet would stay invincible for good after waiting. Ending
        // the wait twice must be harmless in the same way.
        pet.SetAwait(true, false);
        pet.SetAwait(true, false);
        Assert.Equal((false, 1), (pet.sceneObject.Active, pet.Charactor.mGod));
        pet.SetAwait(false, false);
        pet.SetAwait(false, false);
        Assert.Equal((true, wasInvincible ? 1 : 0, true), (pet.sceneObject.Active, pet.Charactor.mGod, pet.canBeFind));
        // A standing pet raises no dust.
        Assert.False(pet.RunDustCtrl!.IsVisible);
    }

    [Fact]
    public void A_new_hero_does_not_keep_the_direction_of_the_one_before()
    {
        var hero = AddRole();
        // Leaves a direction behind in the hero, which is then removed while still moving.
        hero.MoveTo(Vector3.UnitX);
        Assert.True(hero.IsExpectMove());
        Field.RemoveEntity(hero);
        hero = AddRole();
        Assert.False(hero.IsExpectMove());
        // This field has no navigation mesh, so no path begins.
        ScriptEvents.Clear();
        // The return value and the event must agree: a path that can't begin is not announced to
        // the scripts either.
        Assert.False(hero.PathTo(new Vector3(5, 0, 5), null, false));
        Assert.Equal((false, 0), (hero.isPathing, ScriptEvents.Count(static text => text == CoreEvent.ENTITY_ROLE_START_PATH)));
    }

    /// <summary>The text in the bubble over an entity; empty without one.</summary>
    private static string Spoken(EntityBase entity) =>
        UIHud.Hud.Find(entity.hudPoint)!.GetHudElement(UIHud.HUD_UPDATE_ELEMENT.NPC_CHAT) is null
            ? ""
            : com.game.uiBase.ViewTree.HudCanvas!.GetAllBelow<UiText>().Select(static text => text.Text).First(Lines.Contains);
}
