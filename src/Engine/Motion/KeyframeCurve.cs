namespace Engine;

/// <summary>A value over time: smooth segments between keys, with the slopes that the keys set.</summary>
[Stored]
public sealed partial class KeyframeCurve
{
    private CurveKey[] keys = [];

    public KeyframeCurve() { }

    public KeyframeCurve(params ReadOnlySpan<CurveKey> keys) => Keys = keys.ToArray();

    /// <summary>Sorted by time. If two keys have the same time, the value jumps there from the first one to the second.</summary>
    [Stored]
    public CurveKey[] Keys
    {
        get => keys;
        set
        {
            keys = value ?? [];
            for (var i = 1; i < keys.Length; i++)
            {
                if (keys[i].Time >= keys[i - 1].Time) continue;
                keys = [.. keys.OrderBy(static key => key.Time)];
                return;
            }
        }
    }

    [Stored] public CurveWrap Wrap { get; set; }

    /// <summary>Two keys with a smooth curve between them, whose slope is 0 at both.</summary>
    public static KeyframeCurve Smooth(float fromTime, float fromValue, float toTime, float toValue) =>
        new(new CurveKey(fromTime, fromValue), new CurveKey(toTime, toValue));

    /// <summary>Two keys with a straight line between them.</summary>
    public static KeyframeCurve Line(float fromTime, float fromValue, float toTime, float toValue)
    {
        var slope = (toValue - fromValue) / (toTime - fromTime);
        return new KeyframeCurve(new CurveKey(fromTime, fromValue, slope, slope), new CurveKey(toTime, toValue, slope, slope));
    }

    /// <summary>The value at a time; 0 for a curve without keys.</summary>
    public float Evaluate(float time)
    {
        var all = keys;
        if (all.Length == 0) return 0;
        time = WrapTime(time, all[0].Time, all[^1].Time);
        if (!(time >= all[0].Time)) return all[0].Value;
        if (time >= all[^1].Time) return all[^1].Value;

        // Finds the last key that isn't after `time`. The next key is later, so that the segment's length isn't 0.
        var (low, high) = (0, all.Length - 1);
        while (high - low > 1)
        {
            var middle = (low + high) >> 1;
            if (all[middle].Time <= time) low = middle;
            else high = middle;
        }
        return Blend(in all[low], in all[high], time);
    }

    private static float Blend(in CurveKey from, in CurveKey to, float time)
    {
        var length = to.Time - from.Time;
        var s = (time - from.Time) / length;
        var rest = 1 - s;
        var climb = s * s * (3 - 2 * s);
        return from.Value + (to.Value - from.Value) * climb
            + length * s * rest * (from.OutSlope * rest - to.InSlope * s);
    }

    private float WrapTime(float time, float first, float last)
    {
        var length = last - first;
        if (Wrap == CurveWrap.Clamp || !(length > 0) || (time >= first && time <= last)) return time;
        var turns = (time - first) / length;
        var whole = MathF.Floor(turns);
        var share = turns - whole;
        if (Wrap == CurveWrap.PingPong && whole % 2 != 0) share = 1 - share;
        return first + share * length;
    }
}
