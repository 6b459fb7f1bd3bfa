/*
 * Fills scroll lists, grids and page views through their data source callbacks and checks which
 * cells exist, where they stand and which touches they take. AddView builds a view of 300 by 300
 * units at Corner, and AddTable adds cells 50 units long and a data source that logs requested
 * indices in asked and new cells in created. Offsets are those of the content: a vertical list of
 * 100 rows is 5000 units long, so its top is at -(5000 - 300) = -4700 and its bottom at 0. A
 * horizontal one begins at 0 and ends at -4700. Cells are reused, so the tests that touch rows
 * watch that nothing meant for one index reaches the next.
 */
using Lui;
using UIExtend;

namespace Game.Tests.Ui;

public sealed class ListTests : ToolkitTest
{
    /// <summary>
    /// The lower left corner of the views. Touches are given relative to it, and the upper edge of
    /// a view lies at 400.
    /// </summary>
    private static readonly Vector2 Corner = new(100, 100);

    /// <summary>The indices that the data source was asked for, and the cells that it created.</summary>
    private readonly List<int> asked = [];
    private readonly List<LTableViewCell> created = [];

    /// <summary>
    /// A thousand rows of 50 are 50000 units, so the top is at -49700. Six rows fill the 300 units,
    /// and one more covers the part of a row that appears while scrolling, which makes the indices
    /// 0 to 6.
    /// </summary>
    [Fact]
    public void A_long_list_has_only_the_cells_in_view()
    {
        var table = AddTable<LTableView>(1000, ScrollDirection.VERTICAL);
        table.reloadData();
        Assert.Equal(new Vector2(0, -49700), table.getContentOffset());
        Assert.Equal(Enumerable.Range(0, 7), asked);
        // The upper edges of the first cell and of the view are the same.
        Assert.Equal(400, table.cellAtIndex(0)!.node!.Position.Y);
        // The drags cover up to 250 times 260 units, 65000 in all, which is more than the 49700 to
        // the end.
        for (var drags = 0; drags < 250; drags++) Drag(Corner + new Vector2(50, 20), Corner + new Vector2(50, 280));
        StepFrames(20);
        Assert.InRange(created.Count, 7, 8);
        // Row 0 has given up its cell. A cell's position is its upper edge, so taking off the 50
        // units of its length puts the lower edge of the last row on that of the view.
        Assert.Equal((null, 100), (table.cellAtIndex(0), table.cellAtIndex(999)!.node!.Position.Y - 50));
        Assert.InRange(GarbageOf(() =>
        {
            table.setContentOffset(new Vector2(0, -1000));
            table.setContentOffset(new Vector2(0, -1050));
            // Clear keeps the capacity of asked, so logging the indices needs no new array and
            // does not spoil the measurement.
            asked.Clear();
        }), 0, 0);
    }

