using Engine;

namespace Pack.Art.Sounds;

/// <summary>The short sounds by their names in the table of sounds.</summary>
internal static class Noises
{
    private static readonly Voices Voices = new(SoundMixer.Rate);

    public static readonly IReadOnlyDictionary<string, Func<SoundClip>> All = new Dictionary<string,
        (float Loudest, Func<Wave> Make)>
    {
        // The interface: wood, water and little bells.
        ["ui_click"] =
            (0.5f, static () => new Wave(0.12f).Mix(Voices.Drum(520, 0.1f, 0.5f)).Mix(Voices.Bell(1560, 0.1f), 0, 0.2f)),
        ["ui_close"] =
            (0.5f, static () => new Wave(0.16f).Mix(Voices.Drum(430, 0.12f, 0.5f))
            .Mix(Voices.Drum(300, 0.1f, 0.3f), 0.045f, 0.8f)),
        ["ui_toggle"] =
            (0.45f, static () => new Wave(0.14f).Mix(Voices.Drum(600, 0.07f, 0.5f)).Mix(Voices.Drum(800, 0.07f, 0.4f), 0.05f)),
        ["ui_award"] = (0.6f, static () => Rising(1.3f, 0.09f, 587, 740, 880, 1175, 1480)),
        ["drop_pick"] = (0.5f, static () => new Wave(0.4f).Mix(Voices.Bell(1245, 0.3f)).Mix(Voices.Bell(1865, 0.34f), 0.06f)),
        ["level_up"] = (0.7f, static () => Rising(2.2f, 0.11f, 294, 440, 587, 740, 880, 1175).Mix(Voices.Drum(74, 0.9f), 0, 0.9f)
            .Mix(Voices.Wind(400, 4200, 1.2f, 0.4f, 0.8f), 0, 0.1f).Room(1.4f, 0.4f)),
        ["fight_win"] =
            (0.7f, static () => Melody(3.4f, 0.17f, 587, 587, 880, 0, 740, 880, 1175).Mix(Voices.Drum(80, 0.7f), 0, 1)
            .Mix(Voices.Drum(80, 0.9f), 1.02f, 1).Room(1.6f, 0.4f)),
        ["fight_lose"] =
            (0.6f, static () => Melody(3.2f, 0.34f, 440, 392, 330, 0, 294).Mix(Voices.Drum(62, 1.2f), 1.36f, 1).Room(1.8f, 0.5f)),
        ["refuse"] = (0.45f, static () => new Wave(0.22f).Mix(Voices.Drum(190, 0.12f, 0.3f))
            .Mix(Voices.Drum(170, 0.12f, 0.3f), 0.09f)),

        // Blades and hits.
        ["sword_swing"] =
            (0.5f, static () => new Wave(0.26f).Mix(Voices.Wind(900, 3600, 0.22f, 0.5f, 0.6f))
            .Mix(Voices.Wind(3000, 5200, 0.16f, 0.2f, 0.7f), 0.03f, 0.2f)),
        ["sword_hit"] =
            (0.65f, static () => new Wave(0.4f).Mix(Voices.Drum(120, 0.16f, 1.4f)).Mix(Voices.Bell(1900, 0.3f, 0.37f), 0, 0.28f)
            .Mix(Voices.Wind(3200, 700, 0.12f, 1, 0.05f), 0, 0.6f)),
        ["crit"] = (0.8f, static () => new Wave(0.7f).Mix(Voices.Drum(82, 0.34f, 1.6f))
            .Mix(Voices.Bell(1400, 0.6f, 0.41f), 0, 0.4f).Mix(Voices.Wind(5000, 500, 0.25f, 1, 0.04f), 0, 0.8f).Room(0.8f, 0.3f)),
        ["armor_break"] = (0.75f, static () => Shards(0.9f, 11).Mix(Voices.Drum(95, 0.3f, 1.5f))),
        ["hurt"] = (0.6f, static () => new Wave(0.3f).Mix(Voices.Drum(150, 0.14f, 1))
            .Mix(Voices.Throat(static t => 210 - 70 * t, 640, 1300, 0.24f), 0.01f, 0.5f)),
        ["rebound"] = (0.6f, static () => new Wave(0.5f).Mix(Voices.Bell(980, 0.45f, 0.2f))
            .Mix(Voices.Wind(700, 2800, 0.2f, 0.3f), 0, 0.3f)),
        ["heartbeat"] =
            (0.7f, static () => new Wave(0.95f).Mix(Voices.Drum(52, 0.22f, 0.05f))
            .Mix(Voices.Drum(46, 0.24f, 0.05f), 0.24f, 0.8f)),
        ["steps"] = (0.5f, static () => new Wave(0.62f).Mix(Step(1)).Mix(Step(0.86f), 0.31f)),

        // Magic.
        ["fire"] = (0.65f, static () =>
            Crackle(new Wave(0.9f).Mix(Voices.Wind(260, 1500, 0.8f, 0.9f, 0.12f))
            .Mix(Voices.Wind(90, 240, 0.85f, 0.8f, 0.2f), 0, 1.4f))),
        ["rebirth"] = (0.7f, static () => Rising(2.6f, 0.16f, 294, 370, 440, 587, 740, 880).Mix(Voices.Reed(147, 2.4f), 0, 0.5f)
            .Room(1.8f, 0.5f)),

        // Voices of monsters and people.
        ["monster_born"] =
            (0.6f, static () => new Wave(0.6f).Mix(Voices.Throat(static t => 260 + 240 * t, 520, 1500, 0.22f, 0.1f))
            .Mix(Voices.Throat(static t => 420 - 120 * t, 600, 1900, 0.26f, 0.1f), 0.24f)
            .Mix(Voices.Drum(180, 0.1f, 0.8f), 0, 0.5f)),
        ["monster_die"] =
            (0.6f, static () => new Wave(0.8f).Mix(Voices.Throat(static t => 420 - 300 * t, 560, 1300, 0.5f, 0.14f))
            .Mix(Voices.Drum(210, 0.14f, 1), 0.42f, 0.8f)),
        ["lion_roar"] =
            (0.85f, static () => new Wave(2.2f)
            .Mix(Voices.Throat(static t => 62 + 34 * MathF.Sin(t * 3) + 5 * MathF.Sin(t * 160), 330, 780, 1.9f, 0.42f))
            .Mix(Voices.Wind(160, 90, 1.9f, 0.8f, 0.2f), 0, 0.7f).Mix(Voices.Drum(44, 1, 0.2f), 0, 0.6f).Room(2, 0.5f)),
        ["voice_elder"] = (0.5f, static () => Murmur()),
    }.ToDictionary(static s => s.Key, static s => (Func<SoundClip>)(() => s.Value.Make().Finish(s.Key, s.Value.Loudest)));

