/*
 * Spreads the loading of a bundle's objects over frames: the constructor starts a routine that
 * moves one index through the entries, Progress is worked out from that index, and Assets stays
 * empty until the routine has set IsDone.
 */
using System.Diagnostics;

namespace Engine;

/// <summary>Loads a bundle's objects over several frames.</summary>
public sealed class BundleLoading : IRequest
{
    private const double MillisecondsInFrame = 4;

    private readonly Bundle bundle;
    private int next;

    internal BundleLoading(Bundle bundle)
    {
        this.bundle = bundle;
        Routines.Start(Load());
    }

    public bool IsDone { get; private set; }

    public float Progress => bundle.EntryCount == 0 ? 1 : (float)next / bundle.EntryCount;

    public Asset[] Assets => IsDone ? bundle.LoadedAssets : [];

    private IEnumerator<Wait> Load()
    {
        do
        {
            yield return Wait.NextFrame;
            var start = Stopwatch.GetTimestamp();
            // The time is checked only between two objects, so a single slow one can take longer
            // than the 4 ms.
            while (next < bundle.EntryCount && Stopwatch.GetElapsedTime(start).TotalMilliseconds < MillisecondsInFrame)
                bundle.Load(next++);
        }
        while (next < bundle.EntryCount);
        IsDone = true;
    }
}
