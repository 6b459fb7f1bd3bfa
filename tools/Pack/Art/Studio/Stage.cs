using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Studio;

/// <summary>
/// Takes pictures of scenes and figures without a graphics card: portraits, loading pictures and the opening movie show the
/// game's own models. The light is that of the game, with soft shadows.
/// </summary>
internal sealed partial class Stage(Daytime day)
{
    private const float NearestDepth = 0.05f;

    private static readonly uint LanternPaper = Palette.LanternPaper.ToBytes();

    private readonly List<Facet> facets = [];
    private readonly Vector3 sunWay = day.SunWay;
    private SunShade? shade;
    private int standing;

    /// <summary>Adds everything that an object tree shows, in its present pose.</summary>
    public Stage Add(SceneObject root)
    {
        foreach (var renderer in root.GetAllBelow<MeshRenderer>())
            if (renderer.Mesh is { } mesh) AddMesh(mesh, _ => renderer.Object.ToWorld);
        foreach (var renderer in root.GetAllBelow<SkinnedRenderer>())
        {
            if (renderer.Mesh is not { } mesh) continue;
            Matrix4x4[] bones = [.. mesh.BindPoses.Select((bind, i) => bind * renderer.Bones[i]!.ToWorld)];
            AddMesh(mesh, vertex => PlaceOf(mesh.Weights[vertex], bones));
        }
        return this;
    }

    /// <summary>Replaces the actors of the last call, for the pictures of a movie. Actors throw no shadows.</summary>
    public void Move(IEnumerable<SceneObject> actors)
    {
        shade ??= new SunShade(facets, sunWay);
        if (standing == 0) standing = facets.Count;
        facets.RemoveRange(standing, facets.Count - standing);
        var known = shade;
        foreach (var actor in actors) Add(actor);
        shade = known;
    }

    /// <summary>The height of still water, which reflects everything above it.</summary>
    public float? WaterLevel { get; init; }

