/*
 * Plays sounds through `AudioManager` and `MCAudioManager` and checks what reaches the mixer. The
 * constructor fills the sound table and a package folder with short clips, then creates the
 * manager. A typical test loads its clips, starts recording, plays, steps the clock and lets
 * `AssertHeard` compare the mix at given times. Mixer, preferences and camera are static state,
 * which `Dispose` resets for the next test.
 */
using DAruviva;
using Pack.Tables;

namespace Game.Tests.Presentation;

/// <summary>Each sound has a constant level of its own, so the recorded mix shows which one played when and how loud.</summary>
public sealed class AudioTests : GameTest
{
    private const int Click = 1, Town = 101, Hit = 201, Elder = 301, Unpacked = 401;

    /// <summary>
    /// The level heard is that of the clip times `Volume`: 0.4 × 0.5 = 0.2 for the click, 0.8 × 0.5
    /// = 0.4 for the town, 0.1 for the hit and 0.3 for the elder. `Unpacked` has a row but no file
    /// in the package.
    /// </summary>
    private static readonly ConfigSerDataAudio[] Rows =
    [
        new() { key = "1", ID = Click, Path = "ui_click", Volume = 0.5f },
        new() { key = "101", ID = Town, Path = "music_town", Volume = 0.5f },
        new() { key = "401", ID = Unpacked, Path = "unpacked", Volume = 1 },
        new() { key = "201", ID = Hit, Path = "sword_hit", Volume = 1 },
        new() { key = "301", ID = Elder, Path = "voice_elder", Volume = 1 },
    ];

    private readonly PackageFolder package = new();
    private readonly AudioManager audio;
    private readonly SceneObject place;
    private readonly SoundSource source;

    public AudioTests()
    {
        SetTable(Rows);
        package.Add("music/ui_click.bdlpack", Level(0.4f, 0.3f)).Add("music/music_town.bdlpack", Level(0.8f, 0.7f))
            .Add("music/sword_hit.bdlpack", Level(0.1f, 0.3f)).Add("music/voice_elder.bdlpack", Level(0.3f, 0.3f));
        ViewTree.UICamera = new SceneObject("UICamera").Add<Camera>();
        place = new SceneObject("place");
        source = place.Add<SoundSource>();
        // Must come before the manager is created, because a new manager takes its switches and
        // volume from the preferences.
        Preferences.Open(null);
        audio = new AudioManager();
    }

    public override void Dispose()
    {
        // A recording, volume or preference left behind would change the results of later tests.
        SoundMixer.StopRecording();
        SoundMixer.Volume = 1;
        Preferences.Open(null);
        ViewTree.UICamera = null;
        base.Dispose();
        package.Dispose();
    }

    [Fact]
    public void Music_fades_in_over_five_seconds_and_out_over_half_a_second_even_in_slow_motion()
    {
        Load(Town);
        Clock.TimeScale = 0.2f;
        StepFrames(1);
        SoundMixer.StartRecording();
        audio.PlayBgMusic(Town);
        StepFrames(60, 0.1f);
        audio.StopBgMusic();
        StepFrames(10, 0.1f);
        // Volume changes once per frame. In the frame from 2.5 to 2.6 seconds 2.6 of 5 seconds
        // have passed, which gives about 0.2. The music is stopped at 6 seconds, so in the frame
        // from 6.2 to 6.3 the fade is 0.3 of 0.5 seconds old and leaves 0.4 × 0.4 = 0.16.
        AssertHeard((0.05f, 0), (2.55f, 0.2f), (5.5f, 0.4f), (6.25f, 0.16f), (6.7f, 0));
        Assert.False(audio.GetAudioSource(AudioManager.AudioType.BgMusic).IsPlaying);
    }

    [Fact]
    public void Sounds_pause_while_a_film_plays()
    {
        Load(Hit);
        SoundMixer.StartRecording();
        audio.PlayFightSound(Hit, source);
        StepFrames(1, 0.1f);
        Clock.IsHeld = true;
        StepFrames(5, 0.1f);
        Clock.IsHeld = false;
        StepFrames(3, 0.1f);
        // The hit lasts 0.3 seconds. It plays for 0.1, is held for 0.5 and plays its remaining 0.2
        // from 0.6 to 0.8, so the hold loses none of it.
        AssertHeard((0.05f, 0.1f), (0.3f, 0), (0.65f, 0.1f), (0.85f, 0));
    }

