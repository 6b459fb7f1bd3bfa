/*
 * Moves capsule controllers through small scenes of boxes and meshes, and checks where they end
 * and which sides Move reports. The constructor lays a floor whose top is at height 0; tests add
 * obstacles with Box and capsules with Body. Two tests instead compare the shape arithmetic in
 * Solid with Jitter's general NarrowPhase on random cases. Random numbers come from fixed seeds,
 * so a failure can be repeated, but adding or reordering a draw changes all later cases.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Tests.Collision;

public sealed class CapsuleControllerTests : WorldTest
{
    public CapsuleControllerTests()
    {
        Layers.Reset();
        // The box is centred at -1 and 2 high, so its top lies at 0; it reaches from -50 to 50 in
        // x and z.
        Box(new Vector3(0, -1, 0), new Vector3(100, 2, 100));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_capsule_never_ends_inside_a_wall_nor_moves_farther_than_asked(int seed)
    {
        var random = new Random(seed);
        var walls = new List<BoxCollider>();
        for (var i = 0; i < 60; i++)
        {
            // Centred at 1 and 2 high, these walls stand on the floor and end at height 2.
            var wall = Box(new Vector3(Next(-8, 8), 1, Next(-8, 8)), new Vector3(Next(0.3f, 2), 2, Next(0.3f, 2)));
            wall.Object.Angles = new Vector3(0, Next(0, 360), 0);
            walls.Add(wall);
        }
        // Four walls enclose the field. For the x sides the size is (1, 21, 21), so the inner
        // faces lie 9.5 from the middle and the tops at 15.5, too high to climb.
        foreach (var side in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ })
            walls.Add(Box(side * 10 + Vector3.UnitY * 5, new Vector3(1) + (Vector3.One - Vector3.Abs(side)) * 20));
        var body = Body(new Vector3(0, 5, 0));
        while (walls.Exists(w => Depth(body, w) > 0)) body.Object.Position += Vector3.UnitX;
        // The capsule starts above the inner walls, and this sets it down on one of them or on the
        // floor.
        body.Move(new Vector3(0, -10, 0));
        var angle = 0f;
        for (var i = 0; i < 3000; i++)
        {
            // A new direction every 40 steps lets the capsule press against a wall for a while and
            // slide along it.
            if (i % 40 == 0) angle = Next(0, MathF.Tau);
            var before = body.Object.Position;
            var motion = new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * Next(0.02f, 0.3f) + new Vector3(0, -0.1f, 0);
            body.Move(motion);
            var moved = body.Object.Position - before;
            // Onto a step, a capsule makes one longer stride.
            var stride = moved.Y > 0.01f ? 0.14f : 0;
            // Height gained on a step is not counted as distance; a fall is.
            moved.Y = Math.Min(moved.Y, 0);
            Assert.True(moved.Length() <= motion.Length() + stride + 0.02f, $"{i}: {moved} for {motion}");
            Assert.All(walls, w => Assert.True(Depth(body, w) < 0.005f, $"{i}: {Depth(body, w)} deep"));
            // The inner walls end at 2, so a greater height would mean that the capsule climbed
            // where it has no footing.
            Assert.InRange(body.Object.Position.Y, -0.01f, 2.2f);
        }

        float Next(float from, float till) => from + (till - from) * random.NextSingle();
    }

    /// <summary>The middle of the ground lies on the edge that two of its triangles share.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 2)]
    [InlineData(0.5f, 2)]
    public void A_capsule_of_any_width_lands_between_two_triangles(float radius, float height)
    {
        var ground = new SceneObject("ground") { Position = new Vector3(0, 10, 0) }.Add<MeshCollider>();
        // The triangles share the edge from (0, 0, -5) to (0, 0, 5), and the capsule comes down
        // exactly on it at x = 0.
        ground.Mesh = new Mesh
        {
            Positions = [new(-5, 0, -5), new(0, 0, -5), new(5, 0, -5), new(0, 0, 5)],
            Indices = [0, 3, 1, 1, 3, 2],
        };
        // Half the height as centre keeps the feet at the object's position, so each shape, even a
        // single point, must stop at 10. Without a hit the move would end at 7.
        var body = Body(new Vector3(0, 12, 0));
        (body.Radius, body.Height, body.Centre) = (radius, height, new Vector3(0, height / 2, 0));
        Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0, -5, 0)));
        Assert.Equal(10, body.Object.Position.Y, 0.02f);
    }

    [Fact]
    public void The_overlap_of_a_capsule_and_a_turned_box_matches_the_general_test()
    {
        var random = new Random(1);
        var reached = 0;
        for (var i = 0; i < 20_000; i++)
        {
            var capsule = Solid.Capsule(Next(0.1f, 1), Next(0, 1));
            var box = Solid.Box(new Vector3(Next(0.1f, 2), Next(0.1f, 2), Next(0.1f, 2)));
            var turned = Quaternion.Normalize(new Quaternion(Next(-1, 1), Next(-1, 1), Next(-1, 1), Next(-1, 1)));
            var at = new Vector3(Next(-3, 3), Next(-3, 3), Next(-3, 3));
            // The capsule stands at a random place around the box, which stays at the origin.
            // Moving it 1% farther out shows whether the case is on the brink; if the answer
            // changes, it is skipped.
            var reaches = Solid.ReachesInto(capsule, at, box, Vector3.Zero, turned);
            // Shapes that only just touch may count either way.
            if (reaches != Solid.ReachesInto(capsule, at * 1.01f, box, Vector3.Zero, turned)) continue;
            Assert.Equal(
                NarrowPhase.Overlap(capsule, box, JQuaternion.Identity, turned.ToJQuaternion(), at.ToJVector(), JVector.Zero),
                reaches);
            if (reaches) reached++;
        }
        // Both answers must occur often, or the comparison would prove little.
        Assert.InRange(reached, 2000, 18_000);

        float Next(float from, float till) => from + (till - from) * random.NextSingle();
    }

    [Fact]
    public void Overlaps_and_sweeps_of_two_capsules_match_the_general_tests()
    {
        var random = new Random(1);
        var (swept, deep, grazed) = (0, 0, 0);
        for (var i = 0; i < 20_000; i++)
        {
            var (one, other) = (Solid.Capsule(Next(0.2f, 1), Next(0, 1)), Solid.Capsule(Next(0.2f, 1), Next(0, 1)));
            var at = new Vector3(Next(-3, 3), Next(-3, 3), Next(-3, 3));
            var direction = Vector3.Normalize(new Vector3(Next(-1, 1), Next(-1, 1), Next(-1, 1)));
            Assert.True(Solid.AreCapsules(one, other, out var sum));
            // The two capsules are treated as one combined shape, so that only the position of the
            // first relative to the second is tested against it.
            var found = sum.Depth(at, out var outward);
            // Shapes that only just touch may count either way.
            if (found < 1e-3f && sum.Depth(at * 0.999f, out _) > 0) continue;
            Assert.Equal(
                NarrowPhase.Overlap(one, other, JQuaternion.Identity, JQuaternion.Identity, at.ToJVector(), JVector.Zero),
                found > 0);
            if (found > 0)
            {
                // The general test finds no way out if the centres coincide.
                if (!NarrowPhase.Collision(one, other, JQuaternion.Identity, JQuaternion.Identity, at.ToJVector(), JVector.Zero,
                    out _, out _, out var normal, out var depth)) continue;
                deep++;
                Assert.Equal(depth, found, 1e-2f);
                // Directions are compared only for shallow overlaps, since a deep one can have
                // several ways out of almost equal length. The general normal points the opposite
                // way, hence the minus; 0.95 allows about 18 degrees.
                if (found < 0.1f) Assert.True(Vector3.Dot(outward, -normal.ToVector3()) > 0.95f, $"{outward} {normal}");
                continue;
            }
            var meets = NarrowPhase.Sweep(one, other, JQuaternion.Identity, JQuaternion.Identity, at.ToJVector(), JVector.Zero,
                direction.ToJVector(), JVector.Zero, out _, out _, out _, out var distance);
            // The two sweeps may disagree on a few grazing passes. These are counted and limited
            // to fewer than 10 at the end instead of failing at once.
            if (sum.Sweep(at, direction, out var free, out outward) != meets) grazed++;
            if (!meets || outward == Vector3.Zero) continue;
            swept++;
            Assert.Equal(distance, free, 1e-2f);
            Assert.Equal(1, outward.Length(), 1e-3f);
        }
        Assert.True(swept > 1000 && deep > 1000 && grazed < 10, $"{swept} {deep} {grazed}");

        float Next(float from, float till) => from + (till - from) * random.NextSingle();
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(40, true)]
    [InlineData(60, false)]
    public void A_capsule_walks_up_slopes_as_steep_as_its_limit(float angle, bool climbs)
    {
        // The upper side passes through the origin.
        var slope = Box(Vector3.Zero, new Vector3(10, 2, 40));
        slope.Object.Angles = new Vector3(-angle, 0, 0);
        // Lowers the box by half its thickness of 2 along its own up direction, after turning it,
        // because that direction depends on the angle.
        slope.Object.Position -= slope.Object.Up;
        var body = Body(new Vector3(0, 0.01f, -2));
        // In all 8 forward from z = -2, which would end at 6 on flat ground; a slope that is too
        // steep stops the capsule near z = 0.
        for (var i = 0; i < 100; i++) body.Move(new Vector3(0, -0.1f, 0.08f));
        var height = MathF.Tan(angle * Space.DegreesToRadians) * body.Object.Position.Z;
        Assert.InRange(body.Object.Position.Z, climbs ? 3 : -2, climbs ? 7 : 0);
        // The round cap rests beside the lowest point, which holds the feet above the plane: at 40
        // degrees by 0.4 × (1 / cos 40° − 1), about 0.12. The tolerance covers this.
        if (climbs) Assert.Equal(height, body.Object.Position.Y, 0.3f);
    }

    [Fact]
    public void A_capsule_that_almost_touches_a_slope_does_not_sink_in()
    {
        var random = new Random(1);
        var slope = new SceneObject("slope") { Position = new Vector3(0, 20, 0) }.Add<MeshCollider>();
        slope.Mesh = new Mesh { Positions = [new(-5, 0, -5), new(0, 0, 5), new(5, 0, -5)], Indices = [0, 1, 2] };
        var body = Body(Vector3.Zero);
        for (var i = 0; i < 500; i++)
        {
            slope.Object.Angles = new Vector3(random.Next(-30, 30), random.Next(360), random.Next(-30, 30));
            // The centre of the lower cap is placed its radius plus at most 0.0002 from the
            // surface, measured along the slope's normal, so the gap is tiny but not negative.
            var lowerCap = slope.Object.Position + slope.Object.Up * (body.Radius + random.NextSingle() * 2e-4f);
            var feet = lowerCap - new Vector3(0, body.Radius, 0);
            body.Object.Position = feet;
            Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0, -0.3f, 0)));
            Assert.Equal(feet.Y, body.Object.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void A_long_move_down_ends_on_the_ground_if_there_is_any()
    {
        // From 2.5 the first move ends in the air at 1.5; the second would end at -0.5 and must
        // stop at 0.
        var probe = Body(new Vector3(30, 2.5f, 0));
        Assert.Equal(CollisionSides.None, probe.Move(new Vector3(0, -1, 0)));
        Assert.Equal(CollisionSides.Below, probe.Move(new Vector3(0, -2, 0)));
        Assert.Equal(0, probe.Object.Position.Y, 0.02f);
        probe.Object.Position = new Vector3(1000, 100, 0);
        // Beyond the floor nothing may shorten the moves: 100 − (1 + 2 + 4 + 7) = 86.
        foreach (var step in new[] { 1, 2, 4, 7 }) Assert.Equal(CollisionSides.None, probe.Move(new Vector3(0, -step, 0)));
        Assert.Equal(new Vector3(1000, 86, 0), probe.Object.Position);
    }

    /// <summary>Dashes press their caster down, and end at walls.</summary>
    [Fact]
    public void A_capsule_that_slips_off_a_step_lands_beside_it_and_has_touched_no_wall()
    {
        // The step is 0.2 high and begins at z = 0, so a capsule of radius 0.4 at z = -0.3
        // overhangs it by 0.1. It meets the edge with its feet at about 0.065 and has to slip to
        // about z = -0.4 to reach the floor.
        Box(new Vector3(0, 0.1f, 5), new Vector3(10, 0.2f, 10));
        var body = Body(new Vector3(0, 0.3f, -0.3f));
        Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0, -1, 0)));
        Assert.InRange(body.Object.Position.Z, -0.45f, -0.3f);
    }

    /// <summary>A dash ends when it touches a wall.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(240)]
    public void The_side_of_a_step_is_no_wall_for_a_capsule_that_grazes_it(int framesPerSecond)
    {
        // The side lies at x = 0 and the top at 0.15. At that height the cap is only about 0.31
        // wide on each side, so the capsule, drifting from x = -0.4 to 0, meets the edge on its
        // way.
        Box(new Vector3(2, 0.075f, 0), new Vector3(4, 0.15f, 20));
        var body = Body(new Vector3(-0.4f, 0.01f, -4));
        for (var i = 0; i < framesPerSecond; i++)
            Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0.4f, 0, 8) / framesPerSecond - Vector3.UnitY));
    }

    /// <summary>A fighter who is thrown past the edge would lie down in the air.</summary>
    [Fact]
    public void The_edge_that_a_capsule_grazes_in_the_air_is_no_ground()
    {
        // The top is at 1 and the feet at 0.86, so the edge meets the rounded cap while there is
        // no ground below to stand on.
        Box(new Vector3(2, 0.5f, 0), new Vector3(4, 1, 20));
        var body = Body(new Vector3(-0.4f, 0.86f, -4));
        for (var i = 0; i < 60; i++) Assert.Equal(CollisionSides.None, body.Move(new Vector3(0.4f, 0, 8) / 60));
    }

    [Theory]
    [InlineData(0.7f, 0.3f)]
    [InlineData(0.7f, 4)]
    public void A_capsule_that_falls_into_a_gap_stands_between_its_edges(float gap, float height)
    {
        // The edges lie at x = -0.35 and 0.35, leaving 0.7 for a capsule 0.8 wide. With two low
        // edges it settles in the middle with its feet at about 0.09; beside the high wall it
        // leans on that and one edge, at about 0.16.
        Box(new Vector3(5 + gap / 2, 0.15f, 0), new Vector3(10, 0.3f, 20));
        Box(new Vector3(-5 - gap / 2, height / 2, 0), new Vector3(10, height, 20));
        var body = Body(new Vector3(0.4f - gap / 2 + 0.01f, 1, 0));
        Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0, -2, 0)));
        // A second push down shows that the place is stable and still counts as ground.
        Assert.Equal(CollisionSides.Below, body.Move(new Vector3(0, -0.1f, 0)));
        Assert.InRange(body.Object.Position.Y, 0.02f, 0.3f);
    }

    [Fact]
    public void A_capsule_as_thin_as_a_ray_is_stopped_by_walls_in_its_way_only()
    {
        Box(new Vector3(0, 1, 5), new Vector3(4, 2, 0.1f));
        var shot = Body(new Vector3(0, 1, 0));
        (shot.Radius, shot.Height, shot.Centre, shot.StepHeight) = (1e-7f, 0, Vector3.Zero, 0);
        // Six flights of 0.75 reach 4.5; the seventh would end at 5.25, behind the near face at
        // 4.95. The last try starts at x = 2.1, just past the wall's end at 2.
        for (var i = 0; i < 6; i++) Assert.Equal(CollisionSides.None, Fly(0.75f));
        Assert.Equal(CollisionSides.Sides, Fly(0.75f));
        Assert.InRange(shot.Object.Position.Z, 4.9f, 4.95f);
        Assert.Equal(CollisionSides.Sides, Fly(30));
        shot.Object.Position = new Vector3(2.1f, 1, 0);
        Assert.Equal(CollisionSides.None, Fly(30));

        CollisionSides Fly(float distance)
        {
            // The controller is enabled only for its own move, since a disabled one does not move.
            shot.Enabled = true;
            var sides = shot.Move(new Vector3(0, 0, distance));
            shot.Enabled = false;
            return sides;
        }
    }

    [Fact]
    public void Overlapping_capsules_are_pushed_apart_and_a_disabled_one_does_not_move()
    {
        var (a, b) = (Body(new Vector3(0, 0.01f, 0)), Body(new Vector3(0.1f, 0.01f, 0)));
        b.Move(new Vector3(0.01f, 0, 0));
        // Two radii of 0.4 need 0.8 between the axes; 0.01 is left as tolerance.
        Assert.True(Vector3.Distance(a.Object.Position, b.Object.Position) >= 0.79f);
        b.Enabled = false;
        var before = b.Object.Position;
        Assert.Equal(CollisionSides.None, b.Move(Vector3.UnitX));
        Assert.Equal(before, b.Object.Position);
    }

    [Theory]
    [InlineData(-6, 0)]
    [InlineData(-6, 0.3f)]
    [InlineData(0, 4)]
    [InlineData(0.3f, 4)]
    public void A_large_capsule_pushes_a_small_one_neither_through_a_wall_nor_through_the_floor(float x, float height)
    {
        // The floor is a single triangle without thickness, so a capsule pushed below it has
        // nothing to hold it up until the box floor at 0.
        var floor = new SceneObject("floor") { Position = new Vector3(0, 10, 0) }.Add<MeshCollider>();
        floor.Mesh = new Mesh { Positions = [new(-50, 0, -50), new(0, 0, 50), new(50, 0, -50)], Indices = [0, 1, 2] };
        Box(new Vector3(1, 11, 0), new Vector3(0.3f, 2, 20));
        var (body, giant) = (Body(new Vector3(0, 10.01f, 0)), Body(new Vector3(x, 10 + height, 0)));
        (giant.Radius, giant.Height, giant.Centre) = (1.5f, 3.2f, new Vector3(0, 1.6f, 0));
        for (var i = 0; i < 60; i++)
        {
            // The giant is placed directly instead of with Move, so the small capsule's own Move
            // must resolve the overlap. The giant either sinks by 0.2 a frame until it is near the
            // floor, or advances by 0.1 a frame to x = 0.
            if (height > 1) giant.Object.Position -= new Vector3(0, giant.Object.Position.Y > 10.1f ? 0.2f : 0, 0);
            else giant.Object.Position += new Vector3(0.1f, 0, 0);
            body.Move(new Vector3(0, -0.1f, 0));
            Assert.InRange(body.Object.Position.Y, 9.99f, 12);
            // The wall's near face is at 0.85, which leaves the axis of a capsule of radius 0.4 at
            // most 0.45.
            Assert.InRange(body.Object.Position.X, -6, 0.5f);
        }
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1.2f)]
    public void A_large_capsule_that_lands_on_a_small_one_pushes_it_only_as_far_as_the_wall(float gap)
    {
        // The near face lies at gap + 0.4, so the small capsule touches the wall when its axis is
        // at x = gap. Being free of the giant takes a distance of 1.9, which the wall does not
        // allow on this side.
        Box(new Vector3(0.4f + gap + 0.15f, 2, 0), new Vector3(0.3f, 4, 20));
        var (body, giant) = (Body(new Vector3(0, 0.01f, 0)), Body(new Vector3(-0.1f, 0.01f, 0)));
        (giant.Radius, giant.Height, giant.Centre) = (1.5f, 3.2f, new Vector3(0, 1.6f, 0));
        for (var i = 0; i < 10; i++) body.Move(new Vector3(0, -0.1f, 0));
        Assert.InRange(body.Object.Position.X, -2, gap);
    }

    [Fact]
    public void A_capsule_in_a_closing_gate_is_not_pushed_through_a_wall_and_can_walk_out()
    {
        Box(new Vector3(1, 2, 0), new Vector3(0.3f, 4, 20));
        var body = Body(new Vector3(0.4f, 0.01f, 0));
        // The gate is placed over the capsule that already stands there, and covers z from -1.5 to
        // 1.5. Past z = 1.9 the capsule is wholly out of it.
        Box(new Vector3(0.2f, 1, 0), new Vector3(1, 2, 3));
        for (var i = 0; i < 40; i++)
        {
            body.Move(new Vector3(0, -0.1f, 0.1f));
            Assert.InRange(body.Object.Position.X, -2, 0.5f);
        }
        Assert.InRange(body.Object.Position.Z, 2, 5);
    }

    /// <summary>Between a post and the wall behind it there is less room than the capsule needs.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    public void A_capsule_that_walks_into_a_gap_stands_still_there(int framesPerSecond)
    {
        // The top of this box is level with the floor at 0, so the capsule stands on two surfaces
        // at once.
        Box(new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20));
        Box(new Vector3(2.4f, 1, 0), new Vector3(0.9f, 2, 0.9f));
        Box(new Vector3(0, 1, 0.2f), new Vector3(20, 2, 1));
        var body = Body(new Vector3(0.5f, 0, -1.6f));
        body.Radius = 0.3f;
        var step = new Vector3(2.5f, 0, 2.5f) / framesPerSecond + new Vector3(0, -0.1f, 0);
        for (var i = 0; i < 2 * framesPerSecond; i++) body.Move(step);
        // Two seconds are enough to reach the corner. Later steps are compared with this one
        // place, not with the previous step, so that slow creeping fails too.
        var place = body.Object.Position;
        for (var i = 0; i < framesPerSecond; i++)
        {
            body.Move(step);
            Assert.InRange(Vector3.Distance(body.Object.Position, place), 0, 0.002f);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Steps_are_climbed_however_short_the_frames_are(int framesPerSecond)
    {
        // Two steps of 0.2: the first begins at x = 3, the second at x = 4. At 144 frames a second
        // the capsule advances by only about 0.02 in x each time, yet has to end on top near x =
        // 6.
        Box(new Vector3(5, 0.1f, 0), new Vector3(4, 0.2f, 20));
        Box(new Vector3(6, 0.2f, 0), new Vector3(4, 0.4f, 20));
        var body = Body(new Vector3(0, 0.01f, 0));
        for (var i = 0; i < 2 * framesPerSecond; i++) body.Move(new Vector3(3, -3, 2) / framesPerSecond);
        Assert.Equal(0.4f, body.Object.Position.Y, 0.02f);
        Assert.InRange(body.Object.Position.X, 5.5f, 6.5f);
    }

    /// <summary>The wall leads the capsule along itself onto the step.</summary>
    [Theory]
    [InlineData(60, 90)]
    [InlineData(240, 90)]
    [InlineData(60, 105)]
    [InlineData(240, 105)]
    public void A_step_is_climbed_beside_a_wall_too(int framesPerSecond, float wallAngle)
    {
        Box(new Vector3(6, 0.15f, 0), new Vector3(10, 0.3f, 20));
        // Turned by 90 degrees, the wall runs along x with its face at z = 0.5. The capsule
        // reaches it at z = 0.1 and from then on can only slide along it to the step at x = 1.
        var wall = Box(new Vector3(1, 2, 0.7f), new Vector3(0.4f, 4, 12));
        wall.Object.Angles = new Vector3(0, wallAngle, 0);
        var body = Body(new Vector3(0, 0.01f, -0.8f));
        for (var i = 0; i < 2 * framesPerSecond; i++) body.Move(new Vector3(2, -3, 4) / framesPerSecond);
        Assert.Equal(0.3f, body.Object.Position.Y, 0.02f);
    }

    /// <summary>
    /// The centre is half the height, so the object's position is where the feet are.
    /// </summary>
    private static CapsuleController Body(Vector3 at)
    {
        var body = new SceneObject("body") { Position = at }.Add<CapsuleController>();
        (body.Radius, body.Height, body.Centre) = (0.4f, 1.8f, new Vector3(0, 0.9f, 0));
        return body;
    }

    private static BoxCollider Box(Vector3 at, Vector3 size)
    {
        var box = new SceneObject("wall") { Position = at }.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    /// <summary>How deep the capsule's straight part stands in an upright box; not above 0 when it is free.</summary>
    private static float Depth(CapsuleController body, BoxCollider wall)
    {
        var feet = body.Object.Position;
        // The lower cap's centre is above the wall's top, so the straight part cannot be inside.
        // The 0.4 must match the radius that Body sets.
        if (feet.Y + 0.4f > wall.Object.Position.Y + wall.Size.Y / 2) return 0;
        var local = wall.Object.PointFromWorld(feet with { Y = 1 });
        // Only x and z count, which holds for walls turned about the vertical axis. With a half
        // width of 0.5, an axis at local x = 0.8 is 0.3 outside, so the depth is 0.1; an axis
        // inside the wall gives the full radius.
        var outside = Vector3.Max(Vector3.Abs(local) - wall.Size / 2, Vector3.Zero);
        return body.Radius - new Vector2(outside.X, outside.Z).Length();
    }
}
