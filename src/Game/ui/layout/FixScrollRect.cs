namespace com.game.uiBase;

/// <summary>
/// A strip of cells behind a mask, moved by two buttons in steps of whole cells. A button is hidden if there are no further cells
/// on its side.
/// </summary>
[ForScripts]
public sealed partial class FixScrollRect : Component, IEndDrag
{
    private const float Tolerance = 0.01f;

    /// <summary>The button that shows later cells.</summary>
    [Stored] public UiButton? btnLeft;

    /// <summary>The button that shows earlier cells.</summary>
    [Stored] public UiButton? btnRight;

    /// <summary>Cells to move by at each click.</summary>
    [Stored] public int RunCount = 1;

    /// <summary>Speed in units a second.</summary>
    [Stored] public float moveSpeed = 100;

    private readonly List<UiRect> childList = [];
    private UiRect rtMask = null!;
    private UiRect rtContent = null!;
    private CustomHorizontalLayoutGroup gridCom = null!;
    private UiScrollView scrollRect = null!;
    private Tween? movement;

    /// <summary>The mask's width for which the buttons were shown.</summary>
    private float fittedWidth;

    /// <summary>How far the last cell extends beyond the mask.</summary>
    private float RoomLeft => childList.Count == 0 ? 0 : Math.Max(EndOf(childList[^1]) - rtMask.Width, 0);

    private float RoomRight => childList.Count == 0 ? 0 : Math.Max(-StartOf(childList[0]), 0);

    /// <summary>Adds all cells of the content to the known ones; `count` is only checked.</summary>
    public void AddCells(int count)
    {
        if (count > rtContent.Object.ChildCount)
            throw new ArgumentOutOfRangeException(nameof(count), count, "The content has fewer cells.");
        foreach (var cell in rtContent.Object.Children)
            if (cell.Exists()) childList.Add(cell.Rect!);
    }

    /// <summary>Finds the active cells of the content again.</summary>
    public void InitCellList()
    {
        childList.Clear();
        foreach (var cell in rtContent.Object.Children)
            if (cell.ActiveInScene && cell.Exists()) childList.Add(cell.Rect!);
    }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public void OnEndDrag(PointerEvent? e) { }

    /// <summary>Adds a cell that is already at its position.</summary>
    public void Add(SceneObject cell)
    {
        cell.SetParent(rtContent.Object);
        childList.Add(cell.GetOrAdd<UiRect>());
        SetButtonEnable();
    }

    public void SetButtonEnable()
    {
        btnLeft?.Object.Active = RoomLeft >= Tolerance;
        btnRight?.Object.Active = RoomRight >= Tolerance;
    }

    protected override void OnCreate()
    {
        var mask = Object.Find("Mask")!;
        rtMask = mask.GetOrAdd<UiRect>();
        var content = mask.Find("Content")!;
        rtContent = content.GetOrAdd<UiRect>();
        gridCom = content.GetOrAdd<CustomHorizontalLayoutGroup>();
        scrollRect = mask.GetOrAdd<UiScrollView>();
        if (scrollRect.Content is null) (scrollRect.Content, scrollRect.ScrollsUp) = (rtContent, false);
        scrollRect.Moved += _ => SetButtonEnable();
    }

    protected override void OnStart()
    {
        InitCellList();
        btnRight?.Clicked += () => Move(1, Math.Min(RoomRight, StepRight()));
        btnLeft?.Clicked += () => Move(-1, Math.Min(RoomLeft, StepLeft()));
        SetButtonEnable();
    }

    protected override void OnStep()
    {
        if (scrollRect.IsDragged) movement?.Stop();
        if (fittedWidth == rtMask.Width) return;
        fittedWidth = rtMask.Width;
        SetButtonEnable();
    }

    /// <summary>
    /// The distance of a cell from the mask's left edge. Not by way of world coordinates, which are all the same in a panel that
    /// has yet to grow.
    /// </summary>
    private float StartOf(UiRect cell) => rtContent.Object.LocalPosition.X + cell.Object.LocalPosition.X - rtMask.Min.X;

    private float EndOf(UiRect cell) => StartOf(cell) + cell.Width;

    /// <summary>The distance by which the first cell with `RunCount` cells before it moves to the mask's edge.</summary>
    private float StepLeft()
    {
        foreach (var cell in childList)
        {
            var length = cell.Width + gridCom.space;
            var passed = StartOf(cell) - RunCount * length - Tolerance;
            if (passed > -length && passed <= length) return MathF.Abs(StartOf(cell));
        }
        return 0;
    }

    private float StepRight()
    {
        for (var i = childList.Count - 1; i >= 0; i--)
        {
            var length = childList[i].Width + gridCom.space;
            var passed = EndOf(childList[i]) + RunCount * length + Tolerance;
            if (passed >= rtMask.Width - length && passed < rtMask.Width + length)
                return MathF.Abs(rtMask.Width - EndOf(childList[i]));
        }
        return 0;
    }

    private void Move(int direction, float way)
    {
        scrollRect.Stop();
        // An earlier movement would go on once this one has ended.
        movement?.Stop();
        var content = rtContent.Object;
        movement = content.TweenLocalX(content.LocalPosition.X + direction * way, way / moveSpeed).With(Ease.Linear).Unscaled();
    }
}
