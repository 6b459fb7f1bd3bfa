using System.Numerics;
using Engine;
using Pack.Art.Figures;
using Pack.Art.Maps;
using Pack.Art.Painting;
using Pack.Art.Studio;

namespace Pack.Art.Interface;

/// <summary>Large pictures for loading screens, duels and the notice board, all taken in the game's own maps.</summary>
internal static class Paintings
{
    private const int Width = 1334, Height = 750;

    private static readonly Daytime Evening = new()
    {
        SunAngles = new Vector3(20, -70, 0),
        Sun = new(0.9f, 0.52f, 0.4f),
        SkyLight = new(0.44f, 0.44f, 0.62f),
        GroundLight = new(0.32f, 0.26f, 0.34f),
        Fog = new(0.62f, 0.5f, 0.62f),
        FogStart = 16,
        FogEnd = 95,
        SkyTop = new(0.2f, 0.24f, 0.44f),
        SkyHorizon = new(0.94f, 0.62f, 0.54f),
        Lanterns = 1,
    };

    private static readonly Daytime Grove = new()
    {
        SunAngles = new Vector3(36, 48, 0),
        Sun = new(1, 0.9f, 0.62f),
        SkyLight = new(0.36f, 0.48f, 0.46f),
        GroundLight = new(0.2f, 0.27f, 0.24f),
        Fog = new(0.72f, 0.82f, 0.66f),
        FogStart = 12,
        FogEnd = 60,
        SkyTop = new(0.5f, 0.7f, 0.66f),
        SkyHorizon = new(0.9f, 0.93f, 0.78f),
    };

    private static readonly Lazy<SceneObject> Town = new(TownMap.BuildDry);
    private static readonly Lazy<SceneObject> Lake = new(LakeMap.MakeShore);
    private static readonly Lazy<SceneObject> Court = new(static () => CourtMap.Build().Root);

    /// <summary>
    /// The town in the early morning, with the swordsman at the quay. The name stands low, since wide screens cut the picture off
    /// above and below.
    /// </summary>
    public static Picture Dawn()
    {
        var stage = new Stage(Daytime.Dawn) { WaterLevel = TownMap.WaterLevel }.Add(Town.Value);
        stage.Add(Stand(1001, "Run", 0.3f, new Vector3(3.4f, 0, -0.6f), 350, 1001, 1101, 1301))
            .Add(Stand(5001, "Run", 0.2f, new Vector3(4.7f, 0, -1.3f), 350));
        var lens = new Lens(new Vector3(9.5f, 5.4f, -15), new Vector3(4, -16, 0), 48);
        return Finished(stage.Shoot(lens, Width, Height, 3)).WriteName(Width / 2f, 186, 105.6f);
    }

    /// <summary>
    /// The lake before daybreak, with the swordsman at the end of the jetty: the first picture that players see.
    /// </summary>
    public static Picture Night()
    {
        var stage = new Stage(Daytime.Night) { WaterLevel = 0 }.Add(Lake.Value);
        stage.Add(Stand(1001, "Idle", 0.2f, new Vector3(-4.1f, 0.34f, -0.7f), 28, 1001, 1101, 1301))
            .Add(Stand(5001, "Idle", 0.2f, new Vector3(-3.4f, 0.34f, -1.5f), 20));
        return stage.Shoot(LakeMap.FromTheBoat, Width, Height, 3).LightUp(LakeMap.FromTheBoat).Shine(0.7f, 0.6f).Vignette(0.4f);
    }

    public static Picture WithName(Picture picture) => picture.WriteName(Width / 2f, 170, 132);

    /// <summary>
    /// The lake with the game's name, exactly as the login scene shows it, so that the picture seems to
    /// come to life when loading ends.
    /// </summary>
    public static Picture Sunrise(int width) => new Stage(Daytime.Sunrise) { WaterLevel = 0 }.Add(Lake.Value)
        .Shoot(LakeMap.FromTheBoat, width, Height, 3).LightUp(LakeMap.FromTheBoat).WriteName(width / 2f, 109, 105.6f);

    /// <summary>The stone lion in its court, fighting the swordsman.</summary>
    public static Picture Lion()
    {
        var stage = new Stage(Grove).Add(Court.Value);
        stage.Add(Stand(3001, "Attack", 0.34f, new Vector3(1.5f, 0, 2.6f), 200))
            .Add(Stand(1001, "Attack", 0.3f, new Vector3(-1.3f, 0, -2.4f), 20, 1001, 1101, 1301));
        stage.Add(Stand(2001, "Attack", 0.2f, new Vector3(-3.6f, 0, 2.6f), 150))
            .Add(Stand(2001, "Run", 0.3f, new Vector3(5.2f, 0, 1), 220));
        return Finished(stage.Shoot(new Lens(new Vector3(-1.6f, 1.5f, -7.6f), new Vector3(-3, 10, 0), 46), Width, Height, 3));
    }

