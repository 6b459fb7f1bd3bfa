/*
 * Synthesizes short effects from the instruments in Voices instead of loading recordings. Each
 * table entry pairs a loudness with a recipe that layers samples into a Wave at given seconds and
 * volumes; the helpers below the table hold the longer patterns. The table is turned into
 * delegates, so nothing is rendered until a bundle asks for its clip. Mix changes the wave it is
 * called on and also returns it, so calls can be chained or their result dropped. The random
 * numbers have fixed seeds, which keeps a sound the same from run to run.
 */
using Engine;

namespace Pack.Art.Sounds;

/// <summary>The short sounds by their names in the table of sounds.</summary>
internal static class Noises
{
    /// <summary>
    /// The key also seeds the sound's Voices and names the finished clip, so renaming a sound
    /// changes its noise too. Each call of a delegate makes a new Voices and renders again. Within
    /// a recipe the instruments draw from one random sequence, so adding or moving a noisy layer
    /// changes the noise of those after it.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Func<SoundClip>> All = new Dictionary<string,
        (float Loudest, Func<Voices, Wave> Make)>
    {
        // The interface: wood, water and little bells.
        ["ui_click"] =
            (0.6f, static voices => new Wave(0.12f).Mix(voices.Drum(520, 0.1f, 0.5f)).Mix(voices.Bell(1480, 0.1f), 0, 0.2f)),
        ["ui_close"] =
            (0.55f, static voices => new Wave(0.16f).Mix(voices.Drum(430, 0.12f, 0.5f))
            .Mix(voices.Drum(300, 0.1f, 0.3f), 0.045f, 0.8f)),
        ["ui_toggle"] =
            (0.55f, static voices => new Wave(0.14f).Mix(voices.Drum(600, 0.07f, 0.5f))
            .Mix(voices.Drum(800, 0.07f, 0.4f), 0.05f)),
        ["ui_award"] = (0.36f, static voices => Rising(voices, 1.3f, 0.09f, 587, 740, 880, 1175, 1480)),
        ["drop_pick"] = (0.4f, static voices => new Wave(0.4f).Mix(voices.Bell(1175, 0.3f)).Mix(voices.Bell(1760, 0.34f), 0.06f)),
        ["level_up"] = (0.45f, static voices => Rising(voices, 2.2f, 0.11f, 294, 440, 587, 740, 880, 1175)
            .Mix(voices.Drum(74, 0.9f), 0, 0.9f).Mix(voices.Wind(400, 4200, 1.2f, 0.4f, 0.8f), 0, 0.1f).Room(1.4f, 0.4f)),
        ["fight_win"] =
            (0.45f, static voices => Melody(voices, 3.4f, 0.17f, 587, 587, 880, 0, 740, 880, 1175)
            .Mix(voices.Drum(80, 0.7f), 0, 1).Mix(voices.Drum(80, 0.9f), 1.02f, 1).Room(1.6f, 0.4f)),
        ["fight_lose"] =
            (0.36f, static voices => Melody(voices, 3.2f, 0.34f, 440, 370, 330, 0, 247)
            .Mix(voices.Drum(62, 1.2f), 1.36f, 1).Room(1.8f, 0.5f)),
        ["refuse"] = (0.55f, static voices => new Wave(0.22f).Mix(voices.Drum(190, 0.12f, 0.3f))
            .Mix(voices.Drum(170, 0.12f, 0.3f), 0.09f)),

        // Blades and hits.
        ["sword_swing"] =
            (0.4f, static voices => new Wave(0.26f).Mix(voices.Wind(900, 3600, 0.22f, 0.5f, 0.6f))
            .Mix(voices.Wind(3000, 5200, 0.16f, 0.2f, 0.7f), 0.03f, 0.2f)),
        ["sword_hit"] = (0.7f, static voices => Blade(voices, 1)),
        ["bamboo_hit"] = (0.65f, static voices => Blade(voices, 0.9f).Mix(voices.Drum(390, 0.2f, 0.8f), 0, 0.8f)),
        ["bamboo_hit2"] = (0.65f, static voices => Blade(voices, 0.8f).Mix(voices.Drum(330, 0.2f, 0.8f), 0, 0.8f)),
        ["stone_hit"] = (0.65f, static voices => Blade(voices, 1.15f).Mix(voices.Bell(2600, 0.07f, 0.45f), 0, 0.5f)
            .Mix(voices.Drum(900, 0.03f, 2), 0.05f, 0.5f)),
        ["crit"] = (0.8f, static voices => new Wave(0.7f).Mix(voices.Drum(82, 0.34f, 1.6f))
            .Mix(voices.Bell(1400, 0.6f, 0.41f), 0, 0.4f).Mix(voices.Wind(5000, 500, 0.25f, 1, 0.04f), 0, 0.8f).Room(0.8f, 0.3f)),
        ["armor_break"] = (0.75f, static voices => Shards(voices, 0.9f, 11).Mix(voices.Drum(95, 0.3f, 1.5f))),
        ["hurt"] = (0.5f, static voices => new Wave(0.3f).Mix(voices.Drum(150, 0.14f, 1))
            .Mix(voices.Throat(static t => 210 - 70 * t, 640, 1300, 0.24f), 0.01f, 0.5f)),
        ["rebound"] = (0.7f, static voices => new Wave(0.5f).Mix(voices.Bell(980, 0.45f, 0.2f))
            .Mix(voices.Wind(700, 2800, 0.2f, 0.3f), 0, 0.3f)),
        ["heartbeat"] =
            (0.7f, static voices => new Wave(0.95f).Mix(voices.Drum(62, 0.22f, 0.05f))
            .Mix(voices.Drum(55, 0.24f, 0.05f), 0.24f, 0.8f)),
        ["steps"] = (0.8f, static voices => new Wave(0.62f).Mix(Step(voices, 1)).Mix(Step(voices, 0.86f), 0.31f)),

        // Magic.
        ["fire"] = (0.45f, static voices =>
            Crackle(voices, new Wave(0.9f).Mix(voices.Wind(260, 1500, 0.8f, 0.9f, 0.12f))
            .Mix(voices.Wind(90, 240, 0.85f, 0.8f, 0.2f), 0, 1.4f))),
        ["rebirth"] = (0.4f, static voices => Rising(voices, 2.6f, 0.16f, 294, 370, 440, 587, 740, 880)
            .Mix(voices.Reed(147, 2.4f), 0, 0.5f).Room(1.8f, 0.5f)),

        // Voices of monsters and people.
        ["monster_born"] =
            (0.43f, static voices => new Wave(0.6f).Mix(voices.Throat(static t => 260 + 240 * t, 520, 1500, 0.22f, 0.1f))
            .Mix(voices.Throat(static t => 420 - 120 * t, 600, 1900, 0.26f, 0.1f), 0.24f)
            .Mix(voices.Drum(180, 0.1f, 0.8f), 0, 0.5f)),
        ["monster_die"] =
            (0.38f, static voices => new Wave(0.8f).Mix(voices.Throat(static t => 420 - 300 * t, 560, 1300, 0.5f, 0.14f))
            .Mix(voices.Drum(210, 0.14f, 1), 0.42f, 0.8f)),
        ["lion_roar"] =
            (0.45f, static voices => new Wave(2.2f)
            .Mix(voices.Throat(static t => 62 + 34 * MathF.Sin(t * 3) + 5 * MathF.Sin(t * 160), 330, 780, 1.9f, 0.42f))
            .Mix(voices.Wind(160, 90, 1.9f, 0.8f, 0.2f), 0, 0.7f).Mix(voices.Drum(44, 1, 0.2f), 0, 0.6f).Room(2, 0.5f)),
        ["voice_elder"] = (0.25f, Murmur),
    }.ToDictionary(static s => s.Key, static s => (Func<SoundClip>)(() =>
        s.Value.Make(new Voices(SoundMixer.Rate, SeedOf(s.Key))).Finish(s.Key, s.Value.Loudest)));

