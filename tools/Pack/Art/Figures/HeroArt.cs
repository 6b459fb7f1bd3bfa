using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>The heroes: slim, with a large head, large hands and a long scarf, so that they read from afar.</summary>
internal static class HeroArt
{
    public static Figure Make()
    {
        var rig = PersonArt.MakeRig();
        return new Figure(1001, rig, PersonArt.Moves(rig), new Dictionary<int, Mesh>
        {
            [1001] = Body(rig, Palette.Cloth, 1001),
            [1002] = Body(rig, Palette.Jade.Shaded(0.85f), 1002),
            [1003] = MageBody(rig),
            [1101] = Sword(rig, 1101, Palette.PaleStone, 1),
            [1102] = Staff(rig),
            [1103] = Sword(rig, 1103, Palette.Water.Shaded(1.2f), 1.25f),
            [1201] = Hat(rig),
            [1301] = Scarf(rig),
        });
    }

    private static Mesh Body(Rig rig, Color cloth, int id)
    {
        var b = new MeshBuilder();
        b.Bone = rig["Hips"];
        b.Color = cloth.Shaded(0.8f);
        b.Lathe(new Vector3(0, 0.5f, 0), 7, (0, 0.3f), (0.24f, 0.2f), (0.34f, 0.18f));
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 0.8f, 0), 7, (0, 0.195f), (0.06f, 0.195f));
        b.Bone = rig["Spine"];
        b.Color = cloth;
        b.Lathe(new Vector3(0, 0.84f, 0), 7, (0, 0.17f), (0.24f, 0.24f), (0.35f, 0.12f));
        b.Color = Palette.Plaster;
        b.Quad(new(-0.05f, 0.88f, 0.2f), new(-0.09f, 1.12f, 0.225f), new(0.09f, 1.12f, 0.225f), new(0.05f, 0.88f, 0.2f));
        b.Quad(new(0.05f, 0.88f, 0.2f), new(0.09f, 1.12f, 0.225f), new(-0.09f, 1.12f, 0.225f), new(-0.05f, 0.88f, 0.2f));
        AddHead(b, rig);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = cloth.Shaded(1.1f);
            b.Limb(rig.Joint("Arm" + side), rig.Joint("Hand" + side), 0.085f, 0.12f);
            b.Bone = rig["Hand" + side];
            b.Color = Palette.Skin;
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.2f, 0.01f), 6, (0, 0.06f), (0.09f, 0.105f),
                (0.2f, 0.06f));
            b.Bone = rig["Leg" + side];
            b.Color = Palette.DarkStone;
            b.Limb(rig.Joint("Leg" + side), rig.Joint("Foot" + side), 0.1f, 0.09f);
            b.Bone = rig["Foot" + side];
            b.Color = Palette.DarkWood;
            b.Limb(rig.Joint("Foot" + side), rig.Joint("Foot" + side) - new Vector3(0, 0.32f, 0), 0.09f, 0.075f);
            b.Box(rig.Joint("Foot" + side) + new Vector3(0, -0.31f, 0.05f), new Vector3(0.15f, 0.1f, 0.27f));
        }
        return rig.Finish(b, id);
    }

    private static void AddHead(MeshBuilder b, Rig rig)
    {
        b.Bone = rig["Head"];
        b.Color = Palette.Skin;
        b.Lathe(new Vector3(0, 1.2f, 0.01f), 8, (0, 0.1f), (0.1f, 0.24f), (0.3f, 0.27f), (0.46f, 0.2f));
        b.Color = Palette.Hair;
        b.Lathe(new Vector3(0, 1.47f, -0.01f), 8, (0, 0.28f), (0.04f, 0.305f), (0.16f, 0.285f), (0.27f, 0.15f), (0.31f, 0));
        b.Box(new Vector3(0, 1.4f, -0.2f), new Vector3(0.4f, 0.3f, 0.14f));
        b.Lathe(new Vector3(0, 1.72f, -0.06f), 6, (0, 0.05f), (0.05f, 0.1f), (0.14f, 0.03f));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.7f, -0.06f), 6, (0, 0.075f), (0.04f, 0.075f));
        b.Color = Palette.Hair;
        foreach (var x in new[] { -0.1f, 0.1f }) b.Box(new Vector3(x, 1.42f, 0.262f), new Vector3(0.055f, 0.085f, 0.03f));
        foreach (var x in new[] { -0.19f, 0.19f }) b.Box(new Vector3(x, 1.47f, 0.16f), new Vector3(0.09f, 0.2f, 0.12f));
    }

    /// <summary>The fire mage: a wide red robe, long sleeves and a long plait.</summary>
    private static Mesh MageBody(Rig rig)
    {
        var robe = Palette.Lantern.Shaded(0.8f);
        var b = new MeshBuilder { Bone = rig["Hips"], Color = robe };
        b.Lathe(new Vector3(0, 0.14f, 0), 9, (0, 0.36f), (0.06f, 0.35f), (0.5f, 0.23f), (0.7f, 0.17f));
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 0.1f, 0), 9, (0, 0.37f), (0.06f, 0.365f));
        b.Lathe(new Vector3(0, 0.78f, 0), 8, (0, 0.185f), (0.09f, 0.18f));
        b.Bone = rig["Spine"];
        b.Color = robe.Shaded(1.1f);
        b.Lathe(new Vector3(0, 0.84f, 0), 8, (0, 0.16f), (0.23f, 0.22f), (0.35f, 0.11f));
        b.Color = Palette.Plaster;
        b.Sheet(new(-0.03f, 0.88f, 0.19f), new(-0.1f, 1.14f, 0.2f), new(0.1f, 1.14f, 0.2f), new(0.03f, 0.88f, 0.19f));
        b.Bone = rig["Head"];
        b.Color = Palette.Skin.Shaded(1.04f);
        b.Lathe(new Vector3(0, 1.2f, 0.01f), 8, (0, 0.09f), (0.1f, 0.23f), (0.3f, 0.27f), (0.46f, 0.2f));
        b.Color = Palette.Hair;
        b.Lathe(new Vector3(0, 1.47f, -0.01f), 9, (0, 0.28f), (0.04f, 0.305f), (0.16f, 0.285f), (0.27f, 0.15f), (0.31f, 0));
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Box(new Vector3(0.1f * sign, 1.42f, 0.262f), new Vector3(0.055f, 0.09f, 0.03f));
            b.Box(new Vector3(0.24f * sign, 1.38f, 0.06f), new Vector3(0.07f, 0.34f, 0.16f));
            b.Ball(new Vector3(0.17f * sign, 1.76f, -0.04f), 0.1f);
        }
        b.Box(new Vector3(0, 1.36f, -0.2f), new Vector3(0.42f, 0.4f, 0.14f));
        b.Limb(new Vector3(0, 1.3f, -0.24f), new Vector3(0, 0.82f, -0.3f), 0.08f, 0.05f);
        b.Color = Palette.Gold;
        b.Limb(new Vector3(-0.3f, 1.8f, -0.04f), new Vector3(0.3f, 1.8f, -0.04f), 0.014f, 0.014f, 4);
        b.Lathe(new Vector3(0, 0.8f, -0.3f), 5, (0, 0.06f), (0.05f, 0.06f));
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = robe.Shaded(1.18f);
            b.Limb(rig.Joint("Arm" + side), rig.Joint("Hand" + side), 0.08f, 0.15f, 7);
            b.Bone = rig["Hand" + side];
            b.Color = Palette.Skin;
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.18f, 0.01f), 6, (0, 0.055f), (0.09f, 0.095f),
                (0.18f, 0.06f));
            b.Bone = rig["Foot" + side];
            b.Color = Palette.DarkWood;
            b.Limb(rig.Joint("Foot" + side), rig.Joint("Foot" + side) - new Vector3(0, 0.32f, 0), 0.085f, 0.07f);
            b.Box(rig.Joint("Foot" + side) + new Vector3(0, -0.31f, 0.05f), new Vector3(0.14f, 0.1f, 0.26f));
        }
        return rig.Finish(b, 1003);
    }

    private static Mesh Sword(Rig rig, int id, Color steel, float size)
    {
        var b = new MeshBuilder { Bone = rig["HandR"] };
        b.Place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationX(1.35f) * Matrix4x4.CreateTranslation(rig.Joint("HandR")
            + new Vector3(0.01f, -0.1f, 0));
        b.Color = Palette.DarkWood;
        b.Lathe(new Vector3(0, -0.16f, 0), 5, (0, 0.03f), (0.26f, 0.03f));
        b.Color = Palette.Gold;
        b.Box(new Vector3(0, 0.12f, 0), new Vector3(0.2f, 0.05f, 0.07f));
        b.Color = steel.Shaded(1.2f);
        b.Quad(new(-0.05f, 0.14f, 0), new(-0.045f, 0.92f, 0), new(0, 0.92f, 0.02f), new(0, 0.14f, 0.02f));
        b.Quad(new(0, 0.14f, 0.02f), new(0, 0.92f, 0.02f), new(0.045f, 0.92f, 0), new(0.05f, 0.14f, 0));
        b.Color = steel;
        b.Quad(new(0, 0.14f, -0.02f), new(0, 0.92f, -0.02f), new(-0.045f, 0.92f, 0), new(-0.05f, 0.14f, 0));
        b.Quad(new(0.05f, 0.14f, 0), new(0.045f, 0.92f, 0), new(0, 0.92f, -0.02f), new(0, 0.14f, -0.02f));
        b.Lathe(new Vector3(0, 0.92f, 0), 4, (0, 0.045f), (0.1f, 0));
        return rig.Finish(b, id);
    }

    /// <summary>A lantern on a stick: the mage's weapon.</summary>
    private static Mesh Staff(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["HandR"], Color = Palette.DarkWood };
        b.Place = Matrix4x4.CreateRotationX(0.35f) * Matrix4x4.CreateTranslation(rig.Joint("HandR")
            + new Vector3(0.01f, -0.1f, 0));
        b.Limb(new Vector3(0, -0.62f, 0), new Vector3(0, 0.82f, 0), 0.026f, 0.034f, 5);
        b.Color = Palette.Gold;
        b.Limb(new Vector3(0, 0.82f, 0), new Vector3(0, 0.9f, 0.2f), 0.022f, 0.016f, 4);
        Maps.Props.AddLantern(b, new Vector3(0, 0.53f, 0.2f), 0.5f);
        return rig.Finish(b, 1102);
    }

    private static Mesh Hat(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Head"], Color = Palette.Gold.Shaded(0.9f) };
        b.Lathe(new Vector3(0, 1.62f, -0.02f), 9, (0, 0.5f), (0.05f, 0.46f), (0.3f, 0));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.6f, -0.02f), 9, (0.02f, 0.3f), (0.16f, 0.3f));
        return rig.Finish(b, 1201);
    }

    /// <summary>Round the neck and far out behind him.</summary>
    private static Mesh Scarf(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Spine"], Color = Palette.Lantern };
        b.Lathe(new Vector3(0, 1.12f, 0), 8, (0, 0.19f), (0.07f, 0.22f), (0.13f, 0.16f));
        string[] links = ["Scarf1", "Scarf2", "Scarf3"];
        var width = 0.13f;
        for (var i = 0; i < links.Length; i++)
        {
            b.Bone = rig[links[i]];
            b.Color = Palette.Lantern.Shaded(1.08f - i * 0.1f);
            var from = rig.Joint(links[i]);
            var to = i + 1 < links.Length ? rig.Joint(links[i + 1]) : from + new Vector3(0, -0.22f, -0.2f);
            var (l, r) = (new Vector3(-width, 0, 0), new Vector3(width, 0, 0));
            b.Quad(to + l, from + l, from + r, to + r).Quad(to + r, from + r, from + l, to + l);
            width += 0.03f;
        }
        return rig.Finish(b, 1301);
    }
}
