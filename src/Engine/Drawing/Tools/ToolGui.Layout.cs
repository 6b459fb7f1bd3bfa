/*
 * Computes where widgets go and which of them a press belongs to. `Place` gives a widget the area
 * at the cursor of the current group and moves that cursor on, downwards or, in a row, to the
 * right. `Touch` then compares such an area with the pointer. Widgets have no identity but their
 * order of calls within a pass, so that order must stay the same while a press lasts. Begin and
 * end calls must be paired, since they share one stack.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Positions of widgets, and touches on them.</summary>
public static partial class ToolGui
{
    private const float Spacing = 4;

    private static readonly Stack<Group> Groups = [];
    private static List<ToolArea> windows = [];
    private static List<ToolArea> windowsBefore = [];
    private static int nextId;
    private static int currentWindow = -1;
    /// <summary>
    /// The innermost group; the stack holds only those around it.
    /// </summary>
    private static Group group;

    private struct Group
    {
        public ToolArea Area;
        public ToolArea Clip;
        public Vector2 Cursor;
        /// <summary>
        /// Size used so far, including the gap after the last widget.
        /// </summary>
        public Vector2 Extent;
        public bool IsRow;
    }

    /// <summary>The position of the touch or the mouse.</summary>
    private static Vector2 Pointer => new(Input.MousePosition.X, Screen.Height - Input.MousePosition.Y);

    /// <summary>Places the next widgets side by side.</summary>
    public static void BeginRow()
    {
        Groups.Push(group);
        var room = new ToolArea(group.Cursor.X, group.Cursor.Y, group.Area.Right - group.Cursor.X, group.Area.Height);
        group = group with { Area = room, Extent = default, IsRow = true };
    }

    public static void EndRow() => EndGroup();

    /// <summary>
    /// `Advance` adds the spacing again, so `Space(10)` moves the cursor by exactly 10.
    /// </summary>
    public static void Space(float units) =>
        Place(group.IsRow ? new Vector2(units - Spacing, 0) : new Vector2(0, units - Spacing), ToolStyle.Standard);

    /// <summary>Places the next widgets in an area, at whose edge they are cut off.</summary>
    public static void BeginArea(ToolArea area)
    {
        Groups.Push(group);
        group = new Group { Area = area, Clip = group.Clip.Cut(area), Cursor = new Vector2(area.X, area.Y) };
    }

    /// <summary>
    /// Unlike a row, an area takes no room in the group around it: nothing is advanced.
    /// </summary>
    public static void EndArea() => group = Groups.Pop();

    /// <summary>Calls `OnToolGui` of all components. Also without a window, where widgets still react to input.</summary>
    internal static void RunPass()
    {
        (nextId, nextSlot, currentWindow) = (0, 0, -1);
        (windowsBefore, windows) = (windows, windowsBefore);
        // After the swap this is the older list; the last pass's areas stay in `windowsBefore` for
        // `IsCovered`.
        windows.Clear();
        BeginDrawing();
        World.RunToolGui();
        EndDrawing();
        // Otherwise a later press that begins beside all widgets would still count for the old
        // one.
        if (Input.Touches.IsEmpty) active = -1;
    }

    /// <summary>Resets the state, since an earlier component may have thrown between its widgets.</summary>
    internal static void BeginComponent()
    {
        Groups.Clear();
        Depth = 0;
        currentWindow = -1;
        group = new Group { Area = ToolArea.Screen, Clip = ToolArea.Screen };
    }

    private static void EndGroup()
    {
        var extent = group.Extent;
        group = Groups.Pop();
        Advance(extent);
    }

    /// <summary>
    /// `LeastWidth` can raise a fixed `Width`, and `FillsWidth` overrides both with the room left
    /// of the group.
    /// </summary>
    private static ToolArea Place(Vector2 size, ToolStyle style)
    {
        if (style.Width > 0) size.X = style.Width;
        if (style.Height > 0) size.Y = style.Height;
        size.X = Math.Max(size.X, style.LeastWidth);
        if (style.FillsWidth) size.X = group.Area.Right - group.Cursor.X;
        var area = new ToolArea(group.Cursor.X, group.Cursor.Y, size.X, size.Y);
        Advance(size);
        return area;
    }

    /// <summary>
    /// In a row, widgets of 50 x 30 and 70 x 20 give an extent of 128 x 30; `EndGroup` then moves
    /// the column down by 34.
    /// </summary>
    private static void Advance(Vector2 size)
    {
        if (group.IsRow)
        {
            group.Cursor.X += size.X + Spacing;
            group.Extent = new Vector2(group.Extent.X + size.X + Spacing, Math.Max(group.Extent.Y, size.Y));
            return;
        }
        group.Cursor.Y += size.Y + Spacing;
        group.Extent = new Vector2(Math.Max(group.Extent.X, size.X), group.Extent.Y + size.Y + Spacing);
    }

    /// <summary>A press belongs to the widget on which it began, until it ends.</summary>
    private static (bool IsDown, bool IsClicked) Touch(ToolArea area, out int id)
    {
        // Counted even without a touch, so that ids don't depend on input.
        id = nextId++;
        if (Input.Touches.IsEmpty) return default;
        var phase = Input.Touches[0].Phase;
        var isOver = group.Clip.Cut(area).Holds(Pointer) && !IsCovered(Pointer);
        if (phase == TouchPhase.Began && isOver) active = id;
        if (active != id) return default;
        // A press that ends elsewhere is no click.
        return phase == TouchPhase.Ended ? (false, isOver) : (true, false);
    }

    private static bool IsCovered(Vector2 point)
    {
        // Later windows lie above earlier ones, but in this pass they aren't known yet, so the
        // last pass's areas are used. Outside windows the index is -1, and every window covers.
        for (var i = currentWindow + 1; i < windowsBefore.Count; i++)
            if (windowsBefore[i].Holds(point)) return true;
        return false;
    }

    private static void BeginWindow(ToolArea area)
    {
        currentWindow = windows.Count;
        windows.Add(area);
        Groups.Push(group);
        // A window isn't cut off by the group in which it is called.
        group.Clip = ToolArea.Screen;
    }

    private static void EndWindow(ToolArea area)
    {
        // Dragging may have moved the window since `BeginWindow`; the next pass must test the new
        // place.
        CollectionsMarshal.AsSpan(windows)[currentWindow] = area;
        currentWindow = -1;
        group = Groups.Pop();
    }
}
