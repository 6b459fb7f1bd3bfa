using GameBase.EngineExt;

/// <summary>
/// The settings of a scene's picture. The component is on the scene's root, which has the tag "_SceneRoot". Its named objects are
/// those of <see cref="SceneProxyObjectName"/>.
/// </summary>
public sealed partial class SceneProxy : ScriptPropsProxy
{
    [Stored] public bool _AdvanceOpen = true;
    [Stored] public Texture? _AdvanceSkyboxTex;

    [Stored] public bool _ShadowOpen = true;
    [Stored] public float _ShadowHAngle;
    [Stored] public float _ShadowVAngle = 60;
    [Stored] public float _ShadowIntensity = 1;

    [Stored] public bool _BloomOpen = true;
    [Stored] public float _BloomThreshold = 0.25f;
    [Stored] public float _BloomIntensity = 0.75f;
    [Stored] public float _BloomSize = 0.5f;
    [Stored] public int _BloomIteration = 1;
    [Stored] public CameraMonoBloom.BlurType _BloomBlurType;

    [Stored] public bool _WeatherOpen = true;
    [Stored] public Color _WeatherColor = Color.White;
    [Stored] public Vector3 _WeatherDir = Vector3.One;

    [Stored] public bool _WaterOpen;

    /// <summary>The two lightmaps between which the scene changes.</summary>
    [Stored] public SceneLightingData? _LightData0;
    [Stored] public SceneLightingData? _LightData1;
    [Stored] public bool _LightmapTurnOpen;
    [Stored] public bool _LightmapTurnAuto = true;
    [Stored] public bool _LightmapInitRandom = true;

    /// <summary>Seconds between two changes, and the duration of a change.</summary>
    [Stored] public float _LightmapTurnInterval = 100;
    [Stored] public float _LightmapTurnDuration = 100;
}
