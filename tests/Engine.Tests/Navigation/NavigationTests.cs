/*
 * Checks path search on a NavMesh built from box colliders, and the agents that walk on it. The
 * constructor lays out a yard, builds the mesh and hands it to a NavGround, which the agents use.
 * Boxes on layer 1 can be walked on and those on layer 2 are obstacles; the two masks given to the
 * builder say so. The mesh does not follow later boxes, so a test that adds some has to build
 * again. Paths come back as a list of corners that includes start and end.
 */
using System.Numerics;

namespace Engine.Tests.Navigation;

/// <summary>
/// A yard of 20 × 20 with a wall across it that leaves a gap on the right, and a platform that is too high to step onto.
/// </summary>
public sealed class NavigationTests : WorldTest
{
    private readonly NavMesh mesh;

    public NavigationTests()
    {
        Layers.Reset();
        // The top of the floor lies at height 0. The wall covers X from -10 to 6 and leaves a gap
        // from 6 to 10; the platform's top is at 1.
        Box(new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20), layer: 1);
        Box(new Vector3(-2, 1, 0), new Vector3(16, 2, 1), layer: 2);
        Box(new Vector3(-7, 0.5f, -7), new Vector3(4, 1, 4), layer: 1);
        mesh = NavMeshBuilder.Build(new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2);
        new SceneObject("ground").Add<NavGround>().Mesh = mesh;
    }

    [Fact]
    public void A_path_leads_around_the_wall_and_is_short()
    {
        var corners = new List<Vector3>();
        Assert.True(mesh.FindPath(new Vector3(0, 0, -5), new Vector3(0, 0, 5), corners));
        Assert.InRange(corners.Count, 3, 6);
        // The wall ends at 6 and the mesh keeps a margin from it, so the path has to bend a little
        // to the right of that.
        Assert.All(corners.Skip(1).SkipLast(1), c => Assert.InRange(c.X, 6.2f, 7.2f));
        var length = corners.Zip(corners.Skip(1), Vector3.Distance).Sum();
        Assert.InRange(length, 16, 17.5f);
        // Nothing stands between these points, so start and end are the whole path. The list is
        // used again and must not keep the old corners.
        Assert.True(mesh.FindPath(new Vector3(1, 0, -5), new Vector3(3, 0, -4), corners));
        Assert.Equal(2, corners.Count);
    }

    [Fact]
    public void Among_many_walls_a_path_is_as_long_as_the_one_back_and_crosses_no_wall()
    {
        // A fixed seed gives the same walls and points in each run, so a failure can be repeated.
        var random = new Random(4);
        for (var i = 0; i < 40; i++)
        {
            var size = new Vector3(random.Next(1, 5), 4, random.Next(1, 5)) * 0.5f;
            var wall = Box(new Vector3(random.Next(-9, 9), 1, random.Next(-9, 9)), size, layer: 2);
            wall.Angles = new Vector3(0, random.Next(360), 0);
        }
        var yard = NavMeshBuilder.Build(new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2);
        var corners = new List<Vector3>();
        var found = 0;
        for (var i = 0; i < 200; i++)
        {
            var (start, end) = (Somewhere(), Somewhere());
            // Points may fall into a wall or into an enclosed part, where no path exists. The
            // count at the end makes sure that enough pairs were really compared.
            if (!yard.FindPath(end, start, corners)) continue;
            var back = LengthOf(corners);
            Assert.True(yard.FindPath(start, end, corners));
            Assert.Equal(back, LengthOf(corners), 0.01f);
            found++;
            for (var at = 1; at < corners.Count; at++) Assert.False(yard.Ray(corners[at - 1], corners[at], out _));
            // If the line from one corner to the next but one is free, the corner between them
            // only makes the path longer.
            for (var at = 2; at < corners.Count; at++)
                Assert.True(yard.Ray(corners[at - 2], corners[at], out _), "a needless corner");
        }
        Assert.InRange(found, 50, 200);

        Vector3 Somewhere() => new(random.Next(-99, 99) * 0.1f, 0, random.Next(-99, 99) * 0.1f);

        static float LengthOf(List<Vector3> path) => path.Zip(path.Skip(1), Vector3.Distance).Sum();
    }

    [Fact]
    public void A_path_may_bend_at_a_corner_that_lies_in_line_with_the_end_of_a_gate()
    {
        // A second yard, far above the other one.
        Box(new Vector3(0, 49.5f, 0), new Vector3(20, 1, 20), layer: 1);
        Box(new Vector3(4, 51, -2), new Vector3(0.5f, 2, 2), layer: 2);
        Box(new Vector3(3, 51, -5), new Vector3(1.5f, 2, 0.5f), layer: 2);
        Box(new Vector3(-3, 51, -1), new Vector3(1.5f, 2, 1.5f), layer: 2);
        var yard = NavMeshBuilder.Build(new Bounds(new Vector3(-10, 49, -10), new Vector3(10, 55, 10)), 1u << 1, 1u << 2);
        var corners = new List<Vector3>();
        Assert.True(yard.FindPath(new Vector3(8, 50, -4), new Vector3(-6.5f, 50, -1), corners));
        // The straight line between the points is about 14.81 long, so the upper limit allows only
        // a very slight detour.
        Assert.InRange(corners.Zip(corners.Skip(1), Vector3.Distance).Sum(), 14.8f, 15);
    }

    [Fact]
    public void A_path_that_begins_on_the_border_between_two_fields_is_straight_too()
    {
        var corners = new List<Vector3>();
        // The borders lie somewhere on the grid of the builder.
        for (var step = -80; step <= 80; step++)
        {
            var start = new Vector3(step * 0.1f, 0, 4);
            foreach (var offset in new Vector3[] { new(1.5f, 0, -2), new(-1.5f, 0, -2), new(1.5f, 0, 2), new(-1.5f, 0, 2) })
            {
                Assert.True(mesh.FindPath(start, start + offset, corners));
                Assert.True(corners.Count == 2, $"{start} {offset}");
            }
        }
    }

    [Fact]
    public void No_path_leads_to_the_platform_and_the_list_is_cleared()
    {
        // Starts with an entry, to show that a failed search empties the list and does not leave
        // an old path in it.
        var corners = new List<Vector3> { Vector3.One };
        Assert.False(mesh.FindPath(new Vector3(0, 0, -5), new Vector3(-7, 1, -7), corners));
        Assert.Empty(corners);
        Assert.True(mesh.FindPath(new Vector3(0, 0, -5), new Vector3(-7, 1, -7), corners, asNearAsPossible: true));
        // The platform reaches 2 to each side and stands 1 high, so the nearest ground beside it
        // is a little over 2 away from its middle.
        Assert.InRange(Vector3.Distance(corners[^1], new Vector3(-7, 1, -7)), 1, 3);
        Assert.False(mesh.FindPath(new Vector3(float.NaN), Vector3.Zero, corners));
    }

    /// <summary>
    /// The yard ends at X 10, which is 4 away from X 14: a limit of 3 finds nothing, a limit of 5
    /// finds the edge. The tolerance of 0.5 covers the margin of the mesh.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 3, 30, true, 0, 0, 3)]
    [InlineData(14, 0, 5, 3, false, 0, 0, 0)]
    [InlineData(14, 0, 5, 5, true, 9.99f, 0, 5)]
    public void The_nearest_point_is_found_within_a_distance_only(
        float x, float y, float z, float distance, bool found, float nx, float ny, float nz)
    {
        Assert.Equal(found, mesh.FindNearest(new Vector3(x, y, z), distance, out var nearest));
        if (found) Assert.True(Vector3.Distance(new Vector3(nx, ny, nz), nearest) < 0.5f, $"{nearest}");
    }

    [Fact]
    public void A_straight_line_ends_at_an_edge_and_reports_its_normal()
    {
        Assert.False(mesh.Ray(new Vector3(-5, 0, 3), new Vector3(8, 0, 7), out _));
        // Ray returns true when an edge stops it. The face of the wall is at -0.5 and the margin
        // puts the edge near -0.9; the normal points back to the side the line came from.
        Assert.True(mesh.Ray(new Vector3(0, 0, -5), new Vector3(0, 0, 5), out var hit));
        Assert.Equal(-0.9f, hit.Point.Z, 0.3f);
        Assert.Equal(-Vector3.UnitZ, hit.EdgeNormal);
    }

    [Fact]
    public void An_agent_walks_round_the_wall_turns_and_stops_before_the_end()
    {
        var agent = new SceneObject("hero") { Position = new Vector3(0, 0, -5) }.Add<NavAgent>();
        (agent.Speed, agent.Acceleration, agent.TurnSpeed, agent.StoppingDistance) = (5, 999, 999, 1);
        Assert.True(agent.GoTo(new Vector3(0, 0, 5)));
        var farthest = 0f;
        for (var i = 0; i < 400 && agent.HasPath; i++)
        {
            // Hidden for a while on the way.
            agent.Object.Active = i is < 20 or > 30;
            StepFrames(1);
            farthest = Math.Max(farthest, agent.Object.Position.X);
            Assert.True(agent.IsOnMesh);
        }
        Assert.False(agent.HasPath);
        Assert.InRange(farthest, 6, 7.2f);
        Assert.Equal(1, Vector3.Distance(new Vector3(0, 0, 5), agent.Object.Position), 0.1f);
        // The last stretch leads from the gap back towards X 0, so the agent has to face left.
        Assert.True(agent.Object.Forward.X < -0.5f);
    }

    /// <summary>A small body fits between a wall and a box in front of it, where there is no mesh.</summary>
    [Fact]
    public void An_agent_behind_a_box_walks_round_the_box()
    {
        // Leaves a passage of 0.7 between box and wall. The margins of about 0.4 on both sides
        // close it, so the agent starts beside the mesh and still has to count as on it.
        Box(new Vector3(0, 1, -2), new Vector3(3, 2, 1.6f), layer: 2);
        World.Find("ground")!.Get<NavGround>()!.Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2);
        var agent = new SceneObject("hero") { Position = new Vector3(0.8f, 0, -0.85f) }.Add<NavAgent>();
        Assert.True(agent.IsOnMesh && agent.GoTo(new Vector3(0.5f, 0, -6)));
        for (var i = 0; i < 200; i++)
        {
            StepFrames(1);
            var (x, z) = (agent.Object.Position.X, agent.Object.Position.Z);
            // Compares with the true sides of the box, without margin: the agent's centre must not
            // cut through on its way to the mesh.
            Assert.False(x is > -1.5f and < 1.5f && z is > -2.8f and < -1.2f, $"{x} {z}");
        }
        Assert.Equal(-6, agent.Object.Position.Z, 0.1f);
    }

    [Fact]
    public void An_agent_climbs_a_step_at_whose_corner_its_path_bends()
    {
        // The step is 0.3 high, low enough to climb, and touches the platform, which is not. The
        // path bends where the corners of both meet, so the agent gains height right at the bend.
        Box(new Vector3(-4, 0, -7), new Vector3(2, 0.6f, 4), layer: 1);
        World.Find("ground")!.Get<NavGround>()!.Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2);
        var agent = new SceneObject("hero") { Position = new Vector3(-8, 0, -4) }.Add<NavAgent>();
        (agent.Speed, agent.Acceleration) = (5, 999);
        Assert.True(agent.GoTo(new Vector3(-4, 0.3f, -8)));
        Assert.Equal(3, agent.Corners.Count);
        StepFrames(120);
        Assert.Equal(0, Vector3.Distance(new Vector3(-4, 0.3f, -8), agent.Object.Position), 0.1f);
    }

    [Fact]
    public void An_agent_walks_up_a_ramp_without_jumps()
    {
        Box(new Vector3(0, 0, -5), new Vector3(18, 0.01f, 4), layer: 1).LocalAngles = new Vector3(0, 0, 25);
        World.Find("ground")!.Get<NavGround>()!.Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2);
        // The ramp turns about the origin of X, so its height at any X is X × tan 25°, about 0.47
        // for each unit. The loop compares this in each frame, not just at the end.
        var slope = MathF.Tan(25 * Space.DegreesToRadians);
        var agent = new SceneObject("hero") { Position = new Vector3(1, slope, -5) }.Add<NavAgent>();
        Assert.True(agent.GoTo(new Vector3(7, 7 * slope, -5)));
        for (var i = 0; i < 60; i++)
        {
            StepFrames(1);
            Assert.Equal(agent.Object.Position.X * slope, agent.Object.Position.Y, 0.02f);
        }
    }

    [Fact]
    public void A_closed_door_stops_agents_on_their_path_and_an_opened_one_lets_them_pass()
    {
        // Fills the gap from 6 to 10 exactly, so no way round is left when it is closed. It is
        // inactive, and so open, while the mesh is built, and is passed to the builder as a door.
        var door = Box(new Vector3(8, 1, 0), new Vector3(4, 2, 1), layer: 2);
        door.Active = false;
        door.Add<NavDoor>().Number = 3;
        World.Find("ground")!.Get<NavGround>()!.Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-10, -1, -10), new Vector3(10, 5, 10)), 1u << 1, 1u << 2, doors: [door.Get<NavDoor>()!]);
        var (start, end) = (new Vector3(8, 0, -8), new Vector3(8, 0, 8));
        var agent = new SceneObject("hero") { Position = start }.Add<NavAgent>();
        (agent.Speed, agent.Acceleration, agent.StoppingDistance) = (5, 999, 0.1f);
        Assert.True(agent.GoTo(end));
        StepFrames(30);
        // Closes the door while the agent is on its way. The agent must notice by itself, halt
        // before the face at -0.5 and give up its path.
        door.Active = true;
        StepFrames(150);
        Assert.InRange(agent.Object.Position.Z, -1.3f, -0.8f);
        Assert.False(agent.HasPath);
        Assert.True(NavGround.Current!.Ray(start, end, out _));
        Assert.False(NavGround.Current.FindNearest(new Vector3(8, 0, 0), 0.5f, out _));
        // The order is accepted while the door is still closed; opening it before the next frame
        // lets the agent walk through to the end.
        Assert.True(agent.GoTo(end));
        door.Active = false;
        StepFrames(200);
        Assert.Equal(8, agent.Object.Position.Z, 0.2f);
    }

    /// <summary>
    /// Position is the middle of the box, so its top lies half the height above it. Returns the
    /// object so that a test can turn it or make it a door before building a mesh.
    /// </summary>
    private static SceneObject Box(Vector3 at, Vector3 size, int layer)
    {
        var box = new SceneObject("box") { Position = at, Layer = layer };
        box.Add<BoxCollider>().Size = size;
        return box;
    }
}