    /// <summary>Each sound has random numbers of its own, which are always the same.</summary>
    private static int SeedOf(string name) => name.Aggregate(5, static (seed, letter) => seed * 31 + letter);

    /// <summary>
    /// Starts the pitches one step apart and lets each string ring until the wave ends. The last
    /// must start before that end, or its length would be negative: ui_award starts its fifth pitch
    /// at 4 * 0.09 = 0.36 s, which leaves it 0.94 of 1.3 s.
    /// </summary>
    private static Wave Rising(Voices voices, float seconds, float step, params float[] pitches)
    {
        var wave = new Wave(seconds);
        for (var i = 0; i < pitches.Length; i++) wave.Mix(voices.String(pitches[i], seconds - i * step, 0.8f), i * step, 0.8f)
            .Mix(voices.Bell(pitches[i] * 2, 0.5f), i * step, 0.14f);
        return wave;
    }

    /// <summary>
    /// Gives each entry one beat. Callers time their drums by the same count: the last tone of
    /// fight_win falls at 6 * 0.17 = 1.02 s and that of fight_lose at 4 * 0.34 = 1.36 s, so beat
    /// and drum times must change together.
    /// </summary>
    private static Wave Melody(Voices voices, float seconds, float beat, params float[] pitches)
    {
        var wave = new Wave(seconds);
        for (var i = 0; i < pitches.Length; i++)
        {
            // A pitch of 0 is a rest. Its beat still passes because the index moves on, and the
            // string, which divides by the pitch, never gets it.
            if (pitches[i] == 0) continue;
            // The flute holds a tone for one beat only, but the final entry for 1.4 s, so the
            // melody comes to rest.
            wave.Mix(voices.String(pitches[i], seconds - i * beat, 0.8f), i * beat, 0.7f)
                .Mix(voices.Flute(pitches[i], i == pitches.Length - 1 ? 1.4f : beat), i * beat, 0.25f);
        }
        return wave;
    }

