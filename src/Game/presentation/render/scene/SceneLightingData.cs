public enum FogMode
{
    Linear,
    Exponential,
    ExponentialSquared,
}

/// <summary>Lightmap and fog of a scene at one time of the day.</summary>
[Stored]
public sealed partial class SceneLightingData
{
    /// <summary>0 for the main light, which scenes without a change of light use.</summary>
    [Stored] public int lightmapId;
    [Stored] public Texture? lightmap;
    [Stored] public bool fog = true;
    [Stored] public FogMode fogMode;
    [Stored] public Color fogColor = Color.Black;
    [Stored] public float fogStartDistance = 10;
    [Stored] public float fogEndDistance = 20;
    [Stored] public float fogDensity = 1;
}
