/*
 * Checks the two monitors that follow a load through its steps and report when it hangs or when
 * the steps come in a wrong order. The constructor adds the timer object and sends error reports
 * to a list, so a test feeds in steps, lets time pass and compares the texts. Both monitors write
 * to that same list, which is why one assertion covers them together.
 */
using System.Text;

namespace Game.Tests.FightFlow;

public sealed class LoadingMonitorTests : GameTest
{
    private readonly List<string> reports = [];
    private readonly LoadingMonitor panel = new();
    private readonly SceneLoadingMonitor scenes = new();

    public LoadingMonitorTests()
    {
        new SceneObject("Timer").Add<GlobalTimer>();
        ErrorReport.Reporter = (_, text, _) => reports.Add(text);
    }

    [Fact]
    public void Only_a_load_that_hangs_is_reported_and_only_once()
    {
        panel.BeginMonitor(To(1001));
        panel.SetMonitorState(PanelLoadingState.OpenPanel, null);
        panel.FinishMonitor(To(1001));
        // Fifty seconds pass here without a report because the load has finished; the same time
        // after an unfinished Begin gives one below.
        StepFrames(5, 10);
        Assert.Empty(reports);
        panel.BeginMonitor(To(1002));
        StepFrames(5, 10);
        Assert.Equal(["Stucked at PanelLoading CommonLoading scene [ targetSceneId = 1002 ] "], reports);
        // A new load may begin after one that was reported as stuck, without a second report about
        // the old one.
        panel.BeginMonitor(To(1003));
        scenes.FinishMonitor(To(1003));
        Assert.Single(reports);
    }

    [Theory]
    [InlineData(1, "PanelLoading CommonLoading scene not finish current=OpenPanel set=1 ")]
    [InlineData(2, "PanelLoading CommonLoading scene duplicate current=OpenPanel set=Begin ")]
    [InlineData(3, "PanelLoading CommonLoading Finish not same scene current=1001 end=1002 ")]
    [InlineData(4, "SceneLoading scene not finish current=DoSwap set=DoSwap ")]
    [InlineData(5, "SceneLoading scene duplicate current=OutBaseLoader set=InBaseLoader ")]
    [InlineData(6, "SceneLoading Finish not same scene current=1001 end=1002 ")]
    public void Steps_out_of_order_are_reported(int fault, string expected)
    {
        // These three calls are in order and add no report, so the single text expected at the end
        // comes from the fault alone.
        panel.BeginMonitor(To(1001));
        panel.SetMonitorState(PanelLoadingState.OpenPanel, null);
        scenes.SetMonitorState(SceneLoadingState.DoSwap, To(1001));
        switch (fault)
        {
            case 1: panel.BeginMonitor(To(1001)); break;
            case 2: panel.SetMonitorState(PanelLoadingState.Begin, null); break;
            case 3: panel.FinishMonitor(To(1002)); break;
            // `DoSwap` is still the current step for scene 1001, so setting it again counts as not
            // finished.
            case 4: scenes.SetMonitorState(SceneLoadingState.DoSwap, To(1002)); break;
            case 5:
                // Moving on to `OutBaseLoader` is allowed; going back to `InBaseLoader` after it
                // is what gets reported.
                scenes.SetMonitorState(SceneLoadingState.OutBaseLoader, null);
                scenes.SetMonitorState(SceneLoadingState.InBaseLoader, null);
                break;
            case 6: scenes.FinishMonitor(To(1002)); break;
        }
        Assert.Equal([expected], reports);
    }

    [Fact]
    public void The_log_names_the_last_requests()
    {
        for (var id = 1; id <= 7; id++)
        {
            scenes.SetMonitorState(SceneLoadingState.ChangeMapTos,
                new m_map_change_map_tos { change_id = id, param = 5, point_index = 1 });
            scenes.SetMonitorState(SceneLoadingState.SwapScene, To(id));
        }
        var log = new StringBuilder();
        scenes.RefreshLogStringBuilder(log);
        // After ids 1 to 7, the first list starts at 4 and the second at 2: older requests have
        // been dropped, and the two lists keep different numbers of them. The second value in the
        // swap list varies from run to run, so the pattern accepts any number there.
        Assert.Matches(@"^\[\(4; 5; 1\),.*\(7; 5; 1\)\]\[\(2; [\d.]+\),.*\(7; [\d.]+\)\]\[-1\.00,-1\.00,Finish\]$",
            log.ToString());
    }

    private static LoadingData To(int scene) => new() { sceneId = scene };
}
