/*
 * Checks the camera's conversions between world, viewport and screen, for perspective and
 * orthographic views and for a render target.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class CameraTests : WorldTest
{
    [Fact]
    public void A_point_behind_the_camera_has_a_negative_depth_and_is_mirrored()
    {
        var camera = Add();
        var ahead = camera.WorldToViewport(camera.Object.PointToWorld(new Vector3(2, 1, 10)));
        var behind = camera.WorldToViewport(camera.Object.PointToWorld(new Vector3(2, 1, -10)));
        Assert.True(ahead.X > 0.5f && ahead.Y > 0.5f);
        // Dividing by a negative depth turns the offset from the centre 0.5 around, so x becomes 1
        // - x and y becomes 1 - y.
        Near(new Vector3(1 - ahead.X, 1 - ahead.Y, -10), behind);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_point_converted_to_the_screen_and_back_is_the_same_and_lies_on_its_ray(bool orthographic)
    {
        var camera = Add();
        (camera.IsOrthographic, camera.Viewport) = (orthographic, new Vector4(0.25f, 0.5f, 0.5f, 0.5f));
        var place = camera.Object.PointToWorld(new Vector3(-1, 2, 8));
        var screen = camera.WorldToScreen(place);
        // The viewport covers the upper half of the screen, with its middle at 0.75 of the height;
        // the point lies above the camera's axis.
        Assert.True(screen.Y > Screen.Height * 0.75f);
        Near(place, camera.ScreenToWorld(screen));
        var ray = camera.ScreenRay(new Vector2(screen.X, screen.Y));
        // This holds only if the direction has length 1 and the ray passes through the point.
        Near(place, ray.Origin + ray.Direction * Vector3.Distance(ray.Origin, place));
    }

    [Fact]
    public void A_render_target_determines_the_aspect_and_the_screen_units()
    {
        var camera = Add();
        camera.Target = new RenderTexture(300, 600);
        Assert.Equal(0.5f, camera.Aspect);
        Near(new Vector3(150, 300, 4), camera.WorldToScreen(camera.Object.PointToWorld(new Vector3(0, 0, 4))));
    }

    private static Camera Add() =>
        new SceneObject("Camera") { Position = new Vector3(3, 4, 5), Angles = new Vector3(20, 130, 10) }.Add<Camera>();

    /// <summary>
    /// The tolerance applies to the distance between the points, not to single components.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{expected} {actual}");
}
