/*
 * Checks flights that follow a hit: their arc, what stops or bends them, and the state in which
 * they leave the target. Most tests go through `Throw`, which gives the skill a list of numbers,
 * strikes and lets `Follow` step frames until the flight ends. Others strike on their own, or give
 * the buff with which the server starts a flight. In the skill's list the third number is the
 * distance and the fifth the height, in thousandths of a unit, and the sixth the time of a slide
 * in milliseconds. Positions are measured along Z, as the hero stands at the origin side and
 * strikes towards the enemy.
 */
namespace Game.Tests.Combat;

public sealed class KnockBackTests : HitTest
{
    private const int HitBackLevel = 100000001;

    /// <summary>
    /// The place where `HitTest` puts the enemy. An undisturbed throw of 3000 therefore comes down
    /// near Z = 5.
    /// </summary>
    private static readonly Vector3 Start = new(0, 0, 2);

    /// <summary>The target flies up for 0.41 s, comes down again and bounces once.</summary>
    [Fact]
    public void A_hit_throws_its_target_in_the_given_arc()
    {
        var heights = Throw([0, 0, 3000, 0, 2000, 0, 500]);
        Assert.InRange(heights.Max(), 1.9f, 2.01f);
        // The index of the highest frame times the length of a frame gives the time of the top.
        Assert.InRange(heights.IndexOf(heights.Max()) * Frame, 0.37f, 0.45f);
        // The arc is 3 units long. The bounce has 0.3 of its speed and takes a quarter of a second.
        Assert.InRange(Enemy.position.Z - Start.Z, 3, 3.4f);
        Assert.InRange(heights.Count * Frame, 0.95f, 1.15f);
        Assert.Equal(CharactorStateType.Down, Enemy.CharactorState);
        Assert.True(Enemy.CanMoveUnderBuff());
    }

    [Fact]
    public void A_flight_goes_on_after_a_story_that_hides_all_entities()
    {
        SetDamage();
        Skill.BlowflyStand = [new(Section, [0, 0, 3000, 0, 2000, 0, 500])];
        Strike();
        // After 0.2 s the target is still rising. The pause of 3 s is longer than the whole
        // flight, so the test would notice a target that stopped halfway or lost its remaining
        // way.
        StepSeconds(0.2f);
        EntityManager.Instance.EntityTransformParent.Active = false;
        StepSeconds(3);
        EntityManager.Instance.EntityTransformParent.Active = true;
        Follow();
        Assert.InRange(Enemy.position.Z - Start.Z, 3, 3.4f);
    }

    [Fact]
    public void A_pet_that_is_sent_away_in_the_air_stays_with_its_owner_when_it_returns()
    {
        var pet = (EntityRobot)Field.AddEntity(new p_player { role_id = 31, hero_type = 1, level = 1, ai_type = 2, owner_id = Hero.gid })!;
        Give(pet, new FightAttr { HP = 100 });
        pet.SetAwait(false, needMove: false);
        pet.position = Start;
        StepFrames(1);
        // The last number puts the end of this flight at Z = 5, far from the place to which the
        // owner moves later. A pet that resumed the old flight on its return would fail the check
        // of the distance.
        pet.AttackBuffer(Enemy, BuffManager.Instance.CreateBuffData(77, Enemy.gid, HitBackLevel, [0, 2000, 0, 0, 10, 0, 5000])!);
        StepSeconds(0.2f);
        Assert.True(pet.IsHitBacking());
        pet.SetAwait(true, needMove: true);
        StepSeconds(1);
        Hero.position = new Vector3(-9, 0, -9);
        pet.SetAwait(false, needMove: true);
        StepSeconds(1);
        Assert.InRange(Vector3.Distance(pet.position, Hero.position), 0, 2);
    }

