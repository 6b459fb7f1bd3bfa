namespace Engine;

/// <summary>A number of particles that are emitted together, at a time after the emitter's start.</summary>
public readonly record struct ParticleBurst(float Time, int Count);

/// <summary>Where particles start. Except for the box, they move away from the middle, and in a cone also forward.</summary>
public enum EmitterShape
{
    /// <summary>A point from which particles move forward.</summary>
    Point,
    Sphere,
    /// <summary>A disc from which particles spread at an angle.</summary>
    Cone,
    /// <summary>A ring that is flat on the ground.</summary>
    Ring,
    Box,
}

/// <summary>
/// Emits particles, such as sparks, smoke or leaves. It starts from the beginning whenever its object is activated.
/// </summary>
public sealed partial class ParticleEmitter : SceneRenderer
{
    private static readonly List<ParticleEmitter> Stepping = [];
    private static readonly List<ParticleEmitter> Below = [];

    private Particle[] particles = [];
    private int count;
    private float waiting;
    private float delayLeft;
    private float ringShare;
    private bool isEmitting;
    private Bounds bounds = Bounds.Empty;

    /// <summary>Seconds until the emitter stops or, if it loops, starts again.</summary>
    [Stored] public float Duration { get; set; } = 1;

    [Stored] public float Delay { get; set; }

    [Stored] public bool Loops { get; set; } = true;

    /// <summary>Whether it starts as if one round had already passed.</summary>
    [Stored] public bool StartsFull { get; set; }

    [Stored] public bool PlaysOnStart { get; set; } = true;

    /// <summary>Particles in a second.</summary>
    [Stored] public float Rate { get; set; } = 10;

    [Stored] public List<ParticleBurst> Bursts { get; set; } = [];

    [Stored] public int MostParticles { get; set; } = 200;

    /// <summary>Whether emitted particles stay in place when the object moves.</summary>
    [Stored] public bool InWorldSpace { get; set; }

    /// <summary>1 is normal speed; 0 stops everything.</summary>
    public float PlaybackSpeed { get; set; } = 1;

    /// <summary>Seconds since the start of the present round. Setting it doesn't change existing particles.</summary>
    public float Time { get; set; }

    public int ParticleCount => count;

    public bool IsPaused { get; private set; }

    /// <summary>Whether it still emits particles, or any exist.</summary>
    public bool IsAlive => isEmitting || count > 0;

    public override Bounds WorldBounds => InWorldSpace ? bounds : bounds.Transform(Object.ToWorld);

    /// <summary>Starts, or continues after a pause. A disabled emitter starts when it is enabled.</summary>
    public void Play(bool withChildren = true)
    {
        if (withChildren) ForChildren(static e => e.Play(false));
        if (IsPaused)
        {
            IsPaused = false;
            return;
        }
        if (isEmitting) return;
        isEmitting = true;
        if (IsRunning) Begin();
    }

    /// <summary>Stops emitting. Existing particles remain until their end, or are removed if `clear` is set.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        if (withChildren) ForChildren(clear ? static e => e.Stop(false, true) : static e => e.Stop(false));
        (isEmitting, IsPaused, Time) = (false, false, 0);
        if (clear) Clear();
    }

    public void Pause(bool withChildren = true)
    {
        if (withChildren) ForChildren(static e => e.Pause(false));
        IsPaused = IsAlive;
    }

    public void Clear()
    {
        count = 0;
        bounds = Bounds.Empty;
    }

    /// <summary>Emits particles now, even if the emitter is stopped.</summary>
    public void Emit(int number)
    {
        number = Math.Min(number, MostParticles - count);
        if (number <= 0) return;
        if (count + number > particles.Length) Array.Resize(ref particles, Math.Max(particles.Length * 2, count + number));
        RandomSource.Swap();
        for (var i = 0; i < number; i++) Create(out particles[count++]);
        RandomSource.Swap();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stepping.Add(this);
        isEmitting |= PlaysOnStart;
        if (isEmitting) Begin();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stepping.Remove(this);
        Stop(withChildren: false, clear: true);
    }

    internal static void StepAll()
    {
        var seconds = Clock.FrameTime;
        for (var i = 0; i < Stepping.Count; i++)
        {
            var emitter = Stepping[i];
            if (emitter.IsAlive && !emitter.IsPaused) emitter.Advance(seconds * emitter.PlaybackSpeed);
        }
    }

    private void ForChildren(Action<ParticleEmitter> action)
    {
        Object.GetAllBelow(Below, hiddenToo: true);
        foreach (var emitter in Below)
            if (emitter != this) action(emitter);
        Below.Clear();
    }

    private void Begin()
    {
        (waiting, delayLeft) = (0, Delay);
        if (!StartsFull) return;
        // Long steps are precise enough, since the start of these particles isn't seen.
        for (var past = 0f; past < Duration; past += 0.05f) Advance(0.05f);
    }

    private void Advance(float seconds)
    {
        if (seconds <= 0) return;
        Move(seconds);
        if (isEmitting) SendOut(seconds);
        RefreshBounds();
    }

    private void SendOut(float seconds)
    {
        if (delayLeft > 0)
        {
            delayLeft -= seconds;
            if (delayLeft > 0) return;
            seconds = -delayLeft;
        }
        var from = Time;
        Time += seconds;
        SendBursts(from, Time);
        waiting += Math.Min(seconds, Loops ? seconds : Math.Max(Duration - from, 0)) * Rate;
        if (waiting >= 1)
        {
            Emit((int)waiting);
            waiting -= (int)waiting;
        }
        if (Time < Duration) return;
        if (!Loops || Duration <= 0)
        {
            (isEmitting, Time) = (false, 0);
            return;
        }
        Time %= Duration;
        SendBursts(0, Time);
    }

    private void SendBursts(float from, float to)
    {
        foreach (var burst in Bursts)
            if (burst.Time >= from && burst.Time < to) Emit(burst.Count);
    }
}
