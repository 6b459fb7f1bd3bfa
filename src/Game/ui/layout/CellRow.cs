namespace com.game.uiBase;

/// <summary>
/// A row or column of cells of equal size. Missing cells are copied from the first one, surplus cells are hidden.
/// </summary>
[ForScripts]
public abstract partial class CellRow : Component
{
    /// <summary>The size of every cell.</summary>
    [Stored] public Vector2 cellSize;

    /// <summary>The distance between two cells.</summary>
    [Stored] public float space;

    /// <summary>The cell from which others are copied.</summary>
    [Stored] public SceneObject? orgGo;

    private protected readonly List<UiRect> cellList = [];

    /// <summary>The length of all cells, with the space after the last one.</summary>
    private protected float reach;

    /// <summary>
    /// Whether the cells must be placed when the group is filled next, since they joined it before a script set their size, or
    /// since one of them was destroyed.
    /// </summary>
    private bool awaitsPlaces;

    private protected UiRect Rect => Object.GetOrAdd<UiRect>();

    private protected abstract float CellLength { get; }

    public SceneObject GetCell(int index) => cellList[index].Object;

    /// <summary>Adds an object after the cells. It doesn't count as a cell and is never hidden.</summary>
    public virtual void AddCell(SceneObject cell)
    {
        PlaceWaiting(hiddenToo: false);
        cell.SetParent(Object, keepWorldPose: false);
        Append(cell.GetOrAdd<UiRect>());
    }

    /// <summary>Shows so many cells.</summary>
    public virtual void ShowCell(int count)
    {
        if (cellList.RemoveAll(static cell => cell.IsDestroyed) > 0) (awaitsPlaces, reach) = (true, 0);
        PlaceWaiting(hiddenToo: true);
        reach = 0;
        for (var i = 0; i < count; i++)
        {
            if (i == cellList.Count) AddCopy();
            else reach = StartOf(cellList[i]) + CellLength + space;
            cellList[i].Object.Active = true;
        }
        for (var i = count; i < cellList.Count; i++) cellList[i].Object.Active = false;
    }

    private protected void Adopt(SceneObject cell)
    {
        cellList.Add(cell.GetOrAdd<UiRect>());
        awaitsPlaces = cellSize == Vector2.Zero;
        if (!awaitsPlaces) Append(cellList[^1]);
    }

    /// <summary>The distance from the group's corner to the start of a cell.</summary>
    private protected abstract float StartOf(UiRect cell);

    private protected abstract Vector2 PlaceAt(float start);

    /// <summary>Sets the group's length to that of its cells.</summary>
    private protected abstract void FitLength();

    private void PlaceWaiting(bool hiddenToo)
    {
        if (!awaitsPlaces) return;
        awaitsPlaces = false;
        foreach (var cell in cellList)
            if (cell.Exists() && (hiddenToo || cell.Object.Active)) Append(cell);
    }

    private void AddCopy()
    {
        var cell = orgGo!.Copy(Object);
        cell.LocalScale = Vector3.One;
        Adopt(cell);
    }

    private void Append(UiRect cell)
    {
        (cell.Pivot, cell.AnchorMin, cell.AnchorMax) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        (cell.SizeOffset, cell.AnchoredPosition) = (cellSize, PlaceAt(reach));
        reach += CellLength + space;
        FitLength();
    }
}

/// <summary>Uses all its children as cells when it is created. Hiding cells doesn't make it narrower.</summary>
[ForScripts]
public sealed class CustomHorizontalLayoutGroup : CellRow
{
    private protected override float CellLength => cellSize.X;

    protected override void OnCreate()
    {
        for (var i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i).Exists()) Adopt(Object.Child(i));
    }

    private protected override float StartOf(UiRect cell) => cell.AnchoredPosition.X;

    private protected override Vector2 PlaceAt(float start) => new(start, 0);

    private protected override void FitLength() => Rect.Width = reach - space;
}

/// <summary>Uses its active children as cells when it is first shown or filled.</summary>
[ForScripts]
public sealed class CustomVerticalLayoutGroup : CellRow
{
    private bool isInitChild;

    private protected override float CellLength => cellSize.Y;

    /// <summary>The index of a cell; -1 for any other object.</summary>
    public int GetIndex(SceneObject cell) => cellList.FindIndex(rect => rect.Object == cell);

    /// <summary>The distance from the first cell's top to the last one's bottom.</summary>
    public float GetHeight() => Math.Max(reach - space, 0);

    public override void AddCell(SceneObject cell)
    {
        AdoptChildren();
        base.AddCell(cell);
    }

    public override void ShowCell(int count)
    {
        AdoptChildren();
        base.ShowCell(count);
        FitLength();
    }

    protected override void OnEnable() => AdoptChildren();

    private protected override float StartOf(UiRect cell) => -cell.AnchoredPosition.Y;

    private protected override Vector2 PlaceAt(float start) => new(0, -start);

    private protected override void FitLength() => Rect.Height = GetHeight();

    /// <summary>A hidden column may be filled before it is first shown.</summary>
    private void AdoptChildren()
    {
        if (isInitChild) return;
        (isInitChild, reach) = (true, 0);
        for (var i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i) is { Active: true, IsDestroyed: false } cell) Adopt(cell);
    }
}
