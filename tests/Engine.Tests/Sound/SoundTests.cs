/*
 * Steps frames by hand while SoundMixer records its mix, then compares samples with the level
 * expected at that time. The constructor starts the recording before a test plays anything, so
 * time zero is the start of the test. StopRecording returns the samples and is called once per
 * test body, directly or through AssertLevels. The samples alternate between two channels, so a
 * position in time is its frame number times two.
 */
using SDL;

namespace Engine.Tests.Sound;

/// <summary>Clips here hold one constant level, so the recorded mix shows which clip played when and how loud.</summary>
public sealed class SoundTests : WorldTest
{
    private readonly SoundSource source;

    public SoundTests()
    {
        source = new SceneObject("source").Add<SoundSource>();
        SoundMixer.StartRecording();
    }

    [Fact]
    public void A_device_plays_the_mix_at_its_own_pace()
    {
        // The hint must come before Open, which picks the driver. SDL's dummy driver takes samples
        // without needing hardware.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        SoundMixer.Open();
        try
        {
            Assert.True(SoundMixer.HasDevice);
            source.Clip = Level(0.5f, 0.1f);
            source.Play();
            // No frame is stepped, so only the device can advance the sound.
            Assert.True(SpinWait.SpinUntil(() => !source.IsPlaying, 10_000));
        }
        finally
        {
            // Closed before the samples are counted, so the device adds no more of them.
            SoundMixer.Close();
        }
        // A tenth of a second is Rate / 10 frames of two samples. The exact comparison works
        // because 0.5 becomes 16384 of 32768, without rounding.
        Assert.Equal(SoundMixer.Rate / 10 * 2, SoundMixer.StopRecording().Count(static sample => sample == 0.5f));
    }

    [Fact]
    public void Single_shots_overlap_the_clip_and_end_by_themselves()
    {
        source.Clip = Level(0.25f, 0.3f);
        // The argument delays the clip, so it sounds from 0.1 to 0.4 s. The single shot has level
        // 0.5 * 0.5 = 0.25 and sounds from 0 to 0.2 s, so both add up to 0.5 at 0.15 s.
        source.Play(0.1f);
        source.PlayOnce(Level(0.5f, 0.2f), 0.5f);
        Assert.True(source.IsPlaying);
        StepFrames(6, 0.1f);
        Assert.False(source.IsPlaying);
        AssertLevels((0.05f, 0.25f), (0.15f, 0.5f), (0.25f, 0.25f), (0.35f, 0.25f), (0.45f, 0));
    }

    [Fact]
    public void Groups_pitch_and_loops_affect_the_playing_sound()
    {
        var groups = new SoundGroups
        {
            Root = new SoundGroup
            {
                Name = "Master",
                Volume = 0.5f,
                Groups = [new() { Name = "Skill", Groups = [new() { Name = "Role", Volume = 0.5f }, new() { Name = "Other" }] }],
            },
        };
        Assert.Null(groups.Find("Skill/None"));
        source.Group = groups.Find("Skill/Role");
        // The volumes multiply along the path of groups: 0.8 * 0.5 * 0.5 = 0.2. Half the pitch
        // stretches the clip to 0.2 s.
        source.Clip = Level(0.8f, 0.1f);
        (source.Pitch, source.Loops) = (0.5f, true);
        source.Play();
        StepFrames(4, 0.1f);
        // Turned off at 0.4 s: a pass that has begun still plays to its end, at 0.6 s at the
        // latest, so 0.65 s is silent.
        source.Loops = false;
        StepFrames(3, 0.1f);
        Assert.False(source.IsPlaying);
        AssertLevels((0.05f, 0.2f), (0.35f, 0.2f), (0.65f, 0));
    }

    [Fact]
    public void Many_sounds_at_once_are_not_cut_off_at_the_top()
    {
        source.PlayOnce(Level(1, 0.2f));
        for (var i = 0; i < 3; i++) source.PlayOnce(Level(0.7f, 0.1f));
        StepFrames(2, 0.1f);
        var mix = SoundMixer.StopRecording();
        // The first sample lies where four sounds play, the second where only the longest is left.
        // The fuller mix must stay louder and yet remain below the top.
        Assert.InRange(mix[2000], mix[^2000] + 0.01f, 0.999f);
    }

    [Fact]
    public void Switching_the_object_off_and_on_plays_again()
    {
        source.Clip = Level(0.5f, 0.2f);
        source.Object.Active = false;
        // Nothing here calls Play; switching the object on must start the clip.
        source.Object.Active = true;
        StepFrames(1, 0.1f);
        Assert.True(source.IsPlaying);
        source.Object.Active = false;
        StepFrames(1, 0.1f);
        AssertLevels((0.05f, 0.5f), (0.15f, 0));
    }

    /// <summary>A group of monsters that appears together would drown everything else.</summary>
    [Fact]
    public void Equal_sounds_that_start_together_add_up_like_different_ones()
    {
        var clip = Level(0.5f, 1);
        // One clip alone has level 0.5 * 0.4 = 0.2. Four different sounds add up by power, to 0.2
        // * 2 = 0.4 rather than 0.8. The fifth starts a frame later, so it counts fully and gives
        // 0.6.
        for (var i = 0; i < 4; i++) source.PlayOnce(clip, 0.4f);
        StepFrames(1, 0.1f);
        source.PlayOnce(clip, 0.4f);
        StepFrames(1, 0.1f);
        AssertLevels((0.05f, 0.4f), (0.15f, 0.6f));
    }

    [Theory]
    [InlineData("volume", 0.2f)]
    [InlineData("volume of all", 0.2f)]
    [InlineData("stop", 0)]
    [InlineData("hold", 0)]
    [InlineData("destroy", 0)]
    public void A_change_is_reached_without_a_crackle(string change, float level)
    {
        source.Clip = Level(0.8f, 1);
        source.Play();
        StepFrames(2, 0.1f);
        switch (change)
        {
            case "volume": source.Volume = 0.25f; break;
            case "volume of all": SoundMixer.Volume = 0.25f; break;
            case "stop": source.Stop(); break;
            case "hold": Clock.IsHeld = true; break;
            default: source.Object.Destroy(); break;
        }
        StepFrames(3, 0.1f);
        var mix = SoundMixer.StopRecording();
        // Compares a sample from before the change with one from the end: 0.8, then 0.8 * 0.25 =
        // 0.2 or silence.
        Assert.Equal((0.8f, level), (mix[2000], mix[^2]),
            (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.01f);
        // Skipping two samples compares neighbours on the same channel. With steps below 0.01, a
        // fall from 0.8 to 0 spreads over more than 80 frames.
        Assert.All(mix.Zip(mix.Skip(2)), static pair => Assert.True(MathF.Abs(pair.First - pair.Second) < 0.01f));
    }

    public override void Dispose()
    {
        // Ends the recording even if the test failed before doing so. The mixer is static, so its
        // volume must be reset as well.
        SoundMixer.StopRecording();
        SoundMixer.Volume = 1;
        base.Dispose();
    }

    private static SoundClip Level(float level, float seconds)
    {
        var samples = new short[(int)(22050 * seconds)];
        Array.Fill(samples, (short)(level * 32768));
        return new SoundClip("level", samples, 22050, 1);
    }

    private static void AssertLevels(params (float Time, float Level)[] expected)
    {
        var mix = SoundMixer.StopRecording();
        // Doubling after the cast keeps the index even, and so on the first channel.
        foreach (var (time, level) in expected) Assert.Equal(level, mix[(int)(time * SoundMixer.Rate) * 2], 0.01f);
    }
}
