/// <summary>Blends a scene between two lightmaps, such as day and night.</summary>
public sealed class LightmapTurnManager : Singleton<LightmapTurnManager>
{
    private readonly RenderSwitch state;
    private SceneLightingData? _LightDataMain;
    private SceneLightingData? _LightDataSub;
    /// <summary>
    /// The scene for which the blend was last set up. ChangeRenderState compares it with the
    /// current scene to decide whether to start afresh.
    /// </summary>
    private string _SceneName = "";
    private bool _LightmapTurning;
    /// <summary>
    /// Seconds spent in the running change. The next field counts the wait between changes, and
    /// only one of the two advances in an Update.
    /// </summary>
    private float _LightmapTurningTick;
    private float _LightmapTurnIntervalTick;
    /// <summary>
    /// Forward means from weight 0 to 1. It describes the running change, or the next one during
    /// the wait.
    /// </summary>
    private bool _IsLightmapTurnForward = true;
    private bool _IsLightmapForceWeight;
    private float _LightmapForceWeightValue;

    public LightmapTurnManager() => state = new RenderSwitch(ChangeRenderState);

    public bool LightmapTurnEnable
    {
        get => state.Enable;
        set => state.Enable = value;
    }

    public bool LightmapTurnOpen
    {
        get => state.Open;
        set => state.Open = value;
    }

    /// <summary>Whether the lightmap changes by itself; otherwise only by calls.</summary>
    public bool LightmapTurnAuto { get; set; }

    public bool LightmapInitRandom { get; set; }

    public float LightmapTurnDuration { get; set; }

    public float LightmapTurnInterval { get; set; }

