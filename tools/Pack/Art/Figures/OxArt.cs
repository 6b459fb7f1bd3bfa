using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>青牛: a patient blue-grey ox to ride on, with a straw saddle and brass on its horns.</summary>
internal static class OxArt
{
    /// <summary>The number of the point to which the game attaches a rider.</summary>
    private const int Seat = 98;

    private static readonly Color Hide = Color.Parse("#5F7A86");

    public static Figure Make()
    {
        // A rider stops one step before people: set back, the ox has its head at the rider's place and not in them.
        const float back = 0.3f;
        var beast = new BeastArt(0.95f, 0.55f, 0.27f, (0.2f, 0.12f), 1.5f);
        // The rider's figure stands at the rider's place, since the game keeps the way from there to the name when the ox turns.
        // Its motions sit down behind that place, on the saddle.
        var rig = beast.MakeRig().Point(Seat, "Hips", 0, 0.62f, back).Offset(0, 0, -back);
        return new Figure(8101, rig, beast.Moves(rig), new Dictionary<int, Mesh> { [8101] = Body(rig) });
    }

    private static Mesh Body(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Hips"], Color = Hide };
        b.Ball(new Vector3(0, 0.96f, -0.38f), new Vector3(0.4f, 0.38f, 0.52f), 8);
        b.Color = Palette.Gold.Shaded(0.85f);
        b.Ball(new Vector3(0, 1.2f, 0.02f), new Vector3(0.34f, 0.2f, 0.36f), 8);
        b.Color = Palette.Lantern.Shaded(0.85f);
        b.Ball(new Vector3(0, 1.15f, 0.02f), new Vector3(0.4f, 0.18f, 0.3f), 8);
        b.Bone = rig["Chest"];
        b.Color = Hide.Shaded(1.06f);
        b.Ball(new Vector3(0, 0.98f, 0.32f), new Vector3(0.4f, 0.42f, 0.5f), 8);
        b.Limb(new Vector3(0, 1.02f, 0.6f), rig.Joint("Head") + new Vector3(0, 0.02f, 0), 0.28f, 0.2f, 7);
        AddHead(b, rig);
        foreach (var side in new[] { "L", "R" })
        {
            foreach (var (upper, lower) in new[] { ("Fore", "Paw"), ("Hind", "Heel") })
            {
                var (hip, knee) = (rig.Joint(upper + side), rig.Joint(lower + side));
                b.Bone = rig[upper + side];
                b.Color = Hide.Shaded(0.92f);
                b.Limb(hip, knee, 0.15f, 0.11f);
                b.Bone = rig[lower + side];
                b.Limb(knee, knee with { Y = 0.1f }, 0.11f, 0.09f);
                b.Color = Palette.Hair.Shaded(1.3f);
                b.Lathe(new Vector3(knee.X, 0, knee.Z), 6, (0, 0.125f), (0.12f, 0.1f));
            }
        }
        b.Bone = rig["Tail1"];
        b.Color = Hide;
        b.Limb(new Vector3(0, 1.05f, -0.86f), new Vector3(0, 0.62f, -0.98f), 0.04f, 0.03f, 5);
        b.Color = Palette.Hair;
        b.Ball(new Vector3(0, 0.54f, -0.99f), new Vector3(0.06f, 0.12f, 0.06f));
        return rig.Finish(b, 8101);
    }

    private static void AddHead(MeshBuilder b, Rig rig)
    {
        var head = rig.Joint("Head");
        b.Bone = rig["Head"];
        b.Color = Hide.Shaded(1.1f);
        b.Ball(head + new Vector3(0, 0.04f, 0.08f), new Vector3(0.21f, 0.21f, 0.24f), 8);
        b.Color = Palette.PaleStone;
        b.Box(head + new Vector3(0, -0.06f, 0.33f), new Vector3(0.24f, 0.2f, 0.18f));
        b.Color = Palette.Hair;
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = Palette.Hair;
            b.Ball(head + new Vector3(0.14f * sign, 0.08f, 0.26f), new Vector3(0.035f, 0.045f, 0.03f), 5);
            b.Box(head + new Vector3(0.06f * sign, -0.04f, 0.425f), new Vector3(0.035f, 0.035f, 0.02f));
            b.Color = Hide.Shaded(0.9f);
            b.Spike(head + new Vector3(0.18f * sign, 0.08f, 0.02f), head + new Vector3(0.42f * sign, 0.02f, 0), 0.07f, 4);
            // Horns that grow sideways, then upwards.
            b.Color = Palette.Plaster.Shaded(0.8f);
            b.Limb(head + new Vector3(0.12f * sign, 0.2f, 0.04f), head + new Vector3(0.4f * sign, 0.28f, 0), 0.055f, 0.045f);
            b.Limb(head + new Vector3(0.4f * sign, 0.28f, 0), head + new Vector3(0.5f * sign, 0.46f, 0.02f), 0.045f, 0.028f);
            b.Color = Palette.Gold;
            b.Spike(head + new Vector3(0.5f * sign, 0.46f, 0.02f), head + new Vector3(0.48f * sign, 0.6f, 0.04f), 0.035f, 5);
        }
    }
}
