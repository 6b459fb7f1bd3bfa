/*
 * Tests the life of visual effects: loading their pictures, following a carrier, ending, and reuse
 * of both the Effect object and its cached picture. The constructor provides a carrier and one
 * preloaded effect, Start plays effects on that carrier, and the Step helpers let frames pass
 * before the outcome is read. Much of it turns on pooling: the object of an ended effect goes to a
 * later caller, so an old reference or clock must not touch the new owner. Further tests cover
 * moving textures, turning objects and delayed parts.
 */
using Game.Tests.Entities;
using MORV.EffectExt;

namespace Game.Tests.Visual;

public sealed class EffectTests : FieldTest
{
    private const int Fx = 31, Damaged = 32, Plain = 33, Unknown = 34, Levels = 35;

    private readonly EntityBase carrier;

    /// <summary>
    /// Fx loads, Damaged has a broken package, Plain has a package without effect components, and
    /// Unknown gets none. Levels is left to the tests that build it. Waiting for the preloaded
    /// picture of Fx lets the tests start with a filled cache.
    /// </summary>
    public EffectTests()
    {
        AddEffect(Fx);
        AddEffect(Damaged);
        Package.Damage($"prefab/effect/{Damaged}.bdlpack");
        Package.Add($"prefab/effect/{Plain}.bdlpack", new Template(SceneObject.CreateStored("plain")) { Name = "plain" });
        carrier = AddMonster(Sprout, new Vector3(3, 0, 0));
        EffectAssetManager.Instance.PreloadEffect([Fx]);
        StepUntil(static () => EffectAssetManager.Instance.AssetCacheRoot.ChildCount == 1);
    }

    [Fact]
    public void An_effect_follows_its_carrier_and_stays_in_place_after_the_carrier_has_left()
    {
        var effect = Start(Fx, 3);
        carrier.position = new Vector3(3, 0, 4);
        StepFrames(2);
        // The point is relative to the carrier: (3, 0, 4) + (0, 0, 1) = (3, 0, 5). The effect has
        // to keep this place after the carrier has left.
        Assert.Equal(carrier.position + Vector3.UnitZ, effect.Position);
        var gid = effect.gid;
        Field.RemoveEntity(carrier);
        // The next entity reuses the object of the removed one, and with it its time scale.
        var next = AddMonster(Sprout, new Vector3(9, 0, 9));
        next.SetTimeSacle(0.01f, 0, false, false);
        StepSeconds(0.5f);
        Assert.Equal(new Vector3(3, 0, 5), effect.Go!.Position);
        // With the steps before, this passes the play time of 3 seconds. At the scale of 0.01 set
        // on the reused entity, only about 0.03 seconds would have gone by, so the effect must
        // have let go of that clock.
        StepSeconds(2.5f);
        Assert.Null(EffectManager.Instance.GetUpdateEffect(gid));
    }

    [Fact]
    public void Hits_show_at_the_fighter_even_if_its_object_just_served_another_one()
    {
        var hit = new AOEHitEffectData { hasHitEffect = true, hitEffectId = Fx, hitEffectPlayTime = 9 };
        using var effects = new EntityDamageEffectManager();
        effects.Hit(carrier, carrier, hit);
        Field.RemoveEntity(carrier);
        StepFrames(1);
        var next = AddMonster(Sprout, new Vector3(9, 0, 9));
        // A precondition: with a fresh object, the second hit couldn't show whether the manager
        // confuses the new fighter with the one that left.
        Assert.Same(carrier, next);
        effects.Hit(next, next, hit);
        Assert.Contains(EffectManager.EffectRoot.Children.ToArray(),
            shown => Vector3.Distance(shown.Position, next.position) < 1);
    }

    [Fact]
    public void A_delayed_effect_never_shows_if_its_carrier_leaves_before()
    {
        // The delay of 0.2 seconds runs out within the 0.3 seconds stepped below, when the carrier
        // is already gone.
        EffectManager.Instance.CreateDelayEffect(
            new EffectStartData { effectId = Fx, casterGid = carrier.gid, playTime = 9 }, 0.2f);
        Field.RemoveEntity(carrier);
        StepSeconds(0.3f);
        Assert.Equal(0, EffectManager.EffectRoot.ChildCount);
    }

    [Fact]
    public void An_error_in_one_effect_ends_only_that_effect()
    {
        var (broken, sound) = (Start(Fx, 9), Start(Fx, 9));
        broken.OnDispose();
        broken = EffectManager.Instance.CreateEffect();
        // Start takes the clock of the carrier, so this effect is started by hand. Its clock
        // throws once a frame reads DeltaTime, and the other effect has to come through the same
        // frames.
        broken.OnStart(new EffectStartData { effectId = Fx, playTime = 9, timeSpace = new BrokenClock() });
        StepFrames(2);
        Assert.Equal((true, false), (broken.isFinish, sound.isFinish));
    }

