/*
 * Checks the collision tests and circle intersections of Math2d on shapes whose answers can be
 * worked out by hand. Shapes that just touch count as meeting. The two intersection tests take
 * their rows from Segments and Lines, where points are flattened to x, y pairs, and compare them
 * through AssertPoints, which allows for rounding.
 */
using static GameBase.MathExt.Math2d;

namespace Game.Tests.Foundation;

public class Math2dTests
{
    private static readonly Circle Unit = new(Vector2.Zero, 1);

    [Theory]
    [InlineData(4, 0, 0.5, true)]
    [InlineData(0, 3, 1, false)]
    [InlineData(0, 3, 2.5, true)]
    [InlineData(7, 0, 1, false)]
    [InlineData(0, 0, 0.1, true)]
    [InlineData(-1, 0, 0.5, false)]
    public void A_sector_meets_circles_inside_and_at_its_edges(float x, float y, float radius, bool meets)
    {
        // The angle counts from the axis to either side, so the sector spans 90 degrees. A circle
        // at (0, 3) is 3 * sin 45° = 2.12 away from the nearer edge: radius 1 misses it and 2.5
        // reaches it. At (7, 0) the arc is 2 away, and at (-1, 0) the tip is 1 away.
        var sector = new Sector(Vector2.Zero, 5, Vector2.UnitX, MathF.PI / 4);
        Assert.Equal(meets, CollisionTest(sector, new Circle(new(x, y), radius)));
    }

    [Fact]
    public void Touching_circles_and_segments_meet()
    {
        Assert.True(CollisionTest(Unit, new Circle(new(2, 0), 1)));
        Assert.False(CollisionTest(Unit, new Circle(new(2.01f, 0), 1)));
        Assert.True(CollisionTest(Unit, Line(-5, 1, 5, 1)));
        // The line would touch the circle at (0, 1), but the segment starts at (1, 1), which is
        // 1.41 from the centre.
        Assert.False(CollisionTest(Unit, Line(1, 1, 5, 1)));
        // A segment without length counts as a point, here 2 from the centre.
        Assert.False(CollisionTest(Unit, Line(2, 0, 2, 0)));
    }

    [Fact]
    public void A_box_lies_along_its_axis()
    {
        // 2 wide, from (1, 0) up to (1, 6).
        var box = new Obb(new(1, 0), Vector2.UnitY, 1, 6, 0);
        // A point inside the box is its own closest point, while one outside, as below, is clamped
        // to the border.
        Assert.Equal(new Vector2(0.5f, 3), ClosestPointOnObb(box, new(0.5f, 3)));
        Assert.Equal(new Vector2(2, 6), ClosestPointOnObb(box, new(9, 9)));
        // This constructor takes the centre and the full width of 2, the one above the middle of
        // the lower edge and half the width.
        Assert.Equal(box.exterts, new Obb(box.center, Vector2.UnitY, 2, 6).exterts);
        Assert.True(CollisionTest(box, new Circle(new(3, 3), 1)));
        // The circle overlaps the box on each axis alone, but the corner (2, 6) is 1.41 away, more
        // than 1.2.
        Assert.False(CollisionTest(box, new Circle(new(3, 7), 1.2f)));
    }

    /// <summary>
    /// (3.5, 3.5) is on the line but past the end, and (1, 1.5) is beside the line.
    /// </summary>
    [Theory]
    [InlineData(3, 3, true)]
    [InlineData(1.5, 1.5, true)]
    [InlineData(3.5, 3.5, false)]
    [InlineData(-1, -1, false)]
    [InlineData(1, 1.5, false)]
    public void A_segment_contains_its_ends_and_the_points_between(float x, float y, bool holds) =>
        Assert.Equal(holds, IsPointOnSegment(new(x, y), Vector2.Zero, new(3, 3)));

    /// <summary>The segment's ends, then the crossings as x, y pairs; null where there is no answer.</summary>
    public static readonly TheoryData<float[], float[]?> Segments = new()
    {
        { [-2, 0, 2, 0], [-1, 0, 1, 0] },
        { [2, 0, -2, 0], [1, 0, -1, 0] },
        { [-2, 0, 0, 0], [-1, 0] },
        { [-0.5f, 0, 0.5f, 0], [] },
        { [-2, 1, 2, 1], [0, 1] },
        { [1, 1, 2, 1], null },
        { [-2, 2, 2, 2], null },
        { [0, 0.5f, 0, 0.5f], [0, 0.5f] },
        { [0, 1, 0, 1], null },
    };

    /// <summary>
    /// Crossings come in the order in which the segment runs, so swapping its ends swaps them. A
    /// segment wholly inside gives an empty list, one that misses gives null. A segment without
    /// length gives its own point inside the circle and null on the edge.
    /// </summary>
    [Theory]
    [MemberData(nameof(Segments))]
    public void Segments_cross_a_circle_from_their_start_on(float[] line, float[]? expected) =>
        AssertPoints(expected, Intersect_LineSegment_Circle(Unit, Line(line[0], line[1], line[2], line[3])));

    /// <summary>
    /// The two points only fix the line, so it may cross the circle beyond them, as in the second
    /// row. At height 0.5 the crossings are at x = ±√(1 - 0.25) = ±0.8660254. An upright line gives
    /// the lower point first, and a tangent gives one point.
    /// </summary>
    public static readonly TheoryData<float[], float[]?> Lines = new()
    {
        { [-2, 0.5f, 2, 0.5f], [-0.8660254f, 0.5f, 0.8660254f, 0.5f] },
        { [2, 0.5f, 1.5f, 0.5f], [-0.8660254f, 0.5f, 0.8660254f, 0.5f] },
        { [0.5f, 3, 0.5f, -3], [0.5f, -0.8660254f, 0.5f, 0.8660254f] },
        { [3, 3, 2, 2], [-0.7071068f, -0.7071068f, 0.7071068f, 0.7071068f] },
        { [0, 1, 1, 1], [0, 1] },
        { [1, 0, 1, 5], [1, 0] },
        { [-2, 2, 2, 2], null },
        { [2, 0, 2, 1], null },
    };

    [Theory]
    [MemberData(nameof(Lines))]
    public void Endless_lines_cross_a_circle_from_left_to_right(float[] line, float[]? expected)
    {
        // The circle is moved off the origin so that a calculation that forgets its centre fails.
        // The results are moved back before they are compared.
        var center = new Vector2(8, -4);
        var moved = Line(line[0] + center.X, line[1] + center.Y, line[2] + center.X, line[3] + center.Y);
        AssertPoints(expected, Intersect_Line_Circle(new Circle(center, 1), moved)?.Select(p => p - center));
    }

    private static LineSegment Line(float x1, float y1, float x2, float y2) => new() { start = new(x1, y1), end = new(x2, y2) };

    /// <summary>
    /// Number and order of the points must match, and null matches only null, not an empty list.
    /// </summary>
    private static void AssertPoints(float[]? expected, IEnumerable<Vector2>? actual) => Assert.Equal(
        expected, actual?.SelectMany(p => new[] { p.X, p.Y }), (float a, float b) => MathF.Abs(a - b) < 1e-5f);
}
