/// <summary>
/// Draws the scene once behind the loading picture as panels will show its figures: in full light, into a texture of its own.
/// Otherwise the first talk would stop the picture, while the shader is compiled and the texture created.
/// </summary>
internal static class Rehearsal
{
    public static void DrawFigures()
    {
        if (CameraManager.Instance.mainCamera.IfExists() is not { Target: null } camera) return;
        var simple = new HashSet<Material>();
        foreach (var figure in World.FindAll<SkinnedRenderer>())
            foreach (var material in figure.SharedMaterials)
                if (material is not null && material.HasKeyword(ShaderManager.SHADER_KEY_SIMPLE)) simple.Add(material);
        var texture = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        try
        {
            foreach (var material in simple) material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, false);
            camera.Target = texture;
            camera.DrawNow();
        }
        finally
        {
            camera.Target = null;
            texture.Return();
            foreach (var material in simple) material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, true);
        }
    }
}
