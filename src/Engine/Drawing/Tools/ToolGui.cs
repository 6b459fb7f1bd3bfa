using System.Numerics;

namespace Engine;

/// <summary>
/// Immediate-mode widgets for developer tools. A widget is called in <see cref="Component.OnToolGui"/>, exists for this frame,
/// and returns its result at once. Widgets are placed one below the other by default, above everything else.
/// </summary>
public static partial class ToolGui
{
    private const float Padding = 8;
    private const float HeaderHeight = 34;

    private static int active = -1;
    private static int focused = -1;
    private static Vector2 grip;

    /// <summary>Lower depths are drawn above higher ones. It is 0 at the start of every component.</summary>
    public static int Depth { get; set; }

    public static void Label(string text, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        var size = Measure(text, style, 0);
        // In a row, texts are aligned with buttons.
        if (group.IsRow) size.Y += 2 * Padding;
        DrawText(Place(size, style), text, style, Alignment.Left);
    }

    /// <summary>True in the frame in which a press on the button ends there.</summary>
    public static bool Button(string text, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        return Button(Place(Measure(text, style, 2 * Padding), style), text, style);
    }

    public static bool Button(ToolArea area, string text, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        var (isDown, isClicked) = Touch(area, out _);
        Fill(area, isDown ? Color.Lerp(style.Background, Color.White, 0.25f) : style.Background);
        DrawText(area, text, style, Alignment.Centre);
        return isClicked;
    }

    /// <summary>Returns the new state.</summary>
    public static bool Toggle(bool isOn, string text, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        var size = Measure(text, style, 2 * Padding);
        var area = Place(size with { X = size.X + size.Y }, style);
        var box = new ToolArea(area.X, area.Y, area.Height, area.Height).Inset(Padding);
        Fill(box, style.Background);
        if (isOn) Fill(box.Inset(4), style.Color);
        DrawText(area with { X = area.X + area.Height + Padding / 2, Width = area.Width - area.Height }, text, style,
            Alignment.Left);
        return Touch(area, out _).IsClicked ? !isOn : isOn;
    }

    /// <summary>Returns the present text. A click starts writing at its end; Enter or a click elsewhere ends it.</summary>
    public static string TextField(string text, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        var size = Measure(text, style, 2 * Padding);
        var area = Place(size with { X = Math.Max(size.X, 160) }, style);
        var (_, isClicked) = Touch(area, out var id);
        if (isClicked) focused = id;
        else if (focused == id && (!Input.Touches.IsEmpty || Input.WasPressed(Key.Enter))) focused = -1;
        var writes = focused == id;
        if (writes)
        {
            text = Edit(text);
            Input.WriteAt(new Vector2(area.X + Padding, Screen.Height - area.Y - area.Height), area.Height);
        }
        Fill(area, writes ? Color.Parse("#0E131C") : style.Background);
        var shown = writes ? text + Input.Draft + (Clock.RealTime % 1 < 0.5f ? "|" : "") : text;
        DrawText(area.Inset(Padding / 2), shown, style, Alignment.Left);
        return text;
    }

    /// <summary>Returns the new value.</summary>
    public static float Slider(float value, float from, float to, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        var area = Place(new Vector2(240, style.FontSize + Padding), style);
        if (Touch(area, out _).IsDown) value = from + (to - from) * Math.Clamp((Pointer.X - area.X) / area.Width, 0, 1);
        var share = to == from ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);
        Fill(area with { Y = area.Y + area.Height / 2 - 3, Height = 6 }, style.Background);
        Fill(new ToolArea(area.X + share * (area.Width - 12), area.Y, 12, area.Height), style.Color);
        return value;
    }

    /// <summary>A vertical bar for a content that is higher than its view. Returns the new scroll position.</summary>
    public static float ScrollBar(ToolArea area, float scroll, float viewHeight, float contentHeight)
    {
        var most = Math.Max(contentHeight - viewHeight, 0);
        if (most <= 0) return 0;
        var thumb = Math.Clamp(area.Height * viewHeight / contentHeight, 24, area.Height);
        var way = Math.Max(area.Height - thumb, 1);
        if (Touch(area, out _).IsDown) scroll = (Pointer.Y - area.Y - thumb / 2) / way * most;
        scroll = Math.Clamp(scroll, 0, most);
        Fill(area, ToolStyle.Standard.Background);
        Fill(area with { Y = area.Y + scroll / most * way, Height = thumb }, Color.Parse("#8A93A0"));
        return scroll;
    }

    /// <summary>Shows a text of any length in an area, scrolled down by `scroll` units. Only visible lines cost time.</summary>
    public static void Text(ToolArea area, string text, float scroll, ToolStyle? style = null) =>
        DrawLines(area, text, scroll, style ?? ToolStyle.Standard);

    public static float HeightOf(string text, float width, ToolStyle? style = null) =>
        LayOut(NextSlot(), text, (style ?? ToolStyle.Standard) with { Wraps = true }, width).Size.Y;

    /// <summary>Shows a picture; a plain colour if `texture` is null.</summary>
    public static void Picture(ToolArea area, Texture? texture, Color color) => AddQuad(area, texture, color);

    /// <summary>
    /// A window that can be dragged by its title, whose height the style sets. Returns its present area. The content is below the
    /// title and is cut off at the window's edge.
    /// </summary>
    public static ToolArea Window(ToolArea area, string title, Action content, ToolStyle? style = null)
    {
        style ??= ToolStyle.Standard;
        BeginWindow(area);
        var header = area with { Height = style.Height > 0 ? style.Height : HeaderHeight };
        var wasActive = active;
        var (isDown, _) = Touch(header, out var id);
        if (isDown && wasActive != id) grip = Pointer - new Vector2(area.X, area.Y);
        else if (isDown) area = area with { X = Pointer.X - grip.X, Y = Pointer.Y - grip.Y };
        Fill(area, style.Background);
        // Enlarged, since letters of a large title may extend beyond its strip.
        var titleArea = new ToolArea(area.X + Padding, area.Y - Padding, area.Width - 2 * Padding, header.Height + 2 * Padding);
        DrawText(titleArea, title, style with { IsBold = true }, Alignment.Left);
        var body = area with { Y = area.Y + header.Height, Height = area.Height - header.Height };
        BeginArea(body.Inset(Padding));
        group.Clip = body;
        try
        {
            content();
        }
        finally
        {
            EndArea();
            EndWindow(area);
        }
        return area;
    }

    private static string Edit(string text)
    {
        foreach (var stroke in Input.Strokes)
        {
            if (stroke.Key == Key.Backspace && text.Length > 0)
                text = text[..^(char.IsLowSurrogate(text[^1]) && text.Length > 1 ? 2 : 1)];
            else if (stroke is { Key: Key.V, WithControl: true }) text += Input.Clipboard;
            else text += stroke.Text;
        }
        return text;
    }
}
