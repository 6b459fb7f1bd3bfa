/*
 * Builds figure 1001, the hero, with the parts that it can wear: bodies, hand weapons, a hat and
 * an umbrella. Make creates one PersonArt rig, and each part becomes a mesh of its own on that
 * rig, so that the parts fit together on the same bones. Bodies and hat are laid out directly in
 * the figure's space, from joints and fixed heights, while weapons and umbrella are drawn upright
 * around zero and moved into position by the builder's Place matrix. The methods that return a
 * mesh end with rig.Finish; the others add shapes to the builder they are given.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>
/// The heroes: slim, with a large head, large hands and a long scarf, so that they can be recognized from afar.
/// </summary>
internal static class HeroArt
{
    /// <summary>
    /// FigureArt lists this figure first, and FigureRecipes takes the rider's "Stand" and "Walk"
    /// from the first figure, so these motions must exist here.
    /// </summary>
    public static Figure Make()
    {
        var rig = PersonArt.MakeRig();
        // Figure.Model shows Skins.Values.First(), so the default body 1001 is listed first. Each
        // key equals the id given to Finish, which some methods hold as a constant, such as 1003
        // in MageBody. A repeated key would silently replace the earlier part.
        return new Figure(1001, rig, PersonArt.Moves(rig), new Dictionary<int, Mesh>
        {
            [1001] = Body(rig, Palette.Cloth, 1001),
            [1002] = Body(rig, Palette.Jade.Shaded(0.85f), 1002),
            [1003] = MageBody(rig),
            [1004] = Body(rig, Palette.Jade.Shaded(0.85f), 1004, isOnCloud: true),
            [1101] = Sword(rig, 1101, Palette.PaleStone, 1),
            [1102] = Staff(rig),
            [1103] = Sword(rig, 1103, Palette.Water.Shaded(1.2f), 1.25f),
            [1104] = Glaive(rig),
            [1105] = Staff(rig, 1105, isPair: true),
            [1201] = Hat(rig),
            [1301] = Umbrella(rig),
        });
    }

    /// <summary>The swordsman: a short coat with a white hem, a scarf and tied hair.</summary>
    private static Mesh Body(Rig rig, Color cloth, int id, bool isOnCloud = false)
    {
        var b = new MeshBuilder { Bone = rig["Hips"], Color = cloth.Shaded(0.86f) };
        // The pairs are height above the base point and radius: the coat rises from 0.52 to 0.85
        // and narrows from 0.29 to 0.165.
        b.Lathe(new Vector3(0, 0.52f, 0), 8, (0, 0.29f), (0.22f, 0.2f), (0.33f, 0.165f));
        b.Color = Palette.Plaster;
        b.Lathe(new Vector3(0, 0.48f, 0), 8, (0, 0.305f), (0.05f, 0.3f));
        b.Color = Palette.Gold;
        // The belt covers 0.79 to 0.865 and so hides the seam where the coat on Hips ends at 0.85
        // and the one on Spine starts at 0.84.
        b.Lathe(new Vector3(0, 0.79f, 0), 8, (0, 0.19f), (0.075f, 0.185f));
        b.Color = Palette.Lantern;
        b.Sheet(new(-0.17f, 0.42f, 0.24f), new(-0.12f, 0.82f, 0.18f), new(-0.04f, 0.82f, 0.2f), new(-0.07f, 0.46f, 0.28f));
        b.Bone = rig["Spine"];
        b.Color = cloth;
        b.Lathe(new Vector3(0, 0.84f, 0), 8, (0, 0.165f), (0.22f, 0.23f), (0.33f, 0.13f));
        b.Color = Palette.Plaster;
        b.Sheet(new(-0.02f, 0.88f, 0.185f), new(-0.1f, 1.13f, 0.205f), new(0.1f, 1.13f, 0.205f), new(0.02f, 0.88f, 0.185f));
        // The sheath across the back.
        b.Color = Palette.DarkWood;
        b.Limb(new Vector3(-0.24f, 0.72f, -0.25f), new Vector3(0.22f, 1.2f, -0.2f), 0.04f, 0.05f, 5);
        b.Color = Palette.Gold;
        b.Limb(new Vector3(0.16f, 1.13f, -0.205f), new Vector3(0.2f, 1.18f, -0.203f), 0.062f, 0.062f, 5);
        AddHead(b, rig);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = cloth.Shaded(1.1f);
            b.Limb(rig.Joint("Arm" + side), rig.Joint("Hand" + side), 0.08f, 0.125f);
            b.Bone = rig["Hand" + side];
            b.Color = Palette.Plaster;
            // The cuff reaches from 0.04 below the joint to 0.01 above it and is wider than the
            // sleeve's 0.125, so it hides the change of bones. The hand's upper end, 0.02 below
            // the joint, is tucked inside.
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.04f, 0), 6, (0, 0.105f), (0.05f, 0.13f));
            b.Color = Palette.Skin;
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.22f, 0.01f), 6, (0, 0.065f), (0.1f, 0.115f),
                (0.2f, 0.065f));
            b.Bone = rig["Leg" + side];
            b.Color = Palette.DarkStone.Shaded(0.9f);
            // This joint sits well above the ground: the lower leg and shoe hang from it, and the
            // sole is 0.36 lower, 0.31 plus half the box's height of 0.1.
            var foot = rig.Joint("Foot" + side);
            b.Limb(rig.Joint("Leg" + side), foot, 0.1f, 0.095f);
            b.Bone = rig["Foot" + side];
            b.Color = Palette.Plaster.Shaded(0.85f);
            b.Limb(foot, foot - new Vector3(0, 0.2f, 0), 0.092f, 0.08f);
            b.Color = Palette.DarkWood;
            b.Limb(foot - new Vector3(0, 0.2f, 0), foot - new Vector3(0, 0.33f, 0), 0.092f, 0.08f);
            b.Box(foot + new Vector3(0, -0.31f, 0.05f), new Vector3(0.16f, 0.1f, 0.28f));
        }
        AddScarf(b, rig, Palette.Lantern);
        if (isOnCloud) AddCloud(b, rig);
        return rig.Finish(b, id);
    }

    /// <summary>A cloud below the figure, for outfits that float instead of walking.</summary>
    private static void AddCloud(MeshBuilder b, Rig rig)
    {
        // Bound to the hips, so the cloud follows the body and not the feet.
        b.Bone = rig["Hips"];
        (float X, float Z, float Size)[] puffs =
        [
            (0, 0.05f, 0.46f), (-0.34f, 0.02f, 0.3f), (0.34f, -0.04f, 0.32f),
            (0.1f, -0.4f, 0.28f), (-0.14f, -0.3f, 0.3f), (0.02f, -0.68f, 0.16f),
        ];
        foreach (var (x, z, size) in puffs)
        {
            // Larger puffs are lighter: size 0.46 gives a shade of 0.998, size 0.16 gives 0.908.
            b.Color = Palette.Plaster.Shaded(0.86f + size * 0.3f);
            b.Ball(new Vector3(x, 0.09f, z), new Vector3(size, size * 0.38f, size * 0.85f), 8);
        }
    }

    private static void AddHead(MeshBuilder b, Rig rig)
    {
        // Has to come first: nothing below sets a bone, so the hair goes to the one that is
        // current after this call.
        PersonArt.AddHead(b, rig);
        b.Color = Palette.Hair;
        b.Lathe(new Vector3(0, 1.46f, -0.02f), 8, (0, 0.29f), (0.05f, 0.31f), (0.17f, 0.28f), (0.28f, 0.14f), (0.31f, 0));
        b.Ball(new Vector3(0, 1.42f, -0.14f), new Vector3(0.26f, 0.22f, 0.2f), 8);
        foreach (var x in new[] { -0.1f, 0.1f }) b.Box(new Vector3(x, 1.41f, 0.262f), new Vector3(0.055f, 0.095f, 0.03f));
        // Strands over the forehead and in front of the ears.
        var strand = Palette.Hair.Shaded(1.45f);
        (float X, float Z, float Down, float Lean)[] strands =
        [
            (-0.17f, 0.22f, 0.16f, -0.05f), (-0.03f, 0.27f, 0.13f, 0.05f), (0.13f, 0.25f, 0.15f, 0.06f),
            (-0.27f, 0.08f, 0.3f, -0.02f), (0.27f, 0.08f, 0.3f, 0.02f),
        ];
        foreach (var (x, z, down, lean) in strands)
        {
            b.Color = strand;
            b.Spike(new Vector3(x, 1.56f, z), new Vector3(x + lean, 1.56f - down, z + 0.03f), 0.075f, 4);
        }
        // A ponytail, tied up high.
        b.Color = Palette.Lantern;
        b.Limb(new Vector3(0, 1.68f, -0.14f), new Vector3(0, 1.76f, -0.2f), 0.085f, 0.085f, 6);
        b.Color = Palette.Gold;
        b.Limb(new Vector3(-0.17f, 1.75f, -0.18f), new Vector3(0.17f, 1.71f, -0.18f), 0.014f, 0.014f, 4);
        b.Color = strand;
        b.Limb(new Vector3(0, 1.75f, -0.2f), new Vector3(0, 1.79f, -0.36f), 0.07f, 0.1f, 6);
        b.Color = Palette.Hair.Shaded(1.2f);
        // The root of 0.11 encloses the end of the piece before it, which is 0.1 wide, and so
        // hides the sharp bend.
        b.Spike(new Vector3(0, 1.8f, -0.33f), new Vector3(0, 1.38f, -0.58f), 0.11f, 6);
    }

    /// <summary>A scarf around the neck, with two long ends behind.</summary>
    private static void AddScarf(MeshBuilder b, Rig rig, Color color)
    {
        b.Bone = rig["Spine"];
        b.Color = color;
        b.Lathe(new Vector3(0, 1.1f, 0), 8, (0, 0.2f), (0.07f, 0.235f), (0.14f, 0.17f));
        string[] links = ["Scarf1", "Scarf2", "Scarf3"];
        foreach (var sign in new[] { -1f, 1f })
        {
            for (var i = 0; i < links.Length; i++)
            {
                b.Bone = rig[links[i]];
                b.Color = color.Shaded((sign < 0 ? 1.06f : 0.92f) - i * 0.05f);
                var from = rig.Joint(links[i]);
                // The last link has no joint after it, so it is extended by 0.2 down and 0.32
                // back. Both ends of the scarf use the same three bones and swing together.
                var to = i + 1 < links.Length ? rig.Joint(links[i + 1]) : from + new Vector3(0, -0.2f, -0.32f);
                // The far offset of a link is the near offset of the next, 0.05 to 0.095, 0.095 to
                // 0.14, 0.14 to 0.185, so the two ends spread apart without a sideways jump.
                var (near, far) = (0.05f + i * 0.045f, 0.05f + (i + 1) * 0.045f);
                Vector3 At(Vector3 joint, float aside, float lift) => joint + new Vector3(sign * aside, lift * sign, 0);
                // At the first joint the inner edge is at 0.05 - 0.07 = -0.02, so the two ends
                // overlap in the middle. The lift, up on one side and down on the other, keeps
                // them 0.03 apart, as surfaces in one plane would flicker.
                b.Sheet(At(to, far - 0.075f, 0.015f), At(from, near - 0.07f, 0.015f),
                    At(from, near + 0.07f, 0.015f), At(to, far + 0.085f, 0.015f));
            }
        }
    }

    /// <summary>The fire mage: a wide red robe, long sleeves and a long plait.</summary>
    private static Mesh MageBody(Rig rig)
    {
        var robe = Palette.Lantern.Shaded(0.8f);
        var b = new MeshBuilder { Bone = rig["Hips"], Color = robe };
        // The skirt is bound to Hips down to its hem and covers the legs, for which no shapes are
        // made; just the feet are added below.
        b.Lathe(new Vector3(0, 0.14f, 0), 9, (0, 0.36f), (0.06f, 0.35f), (0.22f, 0.306f),
            (0.36f, 0.268f), (0.5f, 0.23f), (0.7f, 0.17f));
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 0.1f, 0), 9, (0, 0.37f), (0.06f, 0.365f));
        // Visible from below when the mage sits.
        b.Color = robe.Shaded(0.6f);
        // Lies 0.005 under the gold hem and, with a radius of 0.35, inside its 0.37.
        b.Lathe(new Vector3(0, 0.095f, 0), 9, (0, 0.35f), (0.004f, 0.35f));
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 0.78f, 0), 8, (0, 0.185f), (0.09f, 0.18f));
        b.Bone = rig["Spine"];
        b.Color = robe.Shaded(1.1f);
        b.Lathe(new Vector3(0, 0.84f, 0), 8, (0, 0.16f), (0.23f, 0.22f), (0.35f, 0.11f));
        b.Color = Palette.Plaster;
        b.Sheet(new(-0.03f, 0.88f, 0.19f), new(-0.1f, 1.14f, 0.2f), new(0.1f, 1.14f, 0.2f), new(0.03f, 0.88f, 0.19f));
        PersonArt.AddHead(b, rig);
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
        // The pin runs through both buns, which span 0.07 to 0.27 on their sides, and its ends
        // stick out beyond them.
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
        AddScarf(b, rig, Color.Lerp(Palette.Gold, Palette.Plaster, 0.45f));
        // Drape works on the mesh that Finish returns, so it has to come last. Of the bodies, only
        // this one is draped.
        return PersonArt.Drape(rig, rig.Finish(b, 1003));
    }

    private static Mesh Sword(Rig rig, int id, Color steel, float size)
    {
        var b = new MeshBuilder { Bone = rig["HandR"] };
        // The factors apply from left to right: scale around the grip, tilt, then move into the
        // hand, so the size does not shift the grip. The turn of 1.35 radians, about 77 degrees,
        // brings the blade's +Y to (0, 0.22, 0.98), forwards and slightly up.
        b.Place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationX(1.35f) * Matrix4x4.CreateTranslation(rig.Joint("HandR")
            + new Vector3(0.01f, -0.1f, 0));
        b.Color = Palette.DarkWood;
        b.Lathe(new Vector3(0, -0.16f, 0), 5, (0, 0.03f), (0.26f, 0.03f));
        b.Color = Palette.Gold;
        b.Box(new Vector3(0, 0.12f, 0), new Vector3(0.2f, 0.05f, 0.07f));
        b.Color = steel.Shaded(1.2f);
        // In section the blade is a diamond, 0.1 wide and 0.04 deep, with its two +Z faces
        // brighter. The four faces and the tip wind the same way around it, so keep the order of
        // the corners, or a face would point the other way.
        b.Quad(new(-0.05f, 0.14f, 0), new(-0.045f, 0.92f, 0), new(0, 0.92f, 0.02f), new(0, 0.14f, 0.02f));
        b.Quad(new(0, 0.14f, 0.02f), new(0, 0.92f, 0.02f), new(0.045f, 0.92f, 0), new(0.05f, 0.14f, 0));
        b.Color = steel;
        b.Quad(new(0, 0.14f, -0.02f), new(0, 0.92f, -0.02f), new(-0.045f, 0.92f, 0), new(-0.05f, 0.14f, 0));
        b.Quad(new(0.05f, 0.14f, 0), new(0.045f, 0.92f, 0), new(0, 0.92f, -0.02f), new(0, 0.14f, -0.02f));
        Vector3[] end = [new(-0.045f, 0.92f, 0), new(0, 0.92f, 0.02f), new(0.045f, 0.92f, 0), new(0, 0.92f, -0.02f)];
        for (var i = 0; i < 4; i++) b.Triangle(end[i], new Vector3(0, 1.02f, 0), end[(i + 1) % 4]);
        return rig.Finish(b, id);
    }

    /// <summary>A lantern on a stick, or one on each side of it: the mage's weapons.</summary>
    private static Mesh Staff(Rig rig, int id = 1102, bool isPair = false)
    {
        var b = new MeshBuilder { Bone = rig["HandR"], Color = Palette.DarkWood };
        b.Place = Matrix4x4.CreateRotationX(0.35f) * Matrix4x4.CreateTranslation(rig.Joint("HandR")
            + new Vector3(0.01f, -0.1f, 0));
        b.Limb(new Vector3(0, -0.62f, 0), new Vector3(0, 0.82f, 0), 0.026f, 0.034f, 5);
        // Each arm reaches 0.2 to its side, and the lantern hangs below its end at the same Z.
        // Gold is set in every pass, because a lantern is drawn between the arms.
        foreach (var side in isPair ? [0.2f, -0.2f] : new[] { 0.2f })
        {
            b.Color = Palette.Gold;
            b.Limb(new Vector3(0, 0.82f, 0), new Vector3(0, 0.9f, side), 0.022f, 0.016f, 4);
            Maps.Props.AddLantern(b, new Vector3(0, 0.53f, side), 0.5f);
        }
        // Covers the place where both arms leave the shaft at 0.82. It sets no color and takes the
        // one current after the last lantern.
        if (isPair) b.Ball(new Vector3(0, 0.92f, 0), new Vector3(0.09f, 0.13f, 0.09f), 6);
        return rig.Finish(b, id);
    }

    private static Mesh Hat(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Head"], Color = Palette.Gold.Shaded(0.9f) };
        b.Lathe(new Vector3(0, 1.62f, -0.02f), 9, (0, 0.5f), (0.05f, 0.46f), (0.3f, 0));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.6f, -0.02f), 9, (0.02f, 0.3f), (0.16f, 0.3f));
        return rig.Finish(b, 1201);
    }

    /// <summary>An umbrella of oiled paper, carried on the back.</summary>
    private static Mesh Umbrella(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Spine"] };
        // Tilts the umbrella by about 43 degrees, then moves it behind the spine. Its top leans
        // towards -X while the sheath in Body rises towards +X, so the two cross on the back.
        b.Place = Matrix4x4.CreateRotationZ(0.75f) * Matrix4x4.CreateTranslation(0.05f, 0.98f, -0.31f);
        b.Color = Palette.DarkWood;
        b.Limb(new Vector3(0, -0.62f, 0), new Vector3(0, -0.3f, 0), 0.022f, 0.022f, 5);
        b.Color = Palette.Gold;
        b.Lathe(Vector3.Zero, 8, (-0.3f, 0.05f), (-0.26f, 0.1f));
        for (var i = 0; i < 8; i++)
        {
            b.Color = i % 2 == 0 ? Palette.Jade : Palette.Plaster;
            // The spokes are unit vectors in the XZ plane, which 0.1 and 0.045 turn into the radii
            // of the lower and upper rim. The last panel ends at Spoke(8), a full turn, which
            // equals Spoke(0) but for rounding and closes the ring. An even number of panels lets
            // the two colors alternate all the way round.
            var (from, to) = (Spoke(i), Spoke(i + 1));
            b.Quad(to * 0.1f + new Vector3(0, -0.26f, 0), to * 0.045f + new Vector3(0, 0.5f, 0),
                from * 0.045f + new Vector3(0, 0.5f, 0), from * 0.1f + new Vector3(0, -0.26f, 0));
        }
        b.Color = Palette.DarkWood;
        b.Lathe(Vector3.Zero, 6, (0.5f, 0.05f), (0.6f, 0.02f), (0.66f, 0));
        return rig.Finish(b, 1301);

        static Vector3 Spoke(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            return new Vector3(sin, 0, cos);
        }
    }

    /// <summary>A blade on a long shaft.</summary>
    private static Mesh Glaive(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["HandR"] };
        // The grip is that of Sword, without a scale. The turn brings +Y forwards and +Z almost
        // straight down, so the cutting edge, which lies towards +Z, faces the ground.
        b.Place = Matrix4x4.CreateRotationX(1.35f)
            * Matrix4x4.CreateTranslation(rig.Joint("HandR") + new Vector3(0.01f, -0.1f, 0));
        b.Color = Palette.DarkWood;
        b.Limb(new Vector3(0, -0.75f, 0), new Vector3(0, 0.82f, 0), 0.03f, 0.03f, 5);
        b.Color = Palette.Gold;
        b.Lathe(Vector3.Zero, 6, (-0.8f, 0.01f), (-0.72f, 0.045f));
        b.Lathe(Vector3.Zero, 6, (0.78f, 0.055f), (0.88f, 0.04f));
        b.Color = Palette.Lantern;
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            b.Spike(new Vector3(0, 0.8f, 0), new Vector3(sin * 0.09f, 0.6f, cos * 0.09f), 0.03f, 4);
        }
        // The blade is broad towards the front and bends back at its point.
        Vector3[] edge = [new(0, 0.86f, 0.03f), new(0, 1.02f, 0.15f), new(0, 1.24f, 0.15f), new(0, 1.46f, -0.02f)];
        Vector3[] spine = [new(0, 0.86f, -0.03f), new(0, 1.02f, -0.05f), new(0, 1.24f, -0.05f), new(0, 1.46f, -0.02f)];
        for (var i = 0; i < 3; i++)
        {
            foreach (var sign in new[] { -1f, 1f })
            {
                // The offset is added to the back of the blade alone; the edge stays at x = 0 and
                // so is sharp. For i = 2 its factor at the far end is 0, so both sides meet in the
                // point that edge and spine share, (0, 1.46, -0.02).
                var thick = new Vector3(0.022f * sign, 0, 0);
                b.Color = Palette.PaleStone.Shaded(sign > 0 ? 1.25f : 1.1f);
                // The two sides are mirror images, which reverses the winding, so the second one
                // lists its corners in the opposite order.
                if (sign > 0) b.Quad(spine[i] + thick, spine[i + 1] + thick * (i < 2 ? 1 : 0), edge[i + 1], edge[i]);
                else b.Quad(edge[i], edge[i + 1], spine[i + 1] + thick * (i < 2 ? 1 : 0), spine[i] + thick);
            }
        }
        return rig.Finish(b, 1104);
    }
}
