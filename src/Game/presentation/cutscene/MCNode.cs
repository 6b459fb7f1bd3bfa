using System.Drawing;

namespace DAruviva;

/// <summary>
/// A node of a running story. `parent` and `child` hold the neighbours' numbers; `MovieExcute` adds the nodes themselves.
/// </summary>
public sealed class MCNode
{
    public string title = "";
    public int mid;
    public NodeType mcType;

    /// <summary>The node has finished, or counts as finished from the start.</summary>
    public bool isOn;

    public Vector3 pos;
    public Vector3 rot;
    public string value = "";
    public string value2 = "";
    public List<int> parent = [];
    public List<int> child = [];

    /// <summary>The points of a curved path.</summary>
    public List<Vector3> points = [];

    /// <summary>The node's rectangle in editing tools.</summary>
    public RectangleF rect;

    /// <summary>An actor's object; null before it is created and after it is removed.</summary>
    public SceneObject? root;

    private readonly List<MCNode> _parent = [];
    private readonly List<MCNode> _child = [];

    public MCNode() { }

    public MCNode(MCNodeSerialize stored)
    {
        (title, mid, mcType, isOn) = (stored.title, stored.mid, stored.mcType, stored.isOn);
        (value, value2, parent, child) = (stored.value, stored.value2, stored.parent, stored.child);
        (pos, rot) = (ToVector(stored.pos), ToVector(stored.rot));
        points = stored.points.ConvertAll(ToVector);
    }

    public List<MCNode> GetChild() => _child;

    public MCNode? GetChild(int index) => index < _child.Count ? _child[index] : null;

    public List<MCNode> GetParent() => _parent;

    public MCNode? GetParent(int index) => index < _parent.Count ? _parent[index] : null;

    public void AddChild(MCNode node) => Add(node, child, _child);

    public void AddParent(MCNode node) => Add(node, parent, _parent);

    public void RemoveChild(MCNode node) => Remove(node, child, _child);

    public void RemoveParent(MCNode node) => Remove(node, parent, _parent);

    public bool IsChildOf(MCNode node) => parent.Contains(node.mid);

    public bool IsParentOf(MCNode node) => child.Contains(node.mid);

    public void SetRootPos(Vector3 position)
    {
        if (root.IfExists() is { } actor) actor.Position = position;
    }

    public void SetRootRot(Vector3 angles)
    {
        if (root.IfExists() is { } actor) actor.Rotation = Space.FromAngles(angles);
    }

    public void ResetRootPos() => SetRootPos(pos);

    public void ResetRootRot() => SetRootRot(rot);

    private static void Add(MCNode node, List<int> ids, List<MCNode> nodes)
    {
        if (!ids.Contains(node.mid)) ids.Add(node.mid);
        if (!nodes.Contains(node)) nodes.Add(node);
    }

    private static void Remove(MCNode node, List<int> ids, List<MCNode> nodes)
    {
        ids.Remove(node.mid);
        if (nodes.FindIndex(other => other.mid == node.mid) is >= 0 and var place) nodes.RemoveAt(place);
    }

    private static Vector3 ToVector(float[] place) => new(place[0], place[1], place[2]);
}
