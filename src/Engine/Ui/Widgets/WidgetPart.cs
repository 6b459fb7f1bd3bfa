namespace Engine;

/// <summary>Marks the objects that a widget has made, so that the copy of the widget knows those of its original.</summary>
public sealed class WidgetPart : Component
{
    public static bool Is(SceneObject child) => child.Get<WidgetPart>() is not null;

    /// <summary>Destroys the parts below an object, before a copied widget makes its own.</summary>
    public static void DestroyBelow(SceneObject parent)
    {
        foreach (var child in parent.Children)
            if (Is(child)) child.Destroy();
    }
}
