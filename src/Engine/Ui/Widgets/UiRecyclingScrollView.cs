using System.Numerics;

namespace Engine;

/// <summary>
/// A vertical scroll view for long lists with rows of equal height. Only visible rows exist, and they are reused while scrolling.
/// </summary>
[ForScripts]
public sealed partial class UiRecyclingScrollView : UiScrollView
{
    /// <summary>A listener that fills the list anew for each row must not hold the frame for ever.</summary>
    private const int MostRounds = 1000;

    private readonly List<SceneObject> idleRows = [];
    private readonly Dictionary<int, SceneObject> shown = [];

    /// <summary>The numbers of the visible rows that were filled since the last `Refill`.</summary>
    private readonly HashSet<int> filled = [];
    private readonly List<int> leaving = [];
    private int count;
    private bool isShowing;

    /// <summary>Whether rows were removed since the visible ones were shown last.</summary>
    private bool hasFewer;

    /// <summary>Whether the visible rows have changed while they were being shown.</summary>
    private bool isStale;

    /// <summary>The template for rows, which sets their height. It stays hidden.</summary>
    [Stored] public UiRect? RowTemplate { get; set; }

    [Stored] public float Spacing { get; set; }

    /// <summary>Called with a row and its index before the row is shown.</summary>
    public Action<SceneObject, int>? FillRow { get; set; }

    public int Count
    {
        get => count;
        set
        {
            hasFewer |= value < count;
            count = Math.Max(value, 0);
            Refill();
        }
    }

    private float RowStep => RowTemplate!.Height + Spacing;

    /// <summary>Fills all visible rows again. A touch on a row and an input in it continue.</summary>
    public void Refill()
    {
        if (!RowTemplate.Exists() || !Content.Exists()) return;
        RowTemplate.Object.Active = false;
        Content.Height = Math.Max(count * RowStep - Spacing, 0);
        filled.Clear();
        ShowRows();
    }

    /// <summary>Scrolls a row to the window's upper edge, as far as possible.</summary>
    public void ScrollTo(int row)
    {
        if (!RowTemplate.Exists() || !Content.Exists()) return;
        var hidden = Math.Max(Content.Height - Window.Height, 0);
        if (hidden > 0) Position = new Vector2(0, 1 - Math.Clamp(row * RowStep / hidden, 0, 1));
    }

    /// <summary>A copied list creates its own rows.</summary>
    protected override void OnCreate()
    {
        if (Content.Exists()) WidgetPart.DestroyBelow(Content.Object);
    }

    protected override void OnEnable()
    {
        ScrollsAcross = false;
        base.OnEnable();
        Refill();
    }

    private protected override void ContentMoved() => ShowRows();

    private void ShowRows()
    {
        isStale = true;
        // Filling a row may change the list; the running call then begins again.
        if (isShowing) return;
        isShowing = true;
        for (var round = 0; isStale && round < MostRounds; round++)
        {
            if (!RowTemplate.Exists() || !Content.Exists() || RowStep <= 0) break;
            isStale = false;
            var top = Vector3.Transform(new Vector3(0, Content.Max.Y, 0), ToWindow(Content.Object)).Y - Window.Max.Y;
            var first = Math.Max((int)(top / RowStep), 0);
            var last = Math.Min((int)((top + Window.Height) / RowStep), count - 1);
            FreeRows(first, last);
            for (var number = first; number <= last && !isStale; number++)
                if (!filled.Contains(number)) Show(number);
        }
        isShowing = false;
    }

    private void Show(int number)
    {
        if (!shown.TryGetValue(number, out var row) || row.IsDestroyed) shown[number] = row = TakeRow();
        filled.Add(number);
        row.Rect!.Place(1, number * RowStep, RowTemplate!.Height);
        row.Active = true;
        if (FillRow is null) return;
        try
        {
            FillRow(row, number);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    private SceneObject TakeRow()
    {
        for (var i = idleRows.Count - 1; i >= 0; i--)
        {
            var free = idleRows[i];
            if (free.Exists() && UiEvents.IsInUse(free)) continue;
            idleRows.RemoveAt(i);
            if (free.Exists()) return free;
        }
        var row = RowTemplate!.Object.Copy(Content!.Object);
        row.Add<WidgetPart>();
        return row;
    }

    /// <summary>Frees all rows outside a range, except those that are touched.</summary>
    private void FreeRows(int first, int last)
    {
        leaving.Clear();
        foreach (var (number, row) in shown)
        {
            // With fewer rows, each may stand for something else, and a button that is held must not go on.
            if (number >= count || (hasFewer && UiEvents.IsHeld(row))
                || ((number < first || number > last) && !UiEvents.IsTouched(row))) leaving.Add(number);
        }
        hasFewer = false;
        // Hiding a row may end an input in it, and a listener to that end may fill the list again.
        for (var i = 0; i < leaving.Count; i++)
        {
            if (!shown.Remove(leaving[i], out var row)) continue;
            filled.Remove(leaving[i]);
            row.Active = false;
            idleRows.Add(row);
        }
    }
}
