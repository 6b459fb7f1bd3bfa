using System.Numerics;

namespace Engine;

/// <summary>
/// The sun, fog and sky of a scene. Light falls along its object's forward axis. The last component that was enabled is used.
/// </summary>
public sealed partial class Daylight : Component
{
    private static readonly List<Daylight> Running = [];

    [Stored] public Color SunColor { get; set; } = new(0.86f, 0.76f, 0.6f);

    /// <summary>Light from above and from below, without the sun.</summary>
    [Stored] public Color SkyLight { get; set; } = new(0.42f, 0.5f, 0.62f);

    [Stored] public Color GroundLight { get; set; } = new(0.3f, 0.3f, 0.34f);

    [Stored] public bool HasFog { get; set; } = true;

    [Stored] public Color FogColor { get; set; } = new(0.76f, 0.83f, 0.88f);

    [Stored] public float FogStart { get; set; } = 25;

    [Stored] public float FogEnd { get; set; } = 110;

    [Stored] public Color SkyTop { get; set; } = new(0.36f, 0.58f, 0.78f);

    [Stored] public Color SkyHorizon { get; set; } = new(0.86f, 0.89f, 0.88f);

    public static Daylight? Current => Running.Count > 0 ? Running[^1] : null;

    protected override void OnEnable() => Running.Add(this);

    protected override void OnDisable() => Running.Remove(this);

    internal static void Fill(ref ViewBlock block)
    {
        if (Current is { } light)
        {
            block.SunDirection = new Vector4(light.Object.Forward, 0);
            block.SunColor = light.SunColor;
            block.SkyLight = light.SkyLight;
            block.GroundLight = light.GroundLight;
            block.FogColor = new Vector4(light.FogColor.R, light.FogColor.G, light.FogColor.B, light.HasFog ? 1 : 0);
            block.FogRange = new Vector4(light.FogStart, light.FogEnd, 0, 0);
            block.SkyTop = light.SkyTop;
            block.SkyHorizon = light.SkyHorizon;
            return;
        }
        // Light from the upper left, as in panels that show a figure without a scene.
        block.SunDirection = new Vector4(Vector3.Normalize(new Vector3(0.5f, -0.8f, 0.4f)), 0);
        block.SunColor = new Vector4(0.8f, 0.72f, 0.6f, 1);
        block.SkyLight = new Vector4(0.48f, 0.54f, 0.62f, 1);
        block.GroundLight = new Vector4(0.34f, 0.34f, 0.38f, 1);
        block.FogColor = default;
        block.SkyTop = new Vector4(0.36f, 0.58f, 0.78f, 1);
        block.SkyHorizon = new Vector4(0.86f, 0.89f, 0.88f, 1);
    }
}
