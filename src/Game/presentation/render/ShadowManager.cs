/// <summary>
/// Shadows of figures: an extra camera draws the figures from the light's direction, and the scene's shaders darken what is
/// behind them.
/// </summary>
public sealed class ShadowManager : Singleton<ShadowManager>
{
    private const string SHADER_NAME_SHADOW_DEPTH_SHADER = "Q/Special/Shadow Depth";
    /// <summary>
    /// The camera stands Away before the hero, so its range of 0.01 to 20 covers about 10 units on
    /// either side of him along the light.
    /// </summary>
    private const float Near = 0.01f, Far = 20, Away = 10;

    /// <summary>
    /// Starts with the setting on and the scene off, so no map is borrowed until a scene opens
    /// shadows.
    /// </summary>
    private readonly RenderSwitch state;
    private Camera? _ShadowCamera;
    /// <summary>
    /// Borrowed exactly while state.IsOn. Any change of a switch that is on turns it off, so the
    /// old map is returned before another is borrowed.
    /// </summary>
    private RenderTexture? _ShadowMap;
    private uint people;

    public ShadowManager() => state = new RenderSwitch(ChangeRenderState, enable: true);

    public bool ShadowEnable
    {
        get => state.Enable;
        set => state.Enable = value;
    }

    public bool ShadowOpen
    {
        get => state.Open;
        set => state.Open = value;
    }

    /// <summary>The light's rotation in degrees, around the vertical axis and then downwards.</summary>
    public float ShadowHAngle { get; set; }

    public float ShadowVAngle { get; set; }

    /// <summary>
    /// Made on first use, and again if the object has been destroyed.
    /// </summary>
    private Camera ShadowCamera => _ShadowCamera.IfExists() ?? (_ShadowCamera = MakeCamera());

    /// <summary>
    /// Without a proxy the previous state and angles stay.
    /// </summary>
    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is null) return;
        ShadowOpen = proxy._ShadowOpen;
        (ShadowHAngle, ShadowVAngle) = (proxy._ShadowHAngle, proxy._ShadowVAngle);
    }

    public void SetStop() => ShadowOpen = false;

    /// <summary>Draws the shadow map, once a frame.</summary>
    public void Render()
    {
        if (!state.IsOn || !CameraSmoothManager.Exists) return;
        try
        {
            // Must come before people is read, since MakeCamera fills that mask.
            var camera = ShadowCamera;
            // OnWholePixel needs the target's height, so this has to be set before the camera is
            // placed.
            camera.Target = _ShadowMap;
            // Layers that the main camera doesn't show cast no shadow.
            camera.LayerMask = people & (CameraManager.Instance.mainCamera?.LayerMask ?? people);
            // The rotation comes before the position, which is computed from the camera's own
            // right, up and forward directions.
            camera.Object.Angles = new Vector3(ShadowVAngle, ShadowHAngle, 0);
            var target = CameraSmoothManager.Instance.cameraMonoFollow.Object.Position;
            camera.Object.Position = OnWholePixel(target, camera) - camera.Object.Forward * Away;
            camera.DrawNow(ShaderManager.Instance.Find(SHADER_NAME_SHADOW_DEPTH_SHADER), "RenderType");
            // The matrices are sent after the camera has been placed, so that they match the map
            // just drawn.
            ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_SHADOW_MATRIX_V, camera.View);
            ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_SHADOW_MATRIX_VP, camera.ViewProjection);
        }
        catch (Exception exception)
        {
            // An error costs only this frame's shadows; it is logged and the caller goes on.
            GameLogManager.Instance.LogError(GameLogDefine.Default, exception);
        }
    }

    private Camera MakeCamera()
    {
        people = (uint)GameLayer.GetLayerMask(GameLayer.Role, GameLayer.Player, GameLayer.NPC);
        var camera = new SceneObject("Shadow Camera") { SurvivesSceneChange = true }.Add<Camera>();
        camera.Enabled = false;
        (camera.IsOrthographic, camera.HalfHeight, camera.Near, camera.Far) = (true, 8, Near, Far);
        (camera.Clear, camera.ClearColor) = (ClearMode.Color, Color.White);
        ShaderGlobals.LimitKeyword(ShaderManager.SHADER_KEY_SHADOW, camera);
        return camera;
    }

    /// <summary>
    /// Rounds the camera's position to whole pixels of the shadow map; otherwise shadow edges flicker while the hero walks.
    /// </summary>
    private static Vector3 OnWholePixel(Vector3 place, Camera camera)
    {
        // The size of a pixel in the world: 16 units of height on a map 1080 high give about
        // 0.0148.
        var pixel = camera.HalfHeight * 2 / camera.Target!.Height;
        var (right, up) = (camera.Object.Right, camera.Object.Up);
        // The place counted in pixels along the camera's axes. If x is 100.3, the place moves back
        // by 0.3 pixels along right. Depth along the light isn't rounded.
        var (x, y) = (Vector3.Dot(place, right) / pixel, Vector3.Dot(place, up) / pixel);
        return place + (right * (MathF.Round(x) - x) + up * (MathF.Round(y) - y)) * pixel;
    }

    private void ChangeRenderState()
    {
        if (state.IsOn)
        {
            // The map takes the screen's size at the moment shadows turn on, and keeps it until
            // they turn off.
            _ShadowMap = RenderTexture.Borrow(Screen.PixelWidth, Screen.PixelHeight);
        }
        else
        {
            _ShadowMap?.Return();
            _ShadowMap = null;
        }
        var shaders = ShaderManager.Instance;
        ShaderGlobals.SetKeyword(ShaderManager.SHADER_KEY_SHADOW, state.IsOn);
        // Null when off, so that the shaders don't keep textures that are no longer in use here.
        ShaderGlobals.Set(shaders.SHADER_ID_SHADOW_FALLOFF_MAP, state.IsOn ? shaders.Global_Shadow_Fallof_Map : null);
        ShaderGlobals.Set(shaders.SHADER_ID_SHADOW_MAP, _ShadowMap);
        ShaderGlobals.Set(shaders.SHADER_ID_SHADOW_PROJ_PARAMS, new Vector4(1, Near, Far, 1 / Far));
    }
}
