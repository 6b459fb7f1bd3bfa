/*
 * Composes and renders the music. Each piece creates a Score, which turns tones and beats into
 * hertz and seconds and mixes the samples from Voices into its one Wave; the instrument calls only
 * add to that wave, and room and final loudness come last. Parts are independent and all start at
 * beat 0, and nothing checks that they fill the piece, so the beats of each must be counted by
 * hand against bars * 4. A Score has its own random numbers with fixed seeds, so pieces don't
 * affect each other, but reordering the calls within one changes its small variations.
 */
using System.Globalization;
using Engine;

namespace Pack.Art.Sounds;

/// <summary>
/// The music: plucked strings, a flute and soft drums on five tones. Tunes are written in numbers: 1 2 3 5 6 are the tones, "'"
/// and "," raise or lower a tone by an octave, "-" is a rest, and the number after ":" is the length in beats.
/// </summary>
internal static class Tunes
{
    /// <summary>
    /// Score hands this rate to both its Voices and its Wave; if the two differed, pitch and tempo
    /// would be wrong.
    /// </summary>
    public const int Rate = 32000;
    private const int BeatsInBar = 4;

    public static readonly IReadOnlyDictionary<string, Func<SoundClip>> All = new Dictionary<string, Func<SoundClip>>
    {
        ["music_town"] = static () => Town().Finish("music_town", 0.6f),
        ["music_bamboo"] = static () => Bamboo().Finish("music_bamboo", 0.55f),
        ["music_login"] = static () => Login().Finish("music_login", 0.45f),
    };

    /// <summary>A few bars for the opening movie, with an end.</summary>
    public static short[] Opening(float seconds)
    {
        // The tempo is derived from the wanted length so that two bars fill it exactly: 8 seconds
        // give 8 * 60 / 8 = 60 beats per minute, or one second for a beat.
        var tune = new Score(261.63f, BeatsInBar * 2 * 60 / seconds, 2, loops: false);
        tune.Flute("-:1 5:0.5 6:0.5 1':1 2':1  3':1.5 2':0.5 1':1.6", 0.2f);
        tune.Run("1 6,", [0, 3, 5, 6, 7, 8, 7, 5], 0.36f);
        tune.Reed("1,", 0, 6, 0.16f);
        tune.Drum(4, 70, 0.5f);
        tune.Bell("5'", 6, 0.08f);
        return tune.Wave.Room(1.8f, 0.5f).Finish(0.3f);
    }

    /// <summary>Calm: the flute walks over running strings, and rests while one of them answers.</summary>
    private static Wave Town()
    {
        var tune = new Score(293.66f, 74, 24);
        // These notes fill 64 beats, the first 16 bars. The strings below rest for the same 64 and
        // then play the remaining 32, so a change of length here must be matched there.
        tune.Flute("""
            5:1.5 6:0.5 1':1 6:1  5:3 -:1  3:1.5 5:0.5 6:1 5:1  2:3 -:1
            3:1 5:1 6:1.5 1':0.5  2':2 1':1 6:1  5:1 6:0.5 5:0.5 3:1 2:1  1:3 -:1
            5:1.5 6:0.5 1':1 6:1  5:3 -:1  3:1 2:1 3:1 5:1  6:3 -:1
            1':1.5 6:0.5 5:1 3:1  5:1 3:1 2:2  3:1 5:0.5 3:0.5 2:1 6,:1  1:3 -:1
            """, 0.2f);
        tune.Strings("""
            -:64
            6:1 1':0.5 6:0.5 5:1 3:1  5:0.5 3:0.5 2:1 3:2  2:1 3:0.5 5:0.5 6:1 5:1  2:3 -:1
            3:1 5:0.5 6:0.5 1':1 6:1  5:0.5 6:0.5 5:0.5 3:0.5 1:2  2:0.5 3:0.5 5:1 3:1 2:1  5:3 -:1
            """, 0.6f);
        // One root for each of the 24 bars.
        tune.Run("1 6, 1 5, 6, 2 5, 1 1 1 6, 6, 6, 2 5, 1 6, 6, 2 5, 6, 1 2 5,", [0, 3, 5, 6, 7, 6, 5, 3], 0.34f);
        for (var bar = 0; bar < 24; bar++)
        {
            tune.Drum(bar * BeatsInBar, 78, 0.3f);
            if (bar % 2 == 1) tune.Drum(bar * BeatsInBar + 2.5f, 104, 0.16f);
            if (bar % 4 == 3) tune.Bell("5'", bar * BeatsInBar + 2, 0.05f);
        }
        return tune.Wave.Room(1.5f, 0.42f);
    }

