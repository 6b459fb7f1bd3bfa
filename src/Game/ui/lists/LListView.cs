using System.Globalization;

namespace Lui;

/// <summary>Items of different lengths one after the other, of which so many at most are kept and only those in view show.</summary>
public sealed partial class LListView : LScrollView
{
    /// <summary>The pivots of items.</summary>
    public static Vector2 HorizontalNodeAnchorPoint;
    public static Vector2 VerticalNodeAnchorPoint;

    private const string SampleTemplate = "Prefabs/list_cell";
    private const int SampleCount = 30;

    /// <summary>The most items kept; 0 for no end.</summary>
    [Stored] public int limitNum;

    /// <summary>What new items are copied from.</summary>
    [Stored] public SceneObject? itemTemplate;

    private float _layoutIndexSize;

    public LListView() => direction = ScrollDirection.VERTICAL;

    public List<SceneObject> nodeList { get; } = [];

    /// <summary>Hidden until they are taken again.</summary>
    public List<SceneObject> freeList { get; } = [];

    /// <summary>Left, bottom, width and height of what is in view, in the world.</summary>
    public Vector4 bounceBox { get; set; }

    public SceneObject getNodeAtIndex(int idx) => nodeList[idx];

    public void insertNodeAtLast(SceneObject? node) => Insert(node, nodeList.Count, nameof(insertNodeAtLast));

    public void insertNodeAtFront(SceneObject? node) => Insert(node, 0, nameof(insertNodeAtFront));

    public void insertNode(SceneObject? node, int idx) => Insert(node, Math.Min(idx, nodeList.Count), nameof(insertNodeAtLast));

    /// <summary>Takes an item out of the list and leaves it as it is, like the next ones; the others move with the next layout.</summary>
    public void removeNodeAtIndex(int idx)
    {
        if (nodeList.Count > 0) nodeList.RemoveAt(idx);
    }

    public void removeNode(SceneObject node) => nodeList.Remove(node);

    public void removeFrontNode() => removeNodeAtIndex(0);

    public void removeLastNode() => removeNodeAtIndex(nodeList.Count - 1);

    public void removeAllNodes() => nodeList.Clear();

    /// <summary>An item to fill: one that left the list, or a new one. Null without a template.</summary>
    public SceneObject? dequeueItem()
    {
        while (limitNum > 0 && freeList.Count > 0)
        {
            var free = freeList[0];
            freeList.RemoveAt(0);
            if (!free.Exists()) continue;
            free.Active = true;
            return free;
        }
        return itemTemplate?.Copy();
    }

    public void reloadData()
    {
        updateNodesPosition();
        if (direction == ScrollDirection.VERTICAL) setContentOffset(getContentOffset());
        relocateContainer();
    }

    protected override void onScrolling()
    {
        base.onScrolling();
        foreach (var node in nodeList)
        {
            var place = node.Position;
            node.Active = IsInView(place) || IsInView(place + new Vector3(0, node.Rect!.Height, 0));
        }
    }

    /// <summary>Fills itself with samples, so that a template can be judged without a panel.</summary>
    protected override void OnStart()
    {
        var (place, size) = (Object.Position, View.Size);
        bounceBox = new Vector4(place.X, place.Y, size.X, size.Y);
        itemTemplate = BuiltIn.Load<Template>(SampleTemplate)?.Root;
        limitNum = 10;
        for (var i = 0; i < SampleCount; i++)
        {
            if (dequeueItem() is not { } item) break;
            item.Rect!.Size = new Vector2(100, 40 + RandomSource.Range(0, 40));
            item.GetBelow<UiText>(hiddenToo: true)?.Text = i.ToString(CultureInfo.InvariantCulture);
            insertNodeAtLast(item);
        }
        reloadData();
    }

    private bool IsInView(Vector3 point) =>
        point.X >= bounceBox.X && point.X < bounceBox.X + bounceBox.Z && point.Y >= bounceBox.Y && point.Y < bounceBox.Y + bounceBox.W;

    private void Insert(SceneObject? node, int place, string operation)
    {
        if (node is null)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"LListView::{operation} node is null");
            return;
        }
        nodeList.Insert(place, node);
        if (limitNum <= 0) return;
        checkRecycleItem();
        reloadData();
    }

    private void checkRecycleItem()
    {
        while (nodeList.Count > limitNum)
        {
            nodeList[0].Active = false;
            freeList.Add(nodeList[0]);
            nodeList.RemoveAt(0);
        }
    }

    private void updateNodesPosition()
    {
        if (nodeList.Count == 0 || direction == ScrollDirection.BOTH) return;
        _layoutIndexSize = 0;
        if (direction == ScrollDirection.HORIZONTAL)
        {
            foreach (var node in nodeList)
            {
                node.Rect!.Pivot = HorizontalNodeAnchorPoint;
                node.LocalPosition = new Vector3(_layoutIndexSize, 0, 0);
                _layoutIndexSize += node.Rect.Width;
            }
            return;
        }
        foreach (var node in nodeList) _layoutIndexSize += node.Rect!.Height;
        var top = Math.Max(View.Height, _layoutIndexSize);
        setContainerSize(new Vector2(View.Width, top));
        foreach (var node in nodeList)
        {
            node.Rect!.Pivot = VerticalNodeAnchorPoint;
            node.SetParent(container);
            top -= node.Rect.Height;
            node.LocalPosition = new Vector3(0, top, 0);
        }
    }
}
