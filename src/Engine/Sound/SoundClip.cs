/*
 * Keeps the samples that voices mix, and derives their playing time.
 */
namespace Engine;

/// <summary>A recorded sound: 16-bit samples with interleaved channels.</summary>
[Stored]
public sealed partial class SoundClip : Asset
{
    [Stored] private short[] samples = [];

    public SoundClip() { }

    public SoundClip(string name, short[] samples, int rate, int channels) =>
        (Name, this.samples, Rate, Channels) = (name, samples, rate, channels);

    /// <summary>Samples of a channel in a second.</summary>
    [Stored] public int Rate { get; private set => field = Math.Max(value, 1); } = SoundMixer.Rate;

    /// <summary>
    /// At least 1, because frame counts are divided by it.
    /// </summary>
    [Stored] public int Channels { get; private set => field = Math.Max(value, 1); } = 1;

    /// <summary>
    /// Drops an incomplete last frame: 7 samples in 2 channels give 3.
    /// </summary>
    public int FrameCount => samples.Length / Channels;

    public float Length => (float)FrameCount / Rate;

    internal short[] Samples => samples;

    /// <summary>
    /// A voice still playing the clip then finds no frames and ends, even if it loops.
    /// </summary>
    protected override void Release() => samples = [];
}
