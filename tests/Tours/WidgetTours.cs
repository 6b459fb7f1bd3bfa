/*
 * Opens widget scenes through SceneHost, plays touches into two of them, and checks the text,
 * scroll position, angle or pixel colours that result. A drag is a row of touches with a frame
 * after each, then a lift, so the widget meets it as movement and not as one jump. Values are read
 * inside the callback and asserted after it returns.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Opens every widget alone, and keeps its picture.</summary>
public class WidgetTours
{
    /// <summary>
    /// The figure is left out because its scene comes from TestScenes and has a test of its own
    /// below.
    /// </summary>
    public static TheoryData<string> Widgets =>
        [.. WidgetScenes.Scenes.Select(static scene => scene.Key).Where(static name => name != "widget-figure")];

    [Theory]
    [MemberData(nameof(Widgets))]
    public void A_widget_opens_alone(string widget) =>
        Assert.NotNull(SceneHost.Visit(widget, () => SceneHost.Picture(widget, 60)));

    [Fact]
    public void A_dragged_number_stays_on_its_steps()
    {
        var number = SceneHost.Visit("widget-number", static () =>
        {
            for (var y = 0; y <= 30; y += 10)
            {
                Input.TouchAt(Screen.Size / 2 + new Vector2(0, y));
                World.StepUnseen();
            }
            Input.Lift();
            World.StepUnseen();
            return Player.TextOf("WidgetPanel/Window/Number/EditBg/EditText");
        });
        Assert.Equal("70", number);
    }

    [Fact]
    public void A_menu_opens_with_its_first_header_at_the_top() => Assert.Equal(0, SceneHost.Visit("widget-menu", static () =>
    {
        var menu = World.FindAll<SmartMenu>().Single();
        menu.ResetScrollToTop(0);
        return menu.ContentRect!.AnchoredPosition.Y;
    }));

    [Fact]
    public void A_scroll_view_cuts_a_figure_and_an_effect_between_its_layers()
    {
        var (turned, sparks, below, button) = SceneHost.Show(TestScenes.All["widget-figure"], () =>
        {
            // Taken before the drag, so the colours sampled below show the figure unturned.
            var picture = SceneHost.Picture("widget-figure", 60);
            var stand = World.Find("UIRootCanvas")!.FindAnywhere("Stand")!;
            var before = stand.Angles.Y;
            for (var x = 0; x <= 60; x += 10)
            {
                // The offset runs from -80 to -20, a drag of 60 units, and the stand must turn by
                // 60 within 1.
                Input.TouchAt(Screen.Size / 2 + new Vector2(x - 80, 0));
                GameWindow.ShowFrame(1 / 60f);
            }
            Input.Lift();
            SceneHost.Picture("widget-figure-turned", 3);
            return (MathF.Abs(stand.Angles.Y - before), Reddest(-155), Reddest(-165), At(60, -60));

            // Between two sparks it is dark.
            float Reddest(float y) => Enumerable.Range(60, 100).Max(x => At(x, y).R);

            Color At(float x, float y) => picture.At(new Vector3(Screen.Size / 2 + new Vector2(x, y), 0));
        });
        Assert.Equal(60, turned, 1f);
        Assert.True(sparks > 0.6f, $"{sparks} above the edge");
        Assert.True(below < 0.3f, $"{below} below it");
        Assert.True(button.G > button.R, button.ToString());
    }
}
