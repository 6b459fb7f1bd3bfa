/// <summary>
/// Draws behind the loading picture what will be seen later. Otherwise its first sight would stop the picture, while shaders are
/// compiled and textures created.
/// </summary>
internal static class Rehearsal
{
    /// <summary>The place of the drawn enemies before the camera.</summary>
    private static readonly Vector3 Stage = new(0, 0, 12);

    /// <summary>
    /// Draws the scene as panels will show its figures: in full light; and blurred, as it will be behind a strong enemy.
    /// </summary>
    public static void DrawFigures() => Rehearse(static (camera, undo) =>
    {
        foreach (var material in World.FindAll<SkinnedRenderer>().SelectMany(static figure => figure.SharedMaterials))
        {
            if (material is null || !material.HasKeyword(ShaderManager.SHADER_KEY_SIMPLE)) continue;
            // In the scene, the hero's shader is one that is visible through walls.
            var shader = material.Shader;
            undo.Push(() =>
            {
                material.Shader = shader;
                material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, true);
            });
            AvatarAssetsManager.SetShader(material, true, false, false, 1);
        }
        var cameras = CameraSmoothManager.Instance;
        undo.Push(cameras.StopCameraGaussBlur);
        cameras.SetCameraGaussBlur(time: 1, downsample: 1, blurSize: 3, blurIterations: 1, intensity: 1);
        undo.Push(cameras.cameraMonoBlur.Dispose);
        cameras.cameraMonoBlur.SetCameraBlur(time: 1, factor: 1, amount: 1, center: default);
        camera.DrawNow();
    });

    /// <summary>
    /// Draws one loaded enemy of each material: in full light, as it is introduced, in simple light, as it fights, and burning,
    /// as it dies.
    /// </summary>
    public static void DrawEnemies() => Rehearse(static (camera, undo) =>
    {
        var assets = AvatarAssetsManager.Instance;
        var looks = new List<Material>();
        foreach (var (material, model) in PreloadManager.Instance.ModelOfMaterial)
        {
            // The player may have left the fight while it loaded. An enemy that came later would stay before the camera.
            if (!assets.HasLoaded(model, material)) continue;
            assets.GetMatAsset(material, look =>
            {
                undo.Push(() => assets.ReclaimMatAsset(look));
                looks.Add(look.Mat);
                assets.GetModelAsset(model, enemy =>
                {
                    var own = enemy.Renderer?.SharedMaterials ?? [];
                    undo.Push(() =>
                    {
                        enemy.Renderer?.SharedMaterials = own;
                        assets.ReclaimModelAsset(enemy);
                    });
                    enemy.Reset(camera.Object, GameLayer.GetLayer(GameLayer.Default));
                    enemy.Model.LocalPosition = Stage;
                    enemy.Renderer?.SharedMaterials = [look.Mat];
                    enemy.Enabled = true;
                });
            });
        }
        foreach (var isLit in (ReadOnlySpan<bool>)[true, false])
        {
            foreach (var look in looks) AvatarAssetsManager.SetShader(look, isLit, false, false, 1);
            camera.DrawNow();
        }
        foreach (var look in looks)
        {
            undo.Push(() => look.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, false));
            look.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, true);
        }
        camera.DrawNow();
    });

    /// <summary>
    /// Lets the camera draw into a texture of its own. With each change, `draw` notes the step that undoes it. These steps are
    /// taken at the end, the last one first, also after an error.
    /// </summary>
    private static void Rehearse(Action<Camera, Stack<Action>> draw)
    {
        if (!GameWindow.IsOpen || CameraManager.Instance.mainCamera.IfExists() is not { Target: null } camera) return;
        var undo = new Stack<Action>();
        var texture = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        try
        {
            camera.Target = texture;
            draw(camera, undo);
        }
        finally
        {
            camera.Target = null;
            texture.Return();
            foreach (var step in undo) step();
        }
    }
}
