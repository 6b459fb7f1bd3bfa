namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>Whether this object follows the other one in the hierarchy, where parents precede their children.</summary>
    public bool ComesAfter(SceneObject other)
    {
        if (this == other) return false;
        var (a, b) = (this, other);
        var (depthA, depthB) = (a.Depth, b.Depth);
        for (; depthA > depthB; depthA--) a = a.Parent!;
        for (; depthB > depthA; depthB--) b = b.Parent!;
        // One object contains the other: the inner one comes later.
        if (a == b) return a != this;
        while (a.Parent != b.Parent) (a, b) = (a.Parent!, b.Parent!);
        return a.SiblingIndex > b.SiblingIndex;
    }

    private int Depth
    {
        get
        {
            var depth = 0;
            for (var at = Parent; at is not null; at = at.Parent) depth++;
            return depth;
        }
    }
}
