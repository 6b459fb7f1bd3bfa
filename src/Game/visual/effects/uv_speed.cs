/// <summary>Moves one texture on its object's material, and colours it.</summary>
public sealed partial class uv_speed : Component
{
    private Material? m;
    private ShaderName propName;

    /// <summary>Texture widths or heights per second.</summary>
    [Stored] public float u_offset_speed { get; set; }

    [Stored] public float v_offset_speed { get; set; }

    [Stored] public float u_tiling { get; set; } = 1;

    [Stored] public float v_tiling { get; set; } = 1;

    [Stored] public Color Color { get; set; } = Color.White;

    /// <summary>The shader's names of the texture and the colour, without the leading underscore.</summary>
    [Stored] public string propertyName { get; set; } = "";

    [Stored] public string propertyCName { get; set; } = "";

    protected override void OnStart()
    {
        (m, propName) = (Get<SceneRenderer>()?.Material, "_" + propertyName);
        m?.SetTextureScale(propName, new Vector2(u_tiling, v_tiling));
        m?.Set("_" + propertyCName, Color);
    }

    protected override void OnStep()
    {
        double step = World.FixedStepTime;
        var fixedTime = Math.Floor(Clock.ScaledTime / step) * step;
        m?.SetTextureOffset(propName, fx_Scroll_UV.OffsetAt(fixedTime, u_offset_speed, v_offset_speed));
    }
}
