/*
 * Measures what dispatching an event by name costs beyond calling the same listeners through one
 * delegate, then runs the JSON measurements.
 */
using GameEvent;

namespace Bench;

internal static class FoundationBench
{
    private const int Events = 100_000;
    private const int Listeners = 10;

    public static void Run(Figures figures)
    {
        MeasureEventBus(figures);
        JsonBench.Run(figures);
    }

    private static void MeasureEventBus(Figures figures)
    {
        var bus = new EventDispatcher();
        Action<long, float>? multicast = null;
        var sum = 0f;
        for (var i = 0; i < Listeners; i++)
        {
            // Declared inside the loop, so that each pair of listeners captures its own share.
            // Both ways run the same bodies and differ only in the call.
            var share = i * 0.1f;
            bus.AddEventListener<long, float>(CoreEvent.FIGHT_CHANGE_HP, (_, hp) => sum += hp * share);
            multicast += (_, hp) => sum += hp * share;
        }

        var times = Figures.Compare(15, Dispatch, CallAll);
        // Compare has already run Dispatch many times, so allocations of the first calls don't
        // count.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Dispatch();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;

        figures.Add("An event dispatched by name to ten listeners", Nanoseconds(times[0]), "ns");
        figures.Add("  the same listeners called as one delegate, without a name", Nanoseconds(times[1]), "ns");
        figures.Add("  bytes left to the garbage collector by 100,000 events", garbage, "bytes", 0);

        void Dispatch()
        {
            for (var i = 0; i < Events; i++) bus.Dispatch(CoreEvent.FIGHT_CHANGE_HP, 7L, 0.5f);
        }

        void CallAll()
        {
            for (var i = 0; i < Events; i++) multicast!(7L, 0.5f);
        }
    }

    /// <summary>
    /// Time for one event with its ten listeners together: 2 ms for 100,000 events are 20 ns.
    /// </summary>
    private static double Nanoseconds(double milliseconds) => milliseconds * 1e6 / Events;
}