    /// <summary>
    /// The cells stay in created after they are freed, so the count of active ones shows whether
    /// the list has hidden those it no longer uses, down to an empty list.
    /// </summary>
    [Fact]
    public void Rows_that_a_reload_no_longer_needs_are_hidden()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        foreach (var count in new[] { 2, 0 })
        {
            table.cellsCount = count;
            table.reloadData();
            Assert.Equal(count, created.Count(static cell => cell.node!.Active));
        }
    }

    [Fact]
    public void A_data_source_that_fails_at_a_row_leaves_no_old_row_in_sight()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var (source, fails) = (table.onDataSourceAdapterHandler!, true);
        // Row 2 throws after rows 0 and 1 have been filled. Nine failures are more than the seven
        // cells in use, so losing one cell at each failure would use up the supply and make the
        // last reload create more than seven.
        table.onDataSourceAdapterHandler = (cell, i) => fails && i == 2 ? throw new FormatException() : source(cell, i);
        for (var i = 0; i < 9; i++) Assert.Throws<FormatException>(table.reloadData);
        Assert.Equal(2, created.Count(static cell => cell.node!.Active));
        fails = false;
        table.reloadData();
        Assert.Equal((7, 7), (created.Count, created.Count(static cell => cell.node!.Active)));
    }

    /// <summary>
    /// The callback hides odd rows, and the list must leave that decision alone. Scrolling by one
    /// row at a time also passes the cell of a hidden row to a visible one and the other way round.
    /// </summary>
    [Fact]
    public void A_data_source_may_hide_a_row()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        var source = table.onDataSourceAdapterHandler!;
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            cell = source(cell, index);
            cell!.node!.Active = index % 2 == 0;
            return cell;
        };
        table.reloadData();
        for (var y = -4650; y <= -4600; y += 50)
        {
            table.setContentOffset(new Vector2(0, y));
            Assert.All(created, static cell => Assert.Equal(cell.idx % 2 == 0, cell.node!.Active));
        }
    }

    /// <summary>
    /// The queue holds two interruptions. The request for row 3 scrolls to row 50 while the first
    /// fill is still running, and the request for row 50 cuts the list down to three rows and fills
    /// it again. When the outer calls go on, they must not bring back rows of the older state.
    /// </summary>
    [Fact]
    public void Filling_a_row_may_scroll_the_list_or_fill_it_anew()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        var (source, meddle) = (table.onDataSourceAdapterHandler!, new Queue<Action>());
        meddle.Enqueue(() => table.SetCenter(50));
        meddle.Enqueue(() =>
        {
            table.cellsCount = 3;
            table.reloadData();
        });
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            // The action leaves the queue before it runs, so requests made from within it do not
            // start it again.
            if (index is 3 or 50 && meddle.TryDequeue(out var action)) action();
            return source(cell, index);
        };
        table.reloadData();
        Assert.Empty(meddle);
        Assert.Equal([0, 1, 2], created.Where(static cell => cell.node!.Active).Select(static cell => cell.idx).Order());
        // Even one that never stops filling it anew returns.
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            table.reloadData();
            return source(cell, index);
        };
        table.reloadData();
    }

    [Fact]
    public void Rows_that_listen_only_to_clicks_leave_drags_and_the_wheel_to_their_list()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        StepFrames(1);
        foreach (var cell in created)
            UIEventHandlerBase.AddListener(cell.node, UIEventType.ON_POINTER_CLICK, static (_, _) => { }, addToHead: false);
        // The drag moves the content by its own 100 units, from -4700 to -4600. One notch of the
        // wheel then adds 120.
        Drag(Corner + new Vector2(150, 100), Corner + new Vector2(150, 200));
        Assert.Equal(-4600, table.getContentOffset().Y);
        Input.TurnWheel(new Vector2(0, -1));
        StepFrames(30);
        Assert.Equal(-4480, table.getContentOffset().Y);
    }

    [Fact]
    public void Rows_that_a_list_gets_while_its_panel_grows_have_their_usual_size_afterwards()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        // New cells come from a canvas at full scale and move into a list at half scale. Keeping
        // their size on the screen during that move would give them a local scale of 2, which
        // would show once the panel has grown.
        table.Object.LocalScale = new Vector3(0.5f);
        table.reloadData();
        table.Object.LocalScale = Vector3.One;
        Assert.All(created, static cell => Assert.Equal(Vector3.One, cell.node!.WorldScale));
    }

    [Fact]
    public void The_first_row_stays_at_the_upper_edge_of_a_view_that_gets_another_size()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        foreach (var height in new[] { 400, 120 })
        {
            table.Object.Rect!.Height = height;
            StepFrames(1);
            // The distance from the view's lower edge to the upper edge of row 0 must equal the
            // new height. The number of cells follows it, with integer division: 400 needs 8 + 1
            // and 120 needs 2 + 1.
            Assert.Equal(height, table.cellAtIndex(0)!.node!.Position.Y - table.Object.Position.Y);
            Assert.Equal((height / 50) + 1, created.Count(static cell => cell.node!.Active));
        }
        var grid = AddView<LGridView>();
        (grid.cellsCount, grid.cols, grid.cellsSize) = (40, 3, new Vector2(100, 50));
        grid.onDataSourceAdapterHandler = (cell, _) =>
            cell ?? new LGridViewCell { node = AddImage(ViewTree.FirstUICanvas, "cell").Object };
        grid.reloadData();
        grid.Object.Rect!.Height = 400;
        StepFrames(1);
        // Nine rows, counted as for the table above, with three columns each make 27 cells.
        Assert.Equal((400, 27), (grid.cellAtIndex(0)!.node!.Position.Y - grid.Object.Position.Y, grid.getCells().Count));
    }

    /// <summary>
    /// Ways to scroll a list right after its view has grown from 300 to 400 units, with the list's number of rows, each 50 units
    /// long, and the offset at which it must stay.
    /// </summary>
    public static TheoryData<string, ScrollDirection, int, Action<LTableView>, float> Scrolls => new()
    {
        { "top", ScrollDirection.VERTICAL, 100, static l => l.setContentOffsetToTop(), -4600 },
        { "bottom", ScrollDirection.VERTICAL, 100, static l => l.setContentOffsetToBottom(), 0 },
        { "right", ScrollDirection.HORIZONTAL, 2, static l => l.setContentOffsetToRight(), 0 },
        { "row", ScrollDirection.VERTICAL, 100, static l => l.SetCenter(50), -2250 },
        { "on", ScrollDirection.VERTICAL, 100, static l => l.setContentOffset(l.getContentOffset() + Vector2.UnitY), -4599 },
        { "slowly", ScrollDirection.VERTICAL, 100, static l => l.setContentOffsetInDuration(new Vector2(0, -9), 0.1f), -9 },
        { "wheel", ScrollDirection.VERTICAL, 100, static _ => Input.TurnWheel(Vector2.UnitY), -4600 },
    };

    /// <summary>As when a chat makes room for a keyboard.</summary>
    [Theory]
    [MemberData(nameof(Scrolls))]
    public void A_list_that_is_scrolled_right_after_its_view_got_another_size_stays_where_it_was_scrolled_to(
        string way, ScrollDirection direction, int count, Action<LTableView> scroll, float expected)
    {
        var table = AddTable<LTableView>(count, direction);
        table.reloadData();
        // The mouse has to be over the view for the case that turns the wheel.
        Input.MoveMouse(Corner + new Vector2(50, 100));
        StepFrames(1);
        // No frame runs between the new size and the scrolling, so the list must take the size
        // into account by itself. At 400 units the top is -(5000 - 400) = -4600, and scrolling on
        // by one unit gives -4599. Adjusting for the size afterwards must not move the list away
        // from the place that was asked for.
        table.Object.Rect!.Size = new Vector2(400);
        scroll(table);
        StepFrames(20);
        var offset = table.getContentOffset();
        // The axis that is not scrolled stays at 0, so the sum is the offset in either direction.
        // The name of the case is compared along with it to appear in a failure message.
        Assert.Equal((way, expected), (way, offset.X + offset.Y));
    }

    [Fact]
    public void A_listener_that_holds_a_list_back_does_so_while_its_view_gets_another_size()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        // The callback scrolls from within a scroll. At -1000 its condition no longer holds, so
        // the nested call ends there, and neither the running move to -500 nor the new height may
        // get past it.
        table.onScrollingHandler = () =>
        {
            if (table.getContentOffset().Y > -1000) table.setContentOffset(new Vector2(0, -1000));
        };
        table.setContentOffsetInDuration(new Vector2(0, -500), 0.2f);
        StepFrames(1);
        table.Object.Rect!.Height = 400;
        StepFrames(20);
        Assert.Equal(-1000, table.getContentOffset().Y);
    }

    /// <summary>As when a line appears at the end of a list: it takes room, so that the end is out of view again.</summary>
    [Fact]
    public void A_listener_that_never_leaves_the_size_of_the_view_alone_does_not_hold_the_frame()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var calls = 0;
        // The two sizes chase each other. At -80 the height becomes 250, and as the upper edge
        // stays in place the offset drops by 50 to -130. That is below -100, so the height goes
        // back to 300 and the offset to -80. The list has to break off this exchange, and the
        // limit of 100 calls catches it if it does not.
        table.onScrollingHandler = () =>
        {
            Assert.InRange(++calls, 1, 100);
            table.Object.Rect!.Height = table.getContentOffset().Y > -100 ? 250 : 300;
        };
        table.setContentOffset(new Vector2(0, -80));
        StepFrames(10);
        Assert.InRange(calls, 1, 100);
    }

    [Fact]
    public void Rows_are_in_their_places_although_the_list_is_filled_anew_only_later()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        // The new count is set without a reload, so the rows in view were placed for 100. Row 7
        // appears by the scroll and must be placed for 100 as well. Counted from the end of a list
        // of 50, it would be 2500 units off. Rows 2 and 7 are five rows apart, hence 250.
        table.cellsCount = 50;
        table.setContentOffset(table.getContentOffset() + new Vector2(0, 100));
        Assert.Equal(-250, table.cellAtIndex(7)!.node!.LocalPosition.Y - table.cellAtIndex(2)!.node!.LocalPosition.Y);
    }

    [Fact]
    public void Rows_move_with_the_upper_edge_also_if_a_script_has_destroyed_one()
    {
        var table = AddTable<LTableView>(5, ScrollDirection.VERTICAL);
        table.reloadData();
        // The list still holds the cell whose object is gone. Moving the others to the new upper
        // edge at 400 has to skip it, and row 2 then stands two rows lower, at 300.
        table.cellAtIndex(1)!.node!.Destroy();
        StepFrames(1);
        table.Object.Rect!.Height = 400;
        StepFrames(1);
        Assert.Equal(300, table.cellAtIndex(2)!.node!.Position.Y - table.Object.Position.Y);
    }

    [Fact]
    public void A_list_arrives_at_the_same_row_if_its_view_gets_another_size_on_the_way()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var arrivals = 0;
        table.onMoveCompleteHandler = () => arrivals++;
        // The target is 500 units below the top, where row 10 is the first in view. In the larger
        // view the same row needs the offset -4100, so the target has to move along with the size.
        // The arrival is still reported once.
        table.setContentOffsetInDuration(new Vector2(0, -4200), 0.2f);
        StepFrames(2);
        table.Object.Rect!.Height = 400;
        StepFrames(20);
        Assert.Equal((1, 400), (arrivals, table.cellAtIndex(10)!.node!.Position.Y - table.Object.Position.Y));
    }

    [Fact]
    public void A_copy_that_is_filled_does_not_show_the_rows_of_its_original()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var copy = table.Object.Copy(table.Object.Parent).Get<LTableView>()!;
        (copy.cellsCount, copy.onDataSourceAdapterHandler) = (2, table.onDataSourceAdapterHandler);
        // The copy's container starts with copies of the seven rows, but the new list has no
        // record of using them. Filling it must leave its own two rows there without touching
        // those of the original.
        copy.reloadData();
        StepFrames(1);
        Assert.Equal((7, 2), (table.container!.ChildCount, copy.container!.ChildCount));
    }

    [Fact]
    public void A_list_may_be_filled_anew_when_hiding_a_row_ends_an_input_in_it()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        // Hiding row 6 ends the input, and its listener fills the list with three rows while the
        // fill with two is still running. The inner fill is the later wish, so three rows must
        // remain.
        var field = table.cellAtIndex(6)!.node!.Add<UiInputField>();
        field.Ended = _ => Fill(3);
        field.BeginEditing();
        Fill(2);
        Assert.Equal(3, created.Count(static cell => cell.node!.Active));

        void Fill(int count)
        {
            table.cellsCount = count;
            table.reloadData();
        }
    }

    /// <summary>
    /// Destroying the panel ends the input, and the listener then asks the dying list to fill
    /// itself. Nothing may be requested, for a data source is often gone together with its panel.
    /// Tables and grids go through the same steps in Close.
    /// </summary>
    [Fact]
    public void A_list_whose_panel_closes_while_a_text_is_typed_in_a_row_requests_no_more_rows()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        Close(table, table.cellAtIndex(1)!, table.reloadData);
        var grid = AddView<LGridView>();
        (grid.cellsCount, grid.cellsSize) = (100, new Vector2(300, 50));
        grid.onDataSourceAdapterHandler = (cell, index) =>
        {
            asked.Add(index);
            return cell ?? new LGridViewCell { node = AddImage(ViewTree.FirstUICanvas, "cell").Object };
        };
        grid.reloadData();
        Close(grid, grid.cellAtIndex(1)!, grid.reloadData);

        void Close(LScrollView list, LTableViewCell row, Action fill)
        {
            var field = row.node!.Add<UiInputField>();
            field.Ended = _ => fill();
            field.BeginEditing();
            // Drops the indices from the first fill, so whatever is in asked afterwards was
            // requested during or after the destruction.
            asked.Clear();
            list.Object.Destroy();
            StepFrames(1);
            Assert.Equal((false, 0), (field.IsEditing, asked.Count));
        }
    }

    [Fact]
    public void A_row_that_is_gone_when_an_input_in_the_list_has_ended_is_not_requested()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var source = table.onDataSourceAdapterHandler!;
        // Wraps the source to catch a request beyond the current count at the moment it is made,
        // not by its results.
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            Assert.InRange(index, 0, table.cellsCount - 1);
            return source(cell, index);
        };
        var field = table.cellAtIndex(1)!.node!.Add<UiInputField>();
        field.Ended = _ =>
        {
            table.cellsCount = 3;
            table.reloadData();
        };
        field.BeginEditing();
        // Row 1 leaves the view, its input ends, and the listener shortens the list to three rows
        // in the middle of the scroll. The scroll must not go on to ask for the rows near 99 that
        // it set out to show.
        table.setContentOffsetToBottom();
        Assert.Equal(3, created.Count(static cell => cell.node!.Active));
    }

    /// <summary>Such a data source ignores the free cells that the list offers it.</summary>
    [Fact]
    public void A_data_source_may_keep_a_separate_cell_for_each_row()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        var rows = new Dictionary<int, LTableViewCell>();
        table.onDataSourceAdapterHandler = (_, index) =>
            rows.TryGetValue(index, out var row)
                ? row
                : rows[index] = new LTableViewCell { node = AddImage(ViewTree.FirstUICanvas, "row").Object };
        table.reloadData();
        foreach (var y in new[] { -4000, -4500, -4700 })
        {
            table.setContentOffset(new Vector2(0, y));
            // The first row in view is the distance from the top divided by the row length: at
            // -4000 it is 700 / 50 = 14. The list must hide the cells of rows that left the view
            // even though it never gets to hand them out again.
            var first = (4700 + y) / 50;
            Assert.Equal(Enumerable.Range(first, 7),
                rows.Where(static row => row.Value.node!.Active).Select(static row => row.Key).Order());
        }
    }

    /// <summary>
    /// The far edge of the cell comes to the middle of the view. For index 10 that edge is at 11 *
    /// 50 = 550, and taking off half the view, 150, leaves 400 from the beginning: -400
    /// horizontally and -4700 + 400 = -4300 vertically. Index 0 would give -100 and index 99 would
    /// give 4850, so both stop at the ends.
    /// </summary>
    [Theory]
    [InlineData(ScrollDirection.VERTICAL, 10, 0, -4300)]
    [InlineData(ScrollDirection.VERTICAL, 0, 0, -4700)]
    [InlineData(ScrollDirection.VERTICAL, 99, 0, 0)]
    [InlineData(ScrollDirection.HORIZONTAL, 10, -400, 0)]
    [InlineData(ScrollDirection.HORIZONTAL, 0, 0, 0)]
    [InlineData(ScrollDirection.HORIZONTAL, 99, -4700, 0)]
    public void A_cell_is_scrolled_to_the_middle_unless_the_list_ends_before(
        ScrollDirection direction, int center, float x, float y)
    {
        var table = AddTable<LTableView>(100, direction);
        table.reloadData();
        table.SetCenter(center);
        Assert.Equal(new Vector2(x, y), table.getContentOffset());
    }

    [Fact]
    public void A_list_that_springs_back_still_scrolls_to_a_cell()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.HORIZONTAL);
        table.reloadData();
        table.SetCenter(99);
        // Twenty cells are 1000 units long, so the list now ends at -700 and starts to move there
        // from -4700. SetCenter must cancel that movement, or it would pull the list away from the
        // beginning afterwards.
        table.cellsCount = 20;
        table.reloadData();
        table.SetCenter(0);
        StepFrames(20);
        Assert.Equal(0, table.getContentOffset().X);
    }

    /// <summary>On its way back to the beginning, it would show nothing for a while.</summary>
    [Theory]
    [InlineData(0, -1500)]
    [InlineData(-4700, 0)]
    public void A_list_that_becomes_shorter_while_it_moves_stops_at_its_end(float from, float to)
    {
        var table = AddTable<LTableView>(100, ScrollDirection.HORIZONTAL);
        table.reloadData();
        table.setContentOffset(new Vector2(from, 0));
        table.setContentOffsetInDuration(new Vector2(to, 0), 0.5f);
        StepFrames(1);
        // With 20 cells the end is at -(1000 - 300) = -700. The first case is on its way to a
        // place beyond that, and the second is still beyond it after one frame, so both have to
        // stop there.
        table.cellsCount = 20;
        table.reloadData();
        StepFrames(40);
        Assert.Equal(-700, table.getContentOffset().X);
    }

    [Fact]
    public void A_drag_moves_the_content_and_lets_it_spring_back()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var ended = 0;
        table.onDraggingScrollEndedHandler = () => ended++;
        Drag(Corner + new Vector2(50, 200), Corner + new Vector2(50, 100));
        // The content was pulled 100 units past its top and may already have started to return.
        // The handler for the end of the scrolling has not been called at that moment.
        Assert.InRange(table.getContentOffset().Y, -4800, -4790);
        Assert.Equal(0, ended);
        StepFrames(14);
        Assert.Equal(new Vector2(0, -4700), table.getContentOffset());
        // A drag that begins on the button of a row still moves the list.
        table.cellAtIndex(4)!.node!.Add<UiButton>();
        // Row 4 spans 50 to 100 units above the view's lower edge, so the touch at 70 begins on
        // its new button.
        Drag(Corner + new Vector2(50, 70), Corner + new Vector2(50, 170));
        Assert.Equal((new Vector2(0, -4600), 1), (table.getContentOffset(), ended));
    }

    [Fact]
    public void A_content_that_has_grown_can_be_scrolled_to_its_end()
    {
        var view = AddView<LScrollView>();
        // The container grows without a word to the view. Pulling it by 150 goes past the new end
        // at -(400 - 300) = -100, to which it must return.
        view.container!.Rect!.Height = 400;
        Drag(Corner + new Vector2(50, 200), Corner + new Vector2(50, 50));
        StepFrames(20);
        Assert.Equal(-100, view.getContentOffset().Y);
    }

    [Fact]
    public void The_content_follows_one_finger_until_it_is_lifted()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var places = new List<float>();
        // Finger 1 leads, so the large movements of finger 2 change nothing. After finger 1 is
        // lifted, the first movement of finger 2 to 245 just sets its starting point and the next
        // one to 250 counts for 5 units, from 30 to 35.
        foreach (var (finger, y) in new[] { (1, 50), (1, 70), (2, 20), (2, 250), (1, 75), (2, 240), (1, 80) }) Move(finger, y);
        Input.Lift(1);
        Move(2, 245);
        Move(2, 250);
        Assert.Equal([0, 20, 20, 20, 25, 25, 30, 30, 35], places);

        void Move(int finger, float y)
        {
            Input.TouchAt(Corner + new Vector2(finger * 100, y), finger);
            StepFrames(1);
            // Measured from the top of the list, and rounded to allow for small errors in the
            // sums.
            places.Add(MathF.Round(table.getContentOffset().Y + 4700));
        }
    }

    [Fact]
    public void The_wheel_moves_the_content_and_its_notches_add_up()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        Input.MoveMouse(Corner + new Vector2(50, 100));
        // Two notches of 120 units lead from -4700 to -4460, and two back to the top, where even
        // 99 cannot go further. The second notch comes after two frames, while the first may still
        // be moving, and must be added to its goal and not replace it.
        foreach (var (notches, y) in new[] { (-1, -4460), (1, -4700), (99, -4700) })
        {
            for (var i = 0; i < 2; i++)
            {
                Input.TurnWheel(notches * Vector2.UnitY);
                StepFrames(2);
            }
            StepFrames(20);
            Assert.Equal(new Vector2(0, y), table.getContentOffset());
        }
    }

    [Fact]
    public void An_input_in_a_row_ends_only_when_the_row_shows_another_index()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var (cell, ended) = (table.cellAtIndex(2)!, new List<int>());
        var field = cell.node!.Add<UiInputField>();
        // The listener fills the list again from within the change that ended the input. The index
        // is read at that moment, so the list must end the input before it gives the cell its new
        // index.
        field.Ended = _ =>
        {
            ended.Add(cell.idx);
            table.reloadData();
        };
        field.BeginEditing();
        // Row 2 keeps its cell and index in this reload, so the typing must go on.
        table.reloadData();
        Assert.True(field.IsEditing);
        table.setContentOffsetToBottom();
        Assert.False(field.IsEditing);
        // The listener still finds the row to which the text belongs.
        Assert.Equal([2], ended);
    }

    /// <summary>A vertical list scrolls to the top when it is filled, and its panel then scrolls it back.</summary>
    [Theory]
    [InlineData(ScrollDirection.VERTICAL, 0, -4700, 0, 5)]
    [InlineData(ScrollDirection.VERTICAL, 0, -3700, 0, 5)]
    [InlineData(ScrollDirection.HORIZONTAL, -1000, 0, 0, 5)]
    [InlineData(ScrollDirection.HORIZONTAL, -1000, 0, -1, 1)]
    public void A_button_that_is_held_goes_on_while_its_steps_fill_the_list_anew_but_not_if_they_remove_a_row(
        ScrollDirection direction, float x, float y, int change, int steps)
    {
        // Lets the long press follow the frames of the test and not the time of the machine.
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        var table = AddTable<LTableView>(100, direction);
        table.reloadData();
        table.setContentOffset(new Vector2(x, y));
        var stepped = new List<int>();
        foreach (var cell in created)
        {
            UIEventHandler.AddLongPressButtonListenerCs(cell.node, () =>
            {
                stepped.Add(cell.idx);
                table.cellsCount += change;
                table.reloadData();
                // Returns to the place that the reload may have left, so the held row is under the
                // finger again before the next frame.
                table.setContentOffset(new Vector2(x, y));
            }, 0.5f, 0.1f);
        }
        StepFrames(1);
        // The touch lies 75 units below the upper edge and 60 from the left, which is the second
        // row or cell in view in both directions. At the offsets -3700 and -1000 there are 20
        // cells before the view, which makes it 21.
        var pressed = table.cellAtIndex(y == -4700 ? 1 : 21)!.idx;
        Input.TouchAt(Corner + new Vector2(60, 225));
        // One second with a delay of 0.5 and an interval of 0.1 leaves room for five steps. Where
        // a step removes a row, the press ends after the first one, as the index may now stand for
        // something else.
        StepFrames(60);
        Clock.RealTimeSource = null;
        Assert.Equal(Enumerable.Repeat(pressed, steps), stepped);
    }

    [Fact]
    public void A_tap_on_a_line_counts_although_a_new_line_is_added_meanwhile()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        // The touch at 125 is 175 units above the end of the content, or 4825 below its beginning,
        // which is in row 96. After a line is added, the offset of -100 puts the same row under
        // the finger, so the tap still belongs to it.
        table.setContentOffset(new Vector2(0, -50));
        var clicked = new List<int>();
        foreach (var cell in created) cell.node!.Add<UiButton>().Clicked += () => clicked.Add(cell.idx);
        StepFrames(1);
        Input.TouchAt(Corner + new Vector2(60, 125));
        StepFrames(1);
        table.cellsCount++;
        table.reloadData();
        table.setContentOffset(new Vector2(0, -100));
        StepFrames(1);
        Input.Lift();
        StepFrames(1);
        Assert.Equal([96], clicked);
    }

    [Fact]
    public void A_touch_on_a_row_does_not_pass_to_the_row_that_takes_over_its_cell()
    {
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        table.setContentOffset(new Vector2(0, -2700));
        var touched = new List<int>();
        foreach (var cell in created)
        {
            cell.node!.Add<UiButton>().Clicked += () => touched.Add(cell.idx);
            UIEventHandler.AddLongPressButtonListenerCs(cell.node, () => touched.Add(cell.idx), 0.1f, 0.1f);
        }
        StepFrames(1);
        // At the offset -2700 the touch is 2825 units above the end, so 2175 below the beginning,
        // in row 43.
        Input.TouchAt(Corner + new Vector2(150, 125));
        StepFrames(1);
        // The list is filled anew and scrolls to the top.
        table.reloadData();
        StepFrames(20);
        Input.Lift();
        StepFrames(2);
        Clock.RealTimeSource = null;
        // The reload gives the cell another index, so the press must be settled while idx is still
        // 43. Nothing may follow for the new row, neither a click nor a repeat in the 20 frames
        // that the finger stays down.
        Assert.Equal([43], touched);
    }

    [Fact]
    public void A_touch_on_a_link_is_no_click_on_the_link_of_the_row_that_takes_over_its_cell()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        table.setContentOffset(new Vector2(0, -2700));
        var clicked = new List<int>();
        foreach (var cell in created)
        {
            var link = AddBox(cell.node!, "link", 0, 50, 300, 50).Add<LRichText>();
            link.insertHyperLink("天地玄黄", Color.White, 20, "link");
            link.reloadData();
            link.onClickHandler = _ => clicked.Add(cell.idx);
        }
        StepFrames(1);
        // The plain tap comes first and supplies the 43, since the reload in the second round
        // scrolls to the top. In that round the finger is lifted over another row's link, which
        // must not be clicked.
        foreach (var isFilledAnew in new[] { false, true })
        {
            Input.TouchAt(Corner + new Vector2(30, 140));
            StepFrames(1);
            // The list scrolls to the top.
            if (isFilledAnew) table.reloadData();
            StepFrames(1);
            Input.Lift();
            StepFrames(2);
        }
        Assert.Equal([43], clicked);
    }

    [Fact]
    public void A_slider_in_a_row_does_not_change_the_row_that_takes_over_its_cell()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        table.setContentOffset(new Vector2(0, -2700));
        var changed = new List<int>();
        foreach (var cell in created)
        {
            var slider = cell.node!.Add<UiSlider>();
            slider.Handle = AddBox(cell.node!, "handle", 0, 0, 10, 50).Rect;
            slider.Changed = _ =>
            {
                changed.Add(cell.idx);
                // The list scrolls to the top.
                table.reloadData();
            };
        }
        StepFrames(1);
        Drag(Corner + new Vector2(100, 125), Corner + new Vector2(200, 125));
        // The slider may report several changes before the cell changes hands, so repeats are
        // removed. What counts is that the drag going on after the reload changes no other row.
        Assert.Equal([43], changed.Distinct());
    }

    [Fact]
    public void A_drag_out_of_the_last_row_ends_although_the_drop_removes_the_row()
    {
        var table = AddTable<LTableView>(3, ScrollDirection.VERTICAL);
        table.reloadData();
        var ended = 0;
        // The row that is dragged is the last of three, and the drop on the store removes it
        // before the drag is over. Its cell must still hear of the end, once, or it would stay in
        // a dragged state.
        UIEventHandlerBase.GetReceiver(table.cellAtIndex(2)!.node)!.onEndDrag = (_, _) => ended++;
        UIEventHandlerBase.GetReceiver(AddBox("store", 500, 100, 100, 300))!.onDrop = (_, _) =>
        {
            table.cellsCount--;
            table.reloadData();
        };
        Drag(Corner + new Vector2(150, 175), Corner + new Vector2(450, 175));
        Assert.Equal((2, 1), (table.cellsCount, ended));
    }

    [Theory]
    [InlineData("list/row")]
    [InlineData("list/row/icon")]
    public void A_drag_of_a_row_or_its_icon_ends_when_new_data_removes_the_row(string dragged)
    {
        var list = AddBox("list", 100, 100, 100, 100);
        var row = AddBox(list, "row", 0, 0, 100, 100);
        AddBox(row, "icon", 0, 0, 100, 100);
        var events = new List<string>();
        UIEventHandlerBase.GetReceiver(list)!.onDrop = (_, _) => events.Add("drop");
        var receiver = UIEventHandlerBase.GetReceiver(World.Find(dragged))!;
        (receiver.onBeginDrag, receiver.onEndDrag) = ((_, _) => events.Add("begin"), (_, _) => events.Add("end"));
        // The first touch presses and the second, 40 units on, starts the drag.
        foreach (var x in new[] { 10, 50 })
        {
            Input.TouchAt(Corner + new Vector2(x, 10));
            StepFrames(1);
        }
        // Destroying the row has to end the drag, also when the icon inside it is what is dragged.
        // The later lift must then bring neither a second end nor a drop on the list below.
        row.Destroy();
        StepFrames(1);
        Assert.Equal(["begin", "end"], events);
        Input.Lift();
        StepFrames(1);
        Assert.Equal(2, events.Count);
    }

    [Fact]
    public void A_list_can_be_scrolled_by_the_strips_in_its_rows()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        var strip = AddTable<LTableView>(100, ScrollDirection.HORIZONTAL);
        strip.reloadData();
        // The strip fills row 5, the lowest that is fully in view. A row's position is its upper
        // edge, so the strip goes 50 units below it.
        strip.Object.SetParent(table.cellAtIndex(5)!.node);
        (strip.Object.Rect!.Height, strip.Object.LocalPosition) = (50, new Vector3(0, -50, 0));
        StepFrames(1);
        // A sideways drag belongs to the strip and an upward one to the list around it, although
        // both begin on the strip. The wheel over the horizontal strip moves the list as well.
        Drag(Corner + new Vector2(200, 25), Corner + new Vector2(100, 25));
        AssertScrolled(-100, -4700);
        Drag(Corner + new Vector2(200, 25), Corner + new Vector2(200, 125));
        AssertScrolled(-100, -4600);
        Input.MoveMouse(Corner + new Vector2(200, 125));
        Input.TurnWheel(Vector2.UnitY);
        StepFrames(20);
        AssertScrolled(-100, -4700);
        // A strip that isn't dragged itself leaves drags in all directions to the list.
        (strip.direction, strip.dragable) = (ScrollDirection.VERTICAL, false);
        Drag(Corner + new Vector2(200, 25), Corner + new Vector2(200, 125));
        AssertScrolled(-100, -4600);

        void AssertScrolled(float x, float y) =>
            Assert.Equal((x, y), (MathF.Round(strip.getContentOffset().X), MathF.Round(table.getContentOffset().Y)));
    }

    [Fact]
    public void A_touchpad_turns_whole_pages()
    {
        var pages = AddTable<LPageView>(5, ScrollDirection.HORIZONTAL);
        pages.cellsSize = new Vector2(300);
        pages.reloadData();
        Input.MoveMouse(Corner + new Vector2(50, 100));
        // Twenty-five turns of a tenth add up to 2.5 notches. The view ends on a whole page, the
        // second after the first, at -600.
        for (var i = 0; i < 25; i++)
        {
            Input.TurnWheel(-0.1f * Vector2.UnitY);
            StepFrames(1);
        }
        StepFrames(20);
        Assert.Equal(-600, pages.getContentOffset().X);
    }

    [Fact]
    public void A_tap_on_the_button_of_a_row_does_not_stop_the_content_from_springing_back()
    {
        var table = AddTable<LTableView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        table.cellAtIndex(3)!.node!.Add<UiButton>();
        Drag(Corner + new Vector2(50, 280), Corner + new Vector2(50, 200));
        Assert.InRange(table.getContentOffset().Y, -4800, -4710);
        // The content is about 80 units below its place, so row 3 reaches from about 120 to 170
        // and the tap at 145 hits its button while the list is moving back.
        Input.Tap(Corner + new Vector2(50, 45));
        StepFrames(20);
        Assert.Equal(-4700, table.getContentOffset().Y);
    }

    /// <summary>
    /// The page length here is one row of 50, and the nearest multiple wins: -4660 is 10 away from
    /// -4650 but 40 from -4700. The drag starts and ends at the same point, so it is the release
    /// alone that makes the view settle.
    /// </summary>
    [Theory]
    [InlineData(-4660, -4650)]
    [InlineData(-4680, -4700)]
    [InlineData(-10, 0)]
    public void After_a_drag_a_page_view_stops_at_a_whole_row(float from, float to)
    {
        var table = AddTable<LPageView>(100, ScrollDirection.VERTICAL);
        table.reloadData();
        table.setContentOffset(new Vector2(0, from));
        Drag(Corner + new Vector2(50, 100), Corner + new Vector2(50, 100));
        StepFrames(20);
        Assert.Equal(to, table.getContentOffset().Y);
    }

    [Fact]
    public void A_page_view_hidden_during_a_drag_comes_back_with_a_whole_page()
    {
        var pages = AddTable<LPageView>(5, ScrollDirection.HORIZONTAL);
        pages.cellsSize = new Vector2(300);
        pages.reloadData();
        foreach (var x in new[] { 250, 50 })
        {
            Input.TouchAt(Corner + new Vector2(x, 100));
            StepFrames(1);
        }
        // The drag has moved the content by 200 of the 300 units of a page. The finger is lifted
        // while the view is hidden, so it has to finish the turn to -300 without seeing the
        // release.
        pages.Object.Active = false;
        StepFrames(1);
        Input.Lift();
        StepFrames(1);
        pages.Object.Active = true;
        StepFrames(20);
        Assert.Equal(-300, pages.getContentOffset().X);
    }

    [Fact]
    public void A_page_view_reports_the_page_in_the_middle()
    {
        var pages = AddTable<LPageView>(5, ScrollDirection.HORIZONTAL);
        (pages.cellsSize, pages.onPageChangedHandler) = (new Vector2(300), page => asked.Add(-page));
        pages.reloadData();
        asked.Clear();
        for (var x = 0; x >= -600; x -= 100) pages.setContentOffset(new Vector2(x, 0));
        // A page is in the middle when the offset plus half the view lies within it. That changes
        // to page 1 at -200, where the middle is at 350, and to page 2 at -500. The other steps
        // must report nothing.
        Assert.Equal([-1, -2], asked.Where(static page => page < 0));
    }

    [Fact]
    public void A_grid_shows_whole_rows_and_reuses_its_oldest_free_cell_first()
    {
        var grid = AddView<LGridView>();
        (grid.cellsCount, grid.cols, grid.cellsSize) = (40, 3, new Vector2(100, 100));
        var cells = new List<LGridViewCell>();
        grid.onDataSourceAdapterHandler = (cell, index) =>
        {
            asked.Add(index);
            if (cell is null) cells.Add(cell = new LGridViewCell { node = AddImage(ViewTree.FirstUICanvas, "cell").Object });
            return cell;
        };
        grid.reloadData();
        // Three rows of 100 fill the view and one more is kept ready, so 4 * 3 = 12 cells are
        // requested.
        Assert.Equal(Enumerable.Range(0, 12), asked);
        Assert.Equal(new Vector3(300, 300, 0), grid.cellAtIndex(5)!.node!.Position);
        var first = grid.cellAtIndex(0);
        // Scrolling by one and a half rows frees the cells 0 to 2 and needs the row that begins
        // with 12. Cell 0 was freed first and is taken first.
        grid.setContentOffset(grid.getContentOffset() + new Vector2(0, 150));
        Assert.Same(first, grid.cellAtIndex(12));
        grid.setContentOffset(Vector2.Zero);
        // The last row has one cell.
        Assert.Equal((39, 12), (grid.getCells()[^1].idx, cells.Count));
        grid.cellsCount = 0;
        grid.reloadData();
        Assert.DoesNotContain(cells, static cell => cell.node!.Active);
        // Scrolled before it is filled again.
        grid.cellsCount = 2;
        // No reload comes after the new count, so the scroll itself has to create the two cells.
        grid.setContentOffsetToTop();
        Assert.Equal(2, grid.getCells().Count);
        grid.Object.Destroy();
        StepFrames(1);
        // The cells that are hidden and waiting for reuse belong to the grid too and must go with
        // it.
        Assert.DoesNotContain(cells, static cell => cell.node.Exists());
    }

    [Fact]
    public void The_last_page_of_a_grid_is_filled_up_with_empty_cells()
    {
        var pages = AddView<LGridPageView>();
        (pages.direction, pages.cellsSize, pages.gridCellsSize) =
            (ScrollDirection.HORIZONTAL, new Vector2(300), new Vector2(100, 150));
        (pages.cols, pages.rows, pages.gridCellsCount) = (3, 2, 14);
        pages.onGridDataSourceAdapterHandler = (cell, index) =>
        {
            asked.Add(index);
            return cell ?? new LGridPageViewCell { node = AddImage(ViewTree.FirstUICanvas, $"{index}").Object };
        };
        pages.reloadData();
        // Index 4 is in the second column of the lower row, so it starts 100 units from the left
        // edge and at the bottom of the view.
        Assert.Equal(new Vector3(200, 100, 0), World.Find("4")!.Position);
        asked.Clear();
        pages.setContentOffset(new Vector2(-600, 0));
        // A page holds 3 * 2 cells, so 14 need three pages. The last has the indices 12 and 13,
        // and its other four places are requested with -1.
        Assert.Equal((3, 2), (pages.cellsCount, pages.pageIndex));
        Assert.Equal([12, 13, -1, -1, -1, -1], asked.TakeLast(6));
        // Another shape of the pages moves the cells, and removes those that are too many.
        (pages.cols, pages.rows) = (1, 2);
        pages.reloadData();
        // With one column and two rows a page keeps two cells, the first above the second. No
        // frame has run since the reload, so destroyed children may still be listed and are left
        // out.
        Assert.Equal([new(0, 150), new(0, 0)], pages.cellAtIndex(2)!.node!.Children.ToArray()
            .Where(static cell => cell.Exists()).Select(static cell => cell.Rect!.AnchoredPosition));
    }

    [Fact]
    public void A_list_keeps_its_newest_items()
    {
        var list = AddView<LListView>();
        StepFrames(2);
        list.limitNum = 2;
        var items = Enumerable.Range(0, 3).Select(i => AddBox($"{i}", 0, 0, 100, 50)).ToArray();
        foreach (var item in items) list.insertNodeAtLast(item);
        // The third item exceeds the limit of two, and the oldest is taken out. It is hidden but
        // kept, so dequeueItem can hand out the same object again, active.
        Assert.Equal(items[1..], list.nodeList);
        Assert.False(items[0].Active);
        // The items are 50 high and stacked down from the upper edge at 400, so their lower edges
        // are at 350 and 300.
        Assert.Equal((350, 300), (items[1].Position.Y, items[2].Position.Y));
        Assert.Same(items[0], list.dequeueItem());
        Assert.True(items[0].Active);
        list.insertNodeAtFront(null);
        Assert.EndsWith("LListView::insertNodeAtFront node is null", LoggedErrors.Single());
    }

    /// <summary>
    /// The container starts at the size of the view, so there is nothing to scroll until a fill or
    /// a test makes it larger.
    /// </summary>
    private static T AddView<T>() where T : LScrollView, new()
    {
        var view = AddBox("View", Corner.X, Corner.Y, 300, 300).Add<T>();
        view.container = AddBox(view.Object, "Container", 0, 0, 300, 300);
        return view;
    }

    /// <summary>Cells of 50 units in a view of 300.</summary>
    private T AddTable<T>(int count, ScrollDirection direction) where T : LTableView, new()
    {
        var table = AddView<T>();
        (table.cellsCount, table.direction) = (count, direction);
        table.cellsSize = direction == ScrollDirection.VERTICAL ? new Vector2(300, 50) : new Vector2(50, 300);
        // A cell is created only if the list offers none for reuse, so the length of created tells
        // how well the list reuses them. The new cell starts out on the canvas, and the list has
        // to move it into its container.
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            asked.Add(index);
            if (cell is null) created.Add(cell = new LTableViewCell { node = AddImage(ViewTree.FirstUICanvas, "cell").Object });
            return cell;
        };
        return table;
    }
}