    /// <summary>The id of an ended effect must not reach the next effect in the same object.</summary>
    [Fact]
    public void Effects_reuse_the_objects_of_ended_ones_but_not_their_ids()
    {
        var ids = new HashSet<long>();
        var objects = new HashSet<Effect>();
        for (var i = 0; i < 200; i++)
        {
            var effect = Start(Fx, 0);
            ids.Add(effect.gid);
            objects.Add(effect);
            // Two frames let an effect with a play time of 0 end and return to the pool. If the
            // next one started earlier, it would need a second object and the count of 1 would
            // fail.
            StepFrames(2);
        }
        Assert.Equal((200, 1), (ids.Count, objects.Count));
        Assert.Equal(1, EffectAssetManager.Instance.AssetCacheRoot.ChildCount);
    }

    [Fact]
    public void An_effect_whose_scene_object_was_destroyed_is_not_reused()
    {
        var assets = ResourceManager.Instance;
        var (returned, kept) = (Start(Fx, 9), Start(Fx, 9));
        StepUntil(() => returned.Loaded && kept.Loaded);
        returned.Go!.Destroy();
        kept.Go!.Destroy();
        returned.OnDispose();
        // The two destroyed pictures are given back under different conditions, one before
        // AssetLevel changes and one after. Neither may stay in the cache, or the next effect
        // would get a dead object.
        EffectAssetManager.Instance.AssetLevel = 1;
        kept.OnDispose();
        Assert.Equal(-1, assets.GetAssetReferencedCount(AssetType.Effect, assets.GetAssetName(AssetType.Effect, Fx)));
        var next = Start(Fx, 9);
        StepUntil(() => next.Loaded);
        Assert.True(next.Go.Exists());
    }

    [Theory]
    [InlineData(Unknown)]
    [InlineData(Damaged)]
    [InlineData(Plain)]
    public void An_effect_that_cannot_load_is_logged_and_leaves_nothing_behind(int id)
    {
        var isAnswered = false;
        EffectAssetManager.Instance.GetEffectAsset(id, _ => isAnswered = true);
        // A failed load doesn't call the callback, so the log line is the sign to wait for.
        StepUntil(() => Logged.Any(line => line.Text.Contains($"Effect Asset({id})")));
        var assets = ResourceManager.Instance;
        Assert.False(isAnswered);
        if (id != Unknown)
            Assert.Equal(-1, assets.GetAssetReferencedCount(AssetType.Effect, assets.GetAssetName(AssetType.Effect, id)));
        Assert.Null(World.Find("plain"));
    }

    [Fact]
    public void A_scene_keeps_its_preloaded_effects_and_the_shadow()
    {
        var assets = ResourceManager.Instance;
        Start(Fx, 0);
        Field.RemoveEntity(carrier);
        StepFrames(3);
        EffectAssetManager.Instance.PreloadEffect([Fx]);
        // A second preload of the same id doesn't raise its count. Id 2 is the shadow, which stays
        // held although no list names it; Fx drops to -1, no longer held, once the list is null.
        Assert.Equal((1, 1), (Held(Fx), Held(2)));
        EffectAssetManager.Instance.PreloadEffect(null);
        Assert.Equal((-1, 1), (Held(Fx), Held(2)));
        EffectAssetManager.Instance.PreloadEffect([Fx]);
        StepUntil(() => EffectAssetManager.Instance.AssetCacheRoot.ChildCount == 2);

        int Held(int id) => assets.GetAssetReferencedCount(AssetType.Effect, assets.GetAssetName(AssetType.Effect, id));
    }

    [Fact]
    public void Ending_an_effect_that_has_already_ended_does_not_end_the_one_that_reuses_it()
    {
        var links = LifeShareEffectManager.Instance;
        var role = AddRole();
        role.SetRunDustId(Fx);
        var zone = WarningManager.Create(new WarningData(1, 0, 1, 0, new SkillEventWarning { duration = 9 }), Start(Fx, 9));
        List<long> group = [role.gid, carrier.gid];
        links.Add(group);
        var mark = links.AddLifeShareEffect(carrier);
        StepFrames(2);
        // Ends the effects while role, zone, mark and group still refer to them. The nine new
        // effects then take over pooled objects, and the releases below must notice that these are
        // no longer their own.
        EffectManager.Instance.DisposeAllEffect(0);
        var newEffects = Enumerable.Range(0, 9).Select(_ => Start(Fx, 99)).ToArray();

        role.SetRunDustId(0);
        WarningManager.Destroy(zone);
        links.ReleaseLifeShareEffect(mark);
        links.Remove(group);
        StepFrames(2);
        Assert.All(newEffects, static effect => Assert.False(effect.isFinish));
    }

    [Fact]
    public void An_effect_skips_quality_levels_that_are_missing_or_incomplete()
    {
        var stored = SceneObject.CreateStored("levels");
        var (bare, whole) = (new SceneObject("bare", stored), new SceneObject("whole", stored));
        whole.Add<EffectLevelPropsProxy>();
        stored.Add<EffectPropsProxy>().Levels = [bare, null, whole];
        Package.Add($"prefab/effect/{Levels}.bdlpack", new Template(stored) { Name = "levels" });
        EffectAssetWrap? picture = null;
        EffectAssetManager.Instance.GetEffectAsset(Levels, handle => picture = handle);
        StepUntil(() => picture is not null);
        // Levels count from 1, and an unusable one falls back to the next lower: 4 is past the end
        // and gives whole, the third; 2 is null and below it bare lacks its component, so nothing
        // shows.
        foreach (var (level, shown) in new[] { (4, 1), (2, 0), (3, 1), (4, 1) })
        {
            EffectAssetManager.Instance.AssetLevel = level;
            StepFrames(1);
            Assert.Equal(shown, picture!.SceneObject.ChildCount);
        }
    }

