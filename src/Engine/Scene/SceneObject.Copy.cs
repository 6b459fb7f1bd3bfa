namespace Engine;

public sealed partial class SceneObject
{
    [ThreadStatic] private static Stack<CopyTape>? idleTapes;

    /// <summary>
    /// An independent copy in the world, of a normal object or a template, with its name and present stored fields. References
    /// within the original refer to the copy's parts. Components' `OnCreate` is called once the copy is complete.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => CopyAll([this], parent, parent?.IsStored ?? false)[0];

    /// <summary>A copy outside the world, for use as a template.</summary>
    public SceneObject CopyStored() => CopyAll([this], null, stored: true)[0];

    /// <summary>Visits the object's own fields that templates store.</summary>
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

    /// <summary>Copies several trees together, so that references between them are kept in the copies.</summary>
    internal static SceneObject[] CopyAll(ReadOnlySpan<SceneObject> originals, SceneObject? parent, bool stored)
    {
        if (parent is { IsDestroyed: true }) throw originals[0].CannotMoveBelow(parent);
        idleTapes ??= new Stack<CopyTape>();
        var tape = idleTapes.Count > 0 ? idleTapes.Pop() : new CopyTape();
        var copies = new SceneObject[originals.Length];
        try
        {
            for (var i = 0; i < copies.Length; i++) copies[i] = originals[i].CopyTree(tape, null, stored);
            for (var i = 0; i < copies.Length; i++) originals[i].CopyFields(tape, copies[i]);
        }
        finally
        {
            tape.Clear();
            idleTapes.Push(tape);
        }
        // Added to the parent last, since the parent may be a part of the original.
        foreach (var copy in copies) copy.JoinParent(parent);
        if (stored) return copies;
        foreach (var copy in copies) copy.Awaken();
        return copies;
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
            if (IsLeftOut(component)) continue;
            var twin = component.Kind.Create();
            tape.Pair(component, twin);
            copy.AttachQuietly(twin);
        }
        foreach (var child in children)
            if (!IsLeftOut(child)) child.CopyTree(tape, copy, stored);
        return copy;
    }

    private void CopyFields(CopyTape tape, SceneObject copy)
    {
        var at = 0;
        foreach (var component in components)
            if (!IsLeftOut(component)) tape.Copy(component, copy.components[at++]);
        at = 0;
        foreach (var child in children)
            if (!IsLeftOut(child)) child.CopyFields(tape, copy.children[at++]);
    }

    /// <summary>Whether a part isn't copied: destroyed parts are left out, unless the whole original is destroyed.</summary>
    private bool IsLeftOut(Destroyable part) => part is Component { WasRemoved: true } || (part.IsDestroyed && !IsDestroyed);

    /// <summary>Activates a complete tree: calls `OnCreate` of all components from the top down, then enables them.</summary>
    private void Awaken()
    {
        CreateComponents();
        RefreshActive();
    }

    private void CreateComponents()
    {
        ForEachComponent(0, static (component, _) =>
        {
            try
            {
                component.Create();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
                component.DestroyNow();
            }
        });
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            child.CreateComponents();
            if (i >= children.Count || children[i] != child) i = -1;
        }
    }
}
