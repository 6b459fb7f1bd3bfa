using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>Sun, sky and air of a picture. The first values are those of the game's own afternoon.</summary>
internal sealed record Daytime
{
    public static readonly Daytime Afternoon = new();

    /// <summary>Low red sun, blue shadows, mist over the water.</summary>
    public static readonly Daytime Dawn = new()
    {
        SunAngles = new Vector3(14, 62, 0),
        Sun = new(1.15f, 0.72f, 0.46f),
        SkyLight = new(0.36f, 0.4f, 0.56f),
        GroundLight = new(0.24f, 0.22f, 0.32f),
        Fog = new(0.93f, 0.76f, 0.66f),
        FogStart = 14,
        FogEnd = 105,
        SkyTop = new(0.34f, 0.44f, 0.66f),
        SkyHorizon = new(1, 0.79f, 0.62f),
        Lanterns = 0.8f,
    };

    /// <summary>How brightly lanterns burn.</summary>
    public float Lanterns { get; init; }

    public Vector3 SunAngles { get; init; } = new(48, 55, 0);

    public Color Sun { get; init; } = new(0.86f, 0.76f, 0.6f);

    public Color SkyLight { get; init; } = new(0.42f, 0.5f, 0.62f);

    public Color GroundLight { get; init; } = new(0.3f, 0.3f, 0.34f);

    public Color Fog { get; init; } = new(0.76f, 0.83f, 0.88f);

    public float FogStart { get; init; } = 30;

    public float FogEnd { get; init; } = 120;

    public Color SkyTop { get; init; } = new(0.36f, 0.58f, 0.78f);

    public Color SkyHorizon { get; init; } = new(0.86f, 0.89f, 0.88f);

    /// <summary>The way the light falls.</summary>
    public Vector3 SunWay => Vector3.Transform(Vector3.UnitZ, Space.FromAngles(SunAngles));
}
