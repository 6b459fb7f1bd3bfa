/*
 * Builds five townspeople as skinned figures out of simple solids. Make passes a dressing method
 * to One, which gives it a fresh rig and mesh builder, then packs the finished mesh with the clips
 * that PersonArt makes for that rig. The dressing methods share Robe, Limbs and Face and add their
 * own hair, clothes and tools. The builder carries state: a shape takes the Bone and Color set
 * last, so the order of statements decides which bone a part follows. Positions are model
 * coordinates in the rest pose, not offsets from the bone.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>The people of the town. Each has a complete model, since their clothes never change.</summary>
internal static class VillagerArt
{
    /// <summary>
    /// An iterator: a figure is built only when the caller reaches it, and walking the sequence a
    /// second time builds them all again.
    /// </summary>
    public static IEnumerable<Figure> Make()
    {
        yield return One(4001, Elder);
        yield return One(4002, Granny);
        yield return One(4003, Smith);
        yield return One(4004, Ferryman);
        yield return One(4005, Watchman);
    }

    /// <summary>
    /// The dressing has to run before Finish, which turns the filled builder into the mesh. The id
    /// is both the figure's id and the key of its one mesh.
    /// </summary>
    private static Figure One(int id, Action<MeshBuilder, Rig> dress)
    {
        var rig = PersonArt.MakeRig();
        var b = new MeshBuilder();
        dress(b, rig);
        return new Figure(id, rig, PersonArt.Moves(rig), new Dictionary<int, Mesh> { [id] = rig.Finish(b, id) });
    }

    /// <summary>The mayor: a long robe, a longer beard and a staff.</summary>
    private static void Elder(MeshBuilder b, Rig rig)
    {
        var robe = Palette.Jade.Shaded(0.72f);
        Robe(b, rig, robe, Palette.Gold, 0.33f, 0.06f);
        Limbs(b, rig, robe.Shaded(1.12f), Palette.DarkWood, 0.11f);
        Face(b, rig);
        // Bone is not set here. Hair, beard and brows go to the bone that is current after Face,
        // so they must stay behind that call; before it, Limbs leaves the right foot current.
        b.Color = Palette.Plaster.Shaded(1.05f);
        b.Lathe(new Vector3(0, 1.5f, -0.03f), 8, (0, 0.27f), (0.1f, 0.26f), (0.2f, 0.15f), (0.24f, 0));
        b.Lathe(new Vector3(0, 1.68f, -0.05f), 6, (0, 0.06f), (0.06f, 0.09f), (0.13f, 0.02f));
        b.Spike(new Vector3(0, 1.34f, 0.22f), new Vector3(0, 0.92f, 0.3f), 0.12f, 6);
        foreach (var sign in new[] { -1f, 1f }) b.Block(new Vector3(0.1f * sign, 1.49f, 0.27f),
            new Vector3(0.11f, 0.035f, 0.05f), new Vector3(0, 0, -14 * sign));
        b.Bone = rig["HandR"];
        b.Color = Palette.Wood;
        // The hand shape reaches from 0.19 below the joint up to it, so 0.1 below is about the
        // middle of the grip. Replacing only Y then keeps the staff upright at rest, from 0.02 to
        // 1.5, while HandR carries it along with the arm.
        var hand = rig.Joint("HandR") + new Vector3(0.01f, -0.1f, 0.04f);
        b.Limb(hand with { Y = 0.02f }, hand with { Y = 1.5f }, 0.028f, 0.035f, 5);
        b.Color = Palette.Jade;
        b.Ball(hand with { Y = 1.56f }, 0.075f);
    }

    /// <summary>The tea seller: small, with an apron and a bun.</summary>
    private static void Granny(MeshBuilder b, Rig rig)
    {
        var dress = Color.Parse("#8C6A8F");
        Robe(b, rig, dress, Palette.Plaster, 0.36f, 0.08f);
        b.Bone = rig["Hips"];
        b.Color = Palette.Plaster;
        // The apron follows the slope of the skirt but stays in front of it: at height 0.22 the
        // skirt's radius is about 0.327 and the apron stands at 0.35, and at 0.84 its 0.215 clears
        // the belt's 0.2.
        b.Sheet(new(-0.17f, 0.22f, 0.35f), new(-0.15f, 0.84f, 0.215f), new(0.15f, 0.84f, 0.215f), new(0.17f, 0.22f, 0.35f));
        Limbs(b, rig, dress.Shaded(1.12f), Palette.DarkWood, 0.1f);
        Face(b, rig);
        b.Color = Palette.PaleStone;
        b.Lathe(new Vector3(0, 1.47f, -0.02f), 8, (0, 0.28f), (0.05f, 0.295f), (0.16f, 0.27f), (0.27f, 0.13f), (0.3f, 0));
        b.Ball(new Vector3(0, 1.66f, -0.2f), 0.13f);
        b.Color = Palette.Lantern;
        // The pin is 0.4 wide and the bun 0.26, so both ends show.
        b.Limb(new Vector3(-0.2f, 1.7f, -0.22f), new Vector3(0.2f, 1.66f, -0.2f), 0.014f, 0.014f, 4);
    }

    /// <summary>The smith: broad and bald, with a leather apron and a hammer.</summary>
    private static void Smith(MeshBuilder b, Rig rig)
    {
        Robe(b, rig, Palette.Lantern.Shaded(0.62f), Palette.DarkWood, 0.28f, 0.34f);
        b.Bone = rig["Spine"];
        b.Color = Palette.Wood.Shaded(0.8f);
        // The apron is cut in two at height 0.82, where both sheets have the same corners. The bib
        // follows the spine and the skirt the hips, and at rest there is no gap between them.
        b.Sheet(new(-0.16f, 0.82f, 0.225f), new(-0.13f, 1.14f, 0.255f), new(0.13f, 1.14f, 0.255f), new(0.16f, 0.82f, 0.225f));
        b.Bone = rig["Hips"];
        b.Sheet(new(-0.2f, 0.42f, 0.3f), new(-0.16f, 0.82f, 0.225f), new(0.16f, 0.82f, 0.225f), new(0.2f, 0.42f, 0.3f));
        Limbs(b, rig, Palette.Skin.Shaded(0.92f), Palette.DarkStone, 0.13f);
        Face(b, rig);
        b.Color = Palette.Skin;
        b.Lathe(new Vector3(0, 1.56f, 0.01f), 8, (0, 0.24f), (0.1f, 0.21f), (0.17f, 0.1f), (0.19f, 0));
        b.Color = Palette.Hair;
        b.Box(new Vector3(0, 1.26f, 0.16f), new Vector3(0.34f, 0.14f, 0.2f));
        b.Box(new Vector3(0, 1.36f, 0.28f), new Vector3(0.2f, 0.04f, 0.04f));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.52f, 0.01f), 8, (0, 0.272f), (0.06f, 0.262f));
        b.Bone = rig["HandR"];
        var hand = rig.Joint("HandR") + new Vector3(0.01f, -0.1f, 0);
        b.Color = Palette.Wood;
        b.Limb(hand - new Vector3(0, 0, 0.12f), hand + new Vector3(0, 0.02f, 0.42f), 0.026f, 0.026f, 5);
        b.Color = Palette.DarkStone;
        b.Box(hand + new Vector3(0, 0.02f, 0.42f), new Vector3(0.13f, 0.26f, 0.14f));
    }

    /// <summary>The ferryman: a broad hat, a straw cape and an oar.</summary>
    private static void Ferryman(MeshBuilder b, Rig rig)
    {
        Robe(b, rig, Palette.Cloth.Shaded(0.8f), Palette.Gold, 0.27f, 0.36f);
        b.Bone = rig["Spine"];
        // Three tiers start at 0.78, 0.92 and 1.06. A tier is 0.2 tall but the step is only 0.14,
        // so neighbours overlap by 0.06. Higher tiers are narrower and lighter.
        for (var ring = 0; ring < 3; ring++)
        {
            b.Color = Palette.Gold.Shaded(0.7f + ring * 0.09f);
            b.Lathe(new Vector3(0, 0.78f + ring * 0.14f, -0.03f), 9, (0, 0.37f - ring * 0.05f), (0.2f, 0.2f - ring * 0.02f));
        }
        Limbs(b, rig, Palette.Cloth, Palette.Wood, 0.11f);
        Face(b, rig);
        b.Color = Palette.Hair.Shaded(1.3f);
        foreach (var sign in new[] { -1f, 1f })
            b.Spike(new Vector3(0.015f * sign, 1.345f, 0.275f), new Vector3(0.16f * sign, 1.27f, 0.25f), 0.03f, 4);
        b.Color = Palette.Gold.Shaded(0.88f);
        b.Lathe(new Vector3(0, 1.55f, -0.02f), 10, (0, 0.56f), (0.04f, 0.52f), (0.3f, 0));
        b.Bone = rig["HandR"];
        var hand = rig.Joint("HandR") + new Vector3(0.01f, -0.1f, 0.04f);
        b.Color = Palette.Wood;
        b.Limb(hand with { Y = 0.3f }, hand with { Y = 2.1f }, 0.03f, 0.03f, 5);
        b.Box(hand with { Y = 0.2f }, new Vector3(0.2f, 0.62f, 0.05f));
    }

    /// <summary>The night watchman: dark clothes, a lantern in one hand and a gong at the belt.</summary>
    private static void Watchman(MeshBuilder b, Rig rig)
    {
        Robe(b, rig, Palette.DarkStone.Shaded(0.82f), Palette.Lantern, 0.27f, 0.34f);
        Limbs(b, rig, Palette.DarkStone, Palette.DarkWood, 0.11f);
        Face(b, rig);
        b.Color = Palette.Hair;
        b.Lathe(new Vector3(0, 1.47f, -0.01f), 8, (0, 0.28f), (0.05f, 0.3f), (0.16f, 0.27f), (0.26f, 0.12f), (0.29f, 0));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.5f, 0), 8, (0, 0.312f), (0.07f, 0.308f));
        b.Bone = rig["Hips"];
        b.Color = Palette.Gold;
        // The rotation comes first in the product, so the gong is tipped about its own centre and
        // then moved to the left hip. 1.45 radians is about 83 degrees, which points its flat side
        // outwards. In the other order the offset would be rotated too.
        b.At(Matrix4x4.CreateRotationZ(1.45f) * Matrix4x4.CreateTranslation(-0.27f, 0.62f, 0.06f),
            () => b.Lathe(Vector3.Zero, 9, (0, 0.15f), (0.04f, 0.13f)));
        b.Bone = rig["HandR"];
        var hand = rig.Joint("HandR") + new Vector3(0.01f, -0.12f, 0.04f);
        b.Color = Palette.DarkWood;
        b.Limb(hand, hand + new Vector3(0, 0.12f, 0.5f), 0.022f, 0.018f, 4);
        // The pole ends 0.12 above the hand, so the lantern's position is 0.4 below its tip.
        Maps.Props.AddLantern(b, hand + new Vector3(0, -0.28f, 0.5f), 0.55f);
    }

    /// <summary>
    /// The hem radius is hem and its height is foot. The skirt's top is at 0.86 whatever foot is:
    /// with foot 0.06 the rings lie at 0.06, 0.578 and 0.86, with 0.36 at 0.36, 0.668 and 0.86.
    /// Foot must stay below 0.8, or the middle ring is no longer above the hem. The belt, from 0.79
    /// to 0.86, hides the place where skirt and torso overlap on two different bones.
    /// </summary>
    private static void Robe(MeshBuilder b, Rig rig, Color cloth, Color belt, float hem, float foot)
    {
        b.Bone = rig["Hips"];
        b.Color = cloth.Shaded(0.85f);
        b.Lathe(new Vector3(0, foot, 0), 8, (0, hem), ((0.8f - foot) * 0.7f, 0.24f), (0.86f - foot, 0.18f));
        b.Color = belt;
        b.Lathe(new Vector3(0, 0.79f, 0), 8, (0, 0.2f), (0.07f, 0.2f));
        b.Bone = rig["Spine"];
        b.Color = cloth;
        b.Lathe(new Vector3(0, 0.84f, 0), 8, (0, 0.18f), (0.22f, 0.25f), (0.35f, 0.13f));
    }

    /// <summary>
    /// Places arms and legs from the rig's joints, so they follow if the rig's proportions change.
    /// The sleeve's two end sizes are fractions of thick: 0.11 gives 0.088 and 0.1265. A
    /// skin-coloured sleeve, as the smith has, makes bare arms.
    /// </summary>
    private static void Limbs(MeshBuilder b, Rig rig, Color sleeve, Color shoe, float thick)
    {
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = sleeve;
            b.Limb(rig.Joint("Arm" + side), rig.Joint("Hand" + side), thick * 0.8f, thick * 1.15f);
            b.Bone = rig["Hand" + side];
            b.Color = Palette.Skin;
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.19f, 0.01f), 6, (0, 0.06f), (0.09f, 0.1f),
                (0.19f, 0.06f));
            b.Bone = rig["Leg" + side];
            b.Color = Palette.DarkStone;
            b.Limb(rig.Joint("Leg" + side), rig.Joint("Foot" + side), 0.1f, 0.09f);
            b.Bone = rig["Foot" + side];
            b.Color = shoe;
            b.Limb(rig.Joint("Foot" + side), rig.Joint("Foot" + side) - new Vector3(0, 0.32f, 0), 0.088f, 0.075f);
            b.Box(rig.Joint("Foot" + side) + new Vector3(0, -0.31f, 0.05f), new Vector3(0.15f, 0.1f, 0.27f));
        }
    }

    /// <summary>
    /// The nose uses the bone and colour that AddHead leaves behind. Callers go on to hair and hats
    /// with that same bone, so a change of Bone in here would move those as well.
    /// </summary>
    private static void Face(MeshBuilder b, Rig rig)
    {
        PersonArt.AddHead(b, rig);
        b.Box(new Vector3(0, 1.38f, 0.28f), new Vector3(0.05f, 0.06f, 0.05f));
        b.Color = Palette.Hair;
        foreach (var x in new[] { -0.1f, 0.1f }) b.Box(new Vector3(x, 1.43f, 0.262f), new Vector3(0.05f, 0.07f, 0.03f));
    }
}