    /// <summary>
    /// Takes a picture. Each pixel is the average of `samples` × `samples` samples. Without a sky the background is transparent,
    /// and nothing throws shadows: a figure's own hair and sleeves would stain its face and arms.
    /// </summary>
    public Picture Shoot(Lens lens, int width, int height, int samples = 2, bool hasSky = true)
    {
        if (hasSky) shade ??= new SunShade(facets, sunWay);
        var map = new DepthMap(width * samples, height * samples);
        var reach = map.Height / 2 / MathF.Tan(lens.FieldOfView * Space.DegreesToRadians / 2);
        map.Draw(Project(lens, map, reach));
        var picture = new Picture(width, height);
        var (right, up, forward) = (lens.Right / reach, lens.Up / reach, lens.Forward);
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                var sum = Vector4.Zero;
                var (known, color) = (-2, Vector4.Zero);
                for (var i = 0; i < samples * samples; i++)
                {
                    var (column, row) = (x * samples + i % samples, y * samples + i / samples);
                    var place = row * map.Width + column;
                    // Samples of the same facet within a pixel have the same colour.
                    if (map.Facet[place] != known)
                    {
                        known = map.Facet[place];
                        var way = forward + right * (column + 0.5f - map.Width * 0.5f) + up * (map.Height * 0.5f - row - 0.5f);
                        color = known >= 0 ? new Vector4(ColorOf(facets[known], lens.Eye, way / map.Near[place]), 1)
                            : hasSky ? new Vector4(SkyAt(Vector3.Normalize(way)), 1) : Vector4.Zero;
                        if (WaterLevel is { } level && (known < 0 ? way.Y < 0 : lens.Eye.Y + way.Y / map.Near[place] < level))
                            color = new Vector4(OnWater(color.AsVector3(), lens.Eye, way, level), 1);
                    }
                    sum += color;
                }
                picture[x, y] = sum / (samples * samples);
            }
        });
        return picture;
    }

    private static Matrix4x4 PlaceOf(BoneWeights of, Matrix4x4[] bones) => of.Weights.X >= 1 ? bones[of.Bone0]
        : bones[of.Bone0] * of.Weights.X + bones[of.Bone1] * of.Weights.Y
            + bones[of.Bone2] * of.Weights.Z + bones[of.Bone3] * of.Weights.W;

    private void AddMesh(Mesh mesh, Func<int, Matrix4x4> placeOf)
    {
        shade = null;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            var bytes = MemoryMarshal.AsBytes(mesh.Colors.AsSpan(c, 1));
            var color = new Vector3(bytes[0], bytes[1], bytes[2]) / 255;
            AddFacet(At(a), At(b), At(c), color, mesh.Colors[c] == LanternPaper ? day.Lanterns : 0);
        }

        Vector3 At(int vertex) => Vector3.Transform(mesh.Positions[vertex], placeOf(vertex));
    }

    /// <summary>Adds a triangle. Water hides the part below its level and reflects the part above it.</summary>
    private void AddFacet(Vector3 a, Vector3 b, Vector3 c, Vector3 color, float glow)
    {
        if (WaterLevel is not { } level)
        {
            facets.Add(new Facet(a, b, c, color, glow));
            return;
        }
        Span<Vector3> kept = stackalloc Vector3[4];
        var count = Cut([a, b, c], axis: 1, level, kept);
        for (var i = 2; i < count; i++)
        {
            var facet = new Facet(kept[0], kept[i - 1], kept[i], color, glow);
            facets.Add(facet);
            facets.Add(facet.MirroredAt(level));
        }
    }

    /// <summary>The part of a triangle beyond a position on an axis; returns the number of its corners.</summary>
    private static int Cut(ReadOnlySpan<Vector3> corners, int axis, float least, Span<Vector3> kept)
    {
        var count = 0;
        for (var i = 0; i < 3; i++)
        {
            var (here, next) = (corners[i], corners[(i + 1) % 3]);
            if (here[axis] >= least) kept[count++] = here;
            if (here[axis] >= least != next[axis] >= least)
                kept[count++] = Vector3.Lerp(here, next, (least - here[axis]) / (next[axis] - here[axis]));
        }
        return count;
    }

    private List<Projected> Project(Lens lens, DepthMap map, float reach)
    {
        var triangles = new List<Projected>(facets.Count);
        var (right, up, forward) = (lens.Right, lens.Up, lens.Forward);
        Span<Vector3> corners = stackalloc Vector3[3];
        Span<Vector3> seen = stackalloc Vector3[4];
        for (var i = 0; i < facets.Count; i++)
        {
            var facet = facets[i];
            if (Vector3.Dot(facet.Normal, facet.A - lens.Eye) >= 0) continue;
            (corners[0], corners[1], corners[2]) = (Turn(facet.A), Turn(facet.B), Turn(facet.C));
            var count = Cut(corners, axis: 2, NearestDepth, seen);
            for (var j = 2; j < count; j++) triangles.Add(new Projected(OnPicture(seen[0]), OnPicture(seen[j - 1]),
                OnPicture(seen[j]), i));
        }
        return triangles;

        Vector3 Turn(Vector3 point)
        {
            var away = point - lens.Eye;
            return new Vector3(Vector3.Dot(away, right), Vector3.Dot(away, up), Vector3.Dot(away, forward));
        }

        Vector3 OnPicture(Vector3 at) =>
            new(map.Width * 0.5f + at.X / at.Z * reach, map.Height * 0.5f - at.Y / at.Z * reach, 1 / at.Z);
    }

    private Vector3 ColorOf(in Facet facet, Vector3 eye, Vector3 away)
    {
        var point = eye + away;
        var normal = facet.Normal;
        // A mirrored facet is lit at its real place.
        if (facet.IsMirrored) (point.Y, normal.Y) = (2 * WaterLevel!.Value - point.Y, -normal.Y);
        var sun = Math.Max(-Vector3.Dot(normal, sunWay), 0);
        if (sun > 0 && shade is not null) sun *= shade.LightAt(point, sun);
        var light = Vector3.Lerp(Part(day.GroundLight), Part(day.SkyLight), normal.Y * 0.5f + 0.5f) + Part(day.Sun) * sun;
        light = Vector3.Lerp(light, new Vector3(1.35f, 1.5f, 1.2f), facet.Glow);
        var far = Math.Clamp((away.Length() - day.FogStart) / (day.FogEnd - day.FogStart), 0, 1);
        return Vector3.Min(Vector3.Lerp(facet.Color * light, Part(day.Fog), far), Vector3.One);
    }

    /// <summary>The colour of the water: the mirrored colour, darker for a steeper view, with long flat waves.</summary>
    private Vector3 OnWater(Vector3 mirrored, Vector3 eye, Vector3 way, float level)
    {
        var place = eye + way * ((level - eye.Y) / way.Y);
        var steep = -Vector3.Normalize(way).Y;
        var wave = MathF.Sin(place.Z * 3.1f + MathF.Sin(place.X * 0.7f) * 1.6f) * MathF.Sin(place.X * 0.9f + place.Z * 0.35f);
        var own = new Vector3(0.42f, 0.74f, 0.9f) * Part(day.SkyLight);
        var color = Vector3.Lerp(mirrored, own, Math.Clamp(0.1f + steep * 1.4f, 0, 0.7f));
        var glint = Math.Clamp(wave - 0.6f, 0, 1) * 0.3f / (1 + Vector3.Distance(place, eye) * 0.04f);
        return Vector3.Lerp(color, Part(day.SkyHorizon), glint);
    }

    private Vector3 SkyAt(Vector3 way)
    {
        if (WaterLevel is not null) way.Y = MathF.Abs(way.Y);
        var height = Math.Clamp(way.Y / 0.7f, 0, 1);
        var sky = Vector3.Lerp(Part(day.SkyHorizon), Part(day.SkyTop), height * height * (3 - 2 * height));
        var sun = Math.Max(-Vector3.Dot(way, sunWay), 0);
        if (day.HasStars) return NightSkyAt(sky, way, sun);
        return Vector3.Min(sky + Part(day.Sun) * ((sun > 0.97f ? MathF.Pow(sun, 400) * 0.8f : 0) + MathF.Pow(sun, 12) * 0.12f),
            Vector3.One);
    }

    private Vector3 NightSkyAt(Vector3 sky, Vector3 way, float moon)
    {
        if (moon > 0.9996f) return new Vector3(0.95f, 0.92f, 0.84f);
        sky += Part(day.Sun) * (MathF.Pow(moon, 900) * 0.5f + MathF.Pow(moon, 40) * 0.3f);
        // One field in five holds a star somewhere in it.
        var at = new Vector2(way.X, way.Y) / MathF.Abs(way.Z) * 46;
        var field = new Vector2(MathF.Floor(at.X), MathF.Floor(at.Y));
        // Similar seeds give similar random numbers: without mixing, the stars would stand in rows.
        var seed = (uint)((int)field.X * 374761393 + (int)field.Y * 668265263);
        var random = new Random((int)((seed ^ seed >> 13) * 1274126177));
        if (random.Next(5) > 0) return sky;
        var star = field + new Vector2(0.15f + (float)random.NextDouble() * 0.7f, 0.15f + (float)random.NextDouble() * 0.7f);
        var light = Math.Clamp(1.6f - Vector2.Distance(at, star) * 22, 0, 1) * (0.2f + 0.7f * (float)random.NextDouble());
        return Vector3.Lerp(sky, new Vector3(0.95f, 0.93f, 0.87f), light * Math.Clamp(way.Y * 4, 0, 1));
    }

    private static Vector3 Part(Color color) => new(color.R, color.G, color.B);
}
