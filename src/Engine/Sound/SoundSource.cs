namespace Engine;

/// <summary>Plays a clip, and any number of other clips at the same time.</summary>
public sealed partial class SoundSource : Component
{
    private static readonly List<SoundSource> Sounding = [];

    private readonly List<(SoundVoice Voice, float Volume)> shots = [];
    private SoundVoice? voice;
    private bool isSounding;

    [Stored] public SoundClip? Clip { get; set; }

    [Stored] public float Volume { get; set; } = 1;

    [Stored] public float Pitch { get; set; } = 1;

    [Stored] public bool Loops { get; set; }

    /// <summary>Whether the clip starts when the component is enabled.</summary>
    [Stored] public bool PlaysOnEnable { get; set; } = true;

    /// <summary>Null to use only the source's own volume.</summary>
    public SoundGroup? Group { get; set; }

    /// <summary>Whether the source also plays while the game is held.</summary>
    public bool IsHeardWhileHeld { get; set; }

    /// <summary>Whether the clip or one from `PlayOnce` is playing.</summary>
    public bool IsPlaying => voice is { HasEnded: false } || shots.Exists(static s => !s.Voice.HasEnded);

    /// <summary>The position in the clip, in seconds.</summary>
    public float Time => voice is null ? 0 : (float)(voice.Position / voice.Clip.Rate);

    private float Level => Volume * (Group?.TotalVolume ?? 1);

    /// <summary>Starts the clip from its beginning, after a delay. Does nothing without a clip.</summary>
    public void Play(float delay = 0)
    {
        Silence(ref voice);
        if (!IsRunning || !Clip.Exists()) return;
        voice = Start(Clip, delay);
        voice.Loops = Loops;
        SoundMixer.Add(voice);
    }

    /// <summary>Plays a clip once, in addition to those that are already playing.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1)
    {
        if (!IsRunning || !clip.Exists()) return;
        var shot = Start(clip, 0);
        volume *= SoundMixer.ShareBesideEqual(clip, volume * shot.Volume);
        shot.Volume *= volume;
        shots.Add((shot, volume));
        SoundMixer.Add(shot);
    }

    public void Stop()
    {
        Silence(ref voice);
        foreach (var (shot, _) in shots) shot.HasEnded = true;
        shots.Clear();
    }

    internal static void StepAll()
    {
        for (var i = Sounding.Count - 1; i >= 0; i--) Sounding[i].Follow(i);
        SoundMixer.Step(Clock.MachineFrameTime);
    }

    protected override void OnEnable()
    {
        if (PlaysOnEnable) Play();
    }

    protected override void OnDisable() => Stop();

    private SoundVoice Start(SoundClip clip, float delay)
    {
        if (!isSounding) Sounding.Add(this);
        isSounding = true;
        return new SoundVoice(clip)
        {
            Volume = Level,
            Pitch = Pitch,
            SecondsUntilStart = delay,
            IsHeardWhileHeld = IsHeardWhileHeld,
        };
    }

    /// <summary>Applies changes of volume and pitch; a silent source is skipped until it plays again.</summary>
    private void Follow(int place)
    {
        var level = Level;
        if (voice is not null) (voice.Volume, voice.Pitch, voice.Loops) = (level, Pitch, Loops);
        for (var i = shots.Count - 1; i >= 0; i--)
        {
            shots[i].Voice.Volume = shots[i].Volume * level;
            if (shots[i].Voice.HasEnded) shots.RemoveAt(i);
        }
        if (shots.Count > 0 || voice is { HasEnded: false }) return;
        Sounding.RemoveAt(place);
        isSounding = false;
    }

    private static void Silence(ref SoundVoice? voice)
    {
        voice?.HasEnded = true;
        voice = null;
    }
}