    /// <summary>Quick, in the dark mode of the five tones: drums drive, strings chase, the flute calls.</summary>
    private static Wave Bamboo()
    {
        var tune = new Score(293.66f, 132, 24);
        // One pass lasts 32 beats, so three fill the 96 beats of the piece.
        tune.Strings("""
            6,:1 6,:0.5 1:0.5 2:1 3:1  5:0.5 3:0.5 2:0.5 1:0.5 6,:2  6,:1 6,:0.5 1:0.5 2:1 3:1  5:0.5 6:0.5 5:0.5 3:0.5 2:2
            6:1 6:0.5 5:0.5 3:1 5:1  6:0.5 5:0.5 3:0.5 2:0.5 1:2  2:0.5 3:0.5 5:0.5 3:0.5 2:1 1:1  6,:3 -:1
            """, 0.62f, repeat: 3);
        tune.Flute("""
            -:16 -:16
            6:2 5:1 3:1  5:3 -:1  3:2 2:1 1:1  2:3 -:1  3:2 5:1 6:1  1':3 6:1  5:2 3:1 2:1  6,:3 -:1
            6:2 1':1 2':1  1':3 6:1  5:2 6:1 5:1  3:3 -:1  2:2 3:1 5:1  6:3 5:1  3:1 2:1 1:1 2:1  6,:3 -:1
            """, 0.18f, octave: 2);
        tune.Run("6, 6, 2 3 6, 5, 2 6, 6, 1 5, 2 3 6, 5, 6, 6, 1 5, 3 2 6, 5, 6,", [0, 5, 0, 5, 3, 5, 0, 3], 0.36f);
        for (var bar = 0; bar < 24; bar++)
        {
            var start = bar * BeatsInBar;
            foreach (var (beat, pitch, volume) in new[] { (0f, 62f, 0.8f), (1.5f, 62, 0.5f), (2f, 88, 0.55f), (3f, 62, 0.6f),
                (3.5f, 88, 0.4f) })
                tune.Drum(start + beat, pitch, volume);
            for (var i = 0; i < 8; i++) tune.Stick(start + i * 0.5f, i % 2 == 0 ? 0.07f : 0.12f);
            // In the last bar of every eight, four quick drums of rising pitch (100, 112, 124,
            // 136) join the usual ones on the fourth beat and lead into the next section.
            if (bar % 8 == 7)
                for (var i = 0; i < 4; i++) tune.Drum(start + 3 + i * 0.25f, 100 + i * 12, 0.5f);
        }
        return tune.Wave.Room(0.9f, 0.3f);
    }

    /// <summary>Mist over the lake: long tones, few strings.</summary>
    private static Wave Login()
    {
        var tune = new Score(261.63f, 60, 12);
        tune.Flute("""
            -:2 5:2  6:1 1':1 2':2  3':3 2':1  1':3 -:1  6:1.5 5:0.5 3:2  5:3 -:1
            -:2 3:2  5:1 6:1 1':2  6:2 5:1 3:1  2:3 -:1  3:1.5 2:0.5 6,:2  1:3 -:1
            """, 0.2f);
        tune.Run("1 6, 5, 1 6, 5, 1 5, 6, 2 6, 1", [0, -1, 3, -1, 5, -1, 7, 5], 0.36f);
        // A new tone starts every 12 beats, but Reed stretches each to 15, so one swells while the
        // one before it fades.
        foreach (var (bar, tone) in new[] { (0, "1,"), (3, "1,"), (6, "1,"), (9, "6,,") })
            tune.Reed(tone, bar * BeatsInBar, 12, 0.1f);
        for (var bar = 0; bar < 12; bar += 3) tune.Bell("3'", bar * BeatsInBar + 3, 0.07f);
        return tune.Wave.Room(2.2f, 0.55f);
    }

    /// <summary>A piece of music with a number of bars, a ground tone and its instruments.</summary>
    private sealed class Score(float ground, float beatsPerMinute, int bars, bool loops = true)
    {
        /// <summary>
        /// Semitones above the ground tone for 1 2 3 5 6; the order must match the digits in
        /// PitchOf.
        /// </summary>
        private static readonly int[] Steps = [0, 2, 4, 7, 9];

        private readonly Voices voices = new(Rate);
        private readonly Random random = new(3);
        private readonly float beat = 60 / beatsPerMinute;

        public Wave Wave { get; } = new(bars * BeatsInBar * 60 / beatsPerMinute, 2, Rate, loops);