    [Fact]
    public void A_target_also_flies_uphill()
    {
        var slope = new SceneObject("Slope") { Position = new Vector3(0, -0.5f, 2), Angles = new Vector3(-20, 0, 0) }
            .Add<BoxCollider>();
        slope.Size = new Vector3(20, 1, 20);
        GameLayer.SetLayer(slope.Object, GameLayer.Ground);
        Enemy.position = new Vector3(0, 0.1f, 2);
        Throw([0, 0, 3000, 0, 2000, 0, 0]);
        // The ground rises to meet the target, so it lands before the full 3 units. At 20° it
        // gains about 0.36 units of height per unit of way, which gives the range for Y.
        Assert.InRange(Enemy.position.Z - Start.Z, 1.8f, 3.2f);
        Assert.InRange(Enemy.position.Y, 0.6f, 1.3f);
    }

    [Fact]
    public void A_wall_stops_a_flight_and_a_slide_stays_on_the_ground()
    {
        var wall = new SceneObject("Wall") { Position = new Vector3(0, 2, 4.5f) }.Add<BoxCollider>();
        wall.Size = new Vector3(20, 4, 1);
        GameLayer.SetLayer(wall.Object, GameLayer.Wall);
        var heights = Throw([0, 0, 3000, 0, 0, 300, 0]);
        // The near face of the wall is at Z = 4, while the slide would end at 5. The wall takes
        // the way but not the time: the slide still lasts its 0.3 s.
        Assert.InRange(Enemy.position.Z, 3, 4);
        Assert.InRange(heights.Max(), -0.05f, 0.05f);
        Assert.InRange(heights.Count * Frame, 0.28f, 0.35f);
    }

    [Fact]
    public void A_target_that_lands_in_another_fighter_is_pushed_out()
    {
        // This fighter stands about 0.3 units from the landing point, so the two bodies overlap at
        // first. The small offset in X keeps it off the line of flight.
        var other = AddMonster(Sprout, new Vector3(0.1f, 0, 5.3f));
        Throw([0, 0, 3000, 0, 2000, 0, 0]);
        StepSeconds(0.5f);
        Assert.InRange(Enemy.position.DistanceOnXZ(other.position), RadiusOf(Enemy) + RadiusOf(other) - 0.05f, 2);

        static float RadiusOf(EntityBase fighter) => fighter.sceneObject.Get<CapsuleController>()!.Radius;
    }

    [Fact]
    public void A_target_that_slips_off_a_post_does_not_leap_behind_it()
    {
        const int way = 3000, time = 600;
        var post = new SceneObject("Post") { Position = new Vector3(0.6f, 2, 3.5f), Angles = new Vector3(0, 30, 0) }
            .Add<BoxCollider>();
        post.Size = new Vector3(1, 4, 1);
        GameLayer.SetLayer(post.Object, GameLayer.Wall);
        SetDamage();
        Skill.BlowflyStand = [new(Section, [0, 0, way, 0, 0, time, 0])];
        Strike();
        while (Enemy.IsHitBacking())
        {
            var before = Enemy.position;
            StepFrames(1, Frame);
            // 3000 thousandths in 600 ms are 5 units per second. No frame may move the target more
            // than a tenth beyond that, so a jump around the post fails even if the end position
            // is right.
            Assert.InRange(Enemy.position.DistanceOnXZ(before), 0, 1.1f * way / time * Frame);
        }
        Assert.InRange(Enemy.position.X, -2, -0.2f);
    }

    [Fact]
    public void A_target_that_slides_up_a_step_does_not_slip_off_it()
    {
        const float height = 0.3f, middle = 7.55f;
        // The top lies at 0.3 and the front edge at Z = 2.55. The slide is only 0.3 units long and
        // ends near 2.3, so the middle of the target never gets past the edge and just its rim
        // rests on the step.
        var terrace = new SceneObject("Terrace") { Position = new Vector3(0, height - 0.5f, middle) }.Add<BoxCollider>();
        terrace.Size = new Vector3(10, 1, 10);
        GameLayer.SetLayer(terrace.Object, GameLayer.Ground);
        Enemy.position = Start;
        // Frames before the climb are skipped. From the first one above half the step, the target
        // must not sink again.
        var onStep = Throw([0, 0, 300, 0, 0, 150, 0]).SkipWhile(static at => at < height / 2).ToList();
        Assert.NotEmpty(onStep);
        Assert.All(onStep, static at => Assert.InRange(at, height / 2, height + 0.05f));
    }

