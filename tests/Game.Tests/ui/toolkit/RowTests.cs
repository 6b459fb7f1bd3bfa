/*
 * Builds small scenes of boxes, drives them with script calls, clicks, drags, touches and wheel
 * turns, and compares the resulting positions, visibility and recorded calls with worked-out
 * numbers. Each test sets up its own objects, often through AddRow, AddGrid, AddMenu or
 * AddSlidingMenu, and then alternates actions with StepFrames. The frame counts are part of the
 * checks: some wait until a movement has ended, others stop on purpose while it is still under
 * way. Expected numbers follow from the sizes and gaps passed to the helpers, so a change to a
 * helper's sizes shifts the results of the tests that use it.
 */
namespace Game.Tests.Ui;

/// <summary>Rows of cells, views that stop at a cell, and menus.</summary>
public sealed class RowTests : ToolkitTest
{
    [Fact]
    public void A_row_copies_cells_that_it_lacks_and_hides_those_that_it_does_not_need()
    {
        var row = AddRow<CustomHorizontalLayoutGroup>();
        // Five cells of 100 with four gaps of 10 make 540.
        Assert.Equal(540, row.Object.Rect!.Width);
        // Hiding two cells leaves the row's width at 540, unlike the column below, whose height
        // counts the shown cells.
        row.ShowCell(3);
        Assert.Equal((540, 3), (row.Object.Rect.Width, row.Object.Children.ToArray().Count(static cell => cell.Active)));
        row.ShowCell(7);
        // Seven cells need 7 * 100 + 6 * 10 = 760, and the last one starts after six steps of 110,
        // at 660.
        Assert.Equal((760, 660), (row.Object.Rect.Width, row.GetCell(6).Rect!.AnchoredPosition.X));
        // The others move up to a cell that was removed.
        row.GetCell(1).Destroy();
        row.ShowCell(6);
        // Six cells are left: 6 * 100 + 5 * 10 = 650. The cell now at index 1 stands at 110, where
        // the removed one was, and the last at 5 * 110 = 550.
        Assert.Equal((650, 110, 550),
            (row.Object.Rect.Width, row.GetCell(1).Rect!.AnchoredPosition.X, row.GetCell(5).Rect!.AnchoredPosition.X));
        var column = AddRow<CustomVerticalLayoutGroup>();
        column.ShowCell(3);
        // Three shown cells of 50 with two gaps of 10 make 170, although the column holds five.
        Assert.Equal((170, 170, 2), (column.GetHeight(), column.Object.Rect!.Height, column.GetIndex(column.GetCell(2))));
        column.ShowCell(0);
        Assert.DoesNotContain(column.Object.Children.ToArray(), static cell => cell.Active);

        static T AddRow<T>() where T : CellRow, new()
        {
            // The boxes are 1 by 1 on purpose, so a cell of 100 by 50 can only have got its size
            // from the row.
            var root = AddBox(typeof(T).Name, 0, 0, 100, 100);
            for (var i = 0; i < 5; i++) AddBox(root, "cell", 0, 0, 1, 1);
            // The object stays inactive until the component has its cell size, gap and pattern, so
            // that it is first shown with its settings complete.
            root.Active = false;
            var row = root.Add<T>();
            (row.cellSize, row.space, row.orgGo) = (new Vector2(100, 50), 10, root.Child(0));
            if (row is CustomHorizontalLayoutGroup)
            {
                // The first row took over its cells before it knew their size, its copy knows it.
                var copy = root.Copy(root.Parent);
                root.Destroy();
                (root, row) = (copy, copy.Get<T>()!);
            }
            root.Active = true;
            return row;
        }
    }

    /// <summary>
    /// Both cases add the component while the pattern is still 80 by 40, so the final size must
    /// come from the cellSize that is set later. The first case fills the row from one pattern and
    /// expects steps of 110. The second puts a copy in the row and destroys the pattern, so the
    /// copy has to move up to 0.
    /// </summary>
    [Theory]
    [InlineData("group:ShowCell(3)", "0 110 220")]
    [InlineData("pattern.Active = false group:AddCell(pattern:Copy(nil)) pattern:Destroy()", "0")]
    public void A_script_can_add_a_row_to_cells_and_set_their_size_afterwards(string fill, string places)
    {
        var root = AddBox("root", 0, 0, 100, 50);
        SetGlobal("root", root);
        SetGlobal("pattern", AddBox(root, "cell", 0, 0, 80, 40));
        Run("group = UtilsForUI.AddComponent(root, 'CustomHorizontalLayoutGroup') "
            + "group.cellSize, group.space, group.orgGo = Vector2(100, 50), 10, pattern " + fill);
        // A destroyed pattern is still among the children in this frame, so it has to be filtered
        // out before places are compared.
        var cells = root.Children.ToArray().Where(static cell => cell.Exists()).ToList();
        Assert.Equal(places, string.Join(' ', cells.Select(static cell => cell.Rect!.AnchoredPosition.X)));
        Assert.All(cells, static cell => Assert.Equal(new Vector2(100, 50), cell.Rect!.Size));
    }

