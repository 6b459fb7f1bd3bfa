/// <summary>The average duration of the last frames.</summary>
public sealed class FrameTimeSmoother
{
    private readonly float[] times = new float[16];
    private int count;
    private int next;

    public void Add(float dt)
    {
        times[next] = dt;
        next = (next + 1) % times.Length;
        count = Math.Min(count + 1, times.Length);
    }

    public void Clear() => count = next = 0;

    /// <summary>0 before the first frame.</summary>
    public float Get()
    {
        var sum = 0f;
        for (var i = 0; i < count; i++) sum += times[i];
        return count == 0 ? 0 : sum / count;
    }
}
