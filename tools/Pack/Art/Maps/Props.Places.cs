/*
 * Builds the meshes of a field, a chest, a drum, weapons and the like, one static method for each
 * object. A method makes its own MeshBuilder, sets its Color, adds simple shapes and ends with
 * Build, which takes the mesh's name. Color is a state of the builder and holds for the shapes
 * added after it, so the order of the lines matters. Methods with a seed draw from one Random in a
 * fixed order, and an added or moved draw changes what comes after it.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>Objects of the guild hall and of the valley.</summary>
internal static partial class Props
{
    /// <summary>Ridges of earth with something green on them; the seed chooses what.</summary>
    public static Mesh Field(int seed, float width, float depth)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        // Rows lie 0.9 apart and a ridge reaches 0.4 to both sides of z, which leaves a furrow of
        // 0.1. A depth of 3 gives rows at -1.1, -0.2 and 0.7. With other depths the last ridge can
        // run past the edge, by less than 0.4.
        for (var z = -depth / 2 + 0.4f; z < depth / 2; z += 0.9f)
        {
            b.Color = Sod.Earth.Shaded(Vary(random, 0.72f, 0.84f));
            b.Quad(new(-width / 2, 0, z - 0.4f), new(-width / 2, 0.17f, z),
                new(width / 2, 0.17f, z), new(width / 2, 0, z - 0.4f));
            b.Color = Sod.Earth.Shaded(Vary(random, 0.84f, 0.95f));
            b.Quad(new(-width / 2, 0.17f, z), new(-width / 2, 0, z + 0.4f),
                new(width / 2, 0, z + 0.4f), new(width / 2, 0.17f, z));
            for (var x = -width / 2 + 0.35f; x < width / 2; x += 0.62f)
            {
                // About one plant in nine is left out, before its other draws are made, so the
                // rows have gaps.
                if (random.Next(9) == 0) continue;
                var foot = new Vector3(x + Vary(random, -0.06f, 0.06f), 0.16f, z);
                for (var leaf = 0; leaf < 6; leaf++)
                {
                    // Six leaves stand 60 degrees apart; adding x turns a plant differently from
                    // its neighbour in the row.
                    var (sin, cos) = MathF.SinCos(leaf * MathF.Tau / 6 + x);
                    // An even seed gives flat, spreading leaves, 0.2 outwards for 0.12 up; an odd
                    // one gives steep blades, 0.1 outwards for 0.46 up.
                    var way = seed % 2 == 0
                        ? new Vector3(sin * 0.2f, 0.12f, cos * 0.2f)
                        : new Vector3(sin * 0.1f, 0.46f, cos * 0.1f);
                    var color = Color.Lerp(Palette.Leaf, seed % 2 == 0 ? Palette.Jade : Palette.Gold, 0.3f);
                    b.Color = color.Shaded(Vary(random, 0.85f, 1.12f));
                    Leaf(b, foot, way, 0.17f);
                }
                if (seed % 2 > 0) continue;
                b.Color = Palette.Plaster;
                b.Ball(foot + new Vector3(0, 0.06f, 0), 0.09f, 5);
            }
        }
        return b.Build("field" + seed);
    }

    /// <summary>
    /// A pole and a crossbar carry a robe, two sleeves, a head and a hat. The Lathe pairs read as
    /// height above the given point, then radius: the hat starts at 1.66 with a brim of 0.4 and
    /// closes to a point 0.24 higher.
    /// </summary>
    public static Mesh Scarecrow()
    {
        var b = new MeshBuilder { Color = Palette.Wood };
        b.Limb(Vector3.Zero, new Vector3(0, 1.7f, 0), 0.05f, 0.04f, 5);
        b.Limb(new Vector3(-0.75f, 1.25f, 0), new Vector3(0.75f, 1.3f, 0), 0.035f, 0.035f, 5);
        b.Color = Palette.Lantern.Shaded(0.66f);
        b.Lathe(new Vector3(0, 0.7f, 0), 7, (0, 0.32f), (0.62f, 0.17f));
        b.Limb(new Vector3(0.1f, 1.26f, 0), new Vector3(0.62f, 1.26f, 0), 0.11f, 0.15f);
        b.Limb(new Vector3(-0.1f, 1.26f, 0), new Vector3(-0.62f, 1.23f, 0), 0.11f, 0.15f);
        b.Color = Palette.Gold.Shaded(0.85f);
        b.Ball(new Vector3(0, 1.56f, 0), 0.18f, 7);
        b.Lathe(new Vector3(0, 1.66f, 0), 9, (0, 0.4f), (0.04f, 0.36f), (0.24f, 0));
        return b.Build("scarecrow");
    }

    /// <summary>A half-open chest.</summary>
    public static Mesh Chest()
    {
        var b = new MeshBuilder { Color = Palette.Wood };
        b.Box(new Vector3(0, 0.26f, 0), new Vector3(0.9f, 0.5f, 0.6f));
        b.Color = Palette.Gold;
        // The bands are 0.03 higher and deeper than the body, so they stand out of the wood
        // instead of sharing its faces.
        foreach (var x in new[] { -0.36f, 0.36f }) b.Box(new Vector3(x, 0.26f, 0), new Vector3(0.09f, 0.53f, 0.63f));
        b.Box(new Vector3(0, 0.4f, -0.31f), new Vector3(0.16f, 0.2f, 0.05f));
        b.Color = Palette.Gold.Shaded(1.15f);
        b.Ball(new Vector3(0.1f, 0.5f, 0), new Vector3(0.3f, 0.12f, 0.2f), 6);
        b.Color = Palette.Wood.Shaded(1.1f);
        // The lid is a block tipped by 62 degrees about x over the back edge; the clasp at -z
        // marks the front.
        b.Block(new Vector3(0, 0.76f, 0.26f), new Vector3(0.92f, 0.13f, 0.56f), new Vector3(-62, 0, 0));
        return b.Build("chest");
    }

    /// <summary>An old standing stone with a faintly glowing sign.</summary>
    public static Mesh StandingStone(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder { Color = Palette.Stone.Shaded(Vary(random, 0.9f, 1.05f)) };
        // Place also acts on the moss and the sign, so they lean and flatten with the stone: the
        // sign's z of -0.47 becomes -0.282.
        b.Place = Matrix4x4.CreateScale(1, 1, 0.6f) * Matrix4x4.CreateRotationZ(Vary(random, -0.1f, 0.1f));
        var tall = Vary(random, 1.5f, 2.3f);
        b.Lathe(new Vector3(0, -0.1f, 0), 6, (0, 0.55f), (tall * 0.6f, 0.5f), (tall, 0.28f));
        b.Color = Palette.Moss;
        b.Lathe(new Vector3(0, -0.1f, 0), 6, (0, 0.6f), (0.35f, 0.57f));
        b.Color = Palette.Jade.Shaded(1.25f);
        b.Block(new Vector3(0, tall * 0.62f, -0.47f), new Vector3(0.24f, 0.24f, 0.06f), new Vector3(0, 0, 45));
        return b.Build("standing stone" + seed);
    }

    /// <summary>A post with arms, for beginners to hit.</summary>
    public static Mesh TrainingPost()
    {
        var b = new MeshBuilder { Color = Palette.DarkWood };
        b.Lathe(Vector3.Zero, 8, (0, 0.42f), (0.12f, 0.4f));
        b.Color = Palette.Wood;
        b.Lathe(Vector3.Zero, 7, (0.1f, 0.15f), (1.75f, 0.14f));
        b.Color = Palette.Gold.Shaded(0.8f);
        b.Lathe(Vector3.Zero, 8, (0.75f, 0.2f), (1.1f, 0.2f));
        b.Lathe(Vector3.Zero, 8, (1.4f, 0.19f), (1.6f, 0.19f));
        b.Color = Palette.Wood.Shaded(1.1f);
        b.Limb(new Vector3(-0.6f, 1.24f, -0.12f), new Vector3(0.6f, 1.28f, 0.05f), 0.05f, 0.05f, 5)
            .Limb(new Vector3(0.1f, 0.6f, -0.6f), new Vector3(0, 0.66f, 0.3f), 0.05f, 0.05f, 5);
        return b.Build("training post");
    }

    /// <summary>Spears and a glaive in a stand.</summary>
    public static Mesh WeaponRack()
    {
        var b = new MeshBuilder { Color = Palette.DarkWood };
        foreach (var x in new[] { -1f, 1f })
        {
            b.Box(new Vector3(x, 0.55f, 0), new Vector3(0.1f, 1.1f, 0.3f));
            b.Box(new Vector3(x, 0.05f, 0), new Vector3(0.14f, 0.1f, 0.7f));
        }
        b.Box(new Vector3(0, 0.4f, 0), new Vector3(2, 0.08f, 0.1f)).Box(new Vector3(0, 1, 0), new Vector3(2, 0.08f, 0.1f));
        for (var i = 0; i < 5; i++)
        {
            var x = -0.76f + i * 0.38f;
            b.Color = Palette.Wood;
            // The shaft leans: at the lower rail it passes at z 0.12, clear of the wood, and at
            // the upper rail, y 1, it has come to 0.05, the rail's own face.
            b.Limb(new Vector3(x, 0.06f, 0.16f), new Vector3(x, 1.9f, -0.06f), 0.028f, 0.028f, 5);
            b.Color = Palette.Lantern;
            b.Ball(new Vector3(x, 1.86f, -0.05f), 0.07f, 5);
            b.Color = Palette.PaleStone.Shaded(1.2f);
            // Even places get a long, narrow point and odd ones a shorter, broader blade.
            var tip = new Vector3(x, i % 2 == 0 ? 2.3f : 2.16f, -0.1f);
            b.Spike(new Vector3(x, 1.88f, -0.06f), tip, i % 2 == 0 ? 0.06f : 0.1f, 4);
        }
        return b.Build("weapon rack");
    }

    /// <summary>The big drum on its frame.</summary>
    public static Mesh Drum()
    {
        var b = new MeshBuilder { Color = Palette.DarkWood };
        foreach (var x in new[] { -0.8f, 0.8f })
        {
            b.Limb(new Vector3(x, 0, -0.4f), new Vector3(x * 0.9f, 1.3f, 0), 0.07f, 0.07f, 5);
            b.Limb(new Vector3(x, 0, 0.4f), new Vector3(x * 0.9f, 1.3f, 0), 0.07f, 0.07f, 5);
        }
        // The quarter turn about x lays the Lathe axis along +z, and only then is the drum moved
        // to its place. Heights 0 to 0.9 thus become z -0.45 to 0.45, centred on the frame.
        b.At(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 1.3f, -0.45f), () =>
        {
            b.Color = Palette.Lantern.Shaded(0.8f);
            b.Lathe(Vector3.Zero, 12, (0.03f, 0.62f), (0.45f, 0.74f), (0.87f, 0.62f));
            b.Color = Palette.Plaster;
            // The skins lie 0.03 beyond the shell at both ends, since the shell runs only from
            // 0.03 to 0.87.
            b.Lathe(Vector3.Zero, 12, (0, 0.58f), (0.9f, 0.58f));
            b.Color = Palette.Gold;
            b.Lathe(Vector3.Zero, 12, (0.05f, 0.65f), (0.12f, 0.66f)).Lathe(Vector3.Zero, 12, (0.78f, 0.66f), (0.85f, 0.65f));
        });
        return b.Build("drum");
    }

    /// <summary>A bronze bowl on three legs, full of embers.</summary>
    public static Mesh FireBowl()
    {
        var b = new MeshBuilder { Color = Palette.DarkStone };
        b.Lathe(Vector3.Zero, 10, (0, 1.1f), (0.14f, 1.05f), (0.2f, 0.9f));
        b.Color = Color.Lerp(Palette.Gold, Palette.DarkWood, 0.4f);
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3);
            b.Limb(new Vector3(sin * 0.66f, 0.15f, cos * 0.66f), new Vector3(sin * 0.5f, 0.75f, cos * 0.5f), 0.09f, 0.07f, 5);
        }
        b.Lathe(new Vector3(0, 0.6f, 0), 10, (0, 0.4f), (0.2f, 0.72f), (0.46f, 0.82f), (0.52f, 0.88f));
        b.Color = Palette.LanternPaper;
        // The embers start at the bowl's rim, 0.6 + 0.52 = 1.12, and heap up to 1.28; a change to
        // the bowl's height must move them too.
        b.Lathe(new Vector3(0, 1.12f, 0), 8, (0, 0.74f), (0.06f, 0.6f), (0.16f, 0));
        return b.Build("fire bowl");
    }
}
