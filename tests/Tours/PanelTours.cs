using Tours.Scenes;

namespace Tours;

/// <summary>Opens every panel alone, keeps its picture and looks for texts that don't fit and controls out of reach.</summary>
public class PanelTours
{
    public static TheoryData<string> Panels => [.. PanelScene.Scenes.Select(static scene => scene.Key)];

    [Theory]
    [MemberData(nameof(Panels))]
    public void Texts_fit_and_controls_can_be_reached_on_every_screen(string panel)
    {
        var faults = SceneHost.Visit(panel, () =>
        {
            SceneHost.Picture(panel, 4);
            List<string> found = [.. FindFaults()];
            Screen.Resize(1624, 750);
            found.AddRange(FindFaults().Select(static fault => fault + " on a wide screen"));
            Screen.Resize(SceneHost.WindowSize.Width, SceneHost.WindowSize.Height);
            return found;
        });
        Assert.Empty(faults);
    }

    [Fact]
    public void Earlier_lines_of_a_full_chat_stay_in_place_while_the_player_reads_them()
    {
        var (before, after) = SceneHost.Visit("ChatPanel", static () =>
        {
            Say(50);
            var log = World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!;
            log.Position = new Vector2(0, 0.5f);
            World.StepUnseen();
            var line = log.Content!.Object.Child(25);
            var place = line.Position;
            Say(5);
            return (place, line.Position);
        });
        Assert.Equal(before.Y, after.Y, 0.1f);

        static void Say(int lines)
        {
            for (var i = 0; i < lines; i++)
            {
                LuaScrManager.Instance.GetMainState()!.Run("""
                    require('base.Events').send('m_chat_receive_chat_toc', { channel = 2, from = '2', name = '柳娘', content = '放灯了' })
                    """u8.ToArray(), "tour");
            }
            for (var i = 0; i < 10; i++) World.StepUnseen();
        }
    }

    private static IEnumerable<string> FindFaults()
    {
        foreach (var text in World.FindAll<UiText>())
        {
            var room = text.Rect.Size + Vector2.One;
            if (text.PreferredHeight > room.Y || (!text.Wraps && text.PreferredWidth > room.X))
                yield return $"{PathOf(text.Object)}: \"{text.Text}\" does not fit";
        }
        var corners = new Vector3[4];
        foreach (var control in World.FindAll<UiControl>())
        {
            control.Object.Rect!.GetWorldCorners(corners);
            if (corners[0].X < 0 || corners[0].Y < 0 || corners[2].X > Screen.Width || corners[2].Y > Screen.Height)
                yield return $"{PathOf(control.Object)} reaches over the screen's edge";
        }
    }

    private static string PathOf(SceneObject o) => o.Parent is null ? o.Name : $"{PathOf(o.Parent)}/{o.Name}";
}
