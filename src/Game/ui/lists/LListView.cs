using System.Globalization;

namespace Lui;

/// <summary>A list of items of different lengths. Only visible ones are shown, and `limitNum` limits how many are kept.</summary>
public sealed partial class LListView : LScrollView
{
    /// <summary>The pivot that items get in horizontal and in vertical lists.</summary>
    public static Vector2 HorizontalNodeAnchorPoint;
    public static Vector2 VerticalNodeAnchorPoint;

    private const string SampleTemplate = "Prefabs/list_cell";
    private const int SampleCount = 30;

    /// <summary>The highest number of items; 0 for no limit.</summary>
    [Stored] public int limitNum;

    /// <summary>The template of new items.</summary>
    [Stored] public SceneObject? itemTemplate;

    private float _layoutIndexSize;

    public LListView() => direction = ScrollDirection.VERTICAL;

    public List<SceneObject> nodeList { get; } = [];

    /// <summary>Items that left the list because of its limit. They are hidden until they are reused.</summary>
    public List<SceneObject> freeList { get; } = [];

    /// <summary>The visible area in world units: left, bottom, width and height.</summary>
    public Vector4 bounceBox { get; set; }

    public SceneObject getNodeAtIndex(int idx) => nodeList[idx];

    public void insertNodeAtLast(SceneObject? node) => Insert(node, nodeList.Count, nameof(insertNodeAtLast));

    public void insertNodeAtFront(SceneObject? node) => Insert(node, 0, nameof(insertNodeAtFront));

    public void insertNode(SceneObject? node, int idx) => Insert(node, Math.Min(idx, nodeList.Count), nameof(insertNodeAtLast));

    /// <summary>
    /// Removes an item from the list without changing the item, as do the next methods. The others move with the next layout.
    /// </summary>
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

    /// <summary>Fills the list with sample items, to show a template without a panel.</summary>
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
        point.X >= bounceBox.X && point.X < bounceBox.X + bounceBox.Z
        && point.Y >= bounceBox.Y && point.Y < bounceBox.Y + bounceBox.W;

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
            node.SetParent(container, keepWorldPose: false);
            top -= node.Rect.Height;
            node.LocalPosition = new Vector3(0, top, 0);
        }
    }
}
