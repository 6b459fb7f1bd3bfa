using Engine;

namespace Pack.Art.Sounds;

/// <summary>
/// A sound that is being mixed. In a loop, sounds that reach beyond the end continue at the
/// beginning, so that the loop has no seam.
/// </summary>
internal sealed class Wave(float seconds, int channels = 1, int rate = SoundMixer.Rate, bool loops = false)
{
    private const int WarmUp = 64;

    private readonly int frames = (int)MathF.Round(seconds * rate);
    private float[] samples = new float[(int)MathF.Round(seconds * rate) * channels];

    /// <summary>Mixes a mono sound into this one.</summary>
    /// <param name="place">-1 is left, 1 right; for stereo only.</param>
    public Wave Mix(float[] sound, float at = 0, float volume = 1, float place = 0)
    {
        var first = (int)(at * rate);
        for (var i = 0; i < sound.Length; i++)
        {
            var frame = first + i;
            if (frame >= frames && !loops) break;
            frame %= frames;
            if (channels == 1)
            {
                samples[frame] += sound[i] * volume;
                continue;
            }
            samples[2 * frame] += sound[i] * volume * MathF.Min(1 - place, 1);
            samples[2 * frame + 1] += sound[i] * volume * MathF.Min(1 + place, 1);
        }
        return this;
    }

    /// <summary>
    /// Adds the echoes of a room's walls, each later and softer than the last, and every second one from the other side.
    /// </summary>
    public Wave Room(float size, float strength)
    {
        var dry = samples;
        var wet = (float[])dry.Clone();
        for (var wall = 1; wall <= 9; wall++)
        {
            var shift = (int)(rate * size * (0.011f + 0.0173f * wall + 0.0021f * wall * wall)) * channels;
            var volume = strength * MathF.Pow(0.74f, wall);
            var (swap, dull) = (channels == 2 && wall % 2 == 1, 0f);
            // In a loop, the echo at the beginning already sounds as dull as at the end.
            for (var i = loops ? -WarmUp : 0; i < samples.Length; i++)
            {
                var from = i - shift;
                if (from < 0 && !loops) continue;
                if (from < 0) from += samples.Length;
                // Echoes lose their brightness.
                dull += (dry[swap ? from ^ 1 : from] - dull) * (channels == 2 ? 0.34f : 0.5f);
                if (i >= 0) wet[i] += dull * volume;
            }
        }
        samples = wet;
        return this;
    }

    public SoundClip Finish(string name, float loudest) => new(name, Finish(loudest), rate, channels);

    /// <summary>Scales the loudest moment to a level below 1. A sound that doesn't loop begins and ends in silence.</summary>
    public short[] Finish(float loudest)
    {
        var mean = samples.Average();
        for (var i = 0; i < samples.Length; i++) samples[i] -= mean;
        var peak = Math.Max(samples.Max(), -samples.Min());
        // Rare peaks are compressed, or a single beat would make everything else too soft.
        for (var i = 0; i < samples.Length; i++) samples[i] = MathF.Tanh(samples[i] / peak * 1.3f) / MathF.Tanh(1.3f) * loudest;
        if (!loops)
        {
            var (rise, fade) = (rate / 1000 * channels, Math.Min(rate / 50, frames / 4) * channels);
            for (var i = 0; i < rise; i++) samples[i] *= (float)i / rise;
            for (var i = 0; i < fade; i++) samples[^(i + 1)] *= (float)i / fade;
        }
        return [.. samples.Select(static s => (short)(s * 32767))];
    }
}
