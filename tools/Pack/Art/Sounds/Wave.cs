using Engine;

namespace Pack.Art.Sounds;

/// <summary>
/// A sound that is being mixed. In a loop, sounds that reach beyond the end continue at the
/// beginning, so that the loop has no seam.
/// </summary>
internal sealed class Wave(float seconds, int channels = 1, int rate = SoundMixer.Rate, bool loops = false)
{
    /// <summary>The seconds that a sound takes between two walls, and in a corner. None is a multiple of another.</summary>
    private static readonly float[] Walls = [0.0297f, 0.0331f, 0.0371f, 0.0411f, 0.0437f, 0.0503f], Corners = [0.0051f, 0.0126f];

    private readonly int frames = (int)MathF.Round(seconds * rate);
    private readonly float[] samples = new float[(int)MathF.Round(seconds * rate) * channels];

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

    /// <summary>Adds a room, in which the sound dies away within some seconds.</summary>
    public Wave Room(float seconds, float strength)
    {
        // In a loop, the room still sounds of the end when the beginning comes.
        var before = loops ? Math.Min((int)(seconds * rate), frames) : 0;
        var dry = new float[before + frames];
        for (var i = 0; i < dry.Length; i++)
        {
            var frame = (i + frames - before) % frames;
            for (var side = 0; side < channels; side++) dry[i] += samples[frame * channels + side] / channels;
        }
        for (var side = 0; side < channels; side++)
        {
            var wet = new float[dry.Length];
            // The right side's walls are a little further away, which makes the room wide.
            foreach (var wall in Walls) Reflect(dry, wet, wall + side * 0.0007f, seconds);
            foreach (var corner in Corners) Scatter(wet, corner + side * 0.0003f);
            for (var i = 0; i < frames; i++) samples[i * channels + side] += wet[before + i] * strength;
        }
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
            var (rise, fade) = (rate / 1000 * channels, Math.Min(rate / 4, frames / 8) * channels);
            for (var i = 0; i < rise; i++) samples[i] *= (float)i / rise;
            for (var i = 0; i < fade; i++) samples[^(i + 1)] *= (float)i / fade;
        }
        return [.. samples.Select(static s => (short)(s * 32767))];
    }

    /// <summary>Adds echoes that return again and again, each softer and duller than the last.</summary>
    private void Reflect(float[] dry, float[] wet, float wall, float seconds)
    {
        var (line, at, dull, keep) = (new float[(int)(wall * rate)], 0, 0f, MathF.Pow(0.001f, wall / seconds));
        var volume = MathF.Sqrt((1 - keep * keep) / Walls.Length);
        for (var i = 0; i < dry.Length; i++)
        {
            dull += (line[at] - dull) * 0.6f;
            wet[i] += dull * volume;
            line[at] = dry[i] + dull * keep;
            at = at + 1 < line.Length ? at + 1 : 0;
        }
    }

    /// <summary>Turns each echo into many without changing the sound's colour.</summary>
    private void Scatter(float[] wet, float corner)
    {
        var (line, at) = (new float[(int)(corner * rate)], 0);
        for (var i = 0; i < wet.Length; i++)
        {
            var (late, now) = (line[at], wet[i] + line[at] * 0.6f);
            line[at] = now;
            wet[i] = late - now * 0.6f;
            at = at + 1 < line.Length ? at + 1 : 0;
        }
    }
}