    [Fact]
    public void A_column_can_be_filled_before_it_is_first_shown()
    {
        var root = AddBox("column", 0, 0, 100, 100);
        // Filling happens while the column is inactive, so the cells must be kept and placed
        // correctly once it is activated.
        root.Active = false;
        var column = root.Add<CustomVerticalLayoutGroup>();
        (column.cellSize, column.space, column.orgGo) = (new Vector2(100, 50), 10, AddBox("cell", 0, 0, 1, 1));
        column.AddCell(new SceneObject("other"));
        column.ShowCell(3);
        root.Active = true;
        // The height counts three cells: 3 * 50 + 2 * 10 = 170, with the first at the top.
        Assert.Equal((170, 0), (column.GetHeight(), column.GetCell(0).Rect!.AnchoredPosition.Y));
        column.ShowCell(2);
        // Of the four children just the last is hidden, so one more child stays active than the
        // two that ShowCell was asked for.
        Assert.Equal([true, true, true, false], root.Children.ToArray().Select(static cell => cell.Active));
    }

    [Fact]
    public void Buttons_move_a_strip_by_whole_cells()
    {
        // The strip shows 300 of a content of 500, which is three of five cells, so it can move by
        // two cells at most.
        var root = AddBox("strip", 100, 100, 300, 50);
        var mask = AddBox(root, "Mask", 0, 0, 300, 50);
        var content = AddBox(mask, "Content", 0, 0, 500, 50);
        for (var i = 0; i < 5; i++) AddBox(content, "cell", i * 100, 0, 100, 50);
        var strip = root.Add<FixScrollRect>();
        strip.btnLeft = AddImage(root, "left").Object.Add<UiButton>();
        strip.btnRight = AddImage(root, "right").Object.Add<UiButton>();
        // A mask that becomes narrower leaves cells to scroll to, also in a panel that has yet to grow.
        mask.Rect!.Width = 500;
        StepFrames(2);
        // At a width of 500 the mask has room for all five cells, so there is nothing to move to.
        Assert.False(strip.btnLeft.Object.Active);
        // The mask shrinks while the panel has a scale of zero. The buttons must still come out
        // right, so the check cannot depend on sizes measured after scaling.
        root.LocalScale = Vector3.Zero;
        mask.Rect.Width = 300;
        StepFrames(1);
        root.LocalScale = Vector3.One;
        // The left button moves the content to the left, towards later cells, so it is the one
        // that shows at the start, and the right one appears after the first move.
        Assert.Equal((true, false), (strip.btnLeft.Object.Active, strip.btnRight.Object.Active));
        strip.btnLeft.Click();
        StepFrames(70);
        Assert.Equal(-100, content.LocalPosition.X, 0.01f);
        Assert.True(strip.btnRight.Object.Active);
        strip.btnRight.Click();
        StepFrames(70);
        Assert.Equal(0, content.LocalPosition.X, 0.01f);
        // Turned back on the way, it does not go on.
        strip.btnLeft.Click();
        // Twenty frames leave the movement unfinished, which the 70 frames used elsewhere do not.
        // The second click must then lead back to 0.
        StepFrames(20);
        strip.btnRight.Click();
        StepFrames(30);
        Assert.Equal(0, content.LocalPosition.X, 0.01f);
        // Dragged on the way, it follows the finger.
        mask.Get<UiScrollView>()!.HasInertia = false;
        strip.btnLeft.Click();
        StepFrames(20);
        // The pointer moves 70 to the left and 20 up. The strip takes over only the horizontal
        // part, so Y stays 0.
        Drag(new Vector2(380, 125), new Vector2(310, 145));
        Assert.Equal(0, content.LocalPosition.Y);
        StepFrames(70);
        // The 70 of the drag are added to the short way covered in the 20 frames before. A
        // movement that went on after the drag would end at -100, outside this range.
        Assert.InRange(content.LocalPosition.X, -95, -75);
        // Moved from one end to the other by a script, it can be moved back.
        foreach (var share in new[] { 1, 0 })
        {
            mask.Get<UiScrollView>()!.Position = new Vector2(share, 0);
            StepFrames(1);
            Assert.Equal((share == 0, share == 1), (strip.btnLeft.Object.Active, strip.btnRight.Object.Active));
        }
        // No button leads to cells that are hidden.
        for (var i = 3; i < 5; i++) content.Child(i).Active = false;
        // The strip reads its cells anew after some were hidden. The three that remain fill the
        // mask exactly, so nothing further is left to reach, but the way back to the start is
        // still open.
        strip.InitCellList();
        mask.Get<UiScrollView>()!.Position = new Vector2(0.1f, 0);
        StepFrames(1);
        Assert.Equal((false, true), (strip.btnLeft.Object.Active, strip.btnRight.Object.Active));
        // It needs no buttons once there is room for all cells.
        mask.Rect.Width = 600;
        StepFrames(70);
        Assert.Equal((false, false), (strip.btnLeft.Object.Active, strip.btnRight.Object.Active));
    }

