/*
 * Opens the update panel as a notice board inside the running game and asks the interface which
 * object a touch would reach. One test checks its place between panels and alerts, the other the
 * scrolling of a list that is too long for the board.
 */
using System.Text;

namespace Game.Tests.Shell;

public sealed class NoticeBoardTests : InterfaceTest
{
    private readonly PackageFolder package = new();

    public NoticeBoardTests()
    {
        GameLayer.Configure();
        package.AddUpdatePanel();
    }

    public override void Dispose()
    {
        base.Dispose();
        package.Dispose();
    }

    [Fact]
    public void Inside_the_game_the_board_lies_over_panels_and_under_alerts()
    {
        AddImage(ViewTree.SecondUICanvas, "panel").Rect.Fill();
        Assert.Equal("panel", TouchedName());
        UpdateWorkPanel2.Open(true);
        // Inside the game the board comes without its background.
        Assert.Null(World.Find("UpdateWorkPanel2/Background"));
        StepFrames(2);
        Assert.True(UiEvents.FindAt(Middle)!.IsInside(UpdateWorkPanel2.Instance.Object));
        AddImage(ViewTree.AlertUICanvas, "question").Rect.Fill();
        Assert.Equal("question", TouchedName());
        UpdateWorkPanel2.Close();
    }

    [Fact]
    public void Notices_without_room_on_the_board_can_be_scrolled_to()
    {
        // Eight equal notices are more than the board can show at once, so the last one begins
        // outside the visible part.
        using var server = new FileServer
        {
            Content = Encoding.UTF8.GetBytes($"[{string.Join(',', Enumerable.Repeat("""{"name":"公告","content":"…"}""", 8))}]"),
        };
        GameDefine.UpdateWorkNoticeDownloadUrl = server.Root;
        UpdateWorkPanel2.Open(true);
        StepUntil(static () => World.FindAll<UiToggle>().Count == 8);
        StepFrames(1);
        var last = World.FindAll<UiToggle>()[^1].Object;
        Assert.False(IsTouchable());
        // Position zero is the end of the list, where the last notice comes into view.
        last.GetAbove<UiScrollView>()!.Position = Vector2.Zero;
        StepFrames(1);
        Assert.True(IsTouchable());
        UpdateWorkPanel2.Close();

        bool IsTouchable()
        {
            // Takes the centre of the notice in world space and asks what lies on top there; a hit
            // on nothing counts as not touchable.
            var centre = last.PointToWorld(new Vector3(last.Rect!.Centre, 0));
            return UiEvents.FindAt(new Vector2(centre.X, centre.Y))?.IsInside(last) == true;
        }
    }
}
