/*
 * Tests the flight and the end of projectiles: path, walls, clock of the caster, return, hits,
 * bounces and the area left behind. A test takes a fresh Line or builds its own BulletInfo, gives
 * it to Fire, steps time and compares position and IsFinished. Fire creates the Bullet through
 * BulletManager and starts it; follow-ups such as a bounce or an area are looked up in their
 * managers by the id they must get. Paths start at Muzzle and head along Z, so in straight flights
 * Z equals the distance flown.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

public sealed class ProjectileTests : FieldTest
{
    private static readonly Vector3 Muzzle = new(0, 0.5f, 0);

    private readonly EntityRole role;

    public ProjectileTests() => role = AddRole();

    /// <summary>
    /// Builds a new object at each read, so a test may change its copy without affecting another
    /// projectile. The speed is 10 units in 1 second.
    /// </summary>
    private static BulletInfo Line => new()
    {
        lifetime = 3,
        effectEventTrajectory = new BulletEventTrajectoryLine { trackTime = 1, distance = 10 },
    };

    [Fact]
    public void A_projectile_waits_flies_its_distance_and_rests_until_its_lifetime_ends()
    {
        var info = Line;
        info.effectEventTrajectory.delay = 0.5f;
        var bullet = Fire(info);
        StepSeconds(0.45f);
        Assert.Equal(0, bullet.position.Z);
        // Flight starts at 0.5 and ends at 1.5 seconds; this stop is at 1.65. The delay counts as
        // part of the lifetime, so the end comes at 3 seconds and not at 3.5.
        StepSeconds(1.2f);
        Assert.Equal(10, bullet.position.Z, 2);
        StepSeconds(1.2f);
        Assert.Equal((10, false), (MathF.Round(bullet.position.Z, 2), bullet.IsFinished));
        StepSeconds(0.3f);
        Assert.True(bullet.IsFinished);
    }

    [Fact]
    public void A_projectile_of_unknown_types_flies_straight_ahead_and_hits_nothing()
    {
        AddMonster(Sprout, new Vector3(0, 0, 2));
        var info = new BulletInfo();
        info.FromJsonNode(new JsonNode(Json.Deserialize("""
            { "lifetime": 3, "effectPathType": 9, "effectEventTrajectory": { "trackTime": 1, "distance": 4 },
              "effectCollideType": 9, "effectEventCollide": { "count": 1, "ConfigIds": [1] } }
            """)));
        var bullet = Fire(info);
        StepSeconds(1.1f);
        // The monster at 2 lies on the path, and a hit would use up the count of 1. Resting at 4
        // shows that the unknown collide type did nothing.
        Assert.Equal((4, false), (MathF.Round(bullet.position.Z, 2), bullet.IsFinished));
    }

    [Fact]
    public void A_wall_ends_a_projectile_or_stops_it_or_lets_it_through()
    {
        var wall = new SceneObject("Wall") { Position = new Vector3(0, 1, 4) }.Add<BoxCollider>();
        wall.Size = new Vector3(6, 2, 0.5f);
        GameLayer.SetLayer(wall.Object, GameLayer.Wall);
        var (ending, resting, through) = (Line, Line, Line);
        // blockWall alone ends the flight at the wall, neither flag lets it rest there, and
        // throughWall wins when both are set.
        ending.blockWall = through.blockWall = through.throughWall = true;
        var (first, second, third) = (Fire(ending), Fire(resting), Fire(through));
        StepSeconds(1.5f);
        Assert.Equal((true, false, false), (first.IsFinished, second.IsFinished, third.IsFinished));
        // The wall is 0.5 deep around 4, so its near face is at 3.75.
        Assert.InRange(second.position.Z, 3.5f, 3.8f);
        Assert.Equal(10, third.position.Z, 2);
    }

    [Fact]
    public void A_projectile_follows_the_time_scale_of_its_caster_until_the_caster_leaves()
    {
        var caster = AddMonster(Sprout, new Vector3(5, 0, 0));
        var slow = Fire(Line, caster);
        caster.SetTimeSacle(0.5f, 0, false, false);
        StepSeconds(0.5f);
        // Half speed for 0.5 seconds gives 2.5. After the caster has left, 0.25 seconds at full
        // speed add another 2.5.
        Assert.InRange(slow.position.Z, 2.3f, 2.7f);
        Field.RemoveEntity(caster);
        StepSeconds(0.25f);
        Assert.InRange(slow.position.Z, 4.8f, 5.2f);
        // Without a caster to return to, it ends where it is.
        var place = slow.position;
        slow.Backtrack(1);
        StepFrames(2, Frame);
        Assert.Equal((true, place), (slow.IsFinished, slow.position));
    }

    [Fact]
    public void The_end_effect_ignores_the_time_scale_of_a_caster_that_has_left()
    {
        const int mark = 31;
        AddEffect(mark);
        EffectAssetManager.Instance.PreloadEffect([mark]);
        StepUntil(static () => EffectAssetManager.Instance.AssetCacheRoot.Find("31") is not null);
        var caster = AddMonster(Sprout, new Vector3(5, 0, 0));
        var info = Line;
        info.lifetime = 0.2f;
        info.bulletEventEffect.useEndEffect = true;
        (info.bulletEventEffect.endEffect.effectId, info.bulletEventEffect.endEffect.duration) = (mark, 0.3f);
        Fire(info, caster);
        caster.SetTimeSacle(0.01f, 0, false, false);
        StepFrames(2, Frame);
        Field.RemoveEntity(caster);
        StepSeconds(0.3f);
        // The projectile ends after 0.2 seconds and its effect lasts 0.3 more, so one shows at
        // about 0.3 seconds and none at 0.6. At the scale of 0.01, neither would have ended by
        // then.
        Assert.Equal(1, EffectManager.EffectRoot.ChildCount);
        StepSeconds(0.3f);
        Assert.Equal(0, EffectManager.EffectRoot.ChildCount);
    }

    [Theory]
    [InlineData("own time", 1)]
    [InlineData("remaining lifetime", 2.5f)]
    [InlineData("given time", 0.5f)]
    [InlineData("no time", 0)]
    public void A_projectile_that_is_called_back_returns_to_the_present_place_of_its_caster(string within, float seconds)
    {
        var info = Line;
        if (within != "no time") (info.effectEventTrajectory.backtrack, info.effectEventTrajectory.backTime) = (true, 1);
        var bullet = Fire(info);
        StepSeconds(0.5f);
        // Moved after the shot, so a return to the muzzle or to the old place would miss.
        role.position = new Vector3(4, 0, 0);
        // The lifetime of 3 less 0.5 flown leaves 2.5 seconds. Backtrack(0) falls back on
        // backTime, 1 second, or ends the projectile at once if none is set.
        if (within == "remaining lifetime") bullet.BacktraceBySurplus();
        else bullet.Backtrack(within == "given time" ? 0.5f : 0);
        StepSeconds(seconds * 0.9f);
        // For a timed return, this demands that the projectile is still under way and no farther
        // than 5; it turned about 6.4 away, at (0, 0.5, 5). With no time it must be finished
        // already.
        Assert.Equal(seconds == 0, bullet.IsFinished || Vector3.Distance(bullet.position, role.position) > 5);
        StepSeconds(seconds * 0.1f + 0.05f);
        Assert.True(bullet.IsFinished);
        if (seconds > 0) Assert.Equal(0, Vector3.Distance(bullet.position, role.position), 0.5f);
    }

    [Fact]
    public void A_curved_flight_ends_at_its_moving_target_or_without_one_straight_ahead()
    {
        var info = new BulletInfo
        {
            lifetime = 1,
            throughWall = true,
            effectEventTrajectory = new BulletEventTrajectoryTrace { center = 0.5f, power = 1, widht = 2 },
        };
        var enemy = AddMonster(Sprout, new Vector3(0, 0, 8));
        var (aimed, unaimed) = (Fire(info, target: enemy), Fire(info));
        StepSeconds(0.5f);
        // Halfway, the path swings out by widht, 2 units.
        Assert.Equal(2, aimed.position.X, 1);
        enemy.position = new Vector3(-6, 0, 3);
        StepSeconds(0.6f);
        Assert.True(aimed.IsFinished && unaimed.IsFinished);
        Assert.Equal(0, Vector3.Distance(aimed.position, enemy.position), 0.1f);
        // info sets no distance, so 10 ahead is what the flight falls back on.
        Assert.Equal(0, Vector3.Distance(unaimed.position, Muzzle + new Vector3(0, 0, 10)), 0.1f);
    }

    /// <summary>Below the ground, the effect of its end would be invisible.</summary>
    [Fact]
    public void A_thrown_projectile_lands_on_the_ground_even_if_it_flies_through_walls()
    {
        var info = Line;
        info.throughWall = true;
        info.effectEventTrajectory = new BulletEventTrajectoryProjection
        {
            targetType = SKILL_POS_TYPE.Caster,
            trackTime = 1,
            distance = 6,
            height = 3,
        };
        var bullet = Fire(info);
        StepSeconds(0.5f);
        // The top is the muzzle height of 0.5 plus 3. The landing below is at height 0, so the 0.5
        // isn't kept.
        Assert.Equal(3.5f, bullet.position.Y, 0.05f);
        StepSeconds(0.6f);
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 0, 6), bullet.position), 0.05f);
    }

    [Fact]
    public void A_bouncing_projectile_flies_to_a_new_target_with_each_jump()
    {
        var enemies = new[] { 3, 5, 7, 9 }.Select(static z => AddMonster(Sprout, new Vector3(0, 0, z))).ToArray();
        var info = Line;
        info.interval = 5;
        info.lifetime = 0.3f;
        info.effectEventCollide = new BulletEventCollideAOE { count = 1, ConfigIds = [1], shape = Circle(0.5f) };
        var death = info.deathInfo;
        (death.deathType, death.shape, death.campMask) = (BulletDeathType.Bounce, Circle(20), EntityCampMask.Enemy);
        (death.bounceTimes, death.bounceDuration, death.ConfigIds) = (3, 0.5f, [1]);
        var fired = Fire(info);
        // Ids are handed out in order, so the projectile that makes the jumps has the next one.
        var next = fired.gid + 1;
        while (!fired.IsFinished) StepFrames(1, Frame);

        var jumping = BulletManager.Instance.GetUpdateEffect(next)!;
        var targets = new List<long>();
        var starts = new List<float>();
        var frames = 0;
        for (; !jumping.IsFinished; frames++)
        {
            // One projectile makes all the jumps and changes its target, so a new TargetGid marks
            // the start of a jump.
            if (targets.Count == 0 || targets[^1] != jumping.TargetGid)
            {
                targets.Add(jumping.TargetGid);
                starts.Add(jumping.position.Z);
            }
            StepFrames(1, Frame);
        }
        // The first enemy was hit by the shot itself and isn't jumped to again.
        Assert.Equal(enemies[1..].Select(static e => e.gid), targets);
        // It reaches each target before the next jump begins.
        Assert.Equal([5, 7], starts[1..].Select(static z => MathF.Round(z, 2)));
        // 3 jumps of 0.5 seconds take 1.5 seconds, about 90 frames at 60 a second.
        Assert.InRange(frames, 85, 95);
    }

    /// <summary>With a limit of 0 for its kind, a target isn't even reached by the first jump.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void The_limit_of_jumps_to_a_target_counts_from_the_first_jump(int limit, bool jumps)
    {
        foreach (var z in new[] { 2, 4 }) AddMonster(Sprout, new Vector3(0, 0, z));
        var info = Line;
        info.lifetime = 0.3f;
        info.effectEventCollide = new BulletEventCollideAOE { count = 1, ConfigIds = [1], shape = Circle(0.5f) };
        var death = info.deathInfo;
        (death.deathType, death.shape, death.campMask) = (BulletDeathType.Bounce, Circle(20), EntityCampMask.Enemy);
        (death.bounceTimes, death.bounceDuration, death.ConfigIds) = (3, 0.5f, [1]);
        (death.bounceLimit.useLimit, death.bounceLimit.freqMonsterGeneral) = (true, limit);

        var fired = Fire(info);
        var next = fired.gid + 1;
        while (!fired.IsFinished) StepFrames(1, Frame);

        // The shot hits the monster at 2, which leaves the one at 4 as the next target. If the
        // limit forbids it, no second projectile is created.
        Assert.Equal(jumps, BulletManager.Instance.GetUpdateEffect(next) is not null);
    }

    /// <summary>
    /// An attribute of the caster may add hits; a dead caster and an unknown attribute add none. Only 0 stands for no limit.
    /// </summary>
    [Theory]
    [InlineData(true, (int)FightAttrId.PhyAtk, 1)]
    [InlineData(false, 99999, 1)]
    [InlineData(false, 0, -1)]
    public void A_projectile_ends_after_its_own_number_of_hits_if_no_attribute_adds_more(bool casterDies, int attribute, int count)
    {
        AddMonster(Sprout, new Vector3(0, 0, 1));
        var caster = AddPlayer(5, isEnemy: false);
        var info = Line;
        info.effectEventTrajectory = new BulletEventTrajectoryLine();
        info.effectEventCollide = new BulletEventCollideAOE
        {
            count = count,
            addCountId = attribute,
            interval = 0.1f,
            ConfigIds = [1],
            shape = Circle(3),
        };
        var bullet = Fire(info, caster);
        if (casterDies) caster.Kill();
        // The lifetime is 3 seconds, so an end within 0.4 must come from the number of hits, which
        // fall 0.1 seconds apart on the monster inside the circle.
        StepSeconds(0.4f);
        Assert.True(bullet.IsFinished);
    }

    [Fact]
    public void A_projectile_opens_an_area_where_it_ends_unless_the_scene_is_left()
    {
        var info = Line;
        (info.lifetime, info.deathInfo.deathType, info.deathInfo.aoeTimes, info.deathInfo.aoeInterval) =
            (0.2f, BulletDeathType.AOE, 3, 0.1f);
        Fire(info);
        StepSeconds(0.25f);
        // The area opens at 0.2 seconds and its 3 rounds at intervals of 0.1 are over by about
        // 0.5; the stops lie at 0.25 and 0.6. It is the first area of the test, hence id 1, and a
        // second would get 2.
        var area = AOEManager.Instance.GetUpdateAOE(1)!;
        Assert.Equal((role.gid, true), (area.casterGId, area.isFixedLocation));
        StepSeconds(0.35f);
        Assert.True(area.isFinish);

        Fire(info);
        // Clearing the projectiles, as when a scene is left, skips what their death would set off.
        BulletManager.Instance.DisposeAllEffect();
        StepSeconds(0.25f);
        Assert.Null(AOEManager.Instance.GetUpdateAOE(2));
    }

    private static AreaShape Circle(float radius) => new() { aoeType = SKILL_AOE_TYPE.Circle, maxRadius = radius };

    /// <summary>
    /// Starts a projectile at Muzzle along Z, wherever its caster stands, with the caster's clock
    /// and skill 1001. Without a given caster, the role of the test fires.
    /// </summary>
    private Bullet Fire(BulletInfo info, EntityBase? caster = null, EntityBase? target = null)
    {
        caster ??= role;
        var bullet = BulletManager.Instance.CreateEffect();
        bullet.OnStart(new BulletStartData
        {
            casterGId = caster.gid,
            skillId = 1001,
            skillLv = 1,
            caster = caster,
            skill = caster.GetSkill(1001, true),
            info = info,
            target = target,
            location = new BulletLocation(Muzzle, Vector3.UnitZ),
            timeSpace = caster.GetTimeSpace(),
        });
        return bullet;
    }
}
