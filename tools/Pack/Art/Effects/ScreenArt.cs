/*
 * Builds the assets of interface effects in code: All lists the recipes, and each holds a delegate
 * that makes objects, meshes, materials and clips once it is handed the other bundles, from which
 * the shaders come. Break is the common path of three transitions, which differ only in path,
 * grid, delay and movement; Dissolve, Unlock, Chest and Enter make the rest. Upright supplies flat
 * meshes centred on their own origin, and Show hangs them on an object. Break and Enter collect
 * what they make in a list and hand it to EffectBuilder.Move together with their clip.
 */
using System.Numerics;
using Engine;
using Pack.Art.BuiltIn;
using Pack.Art.Interface;
using Pack.Art.Painting;
using Pack.Bundles;

namespace Pack.Art.Effects;

/// <summary>
/// Effects on the interface, in its units and relative to its centre: the transitions in which the last picture of a fight falls
/// apart, the entrance of a boss, a new skill on its button, and a treasure chest above a player's head.
/// </summary>
internal static class ScreenArt
{
    /// <summary>Seconds before the old picture starts to move, in which the next fight appears behind it.</summary>
    private const float Hold = 0.5f;

    /// <summary>
    /// The origin is the centre, so x runs from -667 to 667 and y from -375 to 375.
    /// </summary>
    private static readonly Vector2 Screen = new(1334, 750);

    public static IEnumerable<BundleRecipe> All()
    {
        // The picture falls down in boards, opens like a blind, or runs off like water.
        yield return Recipe("t_ui_zhandou_ban", others => Break(others, "_Level1/SceneObject_ban/plane", 1, 9, 1,
            static (x, _) => x * 5 % 9 * 0.07f,
            static t => (-t * t * 900, new Vector3(0, 0, t * 16))));
        // Row 0 is the lowest and waits 0.6 seconds, row 9 at the top only 0.06, so the slats turn
        // one after another from the top down. At 90 degrees a slat is seen edge on and vanishes
        // without leaving its place.
        yield return Recipe("t_ui_zhandou_baiyechuang",
            others => Break(others, "_Level1/SceneObject/baiyechuang/polySurface", 101, 1, 10,
            static (_, y) => 0.6f - y * 0.06f,
            static t => (0, new Vector3(t * 90, 0, 0))));
        // The two sines add or take off at most 0.26, so no column waits less than 0 or more than
        // 0.52 seconds.
        yield return Recipe("t_ui_zhandou_water", others => Break(others, "_Level1/SceneObject/plane", 2, 58, 1,
            static (x, _) => 0.26f + 0.16f * MathF.Sin(x * 0.33f) + 0.1f * MathF.Sin(x * 0.9f),
            static t => (-t * t * 900, Vector3.Zero)));
        // This name lies outside prefab/effect/, which Recipe would put in front.
        yield return new BundleRecipe("ui/textures/loading/dissolution", [], Dissolve);
        yield return Recipe("t_ui_jinengjiesuo_fx", Unlock);
        // A boss towers over the band, while a person stands in it.
        yield return Recipe("stage_boss",
            static others => Enter(others, "强敌现身", Ink.Warning, new Vector3(-300, -250, -200), 130));
        yield return Recipe("stage_person", static others => Enter(others, "镇上名人", Ink.Gold, new Vector3(-300, -126, -200), 140));
        yield return Recipe("t_ui_baoxiang", Chest);
    }

    private static BundleRecipe Recipe(string name, Func<OtherBundles, IEnumerable<Asset>> make) =>
        new("prefab/effect/" + name, [], make);

