namespace com.game.uiBase;

/// <summary>Equally large cells one after the other. It grows by copies of one cell and hides what it does not need.</summary>
[ForScripts]
public abstract partial class CellRow : Component
{
    /// <summary>The size of every cell.</summary>
    [Stored] public Vector2 cellSize;

    /// <summary>From cell to cell.</summary>
    [Stored] public float space;

    /// <summary>What further cells are copied from.</summary>
    [Stored] public SceneObject? orgGo;

    private protected readonly List<UiRect> cellList = [];

    /// <summary>How far the cells reach, and the space behind the last one.</summary>
    private protected float reach;

    private protected UiRect Rect => Object.GetOrAdd<UiRect>();

    private protected abstract float CellLength { get; }

    public SceneObject GetCell(int index) => cellList[index].Object;

    /// <summary>Lays an object out behind the others. The group neither counts nor hides it.</summary>
    public void AddCell(SceneObject cell)
    {
        cell.SetParent(Object, keepWorldPose: false);
        Append(cell.GetOrAdd<UiRect>());
    }

    /// <summary>Shows so many cells.</summary>
    public virtual void ShowCell(int count)
    {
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
        Append(cellList[^1]);
    }

    /// <summary>How far from the group's corner a cell begins.</summary>
    private protected abstract float StartOf(UiRect cell);

    private protected abstract Vector2 PlaceAt(float start);

    /// <summary>Makes the group as long as its cells.</summary>
    private protected abstract void FitLength();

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

/// <summary>Takes over all its children when it is made. Its width never shrinks with the cells it shows.</summary>
[ForScripts]
public sealed class CustomHorizontalLayoutGroup : CellRow
{
    private protected override float CellLength => cellSize.X;

    protected override void OnCreate()
    {
        for (var i = 0; i < Object.ChildCount; i++) Adopt(Object.Child(i));
    }

    private protected override float StartOf(UiRect cell) => cell.AnchoredPosition.X;

    private protected override Vector2 PlaceAt(float start) => new(start, 0);

    private protected override void FitLength() => Rect.Width = reach - space;
}

/// <summary>Takes over its active children when it first shows.</summary>
[ForScripts]
public sealed class CustomVerticalLayoutGroup : CellRow
{
    private bool isInitChild;

    private protected override float CellLength => cellSize.Y;

    /// <summary>-1 for an object that is no cell of the group.</summary>
    public int GetIndex(SceneObject cell) => cellList.FindIndex(rect => rect.Object == cell);

    /// <summary>From the first cell's top to the last one's bottom.</summary>
    public float GetHeight() => Math.Max(reach - space, 0);

    public override void ShowCell(int count)
    {
        base.ShowCell(count);
        FitLength();
    }

    protected override void OnEnable()
    {
        if (isInitChild) return;
        isInitChild = true;
        for (var i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i).Active) Adopt(Object.Child(i));
    }

    private protected override float StartOf(UiRect cell) => -cell.AnchoredPosition.Y;

    private protected override Vector2 PlaceAt(float start) => new(0, -start);

    private protected override void FitLength() => Rect.Height = GetHeight();
}