    /// <summary>Destroyed objects remain children until the end of the frame.</summary>
    [Fact]
    public void Cells_that_were_just_destroyed_do_not_count()
    {
        // The five pages are counted once before they are removed, so the second count must
        // replace a number that was already stored.
        var pages = AddGrid<CenterOnChild>(new Vector2(100, 50), GridLimit.Rows, 5);
        pages.CheckChildCount();
        var content = pages.Get<UiScrollView>()!.Content!.Object;
        UtilsForUI.RemoveAllChildren(content);
        for (var i = 0; i < 4; i++) AddBox(content, $"{i}", 0, 0, 1, 1);
        pages.CheckChildCount();
        // The content still holds nine children here, five of them destroyed, and just the four
        // new ones count.
        Assert.Equal(4, pages.ChildCount);

        var mask = AddBox(AddBox("strip", 100, 100, 300, 50), "Mask", 0, 0, 300, 50);
        var row = AddBox(mask, "Content", 0, 0, 500, 50);
        AddBox(row, "old", 0, 0, 1, 1);
        UtilsForUI.RemoveAllChildren(row);
        for (var i = 0; i < 2; i++) AddBox(row, "cell", 0, 0, 1, 1);
        var strip = mask.Parent!.Add<FixScrollRect>();
        // Adding the strip has also given the content a row component, whose first cell must be
        // the first living child and not "old".
        Assert.Equal("cell", row.Get<CustomHorizontalLayoutGroup>()!.GetCell(0).Name);
        strip.btnRight = AddImage(mask.Parent, "right").Object.Add<UiButton>();
        strip.InitCellList();
        StepFrames(1);
        strip.SetButtonEnable();
        Assert.False(strip.btnRight.Object.Active);

        var cells = row.Get<CustomHorizontalLayoutGroup>()!;
        // The pattern has to lie outside the row, as RemoveAllChildren would otherwise destroy it
        // before ShowCell copies it.
        cells.orgGo = mask;
        UtilsForUI.RemoveAllChildren(row);
        cells.ShowCell(2);
        // No living cell is left, so both come from copies, and the first starts at 0 because the
        // destroyed ones take no place.
        Assert.Equal((0, true), (cells.GetCell(0).LocalPosition.X, cells.GetCell(1).Exists()));
    }