    [Fact]
    public void Music_that_starts_again_while_it_fades_out_plays_on()
    {
        Load(Town);
        audio.PlayBgMusic(Town);
        StepFrames(60, 0.1f);
        audio.StopBgMusic();
        SoundMixer.StartRecording();
        audio.PlayBgMusic(Town);
        StepFrames(60, 0.1f);
        // The second start fades in from silence again. An old fade-out still running would stop
        // the music after half a second.
        AssertHeard((0.05f, 0), (5.5f, 0.4f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Missing_or_damaged_music_does_not_silence_that_which_is_still_loading(bool isDamaged)
    {
        if (isDamaged)
        {
            package.Add("music/unpacked.bdlpack", Level(0.1f, 0.1f));
            File.WriteAllText(package.PathOf("music/unpacked.bdlpack"), "damaged");
        }
        // The damaged or missing music is requested last, yet its failure must not cancel the town
        // music requested before it.
        audio.PlayBgMusic(Town);
        audio.PlayBgMusic(Unpacked);
        StepUntil(() => audio.GetAudioSource(AudioManager.AudioType.BgMusic).IsPlaying);
    }

    [Fact]
    public void Music_of_a_story_that_loads_late_does_not_replace_newer_music()
    {
        // Only the elder is loaded, so it starts at once while the town music is pending. When the
        // town music arrives it is outdated and must leave the clip alone.
        Load(Elder);
        var (story, sounds) = (new SceneObject("story"), MCAudioManager.Instance);
        sounds.InitAudioListener(story);
        sounds.PlayBgMusic(Town);
        sounds.PlayBgMusic(Elder);
        Load(Town);
        Assert.Equal("voice_elder", story.Get<SoundSource>()!.Clip!.Name);
    }

    [Fact]
    public void A_missing_sound_file_is_logged()
    {
        audio.PlayBgMusic(Unpacked);
        Assert.Contains("music/unpacked", Assert.Single(LoggedErrors));
        // An exception in the callback reaches the caller if the sound is loaded.
        Load(Click);
        Assert.Throws<ArgumentException>(() => audio.GetAudioClipById(Click, static _ => throw new ArgumentException()));
    }

    [Fact]
    public void Music_is_silent_if_it_is_switched_off_or_stopped_while_it_loads()
    {
        // Three managers cover three reasons for silence: one is stopped while loading, one is
        // created with music switched off, and one is switched off while loading. `audio` read its
        // switch before the preference changed, so it is still on when it is asked to play.
        var stopped = new AudioManager();
        stopped.PlayBgMusic(Town);
        stopped.StopBgMusic();
        Preferences.Set(LocalPrefs.MUSIC_BG_SET, 0);
        var quiet = new AudioManager();
        quiet.PlayBgMusic(Town);
        audio.PlayBgMusic(Town);
        audio.MusicBgSet = false;
        SoundMixer.StartRecording();
        // Silence proves something only once the clip has loaded, so the two seconds of listening
        // start after that.
        StepUntil(() => HeldLoads("music_town") == 2
            && Resources.GetAssetLoadState(AssetType.Music, "Music/music_town") == LoadState.Loaded);
        StepFrames(20, 0.1f);
        Assert.All(SoundMixer.StopRecording(), static sample => Assert.Equal(0, sample));
        audio.MusicBgSet = true;
        // Switching one manager on stores the preference but does not change a manager that
        // already exists.
        Assert.Equal((false, 1), (quiet.MusicBgSet, Preferences.GetInt(LocalPrefs.MUSIC_BG_SET)));
    }

    [Theory]
    [InlineData("interface", 0.2f)]
    [InlineData("voice", 0.3f)]
    [InlineData("at a place", 0.05f)]
    [InlineData("by a source", 0.1f)]
    [InlineData("over a source", 0.4f)]
    public void Effects_sound_only_while_they_are_switched_on(string way, float level)
    {
        Load(Click, Hit, Elder);
        // The speed of a fight doesn't change that of its sounds.
        Clock.TimeScale = 4;
        StepFrames(1);
        SoundMixer.StartRecording();
        Play();
        StepFrames(5, 0.1f);
        audio.MusicEffectSet = false;
        Play();
        StepFrames(5, 0.1f);
        // Clips last 0.3 seconds, so the first sound is over at 0.45. The second `Play`, at 0.5,
        // happens with effects off and must stay silent. At a place the hit has half its level,
        // 0.05; the two sounds over one source overlap and add up to 0.1 + 0.3 = 0.4.
        AssertHeard((0.15f, level), (0.45f, 0), (0.65f, 0));
        // Nothing created to play a sound may stay behind under the place.
        Assert.Empty(place.Children.ToArray());

        void Play()
        {
            switch (way)
            {
                case "interface": audio.PlayBtnClickSound(); break;
                case "voice": audio.PlayVoice(Elder); break;
                case "at a place": audio.PlayFightSound(Hit, place, 0.5f); break;
                case "by a source": audio.PlayFightSound(Hit, source); break;
                default:
                    audio.PlayOneShotFightSound(Hit, source);
                    audio.PlayOneShotFightSound(Elder, source);
                    break;
            }
        }
    }

    [Fact]
    public void A_new_interface_sound_replaces_the_old_one_and_a_source_can_be_set_up_without_playing()
    {
        Load(Click, Elder);
        SoundMixer.StartRecording();
        audio.PlayBtnClickSound();
        audio.PlayUISound(Elder);
        StepFrames(1, 0.1f);
        // If the click still played, the level would be 0.2 + 0.3 = 0.5.
        AssertHeard((0.05f, 0.3f));

        audio.MusicEffectSet = false;
        // Although effects are off, the source receives its clip and the volume from the table; it
        // just doesn't start.
        audio.PlayFightSound(Click, source, autoPlay: false, realVolume: true, forceLoad: true);
        Assert.Equal((0.5f, "ui_click", false), (source.Volume, source.Clip!.Name, source.IsPlaying));
    }

    [Fact]
    public void A_click_before_the_tables_are_loaded_does_not_silence_later_ones()
    {
        ConfigManager.IsEditor = ConfigManager.isResourcesLoad = true;
        audio.PlayBtnClickSound();
        // The volume is 0 while the table can't be read. That value must not be remembered, or the
        // click would stay silent afterwards.
        Assert.Equal(0, audio.GetAudioRealVolume(Click));
        ConfigManager.IsEditor = ConfigManager.isResourcesLoad = false;
        Assert.Equal(0.5f, audio.GetAudioRealVolume(Click));
    }

    [Fact]
    public void Sound_settings_are_stored_and_a_change_is_reported_once()
    {
        var changes = new List<bool>();
        audio.MusicEffectSetChanged += changes.Add;
        // The switch is already on, so this stores nothing.
        audio.MusicEffectSet = true;
        Assert.False(Preferences.Has(LocalPrefs.MUSIC_EFFECT_SET));
        // Calls the setter twice with false; the second call changes nothing and must not raise
        // the event.
        audio.MusicEffectSet = audio.MusicEffectSet = false;
        audio.SaveVolume(0.25f);
        // `SaveVolume` only stores the value: this manager keeps volume 1, and the next one
        // created starts with 0.25.
        Assert.Equal(1, audio.Volume);
        var next = new AudioManager();
        Assert.Equal((false, true, 0.25f), (next.MusicEffectSet, next.MusicBgSet, next.Volume));
        Assert.Equal([false], changes);
    }

    [Fact]
    public void Preloading_for_a_scene_keeps_its_sounds_and_releases_all_others()
    {
        audio.PlayUISound(Click);
        audio.PlayUISound(Click);
        audio.PlayUISound(Hit);
        StepUntil(() => audio.GetAudioSource(AudioManager.AudioType.UISound).Clip?.Name == "sword_hit");
        // Each request holds its own load, so two clicks count as 2.
        Assert.Equal((2, 1), (HeldLoads("ui_click"), HeldLoads("sword_hit")));

        // The click is already loaded, so its count stays 2. The hit is not in the list and is
        // released, which shows as -1. Id 999 has no row and is skipped without an error.
        audio.PreloadAudio([Click, Elder, 999]);
        StepUntil(() => HeldLoads("voice_elder") == 1);
        Assert.Equal((2, -1), (HeldLoads("ui_click"), HeldLoads("sword_hit")));

        // A sound that was destroyed elsewhere is loaded again.
        Resources.GetLoadedAsset<SoundClip>(AssetType.Music, "Music/ui_click")!.Destroy();
        Load(Click);
        Assert.Equal(1, HeldLoads("ui_click"));

        // Null means that no sound is kept.
        audio.PreloadAudio(null);
        Assert.Equal((-1, -1), (HeldLoads("ui_click"), HeldLoads("voice_elder")));
        Assert.Empty(LoggedErrors);
    }

    private static ResourceManager Resources => ResourceManager.Instance;

    private static int HeldLoads(string sound) => Resources.GetAssetReferencedCount(AssetType.Music, "Music/" + sound);

    private static SoundClip Level(float level, float seconds)
    {
        // One channel at 22,050 samples a second. `level` must stay below 1, as 32768 does not fit
        // a `short`; 0.8 becomes 26214.
        var samples = new short[(int)(22050 * seconds)];
        Array.Fill(samples, (short)(level * 32768));
        // The clip is named after its level, so each level may belong to one sound only.
        var name = level switch { 0.4f => "ui_click", 0.8f => "music_town", 0.1f => "sword_hit", _ => "voice_elder" };
        return new SoundClip(name, samples, 22050, 1);
    }

    private static void AssertHeard(params (float Time, float Level)[] expected)
    {
        var mix = SoundMixer.StopRecording();
        // The mix interleaves two channels, so the time gives a frame and `* 2` the first
        // channel's sample in it. Calling this ends the recording, so each check needs a new one.
        Assert.All(expected, at => Assert.Equal(at.Level, mix[(int)(at.Time * SoundMixer.Rate) * 2], 0.02f));
    }

    /// <summary>Loads the sounds, since only a loaded sound starts within the call that plays it.</summary>
    private void Load(params int[] sounds)
    {
        var loaded = 0;
        // The callback runs within this call for a loaded sound and during later steps for the
        // others.
        foreach (var sound in sounds) audio.GetAudioClipById(sound, _ => loaded++);
        StepUntil(() => loaded == sounds.Length);
    }
}