    /// <summary>0 for the main lightmap, 1 for the second one.</summary>
    public float CurrentLightmapWeight
    {
        get;
        // Each assignment goes on to the shaders, even an equal one, so the weight must only be
        // changed through this property.
        private set
        {
            field = value;
            ShaderManager.Instance.SetLightmapTurnWeight(value);
        }
    }

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is null) return;
        (_LightDataMain, _LightDataSub) = (proxy._LightData0, proxy._LightData1);
        (LightmapTurnDuration, LightmapTurnInterval) = (proxy._LightmapTurnDuration, proxy._LightmapTurnInterval);
        (LightmapTurnAuto, LightmapInitRandom) = (proxy._LightmapTurnAuto, proxy._LightmapInitRandom);
        // A turn needs both lightmaps, so a scene that lacks one stays closed whatever its setting
        // says.
        LightmapTurnOpen = proxy._LightmapTurnOpen && _LightDataMain is not null && _LightDataSub is not null;
        // The scene's lightmaps are new, even if the switch hasn't changed.
        ChangeRenderState();
    }

    public void SetStop()
    {
        // Closed before the light data is dropped, so that a ChangeRenderState run by the switch
        // can still apply the main light.
        LightmapTurnOpen = LightmapTurnAuto = LightmapInitRandom = false;
        _LightDataMain = _LightDataSub = null;
    }

    public void Update(float deltaTime)
    {
        if (_LightmapTurning)
        {
            Turn(deltaTime);
            return;
        }
        if (!state.IsOn || !LightmapTurnAuto) return;
        _LightmapTurnIntervalTick += deltaTime;
        // Time beyond the interval is dropped, and the change itself begins with the next Update.
        // With an interval and a duration of 100, the weight rests for about 100 seconds and then
        // moves for 100.
        if (_LightmapTurnIntervalTick < LightmapTurnInterval) return;
        _LightmapTurning = true;
        _LightmapTurningTick = _LightmapTurnIntervalTick = 0;
    }

    /// <summary>Sets the blend, unless it changes by itself.</summary>
    public void TurnLightmapManually(float weight)
    {
        if (state.IsOn && !LightmapTurnAuto) CurrentLightmapWeight = weight;
    }

    /// <summary>Makes all changes end at this value, until the call with `isForce` false.</summary>
    public void TurnLightmapToForceWeight(bool isForce, float forceValue)
    {
        // Both setting and releasing a forced weight have an effect only while the scene changes
        // by itself.
        if (!state.IsOn || !LightmapTurnAuto) return;
        (_IsLightmapForceWeight, _LightmapForceWeightValue) = (isForce, forceValue);
        // Points the change towards the forced value: from 0.2 to 0.7 is forward, from 0.9 to 0.7
        // is backward.
        _IsLightmapTurnForward = CurrentLightmapWeight < forceValue;
    }

    private void Turn(float deltaTime)
    {
        // How far the weight moves in this frame: 0.02 seconds of a duration of 100 are 0.0002.
        // Without a duration the step is 1, the whole range, so the change ends at once.
        var step = LightmapTurnDuration > 0 ? deltaTime / LightmapTurnDuration : 1;
        // The weight moves in steps and would rarely hit the forced value exactly, so coming
        // within one step counts as arriving.
        if (_IsLightmapForceWeight && MathF.Abs(_LightmapForceWeightValue - CurrentLightmapWeight) <= step)
        {
            EndTurn(_LightmapForceWeightValue);
            return;
        }
        _LightmapTurningTick += deltaTime;
        // The weight is computed from the elapsed time, not summed up, so rounding errors don't
        // gather in it. After 25 of 100 seconds it is 0.25 forward or 0.75 backward.
        var share = LightmapTurnDuration > 0 ? _LightmapTurningTick / LightmapTurnDuration : 1;
        if (share >= 1) EndTurn(_IsLightmapTurnForward ? 1 : 0);
        else CurrentLightmapWeight = _IsLightmapTurnForward ? share : 1 - share;
    }

    /// <summary>
    /// Sets the exact end value, since the last share may lie beyond 1, and flips the direction so
    /// that the next change leads back.
    /// </summary>
    private void EndTurn(float weight)
    {
        CurrentLightmapWeight = weight;
        _LightmapTurning = false;
        _LightmapTurnIntervalTick = 0;
        _IsLightmapTurnForward = !_IsLightmapTurnForward;
    }

    /// <summary>
    /// Runs through the switch and directly from SetStart, so it may run more than once for a
    /// scene. A repeat sends the lights again but doesn't reset the blend, because the scene's name
    /// is already stored.
    /// </summary>
    private void ChangeRenderState()
    {
        ShaderManager.Instance.SetLightmapTurnKeyword(state.IsOn);
        // The main light is applied even when the switch is off, since a scene without a turn
        // needs its lightmap and fog too.
        Apply(_LightDataMain);
        if (!state.IsOn) return;
        Apply(_LightDataSub);
        // The same scene keeps its time of day when it is entered again.
        if (_SceneName == ScenesManager.Instance.currSceneName) return;
        _SceneName = ScenesManager.Instance.currSceneName;
        _LightmapTurning = _IsLightmapForceWeight = false;
        _LightmapTurningTick = _LightmapTurnIntervalTick = 0;
        // With the random start, about half of the visits begin at the second lightmap; without
        // it, a new scene begins at the main one.
        _IsLightmapTurnForward = !LightmapInitRandom || RandomSource.Range(0f, 1f) > 0.5f;
        // Puts the weight where the next change starts: 0 before a forward one, 1 before a
        // backward one.
        CurrentLightmapWeight = _IsLightmapTurnForward ? 0 : 1;
    }

    private static void Apply(SceneLightingData? light)
    {
        // Without data the shaders keep the values that were set before.
        if (light is null) return;
        var (shaders, distance) = (ShaderManager.Instance, new Vector2(light.fogStartDistance, light.fogEndDistance));
        // The id stored in the data picks the target, not the field it came from: 0 fills the main
        // values, any other id the second ones.
        if (light.lightmapId == 0)
        {
            shaders.SetMainLightmap(light.lightmap);
            shaders.SetMainFogColor(light.fogColor);
            shaders.SetMainFogDictance(distance);
        }
        else
        {
            shaders.SetSubLightmap(light.lightmap);
            shaders.SetSubFogColor(light.fogColor);
            shaders.SetSubFogDictance(distance);
        }
    }
}