    [Fact]
    public void A_row_of_pages_stops_with_one_page_in_the_middle()
    {
        // With pages of 100 in a view of 300, page i is in the middle when the content is at 150 -
        // 50 - 100 * i: 100 for page 0, 0 for page 1, -200 for page 3.
        var pages = AddGrid<CenterOnChild>(new Vector2(100, 50), GridLimit.Rows, 5);
        pages.CheckChildCount();
        SetGlobal("pages", pages);
        Run("pages:AddListener(writer('stopped'))");
        pages.Get<UiScrollView>()!.Content!.Object.LocalPosition = new Vector3(90, 0, 0);
        pages.OnEndDrag(null);
        // The movement takes ten frames. Nothing may be reported in the first nine, and the tenth
        // brings the call.
        StepFrames(9);
        Assert.Equal("", TakeCalls());
        StepFrames(1);
        // After a drag, the first and the last cell never come to the middle; they only fill the space.
        Assert.Equal(("stopped 5 1", 0), (TakeCalls(), pages.Get<UiScrollView>()!.Content!.Object.LocalPosition.X));
        // A call by index may choose the first page, which a drag may not.
        pages.SetPageIndex(0);
        StepFrames(25);
        Assert.Equal(100, pages.Get<UiScrollView>()!.Content!.Object.LocalPosition.X);
        // Hidden during a drag, it comes back with a whole page.
        pages.OnDrag(null);
        // From -170 page 3 at -200 is 30 away and page 2 at -100 is 70 away, so page 3 is expected
        // after the view is shown again.
        pages.Get<UiScrollView>()!.Content!.Object.LocalPosition = new Vector3(-170, 0, 0);
        pages.Object.Active = false;
        pages.Object.Active = true;
        StepFrames(25);
        Assert.Equal(-200, pages.Get<UiScrollView>()!.Content!.Object.LocalPosition.X);
        // The page stays in the middle of a wider view, also on its way there, and if there are more pages at the same time.
        foreach (var (width, x) in new[] { (400, -150), (300, 0) })
        {
            // At a width of 400 the middle is at 200, so page 3 needs 200 - 50 - 300 = -150. The
            // second round narrows the view right after SetPageIndex(1), while the content is
            // still moving, and expects page 1 at 0.
            pages.Object.Rect!.Width = width;
            AddBox(pages.Get<UiScrollView>()!.Content!.Object, "more", 0, 0, 1, 1);
            pages.CheckChildCount();
            StepFrames(25);
            Assert.Equal(x, pages.Get<UiScrollView>()!.Content!.Object.LocalPosition.X);
            pages.SetPageIndex(1);
        }
        // Wherever the view's pivot is.
        pages.Object.Rect!.Pivot = new Vector2(0.5f);
        // LocalPosition counts from the view's pivot. With the pivot in the middle, the left edge
        // of the view is at -150, and page 1 lies where it did before.
        StepFrames(25);
        Assert.Equal(-150, pages.Get<UiScrollView>()!.Content!.Object.LocalPosition.X);
        // Its panel closes in the frame in which it would arrive.
        TakeCalls();
        // The calls recorded so far were dropped just before, so the empty result below speaks for
        // this movement alone. Destroying the view after nine of ten frames must keep the listener
        // from being called.
        pages.SetPageIndex(1);
        StepFrames(9);
        pages.Object.Destroy();
        StepFrames(1);
        Assert.Equal("", TakeCalls());
    }

