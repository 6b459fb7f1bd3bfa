namespace Engine;

/// <summary>
/// Changes something over time. It begins when the frame next moves the tweens, dies with its target without a word,
/// and tells of its end only when it really got there.
/// </summary>
[ForScripts]
public class Tween : IRequest
{
    /// <summary>Of a round that repeats: a long frame must not be held up by countless short ones.</summary>
    private const float ShortestRound = 0.001f;

    private static readonly List<Tween> Running = [];

    public static int RunningCount => Running.Count;

    private Action? begin;
    private Action<float>? apply;
    private readonly float seconds;
    private Destroyable? target;
    private Ease ease = Ease.OutQuad;
    private Action? done;
    private float delay;
    /// <summary>Into the round; below zero while the delay runs.</summary>
    private float time;
    private int rounds = 1;
    private int round;
    private bool swings;
    private bool hasBegun;
    private bool isInSequence;

    /// <summary>
    /// Calls with the eased share of the way, 0 to 1 and for some eases beyond. The beginning is told just before the first call.
    /// </summary>
    public Tween(Destroyable? target, float seconds, Action<float> apply, Action? begin = null)
    {
        (this.target, this.seconds, this.apply, this.begin) = (target, Math.Max(seconds, 0), apply, begin);
        Running.Add(this);
    }

    private protected Tween() => Running.Add(this);

    public bool IsDone { get; private set; }

    /// <summary>Runs on whatever the time scale says.</summary>
    public bool IsUnscaled { get; private set; }

    /// <summary>Of one round.</summary>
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
    /// Plays so many times, -1 for ever; each time from the start, or there and back. Sequences never run backwards.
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

    /// <summary>Leaves the target where it stands, without calling what follows.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Jumps to the end and tells of it.</summary>
    public void Finish()
    {
        if (HasEnded()) return;
        Begin();
        Apply(swings && rounds % 2 == 0 ? 0 : 1);
        if (IsDone) return;
        // Called last, and its error ends nothing else: a sequence goes on.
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

    /// <summary>A sequence moves it from now on.</summary>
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
            if (tween.IsDone && !tween.isInSequence) tween.LetGo();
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

    /// <summary>A reference to an ended tween must not keep its target and callbacks alive.</summary>
    internal virtual void LetGo() => (target, begin, apply, done) = (null, null, null, null);

    /// <summary>Ready to be played once more by a sequence that repeats. Its way stays the one of the first time.</summary>
    internal virtual void Rewind() => (time, round, IsDone) = (-delay, 0, false);

    /// <summary>Some curves only come close to their ends; a tween arrives.</summary>
    private protected virtual void Apply(float share) => apply?.Invoke(share switch
    {
        <= 0 => 0,
        >= 1 => ease == Ease.Punch ? 0 : 1,
        _ => ease.At(share),
    });

    /// <summary>Before the next round; the last one ends without it.</summary>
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