        /// <summary>
        /// Each tone glides from the one before it, even across a rest, since Read doesn't return
        /// rests; the first has 0 and doesn't glide. The octave is a factor for the pitch, so 2
        /// means one octave higher.
        /// </summary>
        public void Flute(string notes, float volume, float octave = 1)
        {
            var last = 0f;
            foreach (var (pitch, at, length) in Read(notes, 1))
            {
                Wave.Mix(voices.Flute(pitch * octave, length * beat * 0.94f, last), at * beat, volume, 0.18f);
                last = pitch * octave;
            }
        }

        public void Strings(string notes, float volume, int repeat = 1)
        {
            foreach (var (pitch, at, length) in Read(notes, repeat))
                Wave.Mix(voices.String(pitch, length * beat + 0.5f, 0.8f), at * beat + Late(), volume, -0.25f);
        }

        /// <summary>
        /// Plays eight plucked notes in each bar. The pattern counts tones of the scale from the bar's root;
        /// a negative number is a rest.
        /// </summary>
        public void Run(string roots, int[] pattern, float volume)
        {
            var bar = 0;
            // Roots must be separated by exactly one space, since a second one would give an empty
            // root. Each root moves on by one bar, even if its pattern has rests.
            foreach (var root in roots.Split(' '))
            {
                for (var i = 0; i < pattern.Length; i++)
                {
                    if (pattern[i] < 0) continue;
                    // Halving puts the run one octave below the written root.
                    var pitch = PitchOf(root, pattern[i]) / 2;
                    var touch = i == 0 ? 0.75f : 0.45f + (float)random.NextDouble() * 0.15f;
                    // Notes are half a beat apart, so eight fill a bar. The first is plucked
                    // harder and louder to mark the bar: a volume of 0.36 becomes 0.432 there and
                    // 0.288 elsewhere.
                    Wave.Mix(voices.String(pitch, 1.9f, touch), (bar * BeatsInBar + i * 0.5f) * beat + Late(),
                        volume * (i == 0 ? 1.2f : 0.8f), 0.3f * MathF.Sin(i * 1.3f));
                }
                bar++;
            }
        }

        /// <summary>
        /// Sounds a quarter longer than asked, because the reed spends the last 35% of its length
        /// fading out.
        /// </summary>
        public void Reed(string tone, float at, float beats, float volume) =>
            Wave.Mix(voices.Reed(PitchOf(tone, 0), beats * beat * 1.25f), at * beat, volume);

        /// <summary>
        /// Sounds an octave above the written tone: "5'" over a ground of 293.66 rings at about
        /// 1760 Hz.
        /// </summary>
        public void Bell(string tone, float at, float volume) =>
            Wave.Mix(voices.Bell(PitchOf(tone, 0) * 2, 2.4f), at * beat, volume, -0.4f);

        /// <summary>
        /// Unlike the tuned instruments, it takes its pitch in hertz, after the beat.
        /// </summary>
        public void Drum(float at, float pitch, float volume) => Wave.Mix(voices.Drum(pitch, 0.55f, 0.2f), at * beat, volume);

        public void Stick(float at, float volume) => Wave.Mix(voices.Drum(1500, 0.03f, 1.5f), at * beat, volume, 0.35f);

        /// <summary>A small random delay, since musicians are never exactly on time.</summary>
        private float Late() => (float)random.NextDouble() * 0.008f;

        /// <summary>
        /// Yields pitch, start and length in beats. The position runs on through rests and repeats,
        /// so each repeat starts where the last one ended.
        /// </summary>
        private IEnumerable<(float Pitch, float At, float Length)> Read(string notes, int repeat)
        {
            var at = 0f;
            for (var i = 0; i < repeat; i++)
            {
                // Splits at any white space, so line breaks and double spaces between bars are
                // only for the eye. Each note needs its ":" and length.
                foreach (var note in notes.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
                {
                    var parts = note.Split(':');
                    var length = float.Parse(parts[1], CultureInfo.InvariantCulture);
                    if (parts[0] != "-") yield return (PitchOf(parts[0], 0), at, length);
                    at += length;
                }
            }
        }

        /// <summary>
        /// Counts up the five-tone scale, carrying into the next octave after 6. For "6," and 3
        /// above, place is 4 + 3 = 7, octave is 1 - 1 = 0 and the step is Steps[2], which gives the
        /// plain tone 3. The tone must begin with one of the five digits.
        /// </summary>
        private float PitchOf(string tone, int above)
        {
            var place = "12356".IndexOf(tone[0]) + above;
            var octave = place / Steps.Length + tone.Count(static c => c == '\'') - tone.Count(static c => c == ',');
            return ground * MathF.Pow(2, octave + Steps[place % Steps.Length] / 12f);
        }
    }
}
