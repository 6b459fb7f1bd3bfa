namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>Whether a walk through the hierarchy, parents before their children, meets the other object first.</summary>
    public bool ComesAfter(SceneObject other)
    {
        if (this == other) return false;
        var (a, b) = (this, other);
        var (depthA, depthB) = (a.Depth, b.Depth);
        for (; depthA > depthB; depthA--) a = a.Parent!;
        for (; depthB > depthA; depthB--) b = b.Parent!;
        // One holds the other: the deeper one comes later.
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
