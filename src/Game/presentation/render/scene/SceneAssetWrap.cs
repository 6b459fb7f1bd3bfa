namespace MORV.SceneExt;

/// <summary>
/// The scene's decoration and picture effects: switched on as the scene's `SceneProxy` says, and off when the scene ends.
/// </summary>
public sealed class SceneAssetWrap
{
    /// <summary>The lowest level, from 1 to 3, at which each group is shown.</summary>
    private static readonly (string Group, int Level)[] DetailGroups =
    [
        (SceneProxyObjectName.Environment_S, 1),
        (SceneProxyObjectName.Environment_H, 2),
        (SceneProxyObjectName.FX_S, 2),
        (SceneProxyObjectName.FX_H, 3),
    ];

    private SceneProxy? _SceneProxy;

    public void Init(int level)
    {
        _SceneProxy = World.FindWithTag(GameTag.Scene)?.Get<SceneProxy>();
        if (_SceneProxy is null) return;
        SetSceneAssetLevel(level);
        if (CameraSmoothManager.GetInstance() is { } cameras)
        {
            cameras.cameraMonoBloom.SetStart(_SceneProxy);
            cameras.cameraMonoWater.SetStart(_SceneProxy);
        }
        AdvanceManager.Instance.SetStart(_SceneProxy);
        ShadowManager.Instance.SetStart(_SceneProxy);
        WeatherManager.Instance.SetStart(_SceneProxy);
        LightmapTurnManager.Instance.SetStart(_SceneProxy);
    }

    /// <summary>Shows the groups of a detail level; an unknown level changes nothing.</summary>
    public void SetSceneAssetLevel(int level)
    {
        if (level is < 1 or > 3) return;
        foreach (var (group, least) in DetailGroups) GetSceneObject(group)?.SetActiveExt(level >= least);
    }

    public void Update(float deltaTime)
    {
        if (_SceneProxy is not null) LightmapTurnManager.Instance.Update(deltaTime);
    }

    public void Clear()
    {
        if (CameraSmoothManager.GetInstance() is { } cameras)
        {
            cameras.cameraMonoBloom.SetStop();
            cameras.cameraMonoWater.SetStop();
        }
        ShadowManager.Instance.SetStop();
        WeatherManager.Instance.SetStop();
        AdvanceManager.Instance.SetStop();
        LightmapTurnManager.Instance.SetStop();
        _SceneProxy = null;
    }

    public void SetLightmapManully(float weight) => LightmapTurnManager.Instance.TurnLightmapManually(weight);

    public void ForceLightmap(bool force, float weight) => LightmapTurnManager.Instance.TurnLightmapToForceWeight(force, weight);

    /// <summary>An object that the scene's `SceneProxy` names.</summary>
    public SceneObject? GetSceneObject(string name) => _SceneProxy.IfExists()?.GetSceneObject(name);
}
