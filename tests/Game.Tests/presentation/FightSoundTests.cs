/*
 * Checks which fight sounds play by measuring loudness instead of inspecting the sound manager.
 * The constructor packs one constant-level clip per sound id and waits until all are loaded, and
 * `AddTables` links those ids to the hero (row 1) and the monster (row 2). A test then hands an
 * action to `AssertHeard`, which turns the expected ids into one mixed level and compares it with
 * what `HeardLevel` records. `FightSoundManager`, `AudioManager` and `SoundMixer` are shared, so a
 * sound left playing also counts in the next measurement of the same test.
 */
using Game.Tests.Entities;

namespace Game.Tests.Presentation;

/// <summary>Each sound has a constant level of its own, so the recorded mix shows which ones played.</summary>
public sealed class FightSoundTests : FieldTest
{
    /// <summary>
    /// The same number serves as the key of the audio row, the name of the clip and the key of
    /// `Levels`, so a new sound needs an entry there before it can be expected.
    /// </summary>
    private const int Attack = 11, Multi = 12, Crit = 13, Rebound = 14, Defend = 15,
        Break = 16, Warning = 17, Skill = 18, Fail = 19, Run = 20;
    private const int Dust = 31;
    /// <summary>
    /// These are bits that a test case combines: `OnMonster | FromBuff` is 6, a hit on the monster
    /// that comes from a buff.
    /// </summary>
    private const int OnHero = 1, OnMonster = 2, FromBuff = 4, ManyTargets = 8;

    /// <summary>
    /// The closest levels lie 0.02 apart, twice the tolerance of `AssertHeard`. Sums can still
    /// coincide, as 0.02 + 0.08 equals the 0.1 of `Rebound`, so check the expected mixtures when
    /// adding or changing a level.
    /// </summary>
    private static readonly Dictionary<int, float> Levels = new()
    {
        [Attack] = 0.02f,
        [Multi] = 0.04f,
        [Crit] = 0.08f,
        [Rebound] = 0.1f,
        [Defend] = 0.2f,
        [Break] = 0.3f,
        [Warning] = 0.4f,
        [Skill] = 0.5f,
        [Fail] = 0.15f,
        [Run] = 0.25f,
    };

    private readonly EntityRole hero;
    private readonly EntityBase monster;

    public FightSoundTests()
    {
        foreach (var (id, level) in Levels)
        {
            // One second of a single value in one channel. With no wave in it, the peak of the
            // recording is the level itself, wherever in the clip the measurement falls.
            var samples = Enumerable.Repeat((short)(level * short.MaxValue), SoundMixer.Rate).ToArray();
            Package.Add($"music/fight{id}.bdlpack", new SoundClip($"fight{id}", samples, SoundMixer.Rate, 1));
        }
        // A measurement lasts 0.3 seconds, so a clip that was still loading would count as
        // silence. Preloading, and waiting below for the loaded state, rules that out.
        AudioManager.Instance.PreloadAudio([.. Levels.Keys]);
        (hero, monster) = (AddRole(), AddMonster(Lion));
        (hero.entityData.soundConfId, monster.entityData.soundConfId) = (1, 2);
        StepUntil(static () => Levels.Keys.All(static id =>
            ResourceManager.Instance.GetAssetLoadState(AssetType.Music, AudioManager.Instance.GetAssetName(id))
                == LoadState.Loaded));
    }

    protected override void AddTables()
    {
        // The warning has half volume, so its clip of 0.4 is heard as 0.2, the number that the low
        // hp tests expect.
        SetTable(Levels.Keys.Select(static id => new ConfigSerDataAudio
        {
            key = id.ToString(),
            ID = id,
            Path = $"fight{id}",
            Volume = id == Warning ? 0.5f : 1,
        }));
        // The sounds of a hit come from the row of the one who is hit: `Attack` stands in the
        // monster's row and is heard when the hero strikes, `Defend` stands in the hero's. The
        // monster's row has no `Run`, which is why `CreateRun` refuses it.
        SetTable(
            new ConfigSerDataEntitySound
            {
                key = "1",
                ID = 1,
                ArticuloHpPro = 1000,
                Articulo = Warning,
                Defend = [0, Defend],
                UseSkillFail = [5, Fail],
                Run = [Run, Run, Run],
            },
            new ConfigSerDataEntitySound
            {
                key = "2",
                ID = 2,
                Attack = [0, Attack],
                AttackMulti = [0, Multi],
                Crit = Crit,
                Rebound = Rebound,
                ArmorBreak = [0, 0, Break],
            });
    }

