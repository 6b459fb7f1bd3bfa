/*
 * Turns a few body measures into the skeleton of a four-legged beast and into its clips. MakeRig
 * places the bones, and Moves records poses over such a rig; both depend on the same bone names,
 * because poses address bones by text. A pose method gets a moment t, which runs from 0 to 1 over
 * the clip whatever its length, while Crouch and Fall take a degree and serve several clips.
 * ActionGraph.Make picks clips by the beginning of a state's name, so renaming a clip changes
 * which states play it, and Idle must exist as the fallback.
 */
using Engine;

namespace Pack.Art.Figures;

/// <summary>What all four-legged figures share: a skeleton with their measures, and their motions.</summary>
/// <param name="Back">The height of the back.</param>
/// <param name="Half">The distance from the centre of the body to the hips.</param>
/// <param name="Wide">The distance from the centre of the body to a leg.</param>
/// <param name="Neck">The place of the head: its height, and its distance in front of the shoulders.</param>
/// <param name="Weight">1 for a light beast; heavier ones move less and slower.</param>
internal sealed record BeastArt(float Back, float Half, float Wide, (float Height, float Ahead) Neck, float Weight = 1)
{
    /// <summary>
    /// A Weight of 2 halves the movements scaled by this. A Weight of 0 would give infinity without
    /// an exception and carry it into the angles.
    /// </summary>
    private float Lightness => 1 / Weight;

