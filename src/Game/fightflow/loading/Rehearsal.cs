/// <summary>
/// Draws the scene once behind the loading picture as panels will show its figures: in full light, into a texture of its own; and
/// blurred, as it will be behind a strong enemy. Otherwise the first talk and the first such enemy would stop the picture, while
/// shaders are compiled and the texture created.
/// </summary>
internal static class Rehearsal
{
    public static void DrawFigures()
    {
        if (!GameWindow.IsOpen || CameraManager.Instance.mainCamera.IfExists() is not { Target: null } camera) return;
        var simple = new HashSet<Material>();
        foreach (var figure in World.FindAll<SkinnedRenderer>())
            foreach (var material in figure.SharedMaterials)
                if (material is not null && material.HasKeyword(ShaderManager.SHADER_KEY_SIMPLE)) simple.Add(material);
        var cameras = CameraSmoothManager.Instance;
        var texture = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        try
        {
            foreach (var material in simple) material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, false);
            cameras.SetCameraGaussBlur(time: 1, downsample: 1, blurSize: 3, blurIterations: 1, intensity: 1);
            cameras.cameraMonoBlur.SetCameraBlur(time: 1, factor: 1, amount: 1, center: default);
            camera.Target = texture;
            camera.DrawNow();
        }
        finally
        {
            cameras.StopCameraGaussBlur();
            cameras.cameraMonoBlur.Dispose();
            camera.Target = null;
            texture.Return();
            foreach (var material in simple) material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, true);
        }
    }
}
