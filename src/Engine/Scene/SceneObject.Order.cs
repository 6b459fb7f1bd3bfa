namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>Whether a walk through the hierarchy, depth first, meets this object before the other.</summary>
    internal bool IsBefore(SceneObject other)
    {
        var (a, b) = (this, other);
        var (depthA, depthB) = (a.Depth, b.Depth);
        for (var i = depthA; i > depthB; i--) a = a.Parent!;
        for (var i = depthB; i > depthA; i--) b = b.Parent!;
        // One lies inside the other: parents come first.
        if (a == b) return depthA < depthB;
        while (a.Parent != b.Parent) (a, b) = (a.Parent!, b.Parent!);
        var siblings = a.Parent is null ? World.RootList : a.Parent.children;
        foreach (var sibling in siblings)
        {
            if (sibling == a) return true;
            if (sibling == b) return false;
        }
        return false;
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
