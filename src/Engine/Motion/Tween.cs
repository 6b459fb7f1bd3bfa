using System.Numerics;

namespace Engine;

/// <summary>
/// Changes something over time. It sets out in the frame after it was made, dies with its target without a word,
/// and tells of its end only when it really got there.
/// </summary>
public class Tween : IRequest
{
    private static readonly List<Tween> Running = [];

    private readonly Action? begin;
    private readonly Action<float>? apply;
    private Destroyable? target;
    private Ease ease = Ease.OutQuad;
    private Action? done;
    private float delay;
    private float time;
    private float seconds;
    private int loops = 1;
    private bool swings;
    private bool hasBegun;

    /// <summary>Calls with the eased share of the way, 0 to 1 and for some eases beyond. The beginning is told just before the first call.</summary>
    public Tween(Destroyable? target, float seconds, Action<float> apply, Action? begin = null)
    {
        (this.target, this.seconds, this.apply, this.begin) = (target, Math.Max(seconds, 0), apply, begin);
        Running.Add(this);
    }

    private protected Tween() => Running.Add(this);

    public bool IsDone { get; private set; }

    /// <summary>Runs on whatever the time scale says.</summary>
    public bool IsUnscaled { get; private set; }

    private protected virtual float Length => seconds;

    internal float TotalLength => delay + Length * Math.Max(loops, 1);

    public Tween With(Ease with)
    {
        ease = with;
        return this;
    }

    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Plays so many times, -1 for ever; each time from the start, or there and back.</summary>
    public Tween Repeat(int times, bool swing = false)
    {
        (loops, swings) = (times == 0 ? 1 : times, swing);
        return this;
    }

    public Tween Unscaled(bool unscaled = true)
    {
        IsUnscaled = unscaled;
        return this;
    }

    /// <summary>Ends quietly when this is destroyed.</summary>
    public Tween DiesWith(Destroyable thing)
    {
        target = thing;
        return this;
    }

    public Tween Then(Action call)
    {
        done += call;
        return this;
    }

    /// <summary>Leaves everything where it stands and tells nobody.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Jumps to the end and tells of it.</summary>
    public void Finish()
    {
        if (IsDone) return;
        Begin();
        Apply(swings && loops % 2 == 0 ? 0 : 1);
        End();
    }

    /// <summary>A sequence takes it over and moves it from now on.</summary>
    internal void LeaveToSequence() => Running.Remove(this);

    internal static void StepAll()
    {
        var count = Running.Count;
        var ended = false;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (!tween.IsDone)
            {
                try
                {
                    tween.Advance(tween.IsUnscaled ? Clock.UnscaledFrameTime : Clock.FrameTime);
                }
                catch (Exception exception)
                {
                    EngineLog.Exception(exception);
                    tween.Stop();
                }
            }
            ended |= tween.IsDone;
        }
        if (ended) Running.RemoveAll(static t => t.IsDone);
    }

    internal static void Reset() => Running.Clear();

    /// <summary>Moves on; returns the time left over after its end.</summary>
    internal float Advance(float by)
    {
        if (IsDone) return by;
        if (target is { IsDestroyed: true })
        {
            Stop();
            return by;
        }
        time += by;
        if (time < delay) return 0;
        Begin();
        var length = Length;
        var at = time - delay;
        var round = length > 0 ? (int)Math.Min(at / length, int.MaxValue) : loops < 0 ? 0 : loops;
        if (loops > 0 && round >= loops)
        {
            Apply(swings && loops % 2 == 0 ? 0 : 1);
            End();
            return at - length * loops;
        }
        var share = length > 0 ? at / length - round : 1;
        Apply(swings && round % 2 == 1 ? 1 - share : share);
        return 0;
    }

    /// <summary>Ready to be played once more by a sequence that repeats.</summary>
    internal virtual void Rewind() => (time, IsDone) = (0, false);

    private protected virtual void Apply(float share) => apply!(ease.At(share));

    private void Begin()
    {
        if (hasBegun) return;
        hasBegun = true;
        begin?.Invoke();
    }

    private void End()
    {
        IsDone = true;
        done?.Invoke();
    }
}
