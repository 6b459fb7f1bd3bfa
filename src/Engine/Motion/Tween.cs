namespace Engine;

/// <summary>
/// Changes a value over time. It starts at the next update of the tweens, ends without callbacks if its target is destroyed, and
/// only calls `Then` callbacks when it has reached its end.
/// </summary>
[ForScripts]
public class Tween : IRequest
{
    /// <summary>The shortest repeated round, since a long frame must not run countless short ones.</summary>
    private const float ShortestRound = 0.001f;

    private static readonly List<Tween> Running = [];

    private Action? begin;
    private Action<float>? apply;
    private readonly float seconds;
    private Destroyable? target;
    private Ease ease = Ease.OutQuad;
    private Action? done;
    private float delay;

    /// <summary>The time within the round; negative during the delay.</summary>
    private float time;

    private int rounds = 1;
    private int round;
    private bool swings;
    private bool hasBegun;
    private bool isInSequence;

    /// <summary>
    /// `apply` gets the eased fraction, 0 to 1, and for some eases beyond. `begin` is called just before the first call.
    /// </summary>
    public Tween(Destroyable? target, float seconds, Action<float> apply, Action? begin = null)
    {
        (this.target, this.seconds, this.apply, this.begin) = (target, Math.Max(seconds, 0), apply, begin);
        Running.Add(this);
    }

    private protected Tween() => Running.Add(this);

    public static int RunningCount => Running.Count;

    public bool IsDone { get; private set; }

    /// <summary>Whether the tween ignores the time scale.</summary>
    public bool IsUnscaled { get; private set; }

    /// <summary>The length of one round.</summary>
    private protected virtual float Length => seconds;

    internal float TotalLength => delay + Length * Math.Max(rounds, 1);

    public Tween With(Ease with)
    {
        ease = with;
        return this;
    }

    public Tween After(float seconds)
    {
        seconds = Math.Max(seconds, 0);
        (delay, time) = (seconds, time + delay - seconds);
        return this;
    }

    /// <summary>
    /// Repeats the tween, -1 for ever: from the start each time, or back and forth with `swing`. Sequences can't swing.
    /// </summary>
    public Tween Repeat(int times, bool swing = false)
    {
        (rounds, swings) = (times == 0 ? 1 : times, swing && this is not TweenSequence);
        return this;
    }

    public Tween Unscaled(bool unscaled = true)
    {
        IsUnscaled = unscaled;
        return this;
    }

    public Tween Then(Action call)
    {
        done += call;
        return this;
    }

    /// <summary>Stops the tween without callbacks; the target stays where it is.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Jumps to the end and calls the callbacks.</summary>
    public void Finish()
    {
        if (HasEnded()) return;
        Begin();
        Apply(swings && rounds % 2 == 0 ? 0 : 1);
        if (HasEnded()) return;
        // Called last, so that an exception doesn't stop anything else: a sequence continues.
        IsDone = true;
        try
        {
            done?.Invoke();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    /// <summary>Ends a step of a sequence. The remaining rounds are played first, since they may contain calls.</summary>
    internal void Complete(float by)
    {
        if (rounds > 1) Advance(by);
        Finish();
    }

    /// <summary>Called when a sequence takes over the updates.</summary>
    internal void JoinSequence() => isInSequence = true;

    internal static void StepAll()
    {
        var count = Running.Count;
        var ended = false;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (!tween.isInSequence)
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
            if (tween.IsDone && !tween.isInSequence) tween.Release();
            ended |= tween.IsDone || tween.isInSequence;
        }
        if (ended) Running.RemoveAll(static t => t.IsDone || t.isInSequence);
    }

    internal static void Reset() => Running.Clear();

    internal void Advance(float by)
    {
        if (HasEnded()) return;
        time += by;
        if (time < 0) return;
        Begin();
        var length = rounds == 1 ? Length : Math.Max(Length, ShortestRound);
        while (time >= length)
        {
            if (rounds > 0 && round + 1 >= rounds)
            {
                Finish();
                return;
            }
            EndRound();
            if (IsDone) return;
            time -= length;
            round++;
        }
        Apply(swings && round % 2 == 1 ? 1 - time / length : time / length);
    }

    /// <summary>Clears all references, since code may keep an ended tween.</summary>
    internal virtual void Release() => (target, begin, apply, done) = (null, null, null, null);

    /// <summary>Prepares the tween for another round of its sequence. Start and end stay those of the first round.</summary>
    internal virtual void Rewind() => (time, round, IsDone) = (-delay, 0, false);

    /// <summary>Sets the exact end values, which some curves only approach.</summary>
    private protected virtual void Apply(float share) => apply?.Invoke(share switch
    {
        <= 0 => 0,
        >= 1 => ease == Ease.Punch ? 0 : 1,
        _ => ease.At(share),
    });

    /// <summary>Called before each further round, but not after the last one.</summary>
    private protected virtual void EndRound() { }

    private bool HasEnded()
    {
        if (target is { IsDestroyed: true }) Stop();
        return IsDone;
    }

    private void Begin()
    {
        if (hasBegun) return;
        hasBegun = true;
        begin?.Invoke();
    }
}
