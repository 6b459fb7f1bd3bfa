/*
 * Plays its steps by one clock: the base class handles delay, rounds and callbacks and gives
 * `Apply` the share of the round, which `PlayTo` turns into time for each step. Added tweens leave
 * the general update, and the sequence advances, rewinds and releases them instead. A step's place
 * is fixed when it is added, so its delay and repeats must be set before.
 */
namespace Engine;

/// <summary>Tweens, pauses and calls in sequence. Repetition and delay apply to the whole sequence.</summary>
[ForScripts]
public sealed class TweenSequence : Tween
{
    private readonly List<(Tween Tween, float Start, float End)> steps = [];
    private float length;
    private float played;

    private protected override float Length => length;

    /// <summary>Adds a tween after the existing steps.</summary>
    public TweenSequence Append(Tween tween) => Add(tween, length);

    /// <summary>Adds a tween that runs together with the last appended step.</summary>
    public TweenSequence Join(Tween tween) => Add(tween, steps.Count > 0 ? steps[^1].Start : 0);

    /// <summary>
    /// Moves the end, but not the start that `Join` uses: after a step of 1 second and a pause of
    /// 2, a joined tween starts at 0.
    /// </summary>
    public TweenSequence AppendPause(float seconds)
    {
        length += seconds;
        return this;
    }

    public TweenSequence AppendCall(Action call) => Append(new Tween(null, 0, static _ => { }).Then(call));

    internal override void Rewind()
    {
        base.Rewind();
        RewindSteps();
    }

    internal override void Release()
    {
        base.Release();
        foreach (var (tween, _, _) in steps)
        {
            tween.Stop();
            tween.Release();
        }
    }

    /// <summary>
    /// The ease isn't used here, so `With` has no effect on a sequence.
    /// </summary>
    private protected override void Apply(float share) => PlayTo(share * length);

    private protected override void EndRound()
    {
        PlayTo(length);
        RewindSteps();
    }

    private TweenSequence Add(Tween tween, float start)
    {
        // The sequence would contain itself without end.
        if (tween == this || (tween is TweenSequence other && other.Holds(this)))
            throw new InvalidOperationException("A sequence cannot be a part of itself.");
        tween.JoinSequence();
        var end = start + tween.TotalLength;
        steps.Add((tween, start, end));
        length = Math.Max(length, end);
        return this;
    }

    private bool Holds(Tween tween) =>
        steps.Exists(step => step.Tween == tween || (step.Tween is TweenSequence inner && inner.Holds(tween)));

    private void PlayTo(float now)
    {
        for (var i = 0; i < steps.Count && !IsDone; i++)
        {
            var (tween, start, end) = steps[i];
            // A step gets only time after its own start: one that starts at 1 gets 0.2 when the
            // sequence goes from 0.9 to 1.2. Steps that are done ignore the call.
            if (now >= end) tween.Complete(end - Math.Max(played, start));
            else if (now >= start) tween.Advance(now - Math.Max(played, start));
        }
        played = now;
    }

    private void RewindSteps()
    {
        played = 0;
        foreach (var (tween, _, _) in steps) tween.Rewind();
    }
}
