namespace Pack.Art.Sounds;

/// <summary>The instruments and voices: strings, a flute, drums, bells, wind, blades and throats. All sounds are mono.</summary>
internal sealed class Voices(int rate, int seed = 7)
{
    private readonly Random random = new(seed);

    /// <summary>
    /// A plucked string: its bend runs in a loop and loses its brightness. A soft touch sounds duller.
    /// </summary>
    public float[] String(float pitch, float seconds, float touch = 0.6f)
    {
        var sound = new float[(int)(seconds * rate)];
        // High tones fade equally fast on all strings, though a short string's loop goes round more often.
        var loss = 5e-8f * rate * rate / pitch;
        var bright = (MathF.Sqrt(1 + 4 * loss) - 1) / (2 * loss);
        // One period consists of the loop's samples, the delay of the loss, and a rest that keeps the string in tune.
        var round = rate / pitch - (1 - bright) / bright;
        var loop = new float[(int)(round - 0.1f)];
        var rest = round - loop.Length;
        var tuning = (1 - rest) / (1 + rest);
        // Plucked at a seventh of its length, with a nail that scratches a little.
        for (var (i, dull) = (0, 0f); i < loop.Length; i++)
            loop[i] = dull += ((i < loop.Length / 7 ? 1 : -1 / 6f) + 0.3f * Noise() - dull) * (0.2f + 0.8f * touch);
        // A mean other than zero would last as long as the string sounds, and thump.
        var mean = loop.Average();
        for (var i = 0; i < loop.Length; i++) loop[i] -= mean;
        var keep = MathF.Pow(0.001f, 1 / (pitch * Math.Max(seconds * 1.4f, 1.2f)));
        var (softened, softenedBefore, tuned) = (0f, 0f, 0f);
        for (var (i, at) = (0, 0); i < sound.Length; i++)
        {
            softened += (loop[at] - softened) * bright;
            tuned = tuning * (softened * keep - tuned) + softenedBefore;
            softenedBefore = softened * keep;
            sound[i] = loop[at] = tuned;
            at = at + 1 < loop.Length ? at + 1 : 0;
        }
        Fade(sound, 0.001f, 0.05f);
        return sound;
    }

    /// <summary>A bamboo flute with breath and a slow tremble.</summary>
    public float[] Flute(float pitch, float seconds, float fromPitch = 0)
    {
        var sound = new float[(int)((seconds + 0.12f) * rate)];
        var (phase, breath) = (0f, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (float)i / rate;
            var glide = fromPitch > 0 ? float.Lerp(fromPitch, pitch, Math.Min(time / 0.045f, 1)) : pitch;
            var tremble = MathF.Sin(time * 33) * Math.Clamp((time - 0.25f) * 3, 0, 1);
            phase += glide * (1 + 0.005f * tremble) / rate * MathF.Tau;
            breath += (Noise() - breath) * 0.3f;
            // The breath is there before the tone, and a stronger one makes it brighter.
            sound[i] = MathF.Sin(phase) * (1 + 0.06f * tremble) + MathF.Sin(2 * phase) * (0.4f + 0.12f * tremble)
                + MathF.Sin(3 * phase) * (0.2f + 0.08f * tremble) + MathF.Sin(4 * phase) * 0.07f
                + MathF.Sin(5 * phase) * 0.04f + breath * (0.11f + 0.6f * MathF.Exp(-time * 22));
        }
        Fade(sound, 0.06f, 0.14f);
        return sound;
    }

    /// <summary>A reed organ that swells and ebbs, as the background of a tune.</summary>
    public float[] Reed(float pitch, float seconds)
    {
        var sound = new float[(int)(seconds * rate)];
        for (var i = 0; i < sound.Length; i++)
        {
            var (time, value) = ((float)i / rate, 0f);
            for (var harmonic = 1; harmonic <= 5; harmonic++)
                value += MathF.Sin(time * pitch * MathF.Tau * harmonic * (1 + 0.0011f * (harmonic % 2))) / (harmonic * harmonic);
            sound[i] = value;
        }
        Fade(sound, seconds * 0.3f, seconds * 0.35f);
        return sound;
    }

