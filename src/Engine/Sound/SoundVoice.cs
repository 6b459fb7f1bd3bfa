namespace Engine;

/// <summary>A sound that is playing. The mixer's thread reads it within the mixer's lock.</summary>
internal sealed class SoundVoice(SoundClip clip)
{
    private float? lastLevel;

    public SoundClip Clip { get; } = clip;

    public double Position { get; set; }

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    public bool IsHeardWhileHeld { get; init; }

    public double SecondsUntilStart { get; set; }

    /// <summary>Set by the source to stop the sound, and by the sound itself at its end.</summary>
    public bool HasEnded { get; set; }

    /// <summary>Whether nothing of it was heard yet.</summary>
    public bool IsNew => lastLevel is null;

    /// <summary>Adds its part to a block of stereo samples and advances; false once nothing more will come.</summary>
    public bool MixInto(Span<float> stereo)
    {
        // Read once, since the main thread may stop the sound meanwhile. Stopped and held sounds still fade through one block:
        // cut off, they would click.
        var isStopped = HasEnded;
        var isSilent = isStopped || (Clock.IsHeld && !IsHeardWhileHeld);
        if (isSilent && lastLevel is null or 0) return !isStopped;
        var frames = stereo.Length / 2;
        var first = 0;
        if (SecondsUntilStart > 0)
        {
            first = (int)Math.Min(SecondsUntilStart * SoundMixer.Rate, frames);
            SecondsUntilStart -= (double)frames / SoundMixer.Rate;
            if (first == frames) return true;
        }
        // Copied, since the main thread may remove the samples meanwhile. Invalid numbers count as 0, since they would silence
        // the whole mix.
        var (samples, channels) = (Clip.Samples, Clip.Channels);
        var count = samples.Length / channels;
        var step = (double)Clip.Rate / SoundMixer.Rate * (Pitch > 0 ? Math.Min(Pitch, 100) : 0);
        // Volume changes are gradual, since steps would crackle.
        var goal = (Volume > 0 && !isSilent ? Math.Min(Volume, 100) : 0) / 32768f;
        var level = lastLevel ?? goal;
        var rise = (goal - level) / (frames - first);
        lastLevel = goal;
        for (var i = first; i < frames; i++)
        {
            if (Position >= count)
            {
                if (!Loops || count == 0)
                {
                    HasEnded = true;
                    return false;
                }
                Position %= count;
            }
            var at = (int)Position;
            var after = at + 1 < count ? at + 1 : Loops ? 0 : at;
            var share = (float)(Position - at);
            var left = float.Lerp(samples[at * channels], samples[after * channels], share) * level;
            var right = channels == 1 ? left
                : float.Lerp(samples[at * channels + 1], samples[after * channels + 1], share) * level;
            stereo[2 * i] += left;
            stereo[2 * i + 1] += right;
            Position += step;
            level += rise;
        }
        return !isStopped;
    }
}
