/*
 * Builds a small fox in two coats, as figures 5001 and 5002, which have the same shape and
 * proportions and differ in id, fur and paw color. Make creates the rig, Body places shapes at its
 * joints and binds them to its bones, and rig.Finish turns the builder into the mesh. The
 * MeshBuilder keeps Bone and Color until they are set again, so the order of the statements
 * matters.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>灯笼狐: a small fox that carries a lantern on its tail. 雪灯狐 has a white coat.</summary>
internal static class FoxArt
{
    private static readonly Color Red = Color.Parse("#D98A4E");
    private static readonly Color Snow = Color.Parse("#D3DAE0");

    public static Figure Make(bool isSnowy = false)
    {
        var beast = new BeastArt(0.34f, 0.2f, 0.09f, (0.16f, 0.08f));
        var (rig, id) = (beast.MakeRig(), isSnowy ? 5002 : 5001);
        var body = isSnowy ? Body(rig, id, Snow, Palette.Stone) : Body(rig, id, Red, Palette.DarkWood.Shaded(0.8f));
        return new Figure(id, rig, beast.Moves(rig), new Dictionary<int, Mesh> { [id] = body });
    }

    private static Mesh Body(Rig rig, int id, Color fur, Color paws)
    {
        var b = new MeshBuilder { Bone = rig["Hips"], Color = fur };
        b.Ball(new Vector3(0, 0.33f, -0.17f), new Vector3(0.13f, 0.13f, 0.18f));
        b.Bone = rig["Chest"];
        b.Color = fur.Shaded(1.06f);
        // Spans z from -0.10 to 0.26 while the hips reach 0.01; the overlap hides the gap when the
        // two bones bend.
        b.Ball(new Vector3(0, 0.35f, 0.08f), new Vector3(0.13f, 0.14f, 0.18f));
        b.Color = Palette.Plaster;
        b.Ball(new Vector3(0, 0.33f, 0.19f), new Vector3(0.1f, 0.12f, 0.09f));
        AddHead(b, rig, fur);
        foreach (var side in new[] { "L", "R" })
        {
            foreach (var (upper, lower) in new[] { ("Fore", "Paw"), ("Hind", "Heel") })
            {
                var (hip, knee) = (rig.Joint(upper + side), rig.Joint(lower + side));
                b.Bone = rig[upper + side];
                b.Color = fur.Shaded(0.92f);
                b.Limb(hip, knee, 0.05f, 0.036f, 5);
                b.Bone = rig[lower + side];
                b.Color = paws;
                b.Limb(knee, knee with { Y = 0.02f }, 0.036f, 0.03f, 5);
                // The centre is at half the height of 0.05, so the paw stands exactly on the
                // ground at 0.
                b.Box(new Vector3(knee.X, 0.025f, knee.Z + 0.02f), new Vector3(0.065f, 0.05f, 0.1f));
            }
        }
        var (tail, tip) = (rig.Joint("Tail1"), rig.Joint("Tail2"));
        b.Bone = rig["Tail1"];
        b.Color = fur;
        b.Limb(tail, tip, 0.05f, 0.11f);
        b.Bone = rig["Tail2"];
        // Starts at 0.11, the width at which the piece on Tail1 ends, so the tail bends without a
        // step.
        b.Limb(tip, tip + new Vector3(0, 0.18f, -0.04f), 0.11f, 0.08f);
        b.Color = Palette.Plaster;
        b.Spike(tip + new Vector3(0, 0.17f, -0.04f), tip + new Vector3(0, 0.33f, 0.06f), 0.085f, 6);
        b.Color = Palette.Gold;
        b.Limb(tip + new Vector3(0, 0.33f, 0.06f), tip + new Vector3(0, 0.25f, 0.14f), 0.008f, 0.008f, 4);
        // Hangs 0.18 below the end of the hook, at the same Z. Bone is still Tail2 here, so that
        // the lantern goes with the tip of the tail.
        Maps.Props.AddLantern(b, tip + new Vector3(0, 0.07f, 0.14f), 0.27f);
        return rig.Finish(b, id);
    }

    private static void AddHead(MeshBuilder b, Rig rig, Color fur)
    {
        var head = rig.Joint("Head");
        b.Bone = rig["Head"];
        b.Color = fur.Shaded(1.08f);
        b.Ball(head + new Vector3(0, 0.03f, 0.02f), new Vector3(0.15f, 0.13f, 0.14f), 8);
        b.Color = Palette.Plaster;
        b.Spike(head + new Vector3(0, -0.01f, 0.08f), head + new Vector3(0, -0.03f, 0.25f), 0.075f, 5);
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Ball(head + new Vector3(0.1f * sign, -0.02f, 0.07f), new Vector3(0.07f, 0.055f, 0.07f), 5);
            b.Color = fur;
            b.Spike(head + new Vector3(0.09f * sign, 0.1f, 0), head + new Vector3(0.13f * sign, 0.29f, -0.01f), 0.06f, 4);
            b.Color = Palette.Hair;
            b.Ball(head + new Vector3(0.07f * sign, 0.05f, 0.135f), new Vector3(0.02f, 0.03f, 0.02f), 5);
            // The cheek at the top of the loop sets no color itself, so Plaster has to be restored
            // for the second side.
            b.Color = Palette.Plaster;
        }
        b.Color = Palette.Hair;
        b.Ball(head + new Vector3(0, -0.025f, 0.24f), 0.022f, 5);
    }
}
