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
    public void Taps_keys_and_text_reach_the_interface_that_is_seen()
    {
        var (clicks, text, scrolled, masked, corner) = SceneHost.Visit("ui", () =>
        {
            var count = 0;
            UiScene.Button.Clicked = () => count++;
            GameWindow.ShowFrame(1 / 60f);
            Input.Tap(new Vector2(300, 170));
            Step(3);
            Input.Tap(new Vector2(300, 260));
            Step(3);
            Input.Type("你好!");
            Input.Press(Key.Backspace);
            Input.Release(Key.Backspace);
            Step(3);
            for (var y = 200; y <= 400; y += 20)
            {
                Input.TouchAt(new Vector2(650, y));
                Step(1);
            }
            Input.Lift();
            Step(60);
            var picture = SceneHost.Picture("ui");
            return (count, UiScene.Field.Text, UiScene.List.Content!.AnchoredPosition.Y,
                picture.At(new Vector3(268, 374, 0)), picture.At(new Vector3(216, 426, 0)));
        });
        Assert.Equal((1, "你好"), (clicks, text));
        Assert.True(scrolled > 150, scrolled.ToString());
        Assert.True(masked.R > 0.7f, masked.ToString());
        Assert.True(corner.R < 0.3f, corner.ToString());
    }

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameWindow.ShowFrame(1 / 60f);
    }
}
