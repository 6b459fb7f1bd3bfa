using Game.Tests.Entities;
using MORV.EffectExt;

namespace Game.Tests.Visual;

public sealed class EffectTests : FieldTest
{
    private const int Fx = 31, Damaged = 32, Plain = 33, Unknown = 34, Levels = 35;

    private readonly EntityBase carrier;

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
    public void It_goes_with_its_carrier_and_stays_where_the_carrier_left()
    {
        var effect = Start(Fx, 3);
        carrier.position = new Vector3(3, 0, 4);
        StepFrames(2);
        Assert.Equal(carrier.position + Vector3.UnitZ, effect.Position);
        var gid = effect.gid;
        Field.RemoveEntity(carrier);
        // The next entity uses the caster's object and its time.
        var next = AddMonster(Sprout, new Vector3(9, 0, 9));
        next.SetTimeSacle(0.01f, 0, false, false);
        StepSeconds(0.5f);
        Assert.Equal(new Vector3(3, 0, 5), effect.Go!.Position);
        StepSeconds(2.5f);
        Assert.Null(EffectManager.Instance.GetUpdateEffect(gid));
    }

    [Fact]
    public void One_that_waits_for_a_carrier_that_leaves_never_shows()
    {
        EffectManager.Instance.CreateDelayEffect(new EffectStartData { effectId = Fx, casterGid = carrier.gid, playTime = 9 }, 0.2f);
        Field.RemoveEntity(carrier);
        StepSeconds(0.3f);
        Assert.Equal(0, EffectManager.EffectRoot.ChildCount);
    }

    [Fact]
    public void An_error_in_one_ends_that_one_alone()
    {
        var (broken, sound) = (Start(Fx, 9), Start(Fx, 9));
        broken.OnDispose();
        broken = EffectManager.Instance.CreateEffect();
        broken.OnStart(new EffectStartData { effectId = Fx, playTime = 9, timeSpace = new BrokenClock() });
        StepFrames(2);
        Assert.Equal((true, false), (broken.isFinish, sound.isFinish));
    }

    /// <summary>A reference to an ended effect must not end the next one in its place.</summary>
    [Fact]
    public void Equal_ones_are_used_again_under_new_names()
    {
        var names = new HashSet<long>();
        var objects = new HashSet<Effect>();
        for (var i = 0; i < 200; i++)
        {
            var effect = Start(Fx, 0);
            names.Add(effect.gid);
            objects.Add(effect);
            StepFrames(2);
        }
        Assert.Equal((200, 1), (names.Count, objects.Count));
        Assert.Equal(1, EffectAssetManager.Instance.AssetCacheRoot.ChildCount);
    }

    [Fact]
    public void One_that_was_destroyed_with_its_surroundings_is_never_lent_again()
    {
        var assets = ResourceManager.Instance;
        var (returned, kept) = (Start(Fx, 9), Start(Fx, 9));
        StepUntil(() => returned.Loaded && kept.Loaded);
        returned.Go!.Destroy();
        kept.Go!.Destroy();
        returned.OnDispose();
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
    public void What_cannot_be_shown_is_logged_and_leaves_nothing(int id)
    {
        var isAnswered = false;
        EffectAssetManager.Instance.GetEffectAsset(id, _ => isAnswered = true);
        StepUntil(() => Logged.Any(line => line.Text.Contains($"Effect Asset({id})")));
        var assets = ResourceManager.Instance;
        Assert.False(isAnswered);
        if (id != Unknown) Assert.Equal(-1, assets.GetAssetReferencedCount(AssetType.Effect, assets.GetAssetName(AssetType.Effect, id)));
        Assert.Null(World.Find("plain"));
    }

    [Fact]
    public void A_scene_keeps_what_it_names_and_the_shadow()
    {
        var assets = ResourceManager.Instance;
        Start(Fx, 0);
        Field.RemoveEntity(carrier);
        StepFrames(3);
        EffectAssetManager.Instance.PreloadEffect([Fx]);
        Assert.Equal((1, 1), (Held(Fx), Held(2)));
        EffectAssetManager.Instance.PreloadEffect(null);
        Assert.Equal((-1, 1), (Held(Fx), Held(2)));
        EffectAssetManager.Instance.PreloadEffect([Fx]);
        StepUntil(() => EffectAssetManager.Instance.AssetCacheRoot.ChildCount == 2);

        int Held(int id) => assets.GetAssetReferencedCount(AssetType.Effect, assets.GetAssetName(AssetType.Effect, id));
    }

    [Fact]
    public void A_reference_to_an_ended_effect_does_not_reach_the_next_one_in_its_place()
    {
        var links = LifeShareEffectManager.Instance;
        var role = AddRole();
        role.SetRunDustId(Fx);
        var zone = WarningManager.Create(new WarningData(1, 0, 1, 0, new SkillEventWarning { duration = 9 }), Start(Fx, 9));
        List<long> group = [role.gid, carrier.gid];
        links.Add(group);
        var mark = links.AddLifeShareEffect(carrier);
        StepFrames(2);
        EffectManager.Instance.DisposeAllEffect(0);
        var strangers = Enumerable.Range(0, 9).Select(_ => Start(Fx, 99)).ToArray();

        role.SetRunDustId(0);
        WarningManager.Destroy(zone);
        links.ReleaseLifeShareEffect(mark);
        links.Remove(group);
        StepFrames(2);
        Assert.All(strangers, static effect => Assert.False(effect.isFinish));
    }

    [Fact]
    public void It_shows_those_levels_that_are_whole()
    {
        var stored = SceneObject.CreateStored("levels");
        var (bare, whole) = (new SceneObject("bare", stored), new SceneObject("whole", stored));
        whole.Add<EffectLevelPropsProxy>();
        stored.Add<EffectPropsProxy>().Levels = [bare, null, whole];
        Package.Add($"prefab/effect/{Levels}.bdlpack", new Template(stored) { Name = "levels" });
        EffectAssetWrap? picture = null;
        EffectAssetManager.Instance.GetEffectAsset(Levels, handle => picture = handle);
        StepUntil(() => picture is not null);
        foreach (var (level, shown) in new[] { (4, 1), (2, 0), (3, 1), (4, 1) })
        {
            EffectAssetManager.Instance.AssetLevel = level;
            StepFrames(1);
            Assert.Equal(shown, picture!.SceneObject.ChildCount);
        }
    }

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