    /// <summary>Pieces that fall and ring.</summary>
    private static Wave Shards(Voices voices, float seconds, int count)
    {
        var (random, wave) = (new Random(4), new Wave(seconds));
        // Squaring the index widens the gaps: with 11 pieces the second starts at 0.0055 s and the
        // last at 0.55 s, at volume 0.2. The volume would fall below zero from index 17 on, so
        // count must not exceed 17.
        for (var i = 0; i < count; i++) wave.Mix(voices.Bell(1200 + random.Next(2600), 0.16f, 0.33f), i * i * 0.0055f,
            0.5f - i * 0.03f);
        return wave;
    }

    /// <summary>
    /// Adds 16 short clicks to the caller's wave and returns that same wave. They start between
    /// 0.08 and 0.78 s whatever the wave's length, which suits the 0.9 s of the fire.
    /// </summary>
    private static Wave Crackle(Voices voices, Wave wave)
    {
        var random = new Random(9);
        for (var i = 0; i < 16; i++) wave.Mix(voices.Drum(700 + random.Next(900), 0.02f, 2),
            0.08f + (float)random.NextDouble() * 0.7f, 0.24f);
        return wave;
    }

    /// <summary>The thud, the ring and the hiss of a blade that hits.</summary>
    private static Wave Blade(Voices voices, float pitch) => new Wave(0.4f).Mix(voices.Drum(120 * pitch, 0.2f, 0.9f))
        .Mix(voices.Bell(1900 * pitch, 0.3f, 0.37f), 0, 0.28f).Mix(voices.Wind(3200, 700, 0.16f, 1, 0.05f), 0, 0.7f);

    /// <summary>
    /// Returns bare samples, not a Wave, so that the caller can mix two steps into one wave at
    /// different times.
    /// </summary>
    private static float[] Step(Voices voices, float pitch) => voices.Drum(115 * pitch, 0.09f, 1.1f);

    /// <summary>A friendly old voice that murmurs without clear words.</summary>
    private static Wave Murmur(Voices voices)
    {
        var wave = new Wave(2.3f);
        (float First, float Second, float Pitch, float Length)[] syllables =
            [(620, 1150, 132, 0.22f), (380, 1900, 150, 0.16f), (500, 900, 140, 0.3f), (420, 1700, 124, 0.18f),
                (640, 1200, 136, 0.2f), (360, 820, 112, 0.42f)];
        var at = 0.02f;
        foreach (var (first, second, pitch, length) in syllables)
        {
            // Throat passes t as the share of the syllable from 0 to 1, not as seconds. Each
            // syllable thus sinks from 1.05 to 0.91 of its pitch, for example from 138.6 to about
            // 120.
            wave.Mix(voices.Throat(t => pitch * (1.05f - 0.14f * t), first, second, length, 0.12f), at);
            // A pause of 0.07 s follows each syllable. The last one ends at 1.85 s, within the
            // wave's 2.3 s; longer or additional syllables need a longer wave.
            at += length + 0.07f;
        }
        return wave.Room(0.6f, 0.2f);
    }
}