    private static FightSoundManager Sounds => FightSoundManager.Instance;

    /// <summary>
    /// The cases also fix the precedence: breaking armor wins over a critical hit, and a buff is
    /// silent on the monster but still gives `Defend` on the hero.
    /// </summary>
    [Theory]
    [InlineData(OnMonster, 0, false, Attack)]
    [InlineData(OnMonster | ManyTargets, 0, false, Multi, Multi)]
    [InlineData(OnMonster, FormulaConst.Damage_Flag_Crit, false, Crit)]
    [InlineData(OnMonster, FormulaConst.Damage_Flag_Rebound, false, Rebound)]
    [InlineData(OnMonster, FormulaConst.Damage_Flag_Crit, true, Break)]
    [InlineData(OnMonster | FromBuff, FormulaConst.Damage_Flag_Crit, false)]
    [InlineData(OnHero | FromBuff, FormulaConst.Damage_Flag_Crit, false, Defend)]
    [InlineData(OnHero, 0, false, Defend)]
    public void The_sound_of_a_hit_depends_on_its_type_and_target(int how, int flags, bool breaksArmor, params int[] heard)
    {
        // Without `OnMonster` the roles are swapped and the monster strikes the hero.
        var (attacker, target) = (how & OnMonster) != 0 ? ((EntityBase)hero, monster) : (monster, hero);
        var hit = new ComputeContext
        {
            Attacker = attacker,
            SourceType = (how & FromBuff) != 0 ? DamageSourceType.SceneBuffTick : DamageSourceType.None,
        };
        // Two results for the same monster are enough to count as many targets. Both play `Multi`,
        // so 0.04 * sqrt(2), about 0.057, is expected.
        for (var i = 0; i < ((how & ManyTargets) != 0 ? 2 : 1); i++)
            hit.DamageResults.Add(new DamageResult { Target = target, TypeFlags = flags, FirstBreakArmor = breaksArmor });
        AssertHeard(() => Sounds.LocalProcess(hit), heard);
        // The red frame of the screen belongs to hits on the hero, also when they come from a
        // buff.
        Assert.Equal((how & OnHero) != 0, CameraSmoothManager.Instance.cameraMonoDanger.Enabled);
    }

    [Theory]
    [InlineData(-1, 0, Attack)]
    [InlineData(-1, 108, Crit)]
    [InlineData(3, 108)]
    public void Hits_from_the_server_have_the_same_sounds(int buff, int type, params int[] heard)
    {
        // With a buff id of -1 the hit sounds like a direct one, and type 108 selects the critical
        // sound. With buff id 3 the same type is silent, as in the local cases.
        var given = new p_damage { atk_gid = hero.gid, gid = monster.gid, buff_base_id = buff, type = [type] };
        // This hit on the hero, from gid 99, adds no `Defend` to the expected sounds.
        var taken = new p_damage { atk_gid = 99, gid = hero.gid, buff_base_id = -1 };
        AssertHeard(() => Sounds.RemoteProcess([given, taken]), heard);
    }

    [Fact]
    public void Only_a_limited_number_of_hits_in_a_frame_have_a_sound()
    {
        var hit = new ComputeContext { Attacker = hero };
        // Nine results ask for more sounds than the limit allows; the surplus must be dropped and
        // not played later.
        for (var i = 0; i < 9; i++) hit.DamageResults.Add(new DamageResult { Target = monster });
        AssertHeard(() => Sounds.LocalProcess(hit), [.. Enumerable.Repeat(Multi, CommonConfigs.AttackSoundMax)]);
        // Three seconds let the one-second clips run out, so the second measurement shows that the
        // limit applies anew and was not used up.
        StepFrames(30, 0.1f);
        AssertHeard(() => Sounds.LocalProcess(hit), [.. Enumerable.Repeat(Multi, CommonConfigs.AttackSoundMax)]);
    }