    [Theory]
    [InlineData(new[] { 0, 0, 3000, 0, -100, 300, 0 }, false)]
    [InlineData(new[] { 0, 0, 3000, 0, 1000, -1, 0 }, false)]
    [InlineData(new[] { 0, 0, 3000, 0, 1000 }, true)]
    [InlineData(new[] { -1, 0, 3000, 0, 1000, 0, 0 }, false)]
    public void With_wrong_numbers_the_target_stays_in_its_place(int[] list, bool isLogged)
    {
        // A valid flight comes first, so that numbers left over from it would move the target if
        // the wrong list were ignored in favour of them. State and place are then set back.
        Throw([0, 0, 3000, 0, 2000, 0, 0]);
        Enemy.CharactorState = CharactorStateType.Stand;
        Enemy.position = Start;
        Throw(list);
        Assert.True(Vector3.Distance(Start, Enemy.position) < 0.1f, $"{Enemy.position}");
        // Only the list that is too short is reported. Negative numbers keep the target in place
        // without a message.
        Assert.Equal(isLogged, LoggedErrors.Any(static line => line.Contains("击退参数")));
    }

    [Fact]
    public void Armor_or_a_stun_keeps_a_target_from_being_thrown()
    {
        Give(Enemy, new FightAttr { HP = 10000, Unhit = 100 });
        Assert.Empty(Throw([0, 0, 3000, 0, 0, 300, 0]));
        // The same armour no longer helps against a skill that ignores it. `keepsDamage` matters
        // here, because `Throw` would otherwise replace this setting with the default one.
        SetDamage(ignoresSuperArmor: true);
        Assert.NotEmpty(Throw([0, 0, 3000, 0, 0, 300, 0], keepsDamage: true));
        // A stun prevents the flight even though the skill still ignores armour.
        Enemy.Charactor.mDizzy++;
        Assert.Empty(Throw([0, 0, 3000, 0, 0, 300, 0], keepsDamage: true));
    }

    [Fact]
    public void A_killed_target_flies_through_walls_and_stays_where_it_lands()
    {
        var wall = new SceneObject("Wall") { Position = new Vector3(0, 2, 5.3f) }.Add<BoxCollider>();
        wall.Size = new Vector3(20, 4, 1);
        GameLayer.SetLayer(wall.Object, GameLayer.Wall);
        SetDamage();
        Enemy.SetCurrHpValue(1);
        // The skill has no arc in this test, so it is the death that sends the target flying.
        Strike();
        Assert.Equal((true, true, GameLayer.IgnoreWall), (Enemy.IsDead, Enemy.IsHitBacking(), Layers.NameOf(Enemy.layer)));
        Follow();
        var landed = Enemy.position;
        // The near face of the wall is at Z = 4.8, so the corpse lies inside or behind it. It must
        // not be pushed out afterwards, which the exact comparison one second later checks.
        Assert.InRange(landed.Z, 5, 6);
        StepSeconds(1);
        Assert.Equal(landed, Enemy.position);
    }

