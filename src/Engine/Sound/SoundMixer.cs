using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Mixes all voices into one stream for the sound device. Without a device the frame clock takes its place,
/// so that sounds end when they should. What is mixed can be recorded either way.
/// </summary>
public static unsafe class SoundMixer
{
    public const int Rate = 44100;
    private const int BufferFrames = 2048;

    private static readonly Lock Guard = new();
    private static readonly List<SoundVoice> Voices = [];
    private static readonly float[] Silent = new float[BufferFrames * 2];
    private static AudioStream stream;
    private static double owedSeconds;
    private static List<float>? recording;

    /// <summary>Whether a device plays the mix.</summary>
    public static bool HasDevice { get; private set; }

    /// <summary>Over everything.</summary>
    public static float Volume { get; set; } = 1;

    public static void Open()
    {
        if (HasDevice) return;
        Raylib.InitAudioDevice();
        // Most calls are fatal without a device, so none is made then.
        if (!Raylib.IsAudioDeviceReady()) return;
        Raylib.SetAudioStreamBufferSizeDefault(BufferFrames);
        stream = Raylib.LoadAudioStream(Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        HasDevice = true;
    }

    public static void Close()
    {
        if (!HasDevice) return;
        HasDevice = false;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    public static void StartRecording()
    {
        lock (Guard) recording = [];
    }

    /// <summary>The stereo samples since the recording began.</summary>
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

    internal static void Remove(SoundVoice voice)
    {
        lock (Guard) Voices.Remove(voice);
    }

    internal static void Reset()
    {
        lock (Guard) Voices.Clear();
        owedSeconds = 0;
    }

    /// <summary>Once a frame: plays on in silence when there is no device.</summary>
    internal static void Step(float seconds)
    {
        if (HasDevice) return;
        owedSeconds = Math.Min(owedSeconds + seconds, 1);
        while (owedSeconds > 0)
        {
            var frames = Math.Min((int)Math.Ceiling(owedSeconds * Rate), BufferFrames);
            owedSeconds -= (double)frames / Rate;
            Mix(Silent.AsSpan(0, frames * 2));
        }
    }

    private static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Guard)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
            {
                Voices[i].MixInto(stereo);
                if (Voices[i].HasEnded) Voices.RemoveAt(i);
            }
            foreach (ref var sample in stereo) sample = Math.Clamp(sample * Volume, -1, 1);
            recording?.AddRange(stereo);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => Mix(new Span<float>(buffer, (int)frames * 2));
}
