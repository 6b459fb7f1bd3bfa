namespace Engine;

public sealed partial class SceneObject
{
    [ThreadStatic] private static Stack<CopyTape>? idleTapes;

    /// <summary>
    /// An independent copy in the world, of a live object or of a template: same name, stored fields as they are now,
    /// references into the original pointing into the copy. Creation steps run once the whole copy stands.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => CopyAs(parent, parent?.IsStored ?? false);

    /// <summary>A copy outside the world, to be kept as a template.</summary>
    public SceneObject CopyStored() => CopyAs(null, stored: true);

    /// <summary>Makes a freshly filled tree live: creation steps from the top down, then enabling.</summary>
    internal void Awaken()
    {
        CreateComponents();
        RefreshActive();
    }

    /// <summary>What templates keep of the object itself.</summary>
    internal void VisitOwnFields(StoredVisitor fields)
    {
        var (layer, tag) = (Layer, Tag);
        fields.Value("Layer", ref layer);
        fields.Text("Tag", ref tag!);
        fields.Value("Active", ref activeSelf);
        fields.Value("LocalPosition", ref localPosition);
        fields.Value("LocalRotation", ref localRotation);
        fields.Value("LocalScale", ref localScale);
        if (fields.Sets) (Layer, Tag) = (layer, tag ?? "");
    }

    private SceneObject CopyAs(SceneObject? parent, bool stored)
    {
        idleTapes ??= new Stack<CopyTape>();
        var tape = idleTapes.Count > 0 ? idleTapes.Pop() : new CopyTape();
        SceneObject copy;
        try
        {
            copy = CopyTree(tape, parent, stored);
            CopyFields(tape, copy);
        }
        finally
        {
            tape.Clear();
            idleTapes.Push(tape);
        }
        if (stored) return copy;
        if (parent is null) World.AddRoot(copy);
        copy.Awaken();
        return copy;
    }

    private SceneObject CopyTree(CopyTape tape, SceneObject? parent, bool stored)
    {
        var copy = new SceneObject(Name, parent, stored)
        {
            Layer = Layer,
            Tag = Tag,
            activeSelf = activeSelf,
            localPosition = localPosition,
            localRotation = localRotation,
            localScale = localScale,
        };
        tape.Pair(this, copy);
        foreach (var component in components)
        {
            if (component.WasRemoved) continue;
            var twin = component.Kind.Create();
            tape.Pair(component, twin);
            copy.AttachQuietly(twin);
        }
        foreach (var child in children)
            if (!child.IsDestroyed || IsDestroyed) child.CopyTree(tape, copy, stored);
        return copy;
    }

    private void CopyFields(CopyTape tape, SceneObject copy)
    {
        var at = 0;
        foreach (var component in components)
            if (!component.WasRemoved) tape.Copy(component, copy.components[at++]);
        at = 0;
        foreach (var child in children)
            if (!child.IsDestroyed || IsDestroyed) child.CopyFields(tape, copy.children[at++]);
    }

    private void CreateComponents()
    {
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.WasCreated) continue;
            try
            {
                component.Create();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
                component.DestroyNow();
                i--;
            }
        }
        for (var i = 0; i < children.Count; i++) children[i].CreateComponents();
    }
}