    [Fact]
    public void The_warning_of_low_hp_makes_other_sounds_quieter_and_ends_when_the_hero_dies()
    {
        // The losses add up. After 4499 the warning is still off, and 2 more take the hero across
        // the threshold, so the two calls enclose it closely.
        hero.SetHp(-4499, isMakeDead: false);
        StepFrames(2);
        Assert.False(Sounds.IsArticulo);
        hero.SetHp(-2, isMakeDead: false);
        Assert.Equal(0.2f, HeardLevel(static () => { }), 0.01f);
        Assert.True(Sounds.IsArticulo && CameraSmoothManager.Instance.cameraMonoDanger.Enabled);
        var sound = new SkillEventSound { enemySoundId = Skill };
        // The warning keeps its own 0.2. The skill is lowered twice, once because its user is not
        // the player's hero and once because the warning is playing.
        Assert.Equal(0.2f + 0.5f * CommonConfigs.NotRoleUseSkillVolume * CommonConfigs.NotArticuloVolume,
            HeardLevel(() => Sounds.UseSkill(monster, sound)), 0.01f);
        hero.SetHp(-10000, isMakeDead: true);
        StepFrames(2);
        Assert.False(Sounds.IsArticulo || CameraSmoothManager.Instance.cameraMonoDanger.Enabled);
    }

    [Fact]
    public void Loops_go_on_after_a_story_has_hidden_the_hero()
    {
        Assert.True(Sounds.CreateRun(hero, out var steps, out _));
        // The clip lasts one second and the measurements and hidden frames together last longer,
        // so without the loop silence would prove nothing.
        steps.Loop = true;
        AssertHeard(steps.Play, Run);
        Hide();
        AssertHeard(static () => { }, Run);
        AssertHeard(steps.Stop);
        // Showing the entities again must resume what was playing before, but not a loop that was
        // stopped.
        Hide();
        AssertHeard(static () => { });
        hero.SetHp(-4999, isMakeDead: false);
        StepFrames(2);
        Hide();
        Assert.Equal(0.2f, HeardLevel(static () => { }), 0.01f);

        // Two frames pass while the parent of all entities is inactive. None passes after it is
        // active again; the next measurement steps the frames in which the sounds resume.
        static void Hide()
        {
            EntityManager.Instance.EntityTransformParent.Active = false;
            StepFrames(2);
            EntityManager.Instance.EntityTransformParent.Active = true;
        }
    }

    [Fact]
    public void The_warning_ends_when_the_fight_is_left()
    {
        hero.SetHp(-4999, isMakeDead: false);
        StepFrames(2);
        Assert.True(Sounds.IsArticulo);
        // The next fight uses the same scene.
        ScenesManager.Instance.DoSwap(new LoadingData { sceneType = SceneType.Fight, sceneName = Engine.Scenes.Current });
        StepFrames(1);
        // The old fight is still current and its hero alive, so the end of the warning can come
        // neither from a death nor from the new scene.
        Assert.True(ScenesManager.Instance is { IsLoading: true, currentScene: SceneFight, entityRole.IsDead: false });
        Assert.False(Sounds.IsArticulo || CameraSmoothManager.Instance.cameraMonoDanger.Enabled);
    }

    [Fact]
    public void The_sound_of_a_failed_skill_is_not_repeated_at_once()
    {
        // Three failures in the same frame give one sound. Two would be heard as 0.15 * sqrt(2),
        // about 0.21.
        AssertHeard(() =>
        {
            Sounds.UseSkillFail(hero, SkillResult.LackMP);
            Sounds.UseSkillFail(hero, SkillResult.LackMP);
            Sounds.UseSkillFail(hero, SkillResult.CDing);
        }, Fail);
        // The hero's row writes the reason as a plain 5, so this guards the link between the table
        // and the enum.
        Assert.Equal(5, (int)SkillResult.LackMP);
    }

