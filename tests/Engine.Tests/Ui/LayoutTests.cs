using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class LayoutTests : UiTest
{
    /// <summary>
    /// Follows one group through a series of changes, so each step starts from the state that the
    /// last one left. The expected values show the order of the padding: X is the left side, Y the
    /// bottom and W the top.
    /// </summary>
    [Fact]
    public void A_vertical_layout_places_its_children_and_follows_every_change()
    {
        var group = Add<UiVerticalLayout>("group", 0, 0, 100, 300);
        (group.Padding, group.Spacing) = (new Vector4(5, 6, 7, 8), 10);
        // Without the fitter the group would keep its height of 300; with it the height is the sum
        // of padding, children and spacing, here 74.
        var fitter = group.Object.Add<UiSizeFitter>();
        fitter.Height = SizeFit.Preferred;
        var first = Add<UiRect>("first", 0, 0, 40, 20, group.Object);
        var second = Add<UiRect>("second", 0, 0, 40, 30, group.Object);
        StepFrames(1);
        Assert.Equal(8 + 20 + 10 + 30 + 6, group.Object.Rect!.Height);
        AssertPlace(first, 5, 8);
        AssertPlace(second, 5, 38);

        // The second child starts below the top padding, the first child and one gap: 8 + 50 + 10
        // = 68.
        first.Height = 50;
        StepFrames(1);
        AssertPlace(second, 5, 68);
        first.Height = 20;
        // An inactive child takes neither its height nor a gap, so the second one moves up to the
        // padding at 8.
        first.Object.Active = false;
        StepFrames(1);
        AssertPlace(second, 5, 8);
        first.Object.Active = true;
        // Now the second child comes first, and the other follows at 8 + 30 + 10 = 48. LayOutNow
        // has to show this without a frame in between.
        first.Object.SiblingIndex = 1;
        UiLayout.LayOutNow(group.Object.Rect);
        AssertPlace(first, 5, 48);
        second.Object.SetParent(null);
        StepFrames(1);
        AssertPlace(first, 5, 8);
    }

    [Fact]
    public void Elements_that_grow_with_their_content_move_the_next_ones()
    {
        var group = Add<UiVerticalLayout>("group", 0, 0, 100, 300);
        var text = Add<UiText>("text", 0, 0, 100, 0, group.Object);
        // The group leaves heights alone here, so the fitter has to turn the text's new content
        // into a height before the group can place the next element.
        text.Object.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        var next = Add<UiRect>("next", 0, 0, 40, 30, group.Object);
        // Four characters of 24 fit into the width of 100, so six of them need two lines of 28.
        text.Text = "一二三四五六";
        StepFrames(1);
        AssertPlace(next, 0, 2 * 28);
        text.Text = "一";
        StepFrames(1);
        AssertPlace(next, 0, 28);
        // A disabled text asks for no height, so its fitter shrinks it to 0 and the next element
        // moves to the top.
        text.Enabled = false;
        StepFrames(1);
        AssertPlace(next, 0, 0);
    }

    [Fact]
    public void A_list_that_is_filled_anew_and_arranged_at_once_has_no_room_for_its_old_rows()
    {
        var column = Add<UiVerticalLayout>("column", 0, 0, 100, 300);
        column.Object.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        for (var i = 0; i < 3; i++)
        {
            // No frame passes between Destroy and LayOutNow, so the layout must already leave out
            // the destroyed rows. If it counted them, the second round would give 80 instead of
            // 40.
            foreach (var row in column.Object.Children.ToArray()) row.Destroy();
            Add<UiRect>("row", 0, 0, 100, 40, column.Object);
            UiLayout.LayOutNow(column.Object.Rect!);
            Assert.Equal(40, column.Object.Rect!.Height);
        }
    }

    /// <summary>Nothing is drawn for it, so that only the layout reads its size.</summary>
    [Fact]
    public void An_empty_element_whose_size_changes_moves_the_next_ones()
    {
        var column = Add<UiVerticalLayout>("column", 0, 0, 100, 400);
        var gap = Add<UiRect>("gap", 0, 0, 100, 50, column.Object);
        var next = Add<UiImage>("next", 0, 0, 100, 50, column.Object);
        // The first height equals the one the gap already has; the others must move the next
        // element. With 80 its upper edge lies at 400 - 80 = 320.
        foreach (var height in new[] { 50, 80, 20 })
        {
            gap.SizeOffset = new Vector2(100, height);
            StepFrames(1);
            Assert.Equal(400 - height, next.Object.Position.Y + next.Rect.Max.Y);
        }
    }

    /// <summary>So that a wide screen cuts off another part of the picture than the game's name.</summary>
    [Fact]
    public void A_picture_that_covers_its_parent_keeps_its_pivot_in_place()
    {
        // To cover 400 x 100 at a ratio of 2, the picture becomes 400 x 200. Its pivot stays at
        // three quarters of the parent's height, which is 75; three quarters of the picture are
        // 150, so it reaches from -75 to 125 and begins 25 above the parent's top.
        var screen = Add<UiRect>("screen", 0, 0, 400, 100);
        var picture = Add<UiAspectFitter>("picture", 0, 0, 10, 10, screen.Object);
        (picture.Fit, picture.Ratio, picture.Object.Rect!.Pivot) = (AspectFit.AroundParent, 2, new Vector2(0.5f, 0.75f));
        StepFrames(1);
        AssertPlace(picture.Object.Rect, 0, -25);
    }

    [Fact]
    public void Free_space_goes_to_flexible_elements()
    {
        var group = Add<UiHorizontalLayout>("group", 0, 0, 300, 50);
        (group.SetsWidths, group.SetsHeights, group.StretchesHeights) = (true, true, true);
        var small = Add<UiLayoutElement>("small", 0, 0, 0, 0, group.Object);
        (small.Least, small.Preferred) = (new Vector2(20, 0), new Vector2(50, 10));
        var wide = Add<UiLayoutElement>("wide", 0, 0, 0, 0, group.Object);
        (wide.Preferred, wide.Flexible) = (new Vector2(50, 10), new Vector2(1, 0));
        // Both elements first get their preferred 50. The remaining 200 go to the wide one, since
        // the small one has no flexible share.
        StepFrames(1);
        Assert.Equal((new Vector2(50, 50), new Vector2(250, 50)), (small.Object.Rect!.Size, wide.Object.Rect!.Size));
        // 60 lies halfway between the least widths (20 + 0) and the preferred ones (50 + 50). So
        // both elements get half of their own range: 20 + 15 = 35 and 0 + 25 = 25.
        group.Object.Rect!.Width = 60;
        StepFrames(1);
        Assert.Equal((35f, 25f), (small.Object.Rect.Width, wide.Object.Rect.Width));
    }

    [Fact]
    public void Grids_break_into_rows_and_fitted_texts_grow_with_their_content()
    {
        var grid = Add<UiGridLayout>("grid", 0, 0, 120, 100);
        (grid.CellSize, grid.Spacing) = (new Vector2(30, 20), new Vector2(10, 5));
        var cells = Enumerable.Range(0, 4).Select(i => Add<UiRect>($"{i}", 0, 0, 1, 1, grid.Object)).ToList();
        // Three cells with two gaps take 110 of the 120, and a fourth would need 150. So the
        // fourth cell starts a new row at 20 + 5 = 25.
        StepFrames(1);
        AssertPlace(cells[2], 80, 0);
        AssertPlace(cells[3], 0, 25);
        (grid.Limit, grid.LimitCount) = (GridLimit.Columns, 2);
        // With two columns the fourth cell is the second one of the second row, at 30 + 10 = 40.
        StepFrames(1);
        AssertPlace(cells[3], 40, 25);
        // Any number of cells without a width fits into one row.
        (grid.Limit, grid.CellSize, grid.Spacing) = (GridLimit.None, new Vector2(0, 20), Vector2.Zero);
        Assert.Equal(20, grid.SizesAlong(1).Preferred);

        var text = Add<UiText>("text", 0, 0, 1, 1);
        // Without wrapping, the width of 1 breaks no line, and the fitter can widen the text to 2
        // * 24.
        text.Wraps = false;
        var fitter = text.Object.Add<UiSizeFitter>();
        (fitter.Width, fitter.Height) = (SizeFit.Preferred, SizeFit.Preferred);
        text.Text = "你好";
        StepFrames(1);
        Assert.Equal(new Vector2(48, 28), text.Rect.Size);
    }

    [Fact]
    public void Nested_groups_settle_in_one_frame()
    {
        // Widths must be passed down before heights can come up: the text learns its width of 200
        // through the row, breaks its ten characters after the eighth, and its two lines give the
        // row and the outer group their 56.
        var outer = Add<UiVerticalLayout>("outer", 0, 0, 200, 0);
        outer.SetsHeights = outer.SetsWidths = outer.StretchesWidths = true;
        outer.Object.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        var row = Add<UiHorizontalLayout>("row", 0, 0, 0, 0, outer.Object);
        row.SetsHeights = row.SetsWidths = true;
        var text = Add<UiText>("text", 0, 0, 0, 0, row.Object);
        text.Text = "一二三四五六七八九十";
        StepFrames(1);
        Assert.Equal(new Vector2(200, 56), outer.Object.Rect!.Size);
        Assert.Equal(new Vector2(200, 56), text.Rect.Size);
        // Once the layout has settled, further frames must leave the drawing untouched. A layout
        // that kept correcting itself would change the version.
        var version = Canvas.Drawing.Version;
        StepFrames(2);
        Assert.Equal(version, Canvas.Drawing.Version);
    }

    [Fact]
    public void An_image_that_becomes_a_sliced_one_asks_for_another_size_at_once()
    {
        var image = Add<UiImage>("image", 0, 0, 1, 1);
        // The texture is 8 x 8 with four bytes per pixel, hence 256 bytes. Drawn plainly, the
        // image asks for these 8; sliced, for its two borders of 2, which makes 4.
        image.Sprite = new Sprite(new Texture(8, 8, new byte[256])) { Border = new Vector4(2) };
        image.Object.Add<UiSizeFitter>().Width = SizeFit.Preferred;
        StepFrames(1);
        Assert.Equal(8, image.Rect.Width);
        image.Mode = ImageMode.Sliced;
        StepFrames(1);
        Assert.Equal(4, image.Rect.Width);
    }

    [Fact]
    public void A_changed_element_is_arranged_even_if_it_loses_its_group_or_fitter_in_the_same_frame()
    {
        var grid = Add<UiGridLayout>("grid", 0, 0, 300, 300);
        var text = Add<UiText>("text", 0, 0, 1, 1, grid.Object);
        text.Wraps = false;
        var fitter = text.Object.Add<UiSizeFitter>();
        fitter.Width = SizeFit.Preferred;
        StepFrames(1);
        (text.Text, grid.Enabled) = ("一二", false);
        // The grid no longer sets the size, so the fitter alone must take up the new text: 2 * 24
        // = 48.
        StepFrames(1);
        Assert.Equal(48, text.Rect.Width);

        (grid.Enabled, fitter.Enabled) = (true, false);
        // With the roles exchanged, the grid gives the text the size of its cells again.
        StepFrames(1);
        Assert.Equal(grid.CellSize, text.Rect.Size);

        fitter.Enabled = true;
        StepFrames(1);
        text.Text = "一二三";
        // The text leaves the grid after it was changed, so the pending change must follow it to
        // its new parent: 3 * 24 = 72.
        text.Object.SetParent(Canvas.Object);
        StepFrames(1);
        Assert.Equal(72, text.Rect.Width);
    }

    /// <summary>
    /// Compares the upper left corner of an element with a distance from the left and upper edges
    /// of its parent, which must have a UiRect. Local positions grow upwards, so the vertical one
    /// is turned round: in a parent 74 high, a child 20 high at 46 has its top at 66 and thus lies
    /// 8 below the edge. A negative value means that it sticks out.
    /// </summary>
    private static void AssertPlace(UiRect rect, float left, float top)
    {
        var parent = rect.Object.Parent!.Rect!;
        var corner = new Vector2(rect.Object.LocalPosition.X, rect.Object.LocalPosition.Y) + new Vector2(rect.Min.X, rect.Max.Y);
        Assert.Equal(new Vector2(left, top), new Vector2(corner.X - parent.Min.X, parent.Max.Y - corner.Y));
    }
}
