/*
 * Pins down how scene objects are placed, copied and found, with worked numbers for turned
 * parents, flattened panels, angles and anchored rectangles. Each test builds its own small tree
 * and reads the results back without stepping a frame, so derived values must be current at once.
 * AssertNear absorbs rounding in vector results.
 */
using System.Numerics;

namespace Engine.Tests.Scene;

public sealed class SceneObjectTests : WorldTest
{
    [Fact]
    public void Yaw_turns_forward_towards_right_and_children_follow_their_parents()
    {
        var parent = new SceneObject("parent") { LocalPosition = new Vector3(10, 0, 0), LocalAngles = new Vector3(0, 90, 0) };
        var child = new SceneObject("child", parent) { LocalPosition = Vector3.UnitZ };
        AssertNear(Vector3.UnitX, parent.Forward);
        AssertNear(new Vector3(11, 0, 0), child.Position);
        child.SetParent(null);
        AssertNear(new Vector3(11, 0, 0), child.Position);
        AssertNear(Vector3.UnitX, child.Forward);
        child.SetParent(parent, keepWorldPose: false);
        // Without keepWorldPose the local position (11, 0, 0) stays as it is and is read anew
        // under the parent. A yaw of 90 turns right into backward, which gives (10, 0, 0) + (0, 0,
        // -11).
        AssertNear(new Vector3(10, 0, -11), child.Position);
    }

    [Fact]
    public void An_object_keeps_its_scale_within_a_panel_that_has_yet_to_grow()
    {
        var panel = new SceneObject("panel") { LocalScale = new Vector3(1, 0, 1) };
        var (list, row) = (new SceneObject("list", panel), new SceneObject("row", panel) { LocalScale = new Vector3(2) });
        // Keeping the world pose normally means dividing by the parent's scale, but the panel's Y
        // scale is 0 here. The row has to keep its local 2 on that axis, or it would be wrong once
        // the panel grows to 1.
        row.SetParent(list);
        panel.LocalScale = Vector3.One;
        AssertNear(new Vector3(2), row.WorldScale);
    }

    /// <summary>
    /// Values such as 320 must come back as 320 and not as -40. At a pitch of 90, yaw and roll turn
    /// about the same axis, so that row expects the whole turn as yaw and a roll of 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 50)]
    [InlineData(320, 10, 300)]
    [InlineData(90, 40, 0)]
    public void Angles_read_back_as_written(float x, float y, float z)
    {
        var angles = Space.ToAngles(Space.FromAngles(x, y, z));
        AssertNear(new Vector3(x, y, z), angles, 0.1f);
    }

    /// <summary>
    /// Adding 360 to -1e-6 in single precision rounds to exactly 360, because floats near 360 lie
    /// about 3e-5 apart; the result must still wrap to 0.
    /// </summary>
    [Fact]
    public void An_angle_just_below_0_reads_as_0_and_not_as_360() =>
        Assert.Equal(0, Space.ToAngles(Space.FromAngles(0, -1e-6f, 0)).Y);

    [Fact]
    public void Looking_along_a_zero_vector_keeps_the_facing_and_a_position_may_be_not_a_number()
    {
        var o = new SceneObject("o") { LocalAngles = new Vector3(0, 33, 0) };
        o.LookAlong(Vector3.Zero);
        Assert.Equal(33, o.LocalAngles.Y, 0.01f);
        o.Position = new Vector3(float.NaN, 0, 0);
        Assert.True(float.IsNaN(o.Position.X));
    }

    [Fact]
    public void Copies_are_independent_and_their_references_stay_inside()
    {
        var body = new SceneObject("body") { Layer = 7 };
        var hand = new SceneObject("hand", body) { Active = false };
        var outside = new SceneObject("outside");
        var holder = body.Add<Holder>();
        (holder.Hand, holder.Outside, holder.Speed) = (hand, outside, 3);
        holder.Parts = [hand, body, outside];
        holder.Record = new Settings { Label = "a" };

        // Both routes must give the same result: a direct copy, and a copy made from a stored
        // copy.
        foreach (var copy in new[] { body.Copy(), body.CopyStored().Copy() })
        {
            var twin = copy.Get<Holder>()!;
            Assert.Equal(("body", 7, 3f), (copy.Name, copy.Layer, twin.Speed));
            Assert.Same(copy.Find("hand"), twin.Hand);
            Assert.Same(outside, twin.Outside);
            // References to the hand and the body now lead to their counterparts in the copy,
            // while the outside object is shared.
            Assert.Equal([twin.Hand!, copy, outside], twin.Parts!);
            Assert.False(twin.Hand!.ActiveInScene);
            Assert.NotSame(holder.Record, twin.Record);
            Assert.Equal("a", twin.Record!.Label);
            // Speed has to be filled in before OnCreate runs on the copy, otherwise this would
            // read 0.
            Assert.Equal(3, twin.SpeedAtCreation);
        }
    }

    [Fact]
    public void Objects_are_found_by_path_name_and_tag_and_only_active_ones()
    {
        var town = new SceneObject("Town");
        var gate = new SceneObject("Gate", new SceneObject("Wall", town)) { Tag = "Door" };
        Assert.Same(gate, World.Find("Town/Wall/Gate"));
        Assert.Same(gate, World.Find("Gate"));
        Assert.Same(gate, World.FindWithTag("Door"));
        // A leading slash ties the path to the top level, and Gate lies two levels below it.
        Assert.Null(World.Find("/Gate"));
        // A hidden object does not prevent finding an active one of the same name.
        var hidden = new SceneObject("Wall", town) { SiblingIndex = 0, Active = false };
        _ = new SceneObject("Gate", hidden);
        Assert.Same(gate, World.Find("Town/Wall/Gate"));
        gate.Parent!.Active = false;
        Assert.Null(World.Find("Gate"));
        hidden.DestroyNow();
        // A search from an object also goes through inactive children, unlike World.Find just
        // above.
        Assert.Same(gate, town.Find("Wall/Gate"));
    }

    [Fact]
    public void Rectangles_follow_their_anchors_at_once()
    {
        var panel = new SceneObject("panel").Add<UiRect>();
        panel.SizeOffset = new Vector2(200, 100);
        var inner = new SceneObject("inner", panel.Object).Add<UiRect>();
        inner.Fill(10);
        Assert.Equal(new Vector2(180, 80), inner.Size);
        panel.SizeOffset = new Vector2(300, 100);
        Assert.Equal(new Vector2(280, 80), inner.Size);
        (inner.AnchorMin, inner.AnchorMax, inner.Pivot) = (Vector2.One, Vector2.One, Vector2.Zero);
        (inner.SizeOffset, inner.AnchoredPosition) = (new Vector2(5), new Vector2(-7, -8));
        // The panel is 300 by 100 around the origin, so its upper right corner is (150, 50).
        // Adding (-7, -8) gives (143, 42), and a pivot of zero puts the position at the inner
        // rectangle's lower left corner.
        AssertNear(new Vector3(143, 42, 0), inner.Object.Position);
        inner.Object.Position = Vector3.Zero;
        Assert.Equal(new Vector2(-150, -50), inner.AnchoredPosition);
        var offsets = inner.OffsetMax;
        // Moving the lower left corner must resize the rectangle without shifting the opposite
        // one.
        inner.OffsetMin += new Vector2(3, 4);
        Assert.Equal(offsets, inner.OffsetMax);
    }

    /// <summary>
    /// A distance that is not a number fails the comparison, so such a result cannot pass.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, found {actual}");
}