    /// <summary>The enemy's row of "EntityDie" removes the corpse at once.</summary>
    [Fact]
    public void A_corpse_is_not_removed_before_it_has_landed()
    {
        SetTable(new ConfigSerDataEntityDie { key = "9", ID = 9 });
        // The row has to be in the table before it is parsed, and `dieConfId` then points the
        // enemy to it.
        DeathCtrl.ParseEntityDieConfig();
        Enemy.entityData.dieConfId = 9;
        Enemy.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        SetDamage();
        Enemy.SetCurrHpValue(1);
        Strike();
        var flight = Follow();
        Assert.True(Enemy.IsDead);
        // A flight of some length shows that the corpse outlived its death. Three frames after the
        // landing it must be gone.
        Assert.InRange(flight.Count * Frame, 0.1f, 5);
        StepFrames(3, Frame);
        Assert.False(Enemy.IsRegistered);
    }

    [Fact]
    public void A_fighter_who_fell_into_an_abyss_can_act_after_a_revival()
    {
        // Without ground the target can't land, so the flight has to end in another way.
        World.Find("Ground")!.Active = false;
        Enemy.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        SetDamage();
        Skill.BlowflyStand = [new(Section, [0, 0, 3000, 0, 2000, 0, 500])];
        Strike();
        Enemy.Kill();
        Follow();
        // `Follow` gives up after 600 frames, so this proves that the flight itself ended and not
        // just the loop.
        Assert.False(Enemy.IsHitBacking());
        Enemy.Rebirth(100);
        StepSeconds(1);
        Assert.False(Enemy.IsStiff);
    }

    /// <summary>The server also names the place where the flight ends.</summary>
    [Fact]
    public void A_knock_back_by_the_server_is_the_same_flight()
    {
        var ours = Throw([0, 0, 3000, 0, 2000, 0, 0]);
        var landed = Enemy.position;
        (Enemy.position, Enemy.CharactorState) = (Start, CharactorStateType.Stand);
        // The height of 2000 is the same as in the skill's list. Instead of a distance this one
        // has the end, 5000, which is the start at 2 plus the way of 3 units.
        Enemy.AttackBuffer(Hero, BuffManager.Instance.CreateBuffData(77, Hero.gid, HitBackLevel, [0, 2000, 0, 0, 10, 0, 5000])!);
        // The heights are compared exactly, frame by frame, so both ways must compute the same
        // steps.
        Assert.Equal(ours, Follow());
        Assert.Equal(landed, Enemy.position);
    }

    [Fact]
    public void A_script_that_always_walks_on_at_the_end_of_a_path_does_not_move_a_hero_in_flight()
    {
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-30, -30, 30, 30, 0, 0, 0, 0)], [[]]);
        var goal = new Vector3(20, 0, 0);
        // The flight breaks off the path, and this listener answers by asking for a new one while
        // the flight is just starting. `PathTo` has to refuse, or the hero would walk and fly at
        // once.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, (name, _, _, _) =>
        {
            if (name == CoreEvent.ENTITY_ROLE_END_PATH) Hero.PathTo(goal, null, false);
        });
        Assert.True(Hero.PathTo(goal, null, false));
        Hero.AttackBuffer(Enemy, BuffManager.Instance.CreateBuffData(77, Enemy.gid, HitBackLevel, [0, 2000, 0, 0, 10, 0, 5000])!);
        Assert.Equal((true, false), (Hero.IsHitBacking(), Hero.isPathing));
    }

    /// <summary>
    /// Strikes the enemy with this arc and returns its heights, or an empty list if no flight
    /// began. `keepsDamage` leaves the damage settings as the test made them.
    /// </summary>
    private List<float> Throw(int[] list, bool keepsDamage = false)
    {
        if (!keepsDamage) SetDamage();
        Skill.BlowflyStand = [new(Section, list)];
        Strike();
        return Follow();
    }

    /// <summary>The height in each frame of the flight.</summary>
    private List<float> Follow()
    {
        var heights = new List<float>();
        // The limit ends the loop for a flight that never stops. The first height is taken after
        // one step, so the starting height isn't in the list.
        while (Enemy.IsHitBacking() && heights.Count < 600)
        {
            StepFrames(1, Frame);
            heights.Add(Enemy.position.Y);
        }
        return heights;
    }
}
