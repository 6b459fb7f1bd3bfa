/*
 * Checks vector helpers that work on the X and Z axes, and queries for places on walkable ground.
 * The vector tests need no scene. The last test asks the queries first without a mesh and then
 * with a NavGround in the scene, because the answers depend on that shared state.
 */
namespace Game.Tests.Foundation;

public sealed class GroundTests : GameTest
{
    /// <summary>
    /// X and Z of 3 and 4 give a ground distance of 5 and a direction of 0.6 and 0.8. With the
    /// height the squared distance is 9 + 49 + 16 = 74.
    /// </summary>
    private static readonly Vector3 Fallback = new(3, 7, 4);

    [Fact]
    public void Ground_directions_ignore_the_height()
    {
        Assert.Equal(new Vector3(0.6f, 0, 0.8f), new Vector3(3, 9, 4).NormalizeOnXZ());
        // A vector without ground length takes the fallback, which is flattened and normalized
        // too. DirOnXZ below returns its fallback unchanged.
        Assert.Equal(new Vector3(0.6f, 0, 0.8f), new Vector3(0, 5, 0).NormalizeOnXZ(Fallback));
        Assert.Equal(new Vector3(0, 0, 1), Vector3.Zero.DirOnXZ(new Vector3(0, 3, 2)));
        Assert.Equal(Vector3.Zero, Fallback.DirOnXZ(Fallback));
        Assert.Equal(Fallback, Vector3.UnitX.DirOnXZ(Vector3.UnitX + Vector3.UnitY, Fallback));
        Assert.Equal(new Vector3(-2, 0, 1), new Vector3(1, 1, 1).SubOnXZ(new Vector3(3, 8, 0)));
        Assert.Equal((5, 25), (Vector3.Zero.DistanceOnXZ(Fallback), Vector3.Zero.DistanceOnXZSquare(Fallback)));
        Assert.Equal(74, Vector3.Zero.DistanceSquare(Fallback));
    }

    /// <summary>
    /// The first direction takes the height of the second: (1, 9, 0) against (1, 1, 0) is measured
    /// as (1, 1, 0), giving angle 0 and dot 2. A zero direction counts as 90 degrees.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 0, 0, 1, 90, 0)]
    [InlineData(1, 5, 0, 0, 0, 1, 90, 0)]
    [InlineData(1, 9, 0, 1, 1, 0, 0, 2)]
    [InlineData(-2, 0, 0, 1, 0, 0, 180, -2)]
    [InlineData(0, 0, 0, 1, 0, 0, 90, 0)]
    public void Angles_are_measured_at_the_height_of_the_second_direction(
        float x, float y, float z, float x2, float y2, float z2, float angle, float dot)
    {
        var (a, b) = (new Vector3(x, y, z), new Vector3(x2, y2, z2));
        Assert.Equal(angle, a.AngleOnXZ(b), 0.05f);
        Assert.Equal(dot, a.DotOnXZ(b), 1e-5f);
    }

    [Theory]
    [InlineData(0.05f, false)]
    [InlineData(-0.05f, false)]
    [InlineData(-0.051f, true)]
    public void Points_are_near_up_to_a_twentieth_along_each_axis(float difference, bool isFar)
    {
        Assert.Equal(isFar, new Vector3(0, 0, difference).VectorNotNear(Vector3.Zero));
        Assert.Equal(isFar, new Vector3(difference, 0, 0).VectorNotNear(Vector3.Zero));
    }

    [Fact]
    public void Random_and_fixed_places_lie_on_the_walkable_ground()
    {
        var place = new Vector3(2, 1, 3);
        // Without walkable ground both queries hand back the given place, and IsPosAvailable
        // reports false.
        Assert.Equal(place, place.RandomPos(1));
        Assert.False(place.IsPosAvailable(out var found));
        Assert.Equal(place, found);

        var field = new NavField(0, 0, 20, 20, 0.5f, 0.5f, 0.5f, 0.5f);
        // The object stays inactive until the mesh is assigned, so the component already has it
        // when activated.
        var ground = new SceneObject("Ground") { Active = false };
        ground.Add<NavGround>().Mesh = new NavMesh([field], [[]]);
        ground.Active = true;
        Assert.True(place.IsPosAvailable(out found));
        Assert.Equal(new Vector3(2, 0.5f, 3), found);
        Assert.False((place with { X = float.NegativeInfinity }).IsPosAvailable(out _));
        Assert.False((place with { Y = float.NaN }).IsPosAvailable(out _));
        Assert.False((place with { X = 300 }).IsPosAvailable(out _));

        var centre = new Vector3(10, 1, 10);
        for (var i = 0; i < 20; i++)
        {
            var random = centre.RandomPos(4);
            Assert.Equal(0.5f, random.Y);
            // Random places lie on the circle of the given radius, not inside it; here X and Z
            // stay between 6 and 14, on the field.
            Assert.Equal(4, random.DistanceOnXZ(centre), 1e-4f);
        }
    }
}
