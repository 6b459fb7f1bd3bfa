/// <summary>
/// Blends the two lightmaps of a scene into one whenever the blend changes. The scene's shaders run for every pixel of every picture, so
/// they read only the result.
/// </summary>
internal sealed class LightmapBlend
{
    private static readonly ShaderName Result = "_Lightmap";

    private RenderTexture? blended;

    /// <param name="weight">0 for the main lightmap, 1 for the second one.</param>
    public void Show(SceneLightingData? main, SceneLightingData? sub, float weight)
    {
        var (one, other) = (main?.lightmap, sub?.lightmap);
        if (one is null || other is null || weight is <= 0 or >= 1)
        {
            blended?.Return();
            blended = null;
            ShaderGlobals.Set(Result, weight >= 1 && other is not null ? other : one);
            return;
        }
        blended ??= RenderTexture.Borrow(one.Width, one.Height);
        var material = new Material(ShaderManager.Instance.Find("Scene/LightBlend"));
        material.Set("_SubLightmap", other);
        material.Set("_LightmapTurnWeight", weight);
        blended.Fill(one, material);
        ShaderGlobals.Set(Result, blended);
    }
}
