/// <summary>The weather of a scene: a tint from one direction.</summary>
public sealed class WeatherManager : Singleton<WeatherManager>
{
    private readonly RenderSwitch state;

    /// <summary>
    /// The switch calls back into ChangeRenderState, so the shader keyword follows WeatherEnable
    /// and WeatherOpen. Enable starts as true here, which leaves the scene's setting to decide
    /// through WeatherOpen.
    /// </summary>
    public WeatherManager() => state = new RenderSwitch(ChangeRenderState, enable: true);

    public bool WeatherEnable
    {
        get => state.Enable;
        set => state.Enable = value;
    }

    public bool WeatherOpen
    {
        get => state.Open;
        set => state.Open = value;
    }

    public Vector3 WeatherDir
    {
        get;
        set
        {
            // An equal value sends nothing, so setting the same direction again doesn't restore a
            // shader value that was overwritten elsewhere. Render does that.
            if (field == value) return;
            field = value;
            SendDirection();
        }
    } = Vector3.UnitZ;

    public Color WeatherColor
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SendColor();
        }
    } = Color.White;

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is null) return;
        WeatherOpen = proxy._WeatherOpen;
        (WeatherDir, WeatherColor) = (proxy._WeatherDir, proxy._WeatherColor);
    }

    public void SetStop() => WeatherOpen = false;

    /// <summary>Called in every frame, since other code may have changed the shaders' values.</summary>
    public void Render()
    {
        // While the weather is off, the per-frame sending stops, but the setters still send each
        // changed value at once.
        if (!state.IsOn) return;
        SendDirection();
        SendColor();
    }

    private void ChangeRenderState() => ShaderGlobals.SetKeyword(ShaderManager.SHADER_KEY_WEATHER, state.IsOn);

    /// <summary>
    /// The fourth component is 0, so the vector carries a direction without a position or offset.
    /// </summary>
    private void SendDirection() => ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_WEATHER_DIR, new Vector4(WeatherDir, 0));

    private void SendColor() => ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_WEATHER_COLOR, WeatherColor);
}
