using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Mixes all sounds into one stream for the sound device. Without a device, the frame's clock advances them, so that sounds still
/// end in time. The mix can be recorded in both cases.
/// </summary>
public static unsafe class SoundMixer
{
    public const int Rate = 44100;
    private const int BufferFrames = 2048;

    private static readonly Lock Guard = new();
    private static readonly List<SoundVoice> Voices = [];
    private static readonly float[] Mixed = new float[BufferFrames * 2];
    private static SDL_AudioStream* stream;
    private static double owedSeconds;
    private static float lastVolume = 1;
    private static List<float>? recording;

    /// <summary>Whether a device plays the mix.</summary>
    public static bool HasDevice => stream is not null;

    /// <summary>The volume of all sounds.</summary>
    public static float Volume { get; set; } = 1;

    public static void Open()
    {
        if (HasDevice || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (HasDevice) SDL_ResumeAudioStreamDevice(stream);
        else SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    public static void Close()
    {
        if (!HasDevice) return;
        SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    public static void StartRecording()
    {
        lock (Guard) recording = [];
    }

    /// <summary>Ends the recording and returns its stereo samples.</summary>
    public static float[] StopRecording()
    {
        lock (Guard)
        {
            float[] result = [.. recording ?? []];
            recording = null;
            return result;
        }
    }

    internal static void Add(SoundVoice voice)
    {
        lock (Guard) Voices.Add(voice);
    }

    /// <summary>
    /// The part of its level at which a sound starts beside others of the same clip that start at the same moment. Equal waves
    /// add up to far more than different ones: a group of monsters would drown everything else.
    /// </summary>
    internal static float ShareBesideEqual(SoundClip clip, float level)
    {
        var sum = 0f;
        lock (Guard)
        {
            foreach (var voice in Voices)
                if (voice is { IsNew: true, HasEnded: false, Volume: > 0 } && voice.Clip == clip) sum += voice.Volume;
        }
        return sum > 0 && level > 0 ? (MathF.Sqrt(sum * sum + level * level) - sum) / level : 1;
    }

    internal static void Reset()
    {
        lock (Guard) Voices.Clear();
        (owedSeconds, lastVolume) = (0, Volume);
    }

    /// <summary>Called once a frame: without a device, advances the sounds silently.</summary>
    internal static void Step(float seconds)
    {
        if (HasDevice) return;
        owedSeconds = Math.Min(owedSeconds + seconds, 1);
        while (owedSeconds > 0)
        {
            var frames = Math.Min((int)Math.Ceiling(owedSeconds * Rate), BufferFrames);
            owedSeconds -= (double)frames / Rate;
            Mix(Mixed.AsSpan(0, frames * 2));
        }
    }

    private static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Guard)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
                if (!Voices[i].MixInto(stereo)) Voices.RemoveAt(i);
            // Gradual too: while the player moves a slider, steps would crackle.
            var goal = Volume;
            var rise = (goal - lastVolume) / stereo.Length;
            foreach (ref var sample in stereo) sample = Soften(sample * (lastVolume += rise));
            lastVolume = goal;
            recording?.AddRange(stereo);
        }
    }

    /// <summary>Bends loud samples so that they stay below 1. Cut off there, many sounds at once would crackle.</summary>
    private static float Soften(float sample)
    {
        const float bend = 0.8f, room = 1 - bend;
        var excess = MathF.Abs(sample) - bend;
        return excess <= 0 ? sample : MathF.CopySign(bend + room * excess / (excess + room), sample);
    }

    /// <summary>Called on the device's own thread when it needs more samples.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint _, SDL_AudioStream* target, int missingBytes, int totalBytes)
    {
        const int frameBytes = 2 * sizeof(float);
        for (var missing = (missingBytes + frameBytes - 1) / frameBytes; missing > 0; missing -= BufferFrames)
        {
            var part = Mixed.AsSpan(0, Math.Min(missing, BufferFrames) * 2);
            Mix(part);
            fixed (float* samples = part) SDL_PutAudioStreamData(target, (nint)samples, part.Length * sizeof(float));
        }
    }
}