    private static Wave Rising(float seconds, float step, params float[] pitches)
    {
        var wave = new Wave(seconds);
        for (var i = 0; i < pitches.Length; i++) wave.Mix(Voices.String(pitches[i], seconds - i * step, 0.8f), i * step, 0.8f)
            .Mix(Voices.Bell(pitches[i] * 2, 0.5f), i * step, 0.14f);
        return wave;
    }

    private static Wave Melody(float seconds, float beat, params float[] pitches)
    {
        var wave = new Wave(seconds);
        for (var i = 0; i < pitches.Length; i++)
        {
            if (pitches[i] == 0) continue;
            wave.Mix(Voices.String(pitches[i], seconds - i * beat, 0.8f), i * beat, 0.7f)
                .Mix(Voices.Flute(pitches[i], i == pitches.Length - 1 ? 1.4f : beat), i * beat, 0.34f);
        }
        return wave;
    }

    /// <summary>Pieces that fall and ring.</summary>
    private static Wave Shards(float seconds, int count)
    {
        var (random, wave) = (new Random(4), new Wave(seconds));
        for (var i = 0; i < count; i++) wave.Mix(Voices.Bell(1200 + random.Next(2600), 0.16f, 0.33f), i * i * 0.0055f,
            0.5f - i * 0.03f);
        return wave;
    }

    private static Wave Crackle(Wave wave)
    {
        var random = new Random(9);
        for (var i = 0; i < 16; i++) wave.Mix(Voices.Drum(700 + random.Next(900), 0.02f, 2),
            0.08f + (float)random.NextDouble() * 0.7f, 0.24f);
        return wave;
    }

    private static float[] Step(float pitch) => Voices.Drum(115 * pitch, 0.09f, 1.1f);

    /// <summary>A friendly old voice that murmurs without clear words.</summary>
    private static Wave Murmur()
    {
        var wave = new Wave(2.3f);
        (float First, float Second, float Pitch, float Length)[] syllables =
            [(620, 1150, 132, 0.22f), (380, 1900, 150, 0.16f), (500, 900, 140, 0.3f), (420, 1700, 124, 0.18f),
                (640, 1200, 136, 0.2f), (360, 820, 112, 0.42f)];
        var at = 0.02f;
        foreach (var (first, second, pitch, length) in syllables)
        {
            wave.Mix(Voices.Throat(t => pitch * (1.05f - 0.14f * t), first, second, length, 0.12f), at);
            at += length + 0.07f;
        }
        return wave.Room(0.6f, 0.2f);
    }
}