    /// <summary>The first effect has a new picture, the others reuse it.</summary>
    [Fact]
    public void A_delayed_part_of_an_effect_is_late_each_time_the_effect_plays()
    {
        var stored = SceneObject.CreateStored("levels");
        var level = new SceneObject("level", stored);
        level.Add<EffectLevelPropsProxy>();
        new SceneObject("late", level).Add<EffectDelayThisTimed>().delayTime = 0.2f;
        stored.Add<EffectPropsProxy>().Levels = [level];
        Package.Add($"prefab/effect/{Levels}.bdlpack", new Template(stored) { Name = "levels" });
        for (var use = 0; use < 3; use++)
        {
            var effect = Start(Levels, 0.4f);
            StepUntil(() => effect.Loaded);
            // From the second round on, the picture comes from the cache, where its late part was
            // last active, so the delay must hide it again.
            StepFrames(2, Frame);
            var late = effect.Go!.GetBelow<EffectDelayThisTimed>(hiddenToo: true)!.Object;
            Assert.False(late.Active);
            StepSeconds(0.25f);
            Assert.True(late.Active);
            StepSeconds(0.3f);
        }
    }

    [Fact]
    public void Textures_still_move_smoothly_in_a_client_that_is_open_for_a_week()
    {
        var (river, flag) = (new SceneObject("river").Add<MeshRenderer>(), new SceneObject("flag").Add<MeshRenderer>());
        river.SharedMaterial = flag.SharedMaterial = new Material();
        river.Object.Add<fx_Scroll_UV>();
        var waving = flag.Object.Add<uv_speed>();
        (waving.u_offset_speed, waving.propertyName) = (0.5f, "MainTex");
        // A week is 604,800 seconds, where neighbouring float values lie 0.0625 apart. An offset
        // taken from such a time in floats couldn't move by 0.5 * 0.2 = 0.1 within the tolerance
        // of 1e-4.
        StepFrames(1, 7 * 24 * 3600);
        var (water, cloth) = (river.Material!.MainTextureOffset.X, flag.Material!.MainTextureOffset.X);
        StepFrames(1, 0.2f);
        Assert.Equal(0.1f, river.Material.MainTextureOffset.X - water, 1e-4f);
        // It only moves with fixed steps.
        Assert.Equal(0.1f, flag.Material.MainTextureOffset.X - cloth, 0.5f * World.FixedStepTime + 1e-4f);
    }

    /// <summary>Rounding errors of every frame would add up, and stretch what turns in a town for hours.</summary>
    [Fact]
    public void Turning_objects_keep_their_shape()
    {
        var (wheel, disc) = (new SceneObject("wheel"), new SceneObject("disc"));
        wheel.Add<Rotate>().angle = 6;
        disc.Add<MORV.AvatarExt.AutoSpin>().speed = 360;
        StepFrames(20_000);
        // A quaternion turns without scaling only at length 1, so the length shows the error left
        // after 20,000 frames.
        Assert.All([wheel, disc], static turning => Assert.Equal(1, turning.LocalRotation.Length(), 1e-5f));
    }

    /// <summary>Effects on the interface are no pictures of the cache, and play as soon as they are created.</summary>
    [Fact]
    public void A_delayed_part_of_an_effect_on_the_interface_is_late()
    {
        var late = new SceneObject("late");
        late.Add<EffectDelayThisTimed>().delayTime = 0.2f;
        StepFrames(2, Frame);
        Assert.False(late.Active);
        StepSeconds(0.25f);
        Assert.True(late.Active);
    }

    /// <summary>
    /// Plays an effect one unit along Z from the carrier and on the carrier's clock. It returns
    /// without waiting for the picture, so tests that need Go wait for Loaded or step frames first.
    /// </summary>
    private Effect Start(int id, float seconds)
    {
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData
        {
            effectId = id,
            casterGid = carrier.gid,
            playTime = seconds,
            isFollowEffectPoint = true,
            relativePoint = Vector3.UnitZ,
            timeSpace = carrier.GetTimeSpace(),
        });
        return effect;
    }

    /// <summary>
    /// Throws during the update of an effect. The other members answer normally, because the test
    /// calls OnStart unguarded and the error has to come from a later frame.
    /// </summary>
    private sealed class BrokenClock : ITimeSpace
    {
        event TimeScaleChangeDelegate ITimeSpace.TimeScaleChange
        {
            add { }
            remove { }
        }

        public float DeltaTime => throw new InvalidOperationException("broken");

        public float TimeScale => 1;

        public int Life => 0;
    }
}
