/*
 * Checks that scene changes run one at a time and in order. SetMonitorState receives the stages:
 * the first two only enter short histories, DoSwap starts the timed watch through BeginMonitor,
 * and later stages may only raise the state. FinishMonitor ends the watch and allows the next
 * DoSwap. After a fault, InErrorMonitor blocks further changes, so histories and state stay as
 * they were for the log.
 */
using System.Text;

/// <summary>Watches changes of scene, and remembers the last requests for the report.</summary>
public sealed class SceneLoadingMonitor : LoadingWatch
{
    private const int MapsKept = 4;
    private const int ScenesKept = 6;

    private readonly Queue<m_map_change_map_tos?> m_toSceneList = [];
    private readonly Queue<(int Scene, double Time)> m_loadingSceneList = [];
    private SceneLoadingState m_state = SceneLoadingState.Finish;

    /// <param name="data">The message that requests another map, or the request for a scene.</param>
    public void SetMonitorState(SceneLoadingState state, object? data)
    {
        if (LoadingManager.InErrorMonitor) return;
        switch (state)
        {
            case SceneLoadingState.ChangeMapTos:
                // Data of another type becomes null, which still takes a place and is logged as
                // "(; ; )".
                Keep(m_toSceneList, data as m_map_change_map_tos, MapsKept);
                break;
            case SceneLoadingState.SwapScene when data is LoadingData request:
                Keep(m_loadingSceneList, (request.sceneId, Clock.RealTime), ScenesKept);
                break;
            // This case must stay before the next one, or a swap during a running load would
            // replace its scene and timer unreported.
            case SceneLoadingState.DoSwap when m_state != SceneLoadingState.Finish:
                ThrowError("SceneLoading scene not finish current={0} set={1} ", m_state, state);
                break;
            case SceneLoadingState.DoSwap when data is LoadingData request:
                BeginMonitor(request);
                m_state = state;
                break;
            // An equal state passes. After Finish (1001), InBaseLoader (400) is lower and falls to
            // the next case as a fault.
            case > SceneLoadingState.DoSwap when state >= m_state:
                m_state = state;
                break;
            case > SceneLoadingState.DoSwap:
                ThrowError("SceneLoading scene duplicate current={0} set={1} ", m_state, state);
                break;
        }
    }

    public void BeginMonitor(LoadingData request)
    {
        if (LoadingManager.InErrorMonitor) return;
        if (request.sceneId == m_sceneID) ThrowError("SceneLoading same scene current={0} ", m_sceneID);
        else Begin(request, $"Stucked at SceneLoading scene [ targetSceneId = {request.sceneId} ]");
    }

    public void FinishMonitor(LoadingData request)
    {
        if (LoadingManager.InErrorMonitor) return;
        if (request.sceneId != m_sceneID)
        {
            ThrowError("SceneLoading Finish not same scene current={0} end={1} ", m_sceneID, request.sceneId);
            return;
        }
        End();
        m_state = SceneLoadingState.Finish;
    }

    protected override void RefreshLogStringBuilderContent(StringBuilder log)
    {
        // The caller writes the outer brackets, so each "][" closes one group and opens the next:
        // maps, scenes, current load.
        log.AppendJoin(',', m_toSceneList.Select(static map => $"({map?.change_id}; {map?.param}; {map?.point_index})"))
            .Append("][");
        log.AppendJoin(',', m_loadingSceneList.Select(static scene => $"({scene.Scene}; {scene.Time:f2})")).Append("][");
        AppendTimes(log);
        log.Append($",{m_state}");
        AppendRequest(log);
    }

    /// <summary>
    /// Drops the oldest items first: with 4 kept and a limit of 4, one goes before the new one
    /// enters. The limit must be at least 1, since Dequeue throws on an empty queue.
    /// </summary>
    private static void Keep<T>(Queue<T> last, T item, int most)
    {
        while (last.Count >= most) last.Dequeue();
        last.Enqueue(item);
    }
}
