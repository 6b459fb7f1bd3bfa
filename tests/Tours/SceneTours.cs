using Tours.Scenes;

namespace Tours;

/// <summary>Looks at the pictures of the test scenes for what must be seen there.</summary>
public class SceneTours
{
    [Fact]
    public void Right_is_right_and_a_ray_through_a_picture_hits_what_it_shows()
    {
        var (red, blue, hits) = SceneHost.Visit("space", () =>
        {
            var picture = SceneHost.Picture("space");
            var camera = Camera.Main!;
            var right = camera.WorldToScreen(new Vector3(3, 0.5f, -0.5f));
            var ahead = camera.WorldToScreen(new Vector3(0, 0.5f, 2.5f));
            Assert.True(right.X > Screen.Width * 0.6f && ahead.Y > Screen.Height * 0.6f);
            return (picture.At(right), picture.At(ahead), camera.ScreenRay(new Vector2(right.X, right.Y)).Hit(new(3, 0.5f, -0.5f), Vector3.UnitZ));
        });
        Assert.True(red.R > 0.5f && red.B < 0.3f, red.ToString());
        Assert.True(blue.B > 0.4f && blue.R < 0.35f, blue.ToString());
        Assert.NotNull(hits);
    }
}