    /// <summary>
    /// Cuts the picture into pieces that share one material and move one after the other. The game's code finds
    /// the first piece by its path.
    /// </summary>
    private static IEnumerable<Asset> Break(OtherBundles others, string path, int firstNumber, int columns, int rows,
        Func<int, int, float> waitOf, Func<float, (float Up, Vector3 Angles)> move)
    {
        // A piece moves for this long after its own delay. The clip lasts Hold plus twice this,
        // 1.9 seconds, so waitOf must stay between 0 and 0.7, or the last keys would lie beyond
        // the clip's end. The longest delay here is the 0.6 of the blind's lowest row.
        const float seconds = 0.7f;
        const int steps = 8;
        var root = SceneObject.CreateStored("effect");
        var parts = path.Split('/');
        var parent = parts[..^1].Aggregate(root, static (above, part) => new SceneObject(part, above));
        var frame = new Material(others.At<Shader>("shader#Custom/Frozen")) { Name = "frame" };
        var clip = new MotionClip { Name = "break", Length = Hold + 2 * seconds };
        List<Asset> made = [frame];
        var size = Screen / new Vector2(columns, rows);
        for (var i = 0; i < columns * rows; i++)
        {
            var (x, y) = (i % columns, i / columns);
            // Pieces are counted from the lower left. With 9 columns, each 148.2 wide, the first
            // centre lies at x = 74.1 - 667 = -592.9.
            var centre = (new Vector2(x, y) + new Vector2(0.5f)) * size - Screen / 2;
            var piece = new SceneObject(parts[^1] + (firstNumber + i), parent) { LocalPosition = new Vector3(centre, 0) };
            var mesh = Upright(size, Color.White, piece.Name);
            // A corner's place on the screen, divided by the screen's size, is its texture
            // coordinate: x = -667 gives 0 and 667 gives 1. The pieces therefore form the whole
            // picture until they move. This needs a mesh centred on its origin.
            mesh.Uvs = [.. mesh.Positions.Select(p => (centre + new Vector2(p.X, p.Y)) / Screen + new Vector2(0.5f))];
            Show(piece, mesh, frame);
            made.Add(mesh);

            // Nine keys, 0.0875 seconds apart. Board 1 waits 1 * 5 % 9 * 0.07 = 0.35, so its keys
            // run from 0.85 to 1.55 seconds. The steps in between are needed because a fall grows
            // with the square of t.
            var times = Enumerable.Range(0, steps + 1).Select(step => Hold + waitOf(x, y) + step * seconds / steps).ToArray();
            var moves = Enumerable.Range(0, steps + 1).Select(step => move((float)step / steps)).ToArray();
            // The track finds its piece by this path below the root, so it must name the same
            // objects as the chain of parents above.
            var place = string.Join('/', [.. parts[..^1], piece.Name]);
            clip.Tracks.Add(new MotionTrack
            {
                Path = place,
                Channel = MotionChannel.Position,
                Times = times,
                Values = [.. moves.Select(m => new Vector4(centre.X, centre.Y + m.Up, 0, 0))],
            });
            clip.Tracks.Add(new MotionTrack
            {
                Path = place,
                Channel = MotionChannel.Rotation,
                Times = times,
                Values = [.. moves.Select(static m => Space.FromAngles(m.Angles))
                    .Select(static q => new Vector4(q.X, q.Y, q.Z, q.W))],
            });
        }
        // The returned collection copies the list as it is at that moment, so this call, which is
        // given the list, has to come first.
        EffectBuilder.Move(root, clip, made);
        return [new Template(root) { Name = "effect" }, .. made];
    }

    /// <summary>The assets for the fourth transition: the picture burns away together with the game's name.</summary>
    private static IEnumerable<Asset> Dissolve(OtherBundles others)
    {
        var mask = Masks.Noise(256, 5).ToTexture("mask");
        // Texture coordinates beyond 0 to 1 meet more noise instead of a stretched edge.
        mask.Wrap = TextureWrap.Repeat;
        var name = Wordmark.Alone();
        var words = name.ToTexture("words");
        Material picture = Burning("picture"), ink = Burning("ink");
        ink.MainTexture = words;
        return [picture, ink, Upright(new Vector2(name.Width, name.Height), Color.White, "logo"), mask, words];

        Material Burning(string called)
        {
            var material = new Material(others.At<Shader>("shader#Custom/Dissolve")) { Name = called };
            material.Set("_MaskTex", mask);
            return material;
        }
    }

    private static IEnumerable<Asset> Unlock(OtherBundles others)
    {
        var e = new EffectBuilder("effect", others);
        e.Shine("glow", Ink.Gold).Burst(1, 0.6f, 190).Growing(0.4f, 1);
        e.Shine("rim", Ink.Gold.Lit(0.4f)).Burst(2, 0.5f, 230, 0.1f).Growing(0.4f, 1);
        e.Shine("star", Ink.Text).Burst(16, new Spread(0.4f, 0.9f), new Spread(16, 34)).Around(new Spread(120, 280), 20)
            .Falling(0, 2);
        return e.Finish();
    }

