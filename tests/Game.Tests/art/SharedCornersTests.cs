/*
 * Builds 300 random triangles and checks that `SharedCorners.Share` saves corners without moving a
 * triangle or changing the look of its last corner.
 */
using Pack.Art.Studio;

namespace Game.Tests.Art;

public class SharedCornersTests
{
    [Fact]
    public void Facets_keep_their_places_and_their_last_corner_their_look()
    {
        var random = new Random(7);
        var b = new MeshBuilder();
        for (var i = 0; i < 300; i++)
        {
            // Two bones, two colours and 27 places make many corners coincide, so that there is
            // something to share.
            b.Bone = random.Next(2);
            b.Color = random.Next(2) == 0 ? Color.White : Color.Black;
            b.Triangle(Place(), Place(), Place());
        }
        var (whole, shared) = (b.Build(), SharedCorners.Share(b.Build()));
        Assert.Equal(whole.Indices.Length, shared.Indices.Length);
        Assert.True(shared.Positions.Length < whole.Positions.Length * 2 / 3, $"{shared.Positions.Length} corners");
        for (var i = 0; i < whole.Indices.Length; i += 3)
        {
            var (before, after) = (Corners(whole, i), Corners(shared, i));
            // A triangle may begin at another corner, as (b, c, a) instead of (a, b, c). Swapping
            // two corners would turn its face around and is not accepted.
            Assert.Contains(Enumerable.Range(0, 3), turn => after.SequenceEqual([.. before[turn..], .. before[..turn]]));
            // Normal and colour are compared at the last corner only; the other two may carry
            // those of another triangle.
            Assert.Equal(Look(whole, i + 2), Look(shared, i + 2));
        }

        Vector3 Place() => new(random.Next(3), random.Next(3), random.Next(3));

        static (Vector3, BoneWeights)[] Corners(Mesh mesh, int first) =>
            [.. mesh.Indices[first..(first + 3)].Select(corner => (mesh.Positions[corner], mesh.Weights[corner]))];

        static (Vector3, uint) Look(Mesh mesh, int at) => (mesh.Normals[mesh.Indices[at]], mesh.Colors[mesh.Indices[at]]);
    }
}
