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

    [Fact]
    public void Sparks_fly_between_two_canvases_and_tools_answer_over_them()
    {
        var (tools, panel, note, log) = SceneHost.Visit("layers", () =>
        {
            var tools = World.FindAll<LayerScene.Tools>()[0];
            Step(2);
            Click(60, 30);
            Click(300, 30);
            Click(450, 30);
            Input.Type("5秒");
            Step(2);
            // The window moves by its title.
            Input.TouchAt(At(1000, 55));
            Step(1);
            Input.TouchAt(At(1000, 85));
            Step(1);
            Input.Lift();
            var picture = SceneHost.Picture("layers", 60);
            return (tools, picture.At(new Vector3(760, 215, 0)), picture.At(new Vector3(760, 300, 0)), picture.At(new Vector3(1290, 350, 0)));
        });
        Assert.Equal((1, true, "0.005秒"), (tools.Clicks, tools.IsOn, tools.Written));
        Assert.True(panel.R > 0.7f, panel.ToString());
        Assert.True(note.R > 0.7f && note.G < 0.4f, note.ToString());
        Assert.True(log.R < 0.3f, log.ToString());
    }

    private static Vector2 At(float x, float fromTop) => new(x, Screen.Height - fromTop);

    private static void Click(float x, float fromTop)
    {
        Input.Tap(At(x, fromTop));
        Step(3);
    }

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameWindow.ShowFrame(1 / 60f);
    }
}
