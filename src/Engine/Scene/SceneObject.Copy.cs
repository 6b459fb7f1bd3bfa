namespace Engine;

public sealed partial class SceneObject
{
    [ThreadStatic] private static Stack<CopyTape>? idleTapes;

    /// <summary>
    /// An independent copy in the world, of a live object or of a template: same name, stored fields as they are now,
    /// references into the original pointing into the copy. Creation steps run once the whole copy stands.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => CopyAll([this], parent, parent?.IsStored ?? false)[0];

    /// <summary>A copy outside the world, to be kept as a template.</summary>
    public SceneObject CopyStored() => CopyAll([this], null, stored: true)[0];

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

    /// <summary>Copies several trees as one piece: references between them hold in the copies too.</summary>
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
        // They join their parent only now that they are whole: it may be a part of the original.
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

    /// <summary>Destroyed parts stay behind, unless the whole is.</summary>
    private bool IsLeftOut(Destroyable part) => part is Component { WasRemoved: true } || (part.IsDestroyed && !IsDestroyed);

    /// <summary>Makes a freshly filled tree live: creation steps from the top down, then enabling.</summary>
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