    /// <summary>
    /// Each page fills the view and carries a list that scrolls up and down only. The drag starts
    /// on that list and goes mostly sideways, so it has to reach the pages behind it.
    /// </summary>
    [Fact]
    public void A_page_that_is_dragged_by_a_list_on_it_stops_in_the_middle()
    {
        var pages = AddGrid<CenterOnChild>(new Vector2(300), GridLimit.Rows, 5);
        pages.CheckChildCount();
        pages.SetPageIndex(1);
        var content = pages.Get<UiScrollView>()!.Content!;
        foreach (var page in content.Object.Children)
        {
            var list = page.Add<UiScrollView>();
            (list.Content, list.ScrollsAcross) = (AddBox(page, "list", 0, 0, 300, 900).Rect, false);
        }
        StepFrames(30);
        Drag(new Vector2(390, 250), new Vector2(110, 350));
        StepFrames(30);
        // Page 1 is at -300 and the drag goes 280 to the left, to about -580. The nearest page is
        // page 2 at -600.
        Assert.Equal((new Vector2(-600, 0), 2), (content.AnchoredPosition, pages.ChildIndex));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void All_cells_in_view_are_drawn_wherever_a_long_row_is_scrolled(float pivot)
    {
        // The grid starts empty and its cells come after the cutter has run for a frame, so the
        // cutter has to notice children that are added later.
        var view = AddGrid<CenterOnChild>(new Vector2(50, 300), GridLimit.Rows, 0).Get<UiScrollView>()!;
        view.Content!.Object.Add<UiSizeFitter>().Width = SizeFit.Preferred;
        view.Content.Pivot = new Vector2(pivot, 1);
        view.Object.Add<ScrollViewGraphicCutter>();
        StepFrames(1);
        for (var i = 0; i < 40; i++) AddBox(AddBox(view.Content.Object, $"{i}", 0, 0, 1, 1), "last", 0, 0, 1, 1);
        foreach (var share in new[] { 0.5f, 1, 0 })
        {
            // These frames let the layout and the fitter widen the content before the position, a
            // share of the scrollable width, is set.
            StepFrames(2);
            view.Position = new Vector2(share, 0);
            StepFrames(2);
            // Forty cells of 50 stand in a view of 300, which shows 6 and leaves 34 to scroll
            // past. A share of 0.5 therefore starts at cell 17, and a share of 1 at cell 34.
            AssertDrawn((int)(share * 34), 6);
        }
        view.Object.Rect!.Width = 500;
        StepFrames(2);
        // A width of 500 shows ten cells, so four that were out of view must be drawn now without
        // any scrolling.
        AssertDrawn(0, 10);
        // Sorting moves others into view.
        view.Content.Object.Child(39).SiblingIndex = 0;
        StepFrames(2);
        AssertDrawn(0, 10);
        // So are those of a copy.
        view = view.Object.Copy(view.Object.Parent).Get<UiScrollView>()!;
        StepFrames(2);
        view.Position = new Vector2(1, 0);
        StepFrames(2);
        // The copy is also 500 wide, so at its end the last ten cells, from 30 on, are in view.
        AssertDrawn(30, 10);

        void AssertDrawn(int first, int count) => Assert.All(
            view.Content!.Object.Children[first..(first + count)].ToArray(),
            static cell => Assert.True(cell.Get<UiImage>()!.Enabled));
    }

    [Fact]
    public void Scrolling_to_a_cell_by_its_id_leaves_no_gap_below_the_last_one()
    {
        // Twenty cells in two columns make ten rows of 100. With a view of 300 the content can
        // move by 700 at most.
        var grid = AddGrid<FindAndShowChild>(new Vector2(100, 100), GridLimit.Columns, 20);
        grid.SetChildrenIdList(string.Join(';', Enumerable.Range(100, 20)));
        var content = grid.Get<UiScrollView>()!.Content!;
        // Id 105 has index 5 and lies in row 2, at 200. Id 119 lies in row 9, at 900, but the end
        // of the content limits the movement to 700.
        foreach (var (id, y) in new[] { ("105", 200), ("100", 0), ("119", 700) })
        {
            grid.FindAndShowItemById(id);
            StepFrames(26);
            Assert.Equal(y, content.AnchoredPosition.Y, 0.01f);
        }
        // Nor does a view that becomes higher, for example with the window.
        grid.Object.Rect!.Height = 500;
        StepFrames(26);
        // The limit falls to 1000 - 500 = 500, so the content has to come back from 700.
        Assert.Equal(500, content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void A_second_finger_does_not_take_the_rows_from_the_first()
    {
        var rows = AddGrid<FindAndShowChild>(new Vector2(100, 100), GridLimit.Columns, 20);
        rows.SetChildrenIdList(string.Join(';', Enumerable.Range(100, 20)));
        var content = rows.Get<UiScrollView>()!.Content!;
        // The first finger starts a drag and keeps touching while the second moves by 50 and is
        // lifted.
        foreach (var (finger, y) in new[] { (1, 200), (1, 240), (2, 200), (2, 250) }) Move(finger, y);
        Input.Lift(2);
        Move(1, 250);
        Move(1, 330);
        // The content follows the first finger from 240 to 330, which is 90. Neither the first
        // step of 40 nor the second finger's way adds to it.
        Assert.Equal(90, content.AnchoredPosition.Y, 0.01f);
        Input.Lift(1);
        StepFrames(30);
        // Rows settle only after the first finger is lifted, at the nearest multiple of 100.
        Assert.Equal(100, content.AnchoredPosition.Y, 0.01f);

        static void Move(int finger, float y)
        {
            Input.TouchAt(new Vector2(150 + finger, y), finger);
            StepFrames(1);
        }
    }

    [Fact]
    public void The_wheel_turns_to_the_next_cell_and_never_beyond_the_last_one()
    {
        var rows = AddGrid<FindAndShowChild>(new Vector2(100, 100), GridLimit.Columns, 9);
        rows.SetChildrenIdList(string.Join(';', Enumerable.Range(100, 9)));
        // Nine cells in two columns make five rows, so the end is at 500 - 300 = 200. Half a notch
        // does not move the rows, but two halves add up to one row, and nine notches stop at the
        // end.
        AssertTurned(rows, (-1, 100), (-0.5f, 100), (-0.5f, 200), (-9, 200), (1, 100), (9, 0));
        // The next view is built in the same place, so the first one has to go before the pointer
        // is used again.
        rows.Object.Destroy();
        var pages = AddGrid<CenterOnChild>(new Vector2(100, 50), GridLimit.Rows, 5);
        pages.CheckChildCount();
        // The pages start at page 1, at 0. Nine notches stop at page 3, at -200, since the wheel,
        // like a drag, leaves the first and last page out of the middle.
        AssertTurned(pages, (-1, -100), (-9, -200), (1, -100), (9, 0));

        static void AssertTurned(SnappingScroll view, params ReadOnlySpan<(float Notches, float Place)> turns)
        {
            Input.MoveMouse(new Vector2(150, 390));
            StepFrames(1);
            foreach (var (notches, place) in turns)
            {
                Input.TurnWheel(notches * Vector2.UnitY);
                StepFrames(30);
                var content = view.Get<UiScrollView>()!.Content!.AnchoredPosition;
                Assert.Equal(place, view is CenterOnChild ? content.X : content.Y, 0.01f);
            }
        }
    }

    [Fact]
    public void A_menu_opens_one_header_at_a_time_and_reuses_free_indices()
    {
        var menu = AddMenu();
        SetGlobal("menu", menu);
        // The clicks on 0 and 1 are reported. After undo the third click closes menu 1 and the
        // fourth opens it again, both without a report, so menu 1 ends up open.
        Run("""
            menu:Init()
            menu.SubMenuHeight = 35
            UIEventHandler.AddSmartMenuValueChangeListener(menu, writer('item'))
            undo = UIEventHandler.AddSmartMenuClickListener(menu, writer('header'))
            for i = 0, 2 do
              menu:AddMenu('m' .. i)
              for j = 0, 2 do menu:AddSubMenu(i, 's' .. j) end
              menu:SetMenuActive(i, false)
            end
            menu:OnClickMenu(0) menu:OnClickMenu(1) undo() menu:OnClickMenu(1) menu:OnClickMenu(1)
            """);
        Assert.Equal("header 0, header 1", TakeCalls());
        Assert.Equal("1: 0 1 2", Items(menu));
        Assert.Equal(35, menu.GetSubMenuPivot(1, 2)!.Parent!.Get<UiLayoutElement>()!.LeastHeight);
        menu.GetSubMenuPivot(1, 2)!.Parent!.Get<UiButton>()!.Click();
        Assert.Equal("item 1 2", TakeCalls());
        // Each removal is made twice to show that the second one changes nothing: two items remain
        // in menu 1. The two clicks close and reopen the menu, which must not bring the removed
        // item back.
        Run("menu:RemoveSubMenu(1, 1) menu:RemoveSubMenu(1, 1) menu:RemoveMenu(2) menu:RemoveMenu(2) "
            + "menu:OnClickMenu(1) menu:OnClickMenu(1)");
        Assert.Equal(("1: 0 2", 2, 2), (Items(menu), menu.GetSubMenusCount(1), menu.GetMenuInView()));
        // The new item takes the free index 1 between 0 and 2, and the new header takes index 2.
        Run("menu:AddSubMenu(1, 'new') menu:AddMenu('again')");
        Assert.Equal("1: 0 1 2", Items(menu));
        Assert.Equal(("new", "again"), (TextOf(menu.GetSubMenuPivot(1, 1)!), TextOf(menu.GetMenu(2)!)));
        Assert.Null(menu.GetMenu(9));
        Assert.Contains("GetMenu failed! Index start from 0.", LoggedErrors);

        static string TextOf(SceneObject at) => at.Find("Text")!.Get<UiText>()!.Text;
    }

    [Fact]
    public void The_copy_of_a_menu_begins_empty()
    {
        var menu = AddMenu();
        for (var i = 0; i < 3; i++) menu.AddMenu("old");
        var copy = menu.Object.Copy(menu.Object.Parent).Get<SmartMenu>()!;
        copy.AddMenu("new");
        StepFrames(1);
        // Only the new header may be active: neither the copied headers nor the pattern count.
        Assert.Equal(1, copy.Content!.Children.ToArray().Count(static child => child.Active));
    }

    [Fact]
    public void A_listener_may_open_another_menu_than_the_clicked_one()
    {
        var menu = AddMenu();
        for (var i = 0; i < 3; i++)
        {
            menu.AddMenu("menu");
            for (var j = 0; j < 3; j++) menu.AddSubMenu(i, "item");
            menu.SetMenuActive(i, false);
        }
        menu.OnClickMenu(1);
        // The inner OnClickMenu raises the callback again, this time with 1, and the condition
        // ends the recursion there. Menu 2, whose click is still being handled, must not stay open
        // beside menu 1.
        menu.OnClickMenuCallback += clicked =>
        {
            if (clicked == 2) menu.OnClickMenu(1);
        };
        menu.OnClickMenu(2);
        Assert.Equal("1: 0 1 2", Items(menu));
    }

    [Fact]
    public void Menus_look_the_same_whether_a_click_or_a_script_opens_and_closes_them()
    {
        var menu = AddMenu();
        for (var i = 0; i < 4; i++) menu.AddMenu("menu");
        menu.GetMenu(3)!.Find("Text")!.Get<UiText>()!.Color = Color.Black;
        // Opening each in turn leaves headers 0 and 1 closed by a click and header 2 open.
        for (var i = 0; i < 3; i++) menu.OnClickMenu(i);
        menu.SetMenuActive(1, false);
        menu.SetMenuActive(3, true);
        // Header 0 was closed by a click and 1 by a script, while 2 was opened by a click and 3 by
        // a script. Header 3 was black before, so its colour has to be set on opening.
        Assert.Equal((TitleColor(0), TitleColor(2)), (TitleColor(1), TitleColor(3)));

        Color TitleColor(int index) => menu.GetMenu(index)!.Find("Text")!.Get<UiText>()!.Color;
    }

    [Fact]
    public void A_menu_that_was_opened_while_its_panel_was_hidden_is_scrolled_to_when_the_panel_appears()
    {
        var menu = AddMenu();
        for (var i = 0; i < 3; i++) menu.AddMenu("menu");
        menu.Object.Active = false;
        menu.OnClickMenu(2);
        StepFrames(1);
        menu.Object.Active = true;
        // A content of 900 in a view of 400 leaves enough room to scroll to the places expected
        // below.
        menu.ContentRect!.Height = 900;
        StepFrames(1);
        // Each header takes 70 plus a gap of 2, so header 2 starts at 2 * 72 = 144.
        Assert.Equal(144, menu.ContentRect.AnchoredPosition.Y);
        // A content that still glides after a drag stops there.
        var scroll = menu.Get<UiScrollView>()!;
        (scroll.Content, scroll.Limit, scroll.Velocity) = (menu.ContentRect, ScrollLimit.None, new Vector2(1000));
        menu.OnClickMenu(1);
        StepFrames(9);
        // Header 1 starts at 72. With no limit and a speed of 1000, the content would have moved
        // on during these nine frames if the click had not stopped it.
        Assert.Equal(72, menu.ContentRect.AnchoredPosition.Y);
        // Removed menus above it leave no gap.
        menu.RemoveMenu(0);
        menu.OnClickMenu(2);
        StepFrames(1);
        // With menu 0 gone, menu 2 is the second header and starts at 72 instead of 144.
        Assert.Equal(72, menu.ContentRect.AnchoredPosition.Y);
        // Closed by the click, the panel may be opened again at the top.
        menu.OnClickMenuCallback += _ => menu.Object.Active = false;
        menu.OnClickMenu(2);
        StepFrames(1);
        // The click has asked for a scroll to menu 2 while the panel closes. The reset must cancel
        // that request, or it would be carried out when the panel is shown again.
        menu.ResetScrollToTop(0);
        menu.Object.Active = true;
        StepFrames(1);
        Assert.Equal(0, menu.ContentRect.AnchoredPosition.Y);
    }

    [Fact]
    public void A_menu_closes_when_it_is_emptied_even_while_it_opens_or_reports_a_choice()
    {
        var menu = AddSlidingMenu();
        // The listener empties the menu from within its own report of a choice.
        menu.AddOnValueChange(_ => menu.DestroySubMenu());
        menu.AddSubMenu("天");
        Click(125);
        // Click has stepped only three frames, so the menu is still opening when it loses its
        // item.
        menu.DestroySubMenu();
        StepFrames(40);
        Assert.False(menu.IsMenuVisible());
        menu.AddSubMenu("地");
        Click(125);
        StepFrames(40);
        Assert.True(menu.IsMenuVisible());
        // The mask begins at 150 and an item is 70 high, so 185 is the middle of the first item,
        // while 125 is the middle of the button.
        Click(185);
        StepFrames(40);
        Assert.Equal((0, false), (menu.curActive, menu.IsMenuVisible()));
    }

    [Fact]
    public void Items_that_a_closed_menu_gets_slide_up_from_behind_its_mask()
    {
        var menu = AddSlidingMenu();
        menu.AddSubMenu("天");
        for (var i = 0; i < 2; i++)
        {
            // The first click opens the menu and the second closes it, each with time to finish.
            Click(125);
            StepFrames(40);
        }
        for (var i = 0; i < 3; i++) menu.AddSubMenu("地");
        Click(125);
        // Four items of 70 make 280, so the slide has to start from about -280. A start measured
        // for the single earlier item would be at -70, outside the range.
        Assert.InRange(menu.GetSubMenu(0)!.Parent!.LocalPosition.Y, -280, -140);
    }

    /// <summary>
    /// Lists the visible items by menu, as in "1: 0 2" for items 0 and 2 of menu 1. It looks at
    /// indices 0 to 2 only and leaves out menus without visible items.
    /// </summary>
    private static string Items(SmartMenu menu)
    {
        var open = Enumerable.Range(0, 3)
            .Select(i => (i, Items: Enumerable.Range(0, 3).Where(j => menu.GetSubMenuPivot(i, j)!.ActiveInScene)));
        return string.Join("; ", open.Where(static m => m.Items.Any()).Select(static m => $"{m.i}: {string.Join(' ', m.Items)}"));
    }

    private static void Click(float y)
    {
        // A frame passes before the tap so that changes made just before it take effect, and a few
        // after it so that the tap is handled.
        StepFrames(1);
        Input.Tap(new Vector2(150, y));
        StepFrames(3);
    }

    private static SmartMenuUp AddSlidingMenu()
    {
        var root = AddBox("up", 100, 100, 100, 50);
        AddBox(root, "Sign", 0, 0, 10, 10);
        var mask = AddBox(root, "Mask", 0, 50, 100, 200);
        mask.Add<UiRectMask>();
        var column = AddBox(mask, "SubMenus", 0, 0, 100, 70);
        column.Add<UiVerticalLayout>().SetsHeights = true;
        column.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        AddBox(column, "Pivot", 0, 0, 100, 70);
        // The component comes last, when the objects below it are in place.
        return root.Add<SmartMenuUp>();
    }

    private static SmartMenu AddMenu()
    {
        var root = AddBox(AddBox("frame", 0, 0, 300, 400), "menu", 0, 0, 300, 400);
        root.Add<UiScrollView>();
        var content = AddBox(AddBox(root, "Viewport", 0, 0, 300, 400), "Content", 0, 0, 300, 400);
        // This gap of 2 and the header height of 70 give the steps of 72 that the scrolling test
        // expects.
        content.Add<UiVerticalLayout>().Spacing = 2;
        var pattern = AddBox(content, "SubView", 0, 0, 300, 70);
        var header = AddBox(pattern, "Menu", 0, 0, 300, 70);
        header.Add<UiButton>();
        new SceneObject("Text", header).Add<UiText>();
        var item = AddBox(pattern, "SubMenu", 0, 0, 300, 60);
        item.Add<UiButton>();
        new SceneObject("Text", new SceneObject("Pivot", item)).Add<UiText>();
        var menu = root.Add<SmartMenu>();
        (menu.image_focus, menu.image_unfocus) = (SpriteOf("focus"), SpriteOf("unfocus"));
        return menu;
    }

    /// <summary>A view of 300 units each way with cells in rows of two, or in one row.</summary>
    private static T AddGrid<T>(Vector2 cell, GridLimit limit, int count) where T : SnappingScroll, new()
    {
        var view = AddBox("view", 100, 100, 300, 300);
        // The content hangs from the view's top left corner, so it rests at 0, a positive Y shows
        // lower rows and a negative X shows later columns.
        var content = AddBox(view, "content", 0, 0, 300, 300);
        (content.Rect!.Pivot, content.Rect.AnchorMin, content.Rect.AnchorMax) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        var grid = content.Add<UiGridLayout>();
        (grid.CellSize, grid.Limit, grid.LimitCount) = (cell, limit, limit == GridLimit.Rows ? 1 : 2);
        // The size of 1 by 1 does not matter, as the grid gives its cells the size in CellSize.
        for (var i = 0; i < count; i++) AddBox(content, $"{i}", 0, 0, 1, 1);
        view.Add<UiScrollView>().Content = content.Rect;
        // The snapping component is added after the scroll view has its content, which it works
        // on.
        return view.Add<T>();
    }
}
