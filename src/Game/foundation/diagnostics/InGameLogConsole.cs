/*
 * Collects log entries while enabled and draws them in a movable, scrollable window. Entries wait
 * in LogConsoleText until OnStep flushes them, and OnToolGui then draws the window with DrawText
 * as its content. LogConsoleWindow holds the scroll position and decides whether the view follows
 * new lines. A line's height is measured after the visible lines are drawn, so a new line counts
 * towards the scroll range from the next drawing on.
 */
using System.Globalization;

/// <summary>
/// A window over the game that shows the log of all threads. There is a single one, which survives scene changes.
/// </summary>
public sealed class InGameLogConsole : Component
{
    /// <summary>Many new lines at once are measured over several frames, so that the game doesn't stop.</summary>
    private const int MostMeasuredInFrame = 100;

    private const float WheelStep = 40;

    private static InGameLogConsole? _instance;

    private readonly LogConsoleText text = new();
    private readonly LogConsoleWindow window = new();
    private Action drawText = null!;
    private ToolStyle windowStyle = ToolStyle.Standard;
    private ToolStyle textStyle = ToolStyle.Standard;
    private bool hadFocus = true;
    private bool wasPaused;

    private static string Now => Clock.UtcNow.ToLocalTime().ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);

    /// <summary>The console, created if there is none.</summary>
    public static InGameLogConsole EnsureExists() =>
        _instance.IfExists() ?? new SceneObject("InGameLogConsole").Add<InGameLogConsole>();

    public static void Trace(string message)
    {
        // The console must exist before the message is logged, since it receives entries only once
        // it has subscribed.
        EnsureExists();
        EngineLog.Info($"[WSDBG] {Now} {message}");
    }

    public static void TraceError(string message)
    {
        EnsureExists();
        EngineLog.Error($"[WSDBG][ERR] {Now} {message}");
    }

    protected override void OnCreate()
    {
        if (_instance.Exists())
        {
            Object.Destroy();
            return;
        }
        _instance = this;
        Object.SurvivesSceneChange = true;
        drawText = DrawText;
        FitToScreen();
    }

    protected override void OnDestroy()
    {
        // A surplus console is destroyed too, and must not clear the reference to the one in use.
        if (_instance == this) _instance = null;
    }

    protected override void OnEnable() => EngineLog.Written += text.Add;

    protected override void OnDisable() => EngineLog.Written -= text.Add;

    protected override void OnStep()
    {
        NoteChange(ref hadFocus, GameWindow.HasFocus, "ApplicationFocus");
        NoteChange(ref wasPaused, GameWindow.IsHidden, "ApplicationPause");
        // Comes before the input steps, so that they test positions against the window's present
        // area.
        FitToScreen();
        // FollowNewLines compares with the scroll range of the last drawing, so it tells whether
        // the view was at the end before these lines came.
        if (text.Flush()) window.FollowNewLines();
        ScrollByWheel();
        ScrollByTouch();
    }

    protected override void OnToolGui() => window.MoveTo(ToolGui.Window(window.Rect, "Runtime Log", drawText, windowStyle));

    /// <summary>
    /// Input counts y from the bottom, the window from the top: on a screen 1080 high, y 1000
    /// becomes 80.
    /// </summary>
    private static Vector2 FromUpperLeft(Vector2 onScreen) => new(onScreen.X, Screen.Height - onScreen.Y);

    private void NoteChange(ref bool was, bool now, string what)
    {
        if (was == now) return;
        was = now;
        // Goes straight into the console's own text, not through EngineLog.
        text.Add("Console", $"{what}: {(now ? "true" : "false")}");
    }

    private void FitToScreen()
    {
        // Called every frame, but the styles are rebuilt only when the size differs. A width of
        // 1920 gives font sizes 35 and 31.
        if (!window.FitTo(Screen.Size)) return;
        windowStyle = new ToolStyle
        {
            FontSize = Math.Max(20, (int)MathF.Round(Screen.Width * 0.018f)),
            Color = Color.White,
            Background = Color.Black with { A = 0.82f },
            IsBold = true,
            Height = window.HeaderHeight,
        };
        textStyle = new ToolStyle
        {
            FontSize = Math.Max(18, (int)MathF.Round(Screen.Width * 0.016f)),
            Color = Color.White,
            Wraps = true,
        };
        // Width and font have changed, so every height is invalid; 0 makes MeasureNewLines measure
        // them again.
        foreach (var line in text.Lines) line.Height = 0;
    }

    private void ScrollByWheel()
    {
        if (Input.Wheel.Y == 0 || !window.View.Holds(FromUpperLeft(Input.MousePosition))) return;
        window.ScrollTo(window.ScrollPosition - Input.Wheel.Y * WheelStep);
    }

    private void ScrollByTouch()
    {
        if (Input.Touches.IsEmpty || Input.Touches[0].Phase == TouchPhase.Ended)
        {
            window.EndDrag();
            return;
        }
        // Only the first touch scrolls. DragText ignores it if it began outside the text.
        var touch = Input.Touches[0];
        window.DragText(touch.Id, FromUpperLeft(touch.Position), touch.Phase == TouchPhase.Began);
    }

    private void DrawText()
    {
        var height = 0f;
        foreach (var line in text.Lines) height += line.Height;
        // Must come before ScrollTo, which clamps to the range set here. A scroll bar that returns
        // the same position changes nothing, so the view goes on following new lines.
        window.Measure(height);
        window.ScrollTo(ToolGui.ScrollBar(window.ScrollBar, window.ScrollPosition, window.View.Height, height));
        DrawVisibleLines();
        // Following ends only when no line is left to measure; otherwise the view would stop above
        // lines whose height is still unknown.
        if (MeasureNewLines()) window.EndDrawing();
    }

    private void DrawVisibleLines()
    {
        var view = window.View;
        ToolGui.BeginArea(view);
        var top = view.Y - window.ScrollPosition;
        foreach (var line in text.Lines)
        {
            if (top >= view.Bottom) break;
            if (top + line.Height > view.Y)
                ToolGui.Text(new ToolArea(view.X, top, window.TextWidth, line.Height), line.Text, 0, textStyle);
            top += line.Height;
        }
        ToolGui.EndArea();
    }

    /// <summary>Measures new lines, which are at the end; true if there were none.</summary>
    private bool MeasureNewLines()
    {
        var lines = text.Lines;
        // Lines are added at the end and measured from the front, so the unmeasured ones form one
        // block at the end. 250 new lines take three passes of 100, 100 and 50; the fourth finds
        // none and returns true.
        var first = lines.Length;
        while (first > 0 && lines[first - 1].Height == 0) first--;
        var end = Math.Min(lines.Length, first + MostMeasuredInFrame);
        for (var i = first; i < end; i++) lines[i].Height = ToolGui.HeightOf(lines[i].Text, window.TextWidth, textStyle);
        return first == lines.Length;
    }
}
