/*
 * Checks how KeywordLimit divides a mesh into index ranges, so that facets behind a figure, as
 * seen from the sun, keep the keyword and most others go without. The sun's draw list supplies the
 * figure through Note, then Divide splits the ground. The test works out for each facet whether it
 * lies behind the figure and compares.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class KeywordLimitTests : WorldTest
{
    [Fact]
    public void The_keyword_counts_for_all_facets_behind_a_figure_and_for_few_others()
    {
        var sun = new SceneObject("Sun") { Position = new Vector3(0, 20, -20), Angles = new Vector3(45, 0, 0) }.Add<Camera>();
        (sun.IsOrthographic, sun.HalfHeight) = (true, 30);
        var box = new SceneObject("Figure") { Position = new Vector3(3, 1, 2), Angles = new Vector3(0, 30, 0) }.Add<MeshRenderer>();
        (box.Mesh, box.SharedMaterial) = (new MeshBuilder().Box(Vector3.Zero, new Vector3(1, 2, 1)).Build(), new Material());
        var limit = new KeywordLimit("NEAR", sun);
        // Note reads the list, so it has to be filled first.
        sun.List.Fill();
        limit.Note(sun.List);

        var ground = Ground();
        var place = Matrix4x4.CreateRotationY(0.4f);
        var found = new List<(SubMesh Facets, ulong Without)>();
        limit.Divide(ground, 0, ground.Bounds.Transform(place), in place, 8, found);

        var view = sun.ViewProjection;
        var figure = box.WorldBounds.Transform(view);
        var next = 0;
        foreach (var (facets, without) in found)
        {
            // The ranges must follow each other without gap or overlap, and their end must match
            // the mesh's index count.
            Assert.Equal(next, facets.FirstIndex);
            next += facets.IndexCount;
            for (var i = facets.FirstIndex; i < next; i += 3)
            {
                var facet = Bounds.Around([.. ground.Indices.AsSpan(i, 3).ToArray().Select(corner =>
                    Vector3.Transform(Vector3.Transform(ground.Positions[corner], place), view))]);
                // The figure's box is extended endlessly away from the sun, so it overlaps
                // whatever the figure could shade.
                var isHidden = facet.Overlaps(figure with { Max = figure.Max with { Z = float.PositiveInfinity } });
                Assert.True(!isHidden || without == 0, $"facet {i / 3}");
            }
        }
        Assert.Equal(ground.Indices.Length, next);
        // A value of 0 marks ranges that keep the keyword. They may hold at most a tenth of the
        // 2400 indices.
        Assert.InRange(found.Where(static f => f.Without == 0).Sum(static f => f.Facets.IndexCount), 1, next / 10);
    }

    /// <summary>20 × 20 tiles of one unit.</summary>
    private static Mesh Ground()
    {
        var b = new MeshBuilder();
        for (var x = -10; x < 10; x++)
            for (var z = -10; z < 10; z++)
                b.Quad(new Vector3(x, 0, z), new Vector3(x, 0, z + 1), new Vector3(x + 1, 0, z + 1), new Vector3(x + 1, 0, z));
        return b.Build();
    }
}