    /// <summary>A drum or, at a high pitch, a piece of wood. The pitch falls within the first few waves.</summary>
    public float[] Drum(float pitch, float seconds, float snap = 0.3f)
    {
        var sound = new float[(int)(seconds * rate)];
        var (phase, dull) = (0f, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (float)i / rate;
            phase += pitch * (1 + 1.6f * MathF.Exp(-time * pitch * 0.42f)) / rate * MathF.Tau;
            dull += (Noise() - dull) * 0.4f;
            sound[i] = MathF.Sin(phase) * MathF.Exp(-time * 5 / seconds) + dull * snap * MathF.Exp(-time * 60)
                + 0.4f * MathF.Sin(1.59f * phase) * MathF.Exp(-time * 9 / seconds);
        }
        Fade(sound, 0.001f, 0.03f);
        return sound;
    }

    /// <summary>A small bell or a bowl; the larger `offTune`, the harsher the metal sounds.</summary>
    public float[] Bell(float pitch, float seconds, float offTune = 0)
    {
        float[] partials = [1, 2.01f + offTune, 3.02f + offTune * 1.7f, 4.17f + offTune * 2.3f, 5.43f - offTune, 6.8f + offTune];
        var sound = new float[(int)(seconds * rate)];
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (float)i / rate;
            for (var j = 0; j < partials.Length; j++)
                sound[i] += MathF.Sin(time * pitch * partials[j] * MathF.Tau) * MathF.Exp(-time * (4 + 2.6f * j) / seconds) / (1
                    + j * 0.9f);
        }
        Fade(sound, 0.001f, 0.02f);
        return sound;
    }

    /// <summary>Wind, or a blade that cuts the air: noise around a moving pitch. Narrow noise whistles.</summary>
    public float[] Wind(float fromPitch, float toPitch, float seconds, float width = 0.5f, float rise = 0.35f)
    {
        var sound = new float[(int)(seconds * rate)];
        var (low, band) = (0f, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            var share = (float)i / sound.Length;
            var step = 2 * MathF.Sin(MathF.PI * Math.Min(fromPitch + (toPitch - fromPitch) * share, rate * 0.16f) / rate);
            low += step * band;
            band += step * (Noise() - low - width * band);
            sound[i] = band * (share < rise ? share / rise : (1 - share) / (1 - rise));
        }
        return sound;
    }

    /// <summary>A voice: soft pulses through two resonances, which form a vowel, with some hoarseness.</summary>
    public float[] Throat(Func<float, float> pitch, float firstHollow, float secondHollow, float seconds, float hoarse = 0.2f)
    {
        var sound = new float[(int)(seconds * rate)];
        var (phase, a, b) = (0f, (Low: 0f, Band: 0f), (Low: 0f, Band: 0f));
        for (var i = 0; i < sound.Length; i++)
        {
            phase += pitch((float)i / sound.Length) / rate;
            phase -= (int)phase;
            var air = 2 * MathF.Exp(60 * (MathF.Cos(phase * MathF.Tau) - 1)) * (1 - hoarse) + Noise() * hoarse;
            sound[i] = Hollow(ref a, air, firstHollow) + 0.6f * Hollow(ref b, air, secondHollow) + air * 0.04f;
        }
        Fade(sound, seconds * 0.16f, seconds * 0.4f);
        return sound;

        float Hollow(ref (float Low, float Band) state, float air, float at)
        {
            var step = 2 * MathF.Sin(MathF.PI * at / rate);
            state.Low += step * state.Band;
            state.Band += step * (air - state.Low - 0.16f * state.Band);
            return state.Band;
        }
    }

    private float Noise() => (float)random.NextDouble() * 2 - 1;

    private void Fade(float[] sound, float attack, float release)
    {
        var (first, last) = (Math.Min((int)(attack * rate), sound.Length / 2), Math.Min((int)(release * rate), sound.Length / 2));
        for (var i = 0; i < first; i++) sound[i] *= (float)i / first;
        for (var i = 0; i < last; i++) sound[^(i + 1)] *= (float)i / last;
    }
}