    private static IEnumerable<Asset> Chest(OtherBundles others)
    {
        var (wood, edge) = (Ink.Elements[2].Lit(-0.35f), Ink.Deep);
        var lid = Shape.Box(8, 14, 48, 26, 12);
        var body = Shape.Box(8, 32, 48, 24, 3);
        // Later fills cover earlier ones. The grown outline comes first, so that a rim of 3 pixels
        // stays visible; the body then hides the lid where they overlap, between 32 and 40; the
        // gold parts follow, and the dark dot ends up on top.
        var texture = new Picture(64, 64).Fill((lid | body).Grown(3), edge).Fill(lid, wood.Lit(0.15f)).Fill(body, wood)
            .Fill(Shape.Box(8, 30, 48, 4) | Shape.Box(15, 14, 5, 42)
                | Shape.Box(44, 14, 5, 42) | Shape.Box(26, 28, 12, 14, 3), Ink.Gold)
            .Fill(Shape.Circle(32, 35, 2.5f), edge).ToTexture("picture");
        var material = new Material(others.At<Shader>("shader#Unlit")) { Name = "wood", Queue = 1900, MainTexture = texture };
        var mesh = Upright(new Vector2(34), Color.White, "chest");
        var root = SceneObject.CreateStored("effect");
        root.Add<UiRect>().SizeOffset = new Vector2(36);
        return [new Template(Show(root, mesh, material)) { Name = "effect" }, texture, material, mesh];
    }

    /// <summary>
    /// A dark band with a title. The figure that is introduced is placed in the first child, in front of everything else.
    /// </summary>
    private static IEnumerable<Asset> Enter(OtherBundles others, string text, Color light, Vector3 figure, float scale)
    {
        var root = SceneObject.CreateStored("effect");
        // Created before the band, the lines and the title, so that it is the first child.
        _ = new SceneObject("Model", root)
        {
            LocalPosition = figure,
            LocalAngles = new Vector3(0, 200, 0),
            LocalScale = new Vector3(scale),
        };
        const int beyondAnyScreen = 4000;
        List<Asset> made = [];
        var plain = Paint("plain", 1900);
        var band = Add("Band", new Vector2(beyondAnyScreen, 260), Ink.Deep.Faded(0.85f), plain, Vector2.Zero);
        foreach (var y in new[] { -126, 126 })
            Add("Line" + y, new Vector2(beyondAnyScreen, 3), Ink.Gold, plain, new Vector2(0, y));
        var title = Marks.Name(text, light);
        var texture = title.ToTexture("words");
        // The title rests where the last key of its track puts it. Its queue is one higher than
        // the band's, so it is drawn after the band on which it lies.
        var words = Add("Title", new Vector2(title.Width, title.Height) * 2.1f, Color.White, Paint("title", 1901, texture),
            new Vector2(210, 24));
        // Paint lists only the material, so the texture is added here.
        made.Add(texture);

        var clip = new MotionClip { Name = "enter", Length = 0.4f };
        // The band opens from 0.02 of its height, 5.2 units, to all 260. Its name is enough as a
        // path because it is a direct child of the root.
        clip.Tracks.Add(new MotionTrack
        {
            Path = band.Name,
            Channel = MotionChannel.Scale,
            Times = [0, 0.14f],
            Values = [new Vector4(1, 0.02f, 1, 0), new Vector4(1, 1, 1, 0)],
        });
        // The title's centre waits at 1100, beyond the screen's edge at 667, until the band is
        // nearly open. It then rushes 870 units in 0.14 seconds and drifts the last 20 in 0.16.
        clip.Tracks.Add(new MotionTrack
        {
            Path = words.Name,
            Channel = MotionChannel.Position,
            Times = [0, 0.1f, 0.24f, 0.4f],
            Values = [new Vector4(1100, 24, 0, 0), new Vector4(1100, 24, 0, 0), new Vector4(230, 24, 0, 0),
                new Vector4(210, 24, 0, 0)],
        });
        EffectBuilder.Move(root, clip, made);
        return [new Template(root) { Name = "effect" }, .. made];

        // The queue is below that of figures, so that the boss stands in front.
        Material Paint(string name, int queue, Texture? picture = null)
        {
            var material = new Material(others.At<Shader>("shader#Unlit")) { Name = name, Queue = queue, MainTexture = picture };
            made.Add(material);
            return material;
        }

        SceneObject Add(string name, Vector2 size, Color color, Material material, Vector2 at)
        {
            var o = new SceneObject(name, root) { LocalPosition = new Vector3(at, 0) };
            var mesh = Upright(size, color, name);
            made.Add(mesh);
            return Show(o, mesh, material);
        }
    }

    private static SceneObject Show(SceneObject o, Mesh mesh, Material material)
    {
        var renderer = o.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
        return o;
    }

    /// <summary>A rectangle around its centre, seen from the front.</summary>
    private static Mesh Upright(Vector2 size, Color color, string name)
    {
        // The corners run clockwise from the lower left, with x to the right and y up; the reverse
        // order would turn the face away.
        var (right, up) = (size.X / 2, size.Y / 2);
        return new MeshBuilder { Color = color }
            .Quad(new(-right, -up, 0), new(-right, up, 0), new(right, up, 0), new(right, -up, 0)).Build(name);
    }
}