    [Fact]
    public void Steps_are_silent_in_pauses_and_without_sounds_in_every_scene()
    {
        Assert.False(Sounds.CreateRun(monster, out _, out _));
        // The second round shows that new steps can be created and heard after `DisposeSounds` has
        // ended the earlier ones.
        for (var scene = 0; scene < 2; scene++)
        {
            Assert.True(Sounds.CreateRun(hero, out var steps, out _));
            steps.Loop = true;
            AssertHeard(steps.Play, Run);
            AudioManager.Instance.MusicEffectSet = false;
            StepFrames(2);
            // `Play` is called while effects are switched off. The loop stays silent but is heard
            // once they are on again, without another `Play`.
            AssertHeard(steps.Play);
            AudioManager.Instance.MusicEffectSet = true;
            StepFrames(2);
            AssertHeard(static () => { }, Run);
            ScenesManager.Instance.Pause();
            StepFrames(2);
            AssertHeard(static () => { });
            ScenesManager.Instance.Continue();
            StepFrames(2);
            AssertHeard(static () => { }, Run);
            Sounds.DisposeSounds();
            AssertHeard(static () => { });
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_sound_of_steps_ends_with_their_dust(bool leavesMarksInstead)
    {
        AddEffect(Dust);
        hero.InitDustAndFootmark(1, Dust, null);
        AssertHeard(() => hero.SetVisibleRunDust(true), Run);
        // Setting the same dust again while running must not start a second loop, which would
        // raise the level from 0.25 to about 0.35.
        AssertHeard(() => hero.InitDustAndFootmark(1, Dust, null), Run);
        // A mount silences the steps, and dismounting brings them back without a new call of
        // `SetVisibleRunDust`.
        AssertHeard(() => hero.horseID = 1);
        AssertHeard(() => hero.horseID = 0, Run);
        AssertHeard(() =>
        {
            if (leavesMarksInstead) hero.InitDustAndFootmark(2, Dust, [Dust, 1000, 100, 0, 0, 0]);
            else hero.SetRunDustId(0);
        });
        // The dust object is named after its effect id, so "31" is `Dust`; it has to go together
        // with the sound.
        Assert.DoesNotContain(World.Find("_Effect")!.Children.ToArray(), static effect => effect.Name == "31");
    }

    [Fact]
    public void A_random_sound_is_chosen_among_those_of_the_attack_type()
    {
        // The list is read as pairs of attack type and sound. Type 3 draws from 21 and 22. Type 5
        // has no pair and falls back to the first pair of type 0, so 11 comes out but not 12.
        // Without a pair of type 0, or without a list, the result is 0.
        int[] pairs = [0, 11, 3, 21, 3, 22, 0, 12];
        Assert.Equal([21, 22], Enumerable.Range(0, 60).Select(_ => FightSoundManager.Draw(pairs, 3)).Distinct().Order());
        Assert.Equal([11], Enumerable.Range(0, 60).Select(_ => FightSoundManager.Draw(pairs, 5)).Distinct());
        Assert.Equal((0, 0), (FightSoundManager.Draw([1, 5], 2), FightSoundManager.Draw(null, 0)));
    }

    /// <summary>Equal sounds that start together are mixed more softly.</summary>
    private static void AssertHeard(Action play, params int[] sounds) =>
        Assert.Equal(sounds.CountBy(static id => id).Sum(static id => Levels[id.Key] * MathF.Sqrt(id.Value)), HeardLevel(play),
            0.01f);

    /// <summary>
    /// Records 0.3 seconds but judges by the last 1000 samples, so that a sound stopped by `play`
    /// no longer counts and a started one has settled. The levels are positive constants, so the
    /// maximum is the level of the mix.
    /// </summary>
    private static float HeardLevel(Action play)
    {
        SoundMixer.StartRecording();
        play();
        StepFrames(6, 0.05f);
        return SoundMixer.StopRecording().TakeLast(1000).Max();
    }
}