    public Rig MakeRig()
    {
        // Bones are placed in the space of the whole figure, not relative to their parents: with a
        // Back of 1 the knees lie at 0.42 and the tops of the legs at 0.9.
        var (head, nose, knee) = (Back + Neck.Height, Half + Neck.Ahead, Back * 0.42f);
        var rig = new Rig().Bone("Hips", null, 0, Back, -Half).Bone("Chest", "Hips", 0, Back, Half * 0.5f)
            .Bone("Head", "Chest", 0, head, nose).Bone("Jaw", "Head", 0, head - Neck.Height * 0.1f, nose + 0.05f);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            // Left is negative x. The forelegs hang on the Chest and the hind legs on the Hips; as
            // the Chest hangs on the Hips too, a turn of the Hips carries the whole beast.
            rig.Bone("Fore" + side, "Chest", Wide * sign, Back * 0.9f, Half)
                .Bone("Paw" + side, "Fore" + side, Wide * sign, knee, Half);
            rig.Bone("Hind" + side, "Hips", Wide * sign, Back * 0.9f, -Half)
                .Bone("Heel" + side, "Hind" + side, Wide * sign, knee, -Half);
        }
        // The lower limit keeps point 2 above the ground for low beasts: a Back of 0.5 would give
        // -0.15, so 0.05 is taken.
        return rig.Bone("Tail1", "Hips", 0, Back * 1.05f, -Half * 1.35f).Bone("Tail2", "Tail1", 0, Back * 1.3f, -Half * 1.9f)
            .Point(0, null, 0, 0, 0).Point(1, null, 0, head + Neck.Height + 0.5f, 0)
            .Point(2, "Chest", 0, Math.Max(Back - 0.65f, 0.05f), Half + Neck.Ahead).Point(3, "Chest", 0, Back, 0)
            .Point(4, "PawR", Wide, 0.1f, Half + 0.2f).Point(5, "PawL", -Wide, 0.1f, Half + 0.2f)
            .Point(6, "Hips", 0, Back * 1.1f, -Half).Point(8, null, 0, 0.05f, 0)
            .Point(99, null, 0, head + Neck.Height + 0.3f, 0);
    }

    public Dictionary<string, MotionClip> Moves(Rig rig)
    {
        var clips = new Dictionary<string, MotionClip>();
        Add("Idle", 2.6f, true, (p, t) =>
        {
            // One whole turn of the sine per clip makes the last pose meet the first, as a loop
            // needs.
            var breath = MathF.Sin(t * MathF.Tau);
            p.Turn("Chest", 1.5f * breath).Turn("Head", -2 * breath, 6 * MathF.Sin(t * MathF.Tau + 0.8f) * Lightness);
            p.Turn("Tail1", 4 * breath, 14 * breath).Turn("Tail2", 6 * breath, 10 * breath);
        });
        Add("Run", 0.55f + 0.12f * Weight, true, Trot);
        Add("Attack", 0.5f + 0.2f * Weight, false, Swipe);
        Add("Skill", 0.7f + 0.2f * Weight, false, Pounce);
        Add("Skill2", 0.9f + 0.2f * Weight, false, Stamp);
        Add("Skill3", 1.2f, false, Roar);
        Add("Hit", 0.4f, false, (p, t) =>
        {
            // The clip starts at full recoil and eases back to rest; the graph's blend of 0.06
            // seconds into the state softens the jump.
            var back = 1 - Motions.Smooth(t);
            p.Turn("Head", -18 * back * Lightness, 12 * back).Turn("Chest", -7 * back * Lightness)
                .Shift("Hips", 0, -0.04f * back, -0.1f * back);
        });
        // The clips of a fall join at equal degrees: this one ends at 0.5, Hold sways around 0.5,
        // Hold_Lie around 1, and Recovery leads from 1 back to 0. Changing one means changing its
        // neighbours.
        Add("Hit_Air", 0.3f, false, (p, t) => Fall(p, 0.5f * t));
        Add("Hold", 0.6f, true, (p, t) => Fall(p, 0.5f + 0.05f * MathF.Sin(t * MathF.Tau)));
        Add("Hold_Lie", 1.6f, true, (p, t) => Fall(p, 1 + 0.02f * MathF.Sin(t * MathF.Tau)));
        Add("Hit_Lie", 0.3f, false, (p, t) => Fall(p, 1 - 0.08f * Motions.Arc(t)));
        Add("Recovery", 0.8f, false, (p, t) => Fall(p, 1 - Motions.Smooth(t)));
        Add("Die", 0.8f + 0.4f * Weight, false, (p, t) =>
        {
            // The knees give way first.
            var sink = Motions.Arc(t * 1.6f);
            p.Turn("ForeL", -40 * sink).Turn("PawL", 70 * sink).Turn("ForeR", -40 * sink).Turn("PawR", 70 * sink)
                .Turn("Head", 26 * sink);
            // The fall is complete at 0.85 and then held, since the graph doesn't leave Die when
            // the clip ends.
            Fall(p, Motions.Between(t, 0.35f, 0.85f));
        });
        Add("Born", 1 + 0.25f * Weight, false, (p, t) =>
        {
            // The beast wakes up: it lay with its head on its paws.
            var down = 1 - Motions.Between(t, 0.2f, 0.75f);
            // The graph enters Born without a blend, so the first pose must already be the full
            // crouch; it lasts until t = 0.2.
            Crouch(p, down);
            p.Turn("Head", 24 * down - 22 * Motions.Arc((t - 0.6f) * 2.5f)).Turn("Jaw", 24 * Motions.Arc((t - 0.6f) * 2.5f))
                .Turn("Tail1", 30 * down);
        });
        Add("Dizzy", 1.4f, true, (p, t) =>
        {
            var (sin, cos) = MathF.SinCos(t * MathF.Tau);
            p.Turn("Head", 20 + 8 * sin, 0, 16 * cos).Turn("Chest", 4 * sin, 0, 5 * cos).Turn("Tail1", -20);
        });
        Add("Victory", 1.2f, false, Roar);
        Add("Fun", 1.6f, false, (p, t) =>
        {
            Crouch(p, 0.6f * Motions.Arc(t));
            p.Turn("Tail1", 0, 40 * MathF.Sin(t * 25)).Turn("Head", -16 * Motions.Arc(t));
        });
        Add("Sit", 2, true, (p, t) => Crouch(p, 1));
        return clips;

        void Add(string name, float length, bool loops, Action<Pose, float> move) =>
            clips[name] = Motions.Record(rig, name, length, loops, move);
    }

    private void Trot(Pose p, float t)
    {
        var (sin, cos) = MathF.SinCos(t * MathF.Tau);
        // Diagonal legs move together, and the other pair does the opposite. The reach is 38
        // degrees at Weight 1 and 30 at Weight 2. The offsets of 26 and 18 keep each lower leg
        // bending to one side only, and the body bobs twice per cycle, once for each pair.
        var reach = 22 + 16 * Lightness;
        p.Turn("ForeL", -reach * sin).Turn("PawL", 26 + 26 * cos).Turn("HindR", -reach * sin).Turn("HeelR", -18 - 18 * cos);
        p.Turn("ForeR", reach * sin).Turn("PawR", 26 - 26 * cos).Turn("HindL", reach * sin).Turn("HeelL", -18 + 18 * cos);
        p.Shift("Hips", 0, Back * 0.05f * MathF.Abs(cos), 0).Turn("Chest", 3 * MathF.Cos(t * MathF.Tau * 2))
            .Turn("Head", -4 * MathF.Cos(t * MathF.Tau * 2));
        p.Turn("Tail1", 16 + 6 * sin, 10 * sin).Turn("Tail2", 0, 14 * sin);
    }

    private void Swipe(Pose p, float t)
    {
        // Both values stay at 1 once reached, so the second factor counts from the raised pose:
        // ForeR stands at -100 degrees at t = 0.4 and at -100 + 66 = -34 at 0.54. From 0.7 on,
        // settle takes everything back to rest.
        var (up, down) = (Motions.Between(t, 0, 0.4f), Motions.Between(t, 0.4f, 0.54f));
        var settle = 1 - Motions.Between(t, 0.7f, 1);
        p.Turn("Chest", (-14 * up + 22 * down) * settle, (-16 * up + 32 * down) * settle)
            .Turn("Head", (-8 * up + 4 * down) * settle, 12 * (up - down) * settle);
        p.Turn("ForeR", (-100 * up + 66 * down) * settle, (24 * up - 46 * down) * settle).Turn("PawR", 46 * (up - down) * settle)
            .Turn("Jaw", 22 * down * settle);
        p.Shift("Hips", 0, 0, (-0.1f * up + 0.4f * down) * Back * settle).Turn("Tail1", -14 * up * settle);
    }

    private void Pounce(Pose p, float t)
    {
        // The leap fills t from 0.3 to 0.7. A crouch before it gathers strength and one from 0.66
        // on takes up the landing, while the Hips tip one way at take-off and the other way on the
        // descent.
        var air = Motions.Arc((t - 0.3f) / 0.4f);
        Crouch(p, 0.7f * Motions.Arc(t * 3) + 0.5f * Motions.Arc((t - 0.66f) * 4));
        p.Shift("Hips", 0, Back * 0.7f * air, 0)
            .Turn("Hips", -26 * Motions.Arc((t - 0.26f) * 4) + 22 * Motions.Arc((t - 0.48f) * 4));
        p.Turn("ForeL", -70 * air).Turn("ForeR", -70 * air).Turn("HindL", 50 * air).Turn("HindR", 50 * air).Turn("Jaw", 26 * air)
            .Turn("Tail1", 30 * air);
    }

    private void Stamp(Pose p, float t)
    {
        // The beast rears until 0.45, stays up until 0.5 and drops within a tenth of the clip. The
        // hind legs turn 46 degrees against the 48 of the Hips, so they remain almost upright.
        var (up, down) = (Motions.Between(t, 0, 0.45f), Motions.Between(t, 0.5f, 0.6f));
        var settle = 1 - Motions.Between(t, 0.78f, 1);
        p.Turn("Hips", -48 * (up - down)).Turn("HindL", 46 * (up - down)).Turn("HindR", 46 * (up - down))
            .Turn("Head", 26 * (up - down));
        p.Turn("ForeL", -56 * (up - down)).Turn("ForeR", -56 * (up - down)).Turn("PawL", 70 * (up - down))
            .Turn("PawR", 70 * (up - down));
        Crouch(p, 0.35f * down * settle);
        p.Turn("Jaw", 28 * up * settle);
    }

    private void Roar(Pose p, float t)
    {
        // The shake is multiplied by this, so it fades in and out with the open jaw and leaves no
        // jolt at either end.
        var open = Motions.Between(t, 0.15f, 0.35f) - Motions.Between(t, 0.8f, 1);
        var shake = MathF.Sin(t * 70) * open;
        p.Turn("Head", 14 * Motions.Arc(t * 4) - 26 * open, 2.5f * shake).Turn("Jaw", 34 * open)
            .Turn("Chest", -9 * open, 0, shake);
        p.Turn("Tail1", 20 * open, 10 * shake).Turn("ForeL", 9 * open).Turn("ForeR", 9 * open);
    }

    private void Crouch(Pose p, float down)
    {
        // The sink and the angles belong together. Upper legs of 0.48 Back turned by 75 degrees
        // and lower legs of 0.42 Back at a net 25 reach about 0.5 Back down instead of 0.9, so
        // lowering the Hips by 0.37 keeps the paws near the ground.
        p.Shift("Hips", 0, -Back * 0.37f * down, 0);
        foreach (var side in new[] { "L", "R" })
            p.Turn("Fore" + side, -75 * down).Turn("Paw" + side, 100 * down).Turn("Hind" + side, -75 * down)
                .Turn("Heel" + side, 100 * down);
    }

    /// <summary>The beast falls onto its side.</summary>
    private void Fall(Pose p, float down) => p.Turn("Hips", 0, 0, 84 * down).Shift("Hips", 0, -(Back - Wide * 1.3f) * down, 0)
        .Turn("Head", 10 * down, 0, -8 * down).Turn("ForeL", -24 * down).Turn("HindL", 20 * down).Turn("Tail1", -20 * down);
}
