/*
 * Plays about an hour of frames in which scripts open and destroy panels and start timers, then
 * checks that script memory, managed memory and the number of script-side objects stay near a
 * baseline. The test loop sends an event, steps the world and lets the script state collect in
 * each frame. `Measure` supplies the baseline during the loop and the final figures after it.
 * Whatever the scripts failed to release would pile up over the rounds and break the margins.
 */
namespace Game.Tests;

/// <summary>The scripts' part of an hour of play.</summary>
public sealed class ScriptEnduranceTests : ScriptHostTest
{
    private const int FramesInAMinute = 3600;

    [Fact]
    public void An_hour_of_events_timers_and_panels_leaves_memory_flat()
    {
        new SceneObject("Timers").Add<GlobalTimer>();
        // Every half second the beat destroys the open panel or builds one with ten labels, and
        // starts a short timer that stops itself. Its end callback clears the entry in `timers`,
        // so the table does not hold on to finished timers.
        Start("""
            local heard, panel, count = 0, nil, 0
            timers = {}
            function LuaEventDispatch(name, value) heard = heard + value end

            local function open()
              panel = SceneObject('Panel')
              panel.LocalPosition = Vector3(count, 0, 0)
              for i = 1, 10 do
                local label = UtilsForUI.AddChild(panel, SceneObject('Label' .. i))
                label.LocalPosition = label.LocalPosition + Vector3(0, i, 0)
              end
              count = count + 1
            end

            TimerForLua():BeginTimerBeat(0.5, function()
              if panel then panel:Destroy() panel = nil else open() end
              local timer = TimerForLua()
              timer:BeginTimer(0, 0.1, function() timer:StopTimer() end, function() timers[count] = nil end)
              timers[count] = timer
            end)
            """);
        var host = Host.GetMainState()!;

        var (scripts, core, objects) = (0L, 0L, 0);
        // The last baseline is taken at minute 25, so the growth of the remaining 35 rounds is
        // what counts.
        for (var minute = 0; minute <= 60; minute++)
        {
            for (var frame = 0; frame < FramesInAMinute; frame++)
            {
                CoreDispatcher.DispatchToLua("TICK", frame);
                World.StepUnseen();
                host.Collect();
            }
            // Tables grow when garbage is collected late, and never shrink. Regular collections show their final size early.
            if (minute % 5 == 0 && minute < 30) (scripts, core, objects) = Measure(host);
            else if (minute % 5 == 0) Measure(host);
        }
        var after = Measure(host);
        Assert.InRange(after.Scripts, 0, scripts + 300_000);
        Assert.InRange(after.Core, 0, core + 300_000);
        Assert.InRange(after.Objects, 0, objects + 20);
        Assert.Equal(true, Value("jit.status()"));
        Assert.Empty(LoggedErrors);
    }

    private static (long Scripts, long Core, int Objects) Measure(LuaState host)
    {
        // Finalizers run between two script collections, so that what one collector lets go can be
        // picked up by the other in the next round.
        for (var i = 0; i < 3; i++)
        {
            host.CollectAll();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            host.Collect();
        }
        return (host.Memory, GC.GetTotalMemory(true), host.ObjectCount);
    }
}
