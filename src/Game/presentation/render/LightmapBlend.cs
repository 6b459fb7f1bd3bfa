/// <summary>
/// Blends the two lightmaps of a scene into one whenever they or their shares change. The scene's shaders run for every
/// pixel of every picture, so they read only the result.
/// </summary>
internal sealed class LightmapBlend
{
    private static readonly ShaderName Result = "_Lightmap";

    private (Texture? Main, Texture? Sub, float Weight) shown;
    private RenderTexture? blended;
    private Material? material;

    /// <summary>Must follow each change of the global values.</summary>
    public void Update()
    {
        var main = ShaderGlobals.GetTexture(ShaderManager.SHADER_LIGHTMAP_MAIN);
        var isTurning = ShaderGlobals.HasKeyword(ShaderManager.SHADER_KEY_LIGHTMAP_TURN);
        var sub = isTurning ? ShaderGlobals.GetTexture(ShaderManager.SHADER_LIGHTMAP_SUB) : null;
        var weight = sub is null ? 0 : ShaderGlobals.GetFloat(ShaderManager.SHADER_LIGHTMAP_TURN_WEIGHT);
        if (shown == (main, sub, weight)) return;
        shown = (main, sub, weight);
        // Content without this shader blends the two lightmaps in the shaders of its surfaces.
        if (main is not null && weight is > 0 and < 1 && ShaderManager.Instance.TryFind("Scene/LightBlend") is { } shader)
        {
            blended ??= RenderTexture.Borrow(main.Width, main.Height);
            blended.Fill(main, material ??= new Material(shader));
            ShaderGlobals.Set(Result, blended);
            return;
        }
        blended?.Return();
        blended = null;
        ShaderGlobals.Set(Result, weight > 0 ? sub : main);
    }
}