    /// <summary>The lion's court at night, with lantern monsters.</summary>
    public static Picture CourtAtNight()
    {
        var stage = new Stage(Daytime.Night with { FogStart = 8, FogEnd = 40 })
            .Add(Court.Value).Add(Stand(3001, "Idle", 0.3f, new Vector3(0.4f, 0, 3), 190));
        foreach (var (x, z, moment) in new[] { (-2.6f, 1.2f, 0.1f), (2.9f, 0.4f, 0.5f), (-1.2f, 5.4f, 0.8f) })
            stage.Add(Stand(2002, "Idle", moment, new Vector3(x, 0, z), 180));
        return stage.Shoot(new Lens(new Vector3(-0.8f, 1.7f, -6), new Vector3(-4, 6, 0), 46), 800, 450, 3)
            .Shine(0.7f, 0.6f).Vignette(0.5f);
    }

    /// <summary>The mage in the evening market.</summary>
    public static Picture Market()
    {
        var stage = new Stage(Evening) { WaterLevel = TownMap.WaterLevel }.Add(Town.Value);
        stage.Add(Stand(1001, "Fun1", 0.4f, new Vector3(4.4f, 0, 5.6f), 190, 1003, 1102))
            .Add(Stand(4002, "Idle", 0.2f, new Vector3(7.2f, 0, 7.6f), 200));
        stage.Add(Stand(4001, "Idle", 0, new Vector3(1.6f, 0, 9.4f), 160))
            .Add(Stand(8101, "Idle", 0.3f, new Vector3(-1.6f, 0, 8.6f), 130));
        return Finished(stage.Shoot(new Lens(new Vector3(2.8f, 1.7f, 0.4f), new Vector3(-2, 6, 0), 50), Width, Height, 3));
    }

    /// <summary>The town without people, for panels that show a figure of their own.</summary>
    public static Picture Empty(bool isMorning)
    {
        var lens = isMorning ? new Lens(new Vector3(9.5f, 3.4f, -13), new Vector3(0, -22, 0), 48)
            : new Lens(new Vector3(2.8f, 1.9f, 0.4f), new Vector3(-4, 6, 0), 50);
        var stage = new Stage(isMorning ? Daytime.Dawn : Evening) { WaterLevel = TownMap.WaterLevel }.Add(Town.Value);
        return stage.Shoot(lens, Width, Height).Shine(0.55f).Vignette(0.5f);
    }

    /// <summary>A single figure on a transparent background.</summary>
    public static Picture Alone(int model, string motion, float moment, float height, float distance) =>
        new Stage(Grove with { FogStart = 900, FogEnd = 901 })
        .Add(Stand(model, motion, moment, default, 0))
            .Shoot(Lens.At(new Vector3(0, height, 0.3f), distance, 8, 205, 32), 512, 512, 3, hasSky: false);

    /// <summary>A poster for the notice board: a figure on old paper, with a word.</summary>
    public static Picture Poster(int model, int[] skins, string word, Color ink, float height, float distance)
    {
        const int width = 256, tall = 200;
        var figure = new Stage(Daytime.Afternoon with { SunAngles = new Vector3(30, 160, 0), FogStart = 900, FogEnd = 901 })
            .Add(Stand(model, "Idle", 0.2f, default, 0, skins))
                .Shoot(Lens.At(new Vector3(0, height, 0), distance, 8, 205, 32), 150, 180, 3, hasSky: false);
        var poster = new Picture(width, tall)
            .Fill(Shape.Box(-1, -1, width + 2, tall + 2),
            Brush.Round(110, 90, 190, Color.Parse("#EADDBD"), Color.Parse("#C9AE7C")));
        poster.Fill(Shape.Circle(78, 104, 66), ink.Faded(0.28f), 14).Place(figure, 4, 12)
            .Fill(Shape.Box(7, 7, width - 14, tall - 14).Outline(2.5f), ink.Lit(-0.35f));
        for (var i = 0; i < word.Length; i++)
            poster.Fill(Letters.Write(word[i].ToString(), 198, 100 + (i - (word.Length - 1) / 2f) * 54, 52), ink.Lit(-0.4f));
        return poster;
    }

    /// <summary>Adds a glow around every lantern at the lake.</summary>
    private static Picture LightUp(this Picture picture, Lens lens)
    {
        var reach = picture.Height / 2 / MathF.Tan(lens.FieldOfView * Space.DegreesToRadians / 2);
        foreach (var light in Lake.Value.GetAllBelow<ParticleEmitter>())
        {
            var away = light.Object.Position - lens.Eye;
            var far = Vector3.Dot(away, lens.Forward);
            if (far < 1) continue;
            var (x, y) = (picture.Width / 2 + Vector3.Dot(away, lens.Right) / far * reach,
                picture.Height / 2 - Vector3.Dot(away, lens.Up) / far * reach);
            var radius = 1.3f / far * reach;
            picture.Fill(Shape.Circle(x, y, radius), new Brush(p =>
                new Color(1, 0.6f, 0.3f, 0.5f * MathF.Pow(Math.Max(1 - Vector2.Distance(p, new Vector2(x, y)) / radius, 0), 2))));
        }
        return picture;
    }

    private static Picture Finished(Picture picture) => picture.Shine(0.55f).Vignette(0.34f);

    private static SceneObject Stand(int model, string motion, float moment, Vector3 at, float yaw, params int[] skins) =>
        Posed.Take(FigureArt.All().First(f => f.Id == model), motion, moment, at, yaw, skins);
}
