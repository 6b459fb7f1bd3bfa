/*
 * Checks made sounds by their samples: strings by their pitch and average, one noise by making it
 * twice, and waves by their ends and loudness.
 */
using Engine.Generated;
using Pack.Art.Sounds;

namespace Game.Tests.Art;

public sealed class SoundTests
{
    private const int Rate = 44100;

    public SoundTests() => AssetKind.Register(EngineAssets.All);

    [Theory]
    [InlineData(110)]
    [InlineData(440)]
    [InlineData(1175)]
    public void Strings_are_in_tune_and_swing_around_zero(float pitch)
    {
        var sound = new Voices(Rate).String(pitch, 1);
        // The wave is most like itself after whole periods, here eight of them.
        const int periods = 8;
        // Eight periods make the measure finer: at 1175 they last 300 samples, so one sample is
        // 0.3 % of them, but almost 3 % of a single period.
        var expected = Rate / pitch * periods;
        var best = Enumerable.Range((int)(expected * 0.97f), (int)(expected * 0.06f) + 2).MaxBy(SimilarityAfter);
        Assert.InRange(best, expected * 0.996f - 1, expected * 1.004f + 1);
        Assert.InRange(sound.Average(), -0.002f, 0.002f);

        // The sum leaves out the first fifth of a second, and even the longest distance stays
        // within the one second of sound.
        double SimilarityAfter(int distance) =>
            Enumerable.Range(Rate / 5, Rate / 4).Sum(i => (double)sound[i] * sound[i + distance]);
    }

    [Fact]
    public void A_sound_does_not_depend_on_those_made_before()
    {
        Assert.Equal(Make(), Make());

        static byte[] Make()
        {
            var stream = new MemoryStream();
            BundleFile.Write(stream, "", [Noises.All["crit"]()], static _ => "");
            return stream.ToArray();
        }
    }

    [Fact]
    public void Loops_have_no_seam_and_other_sounds_end_in_silence()
    {
        // A smooth tone, so that any jump stands out.
        var note = new Voices(Rate).Flute(330, 0.6f);
        var loop = new Wave(1, rate: Rate, loops: true).Mix(note, 0.7f).Room(1, 0.4f).Finish(0.6f);
        var steps = loop.Zip(loop.Skip(1), static (a, b) => Math.Abs(a - b)).ToArray();
        // The jump from the last sample to the first may be no larger than the largest step inside
        // the loop.
        Assert.InRange(Math.Abs(loop[0] - loop[^1]), 0, steps.Max());
        Assert.NotEqual(0, loop[100]);
        // The loudest sample has to be near 0.6 of the full range. Without the cast, `Math.Abs`
        // would throw for the lowest short.
        Assert.InRange(loop.Max(static s => Math.Abs((int)s)), 0.55 * short.MaxValue, 0.61 * short.MaxValue);

        var single = new Wave(1, rate: Rate).Mix(note, 0.7f).Finish(0.6f);
        Assert.InRange(Math.Abs((int)single[^1]), 0, 20);
    }
}
