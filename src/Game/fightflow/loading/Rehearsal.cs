/// <summary>
/// Draws behind the loading picture what will be seen later. Otherwise its first sight would stop the picture, while shaders are
/// compiled and textures created.
/// </summary>
internal static class Rehearsal
{
    /// <summary>The place of the drawn enemies before the camera.</summary>
    private static readonly Vector3 Stage = new(0, 0, 12);

    /// <summary>
    /// Draws the scene as panels will show its figures: in full light, into a texture of its own; and blurred, as it will be
    /// behind a strong enemy.
    /// </summary>
    public static void DrawFigures()
    {
        if (!GameWindow.IsOpen || CameraManager.Instance.mainCamera.IfExists() is not { Target: null } camera) return;
        // With their shaders in the scene, where the hero is visible through walls.
        var simple = new Dictionary<Material, Shader>();
        foreach (var figure in World.FindAll<SkinnedRenderer>())
            foreach (var material in figure.SharedMaterials)
                if (material is not null && material.HasKeyword(ShaderManager.SHADER_KEY_SIMPLE))
                    simple.TryAdd(material, material.Shader);
        var cameras = CameraSmoothManager.Instance;
        var texture = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        try
        {
            foreach (var material in simple.Keys) AvatarAssetsManager.SetShader(material, true, false, false, 1);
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
            foreach (var (material, shader) in simple)
            {
                material.Shader = shader;
                material.SetKeyword(ShaderManager.SHADER_KEY_SIMPLE, true);
            }
        }
    }

    /// <summary>
    /// Draws one loaded enemy of each material: in full light, as it is introduced, in simple light, as it fights, and burning,
    /// as it dies.
    /// </summary>
    public static void DrawEnemies()
    {
        if (!GameWindow.IsOpen || CameraManager.Instance.mainCamera.IfExists() is not { Target: null } camera) return;
        var assets = AvatarAssetsManager.Instance;
        var looks = new List<AvatarAssetMatWrap>();
        var enemies = new List<(AvatarAssetModelWrap Model, List<Material?> Own)>();
        // The assets are loaded, so the calls answer at once, unless the player left the fight while it loaded.
        var isOver = false;
        foreach (var (material, model) in PreloadManager.Instance.ModelOfMaterial)
        {
            assets.GetMatAsset(material, look =>
            {
                if (isOver)
                {
                    assets.ReclaimMatAsset(look);
                    return;
                }
                looks.Add(look);
                assets.GetModelAsset(model, enemy => Dress(enemy, look));
            });
        }
        var texture = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        try
        {
            camera.Target = texture;
            foreach (var isLit in (ReadOnlySpan<bool>)[true, false])
            {
                foreach (var look in looks) AvatarAssetsManager.SetShader(look.Mat, isLit, false, false, 1);
                camera.DrawNow();
            }
            SetBurning(true);
            camera.DrawNow();
        }
        finally
        {
            isOver = true;
            SetBurning(false);
            camera.Target = null;
            texture.Return();
            foreach (var (model, own) in enemies)
            {
                model.Renderer?.SharedMaterials = own;
                assets.ReclaimModelAsset(model);
            }
            foreach (var look in looks) assets.ReclaimMatAsset(look);
        }

        void SetBurning(bool isBurning)
        {
            foreach (var look in looks) look.Mat?.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, isBurning);
        }

        void Dress(AvatarAssetModelWrap model, AvatarAssetMatWrap look)
        {
            if (isOver)
            {
                assets.ReclaimModelAsset(model);
                return;
            }
            enemies.Add((model, model.Renderer?.SharedMaterials ?? []));
            model.Reset(camera.Object, GameLayer.GetLayer(GameLayer.Default));
            model.Model.LocalPosition = Stage;
            model.Renderer?.SharedMaterials = [look.Mat];
            model.Enabled = true;
        }
    }
}
