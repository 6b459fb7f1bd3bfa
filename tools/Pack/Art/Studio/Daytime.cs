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

    /// <summary>The sun comes up over the lake, straight ahead.</summary>
    public static readonly Daytime Sunrise = new()
    {
        SunAngles = new Vector3(4.2f, 186.5f, 0),
        Sun = new(0.72f, 0.54f, 0.46f),
        SkyLight = new(0.56f, 0.58f, 0.7f),
        GroundLight = new(0.46f, 0.4f, 0.46f),
        Fog = new(0.95f, 0.79f, 0.7f),
        FogStart = 12,
        FogEnd = 120,
        SkyTop = new(0.36f, 0.47f, 0.7f),
        SkyHorizon = new(0.97f, 0.79f, 0.65f),
        Lanterns = 0.7f,
    };

    /// <summary>The hour before sunrise: a low moon, and lanterns that light up their surroundings.</summary>
    public static readonly Daytime Night = new()
    {
        SunAngles = new Vector3(12.5f, 203, 0),
        Sun = new(0.3f, 0.36f, 0.5f),
        SkyLight = new(0.27f, 0.32f, 0.48f),
        GroundLight = new(0.2f, 0.2f, 0.32f),
        Fog = new(0.24f, 0.3f, 0.46f),
        FogStart = 10,
        FogEnd = 130,
        SkyTop = new(0.05f, 0.08f, 0.19f),
        SkyHorizon = new(0.34f, 0.38f, 0.54f),
        Lanterns = 1,
        HasStars = true,
    };

    /// <summary>The direction in which a portrait is seen.</summary>
    public const float PortraitYaw = 200;

    /// <summary>The light of portraits and of figures in panels, which comes from behind the viewer.</summary>
    public static readonly Daytime Portrait = new()
    {
        SunAngles = new Vector3(26, 188, 0),
        Sun = new(0.95f, 0.84f, 0.68f),
        SkyLight = new(0.5f, 0.56f, 0.66f),
        FogStart = 900,
        FogEnd = 901,
    };

    /// <summary>The brightness of lanterns.</summary>
    public float Lanterns { get; init; }

    /// <summary>Whether there are stars; the sun is then drawn as a moon.</summary>
    public bool HasStars { get; init; }

    public Vector3 SunAngles { get; init; } = new(48, 55, 0);

    public Color Sun { get; init; } = new(0.86f, 0.76f, 0.6f);

    public Color SkyLight { get; init; } = new(0.42f, 0.5f, 0.62f);

    public Color GroundLight { get; init; } = new(0.3f, 0.3f, 0.34f);

    public Color Fog { get; init; } = new(0.76f, 0.83f, 0.88f);

    public float FogStart { get; init; } = 30;

    public float FogEnd { get; init; } = 120;

    public Color SkyTop { get; init; } = new(0.36f, 0.58f, 0.78f);

    public Color SkyHorizon { get; init; } = new(0.86f, 0.89f, 0.88f);

    /// <summary>The direction of the sunlight.</summary>
    public Vector3 SunWay => Vector3.Transform(Vector3.UnitZ, Space.FromAngles(SunAngles));

    /// <summary>Gives a scene this light and air.</summary>
    public void AddTo(SceneObject root)
    {
        var sun = new SceneObject("Sun", root) { LocalAngles = SunAngles }.Add<Daylight>();
        (sun.SunColor, sun.SkyLight, sun.GroundLight) = (Sun, SkyLight, GroundLight);
        (sun.FogColor, sun.FogStart, sun.FogEnd) = (Fog, FogStart, FogEnd);
        (sun.SkyTop, sun.SkyHorizon) = (SkyTop, SkyHorizon);
    }
}
