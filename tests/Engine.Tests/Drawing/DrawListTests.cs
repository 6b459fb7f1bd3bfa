/*
 * Checks which renderers a camera puts into its draw list and in what order. Add places unit boxes
 * along the z axis, and Drawn fills the list and returns the names in drawing order.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class DrawListTests : WorldTest
{
    [Fact]
    public void Renderers_in_view_are_sorted_by_order_then_queue_then_distance()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var glass = new Material(Shader.BuiltIn("Glass"));
        Add("far glass", 20, glass);
        Add("near glass", 5, glass);
        Add("solid", 30, new Material());
        Add("first", 10, glass, order: -1);
        Add("last", 40, new Material(), order: 1);
        Add("behind", -5, glass);
        Add("hidden", 5, glass, layer: 3);
        camera.LayerMask = ~(1u << 3);
        // The orders -1 and 1 outweigh everything else. Within order 0 the solid box precedes
        // glass although it is farther away, and glass runs from far to near. The box at z = -5
        // and the one on the masked layer 3 are missing.
        Assert.Equal(["first", "solid", "far glass", "near glass", "last"], Drawn(camera));
    }

    [Fact]
    public void Without_perspective_equal_orders_follow_the_hierarchy()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.IsOrthographic, camera.HalfHeight) = (true, 10);
        var glass = new Material(Shader.BuiltIn("Glass"));
        var parent = Add("parent", 5, glass);
        Add("second", 9, glass);
        var child = Add("child", 3, glass);
        child.Object.SetParent(parent.Object, keepWorldPose: true);
        // The depths are 5, 3 and 9, and "second" was created before "child", so neither distance
        // nor age would give this order.
        Assert.Equal(["parent", "child", "second"], Drawn(camera));
    }

    [Fact]
    public void An_error_of_one_renderer_leaves_the_others_in_the_picture()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        // The handler throws while Fill runs; the error must cost only this renderer its place.
        Add("one", 5, new Material()).BeforeDrawing += static _ => throw new InvalidOperationException("broken");
        Add("two", 6, new Material());
        Assert.Equal(["two"], Drawn(camera));
        Assert.Contains("broken", Assert.Single(LoggedErrors));
    }

    private static MeshRenderer Add(string name, float z, Material material, int order = 0, int layer = 0)
    {
        var renderer = new SceneObject(name) { Position = new Vector3(0, 0, z), Layer = layer }.Add<MeshRenderer>();
        renderer.Mesh = new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build();
        (renderer.SharedMaterial, renderer.SortingOrder) = (material, order);
        return renderer;
    }

    private static IEnumerable<string> Drawn(Camera camera)
    {
        camera.List.Fill();
        return [.. Enumerable.Range(0, camera.List.Count).Select(i => camera.List[i].Owner.Object.Name)];
    }
}
