namespace Engine;

/// <summary>Tweens, pauses and calls one after another. Repeat and delay hold for the whole.</summary>
public sealed class TweenSequence : Tween
{
    private readonly List<(Tween Tween, float Start)> steps = [];
    private float length;
    private float played;

    private protected override float Length => length;

    /// <summary>At the end of what is there so far.</summary>
    public TweenSequence Append(Tween tween)
    {
        tween.LeaveToSequence();
        steps.Add((tween, length));
        length += tween.TotalLength;
        return this;
    }

    /// <summary>Together with the step appended last.</summary>
    public TweenSequence Join(Tween tween)
    {
        tween.LeaveToSequence();
        var start = steps.Count > 0 ? steps[^1].Start : 0;
        steps.Add((tween, start));
        length = Math.Max(length, start + tween.TotalLength);
        return this;
    }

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

    private protected override void Apply(float share)
    {
        var now = share * length;
        if (now < played) RewindSteps();
        for (var i = 0; i < steps.Count; i++)
        {
            var (tween, start) = steps[i];
            if (!tween.IsDone && now >= start) tween.Advance(now - Math.Max(played, start));
        }
        played = now;
    }

    private void RewindSteps()
    {
        played = 0;
        foreach (var (tween, _) in steps) tween.Rewind();
    }
}
