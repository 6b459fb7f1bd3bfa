using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class SceneObject
{
    private readonly List<SceneObject> children = [];

    public SceneObject? Parent { get; private set; }

    /// <summary>Must not be changed during a loop over it; use a loop by index if a call may do so.</summary>
    [NotForScripts]
    public ReadOnlySpan<SceneObject> Children => CollectionsMarshal.AsSpan(children);

    public int ChildCount => children.Count;

    public SceneObject Root
    {
        get
        {
            var at = this;
            while (at.Parent is not null) at = at.Parent;
            return at;
        }
    }

    /// <summary>
    /// The index among the parent's children, or among the world's roots. Canvases draw and receive touches in this order.
    /// </summary>
    public int SiblingIndex
    {
        get => (Parent?.children ?? World.RootList).IndexOf(this);
        set
        {
            var siblings = Parent?.children ?? World.RootList;
            if (!siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            World.HierarchyChanged(this);
        }
    }

    public SceneObject Child(int index) => children[index];

    /// <summary>Moves the object below another one, or to the top level with null.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || IsDestroyed) return;
        if (parent is not null && (parent.IsDestroyed || parent.IsInside(this))) throw CannotMoveBelow(parent);
        if (IsStored != (parent?.IsStored ?? false))
            throw new InvalidOperationException("An object cannot move between a template and the world: copy it.");
        var (position, rotation, scale) = keepWorldPose ? (Position, Rotation, WorldScale) : default;
        if (Parent is null) World.RemoveRoot(this);
        else Parent.children.Remove(this);
        JoinParent(parent);
        if (keepWorldPose)
        {
            LocalScale = ScaleBelow(parent, scale);
            Rotation = rotation;
            Position = position;
        }
        if (!IsStored) RefreshActive();
        World.HierarchyChanged(this);
    }

    /// <summary>Whether this is the other object or a descendant of it.</summary>
    public bool IsInside(SceneObject other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    /// <summary>The child at a path such as "Body/Hand", even if it is hidden; null if there is none.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var at = this;
        foreach (var range in path.Split('/'))
        {
            var name = path[range];
            if (name.IsEmpty) continue;
            at = at.ChildNamed(name);
            if (at is null) return null;
        }
        return at;
    }

    /// <summary>The first descendant with the name, even if it is hidden.</summary>
    public SceneObject? FindAnywhere(string name)
    {
        foreach (var child in children)
            if (!child.IsDestroyed && child.Name == name) return child;
        foreach (var child in children)
            if (child.FindAnywhere(name) is { } found) return found;
        return null;
    }

    private InvalidOperationException CannotMoveBelow(SceneObject parent) => new($"\"{Name}\" cannot move below \"{parent}\".");

    private void JoinParent(SceneObject? parent)
    {
        Parent = parent;
        if (parent is not null) parent.children.Add(this);
        else if (!IsStored) World.AddRoot(this);
        InvalidateRect();
        InvalidatePose();
    }

    private SceneObject? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (!child.IsDestroyed && name.SequenceEqual(child.Name)) return child;
        return null;
    }
}
