/// <summary>
/// Sorts its children, or a canvas of its own, between the interface's layers. Applied once, when the component starts.
/// </summary>
[ForScripts]
public sealed partial class UIDepth : Component
{
    [Stored] public int order;

    /// <summary>With `isUI` a canvas is sorted; otherwise the renderers below the object.</summary>
    [Stored] public bool isUI;

    protected override void OnStart()
    {
        if (isUI)
        {
            var canvas = Object.GetOrAdd<Canvas>();
            (canvas.HasOwnOrder, canvas.SortingOrder) = (true, order);
            return;
        }
        foreach (var renderer in Object.GetAllBelow<SceneRenderer>(hiddenToo: true)) renderer.SortingOrder = order;
    }
}
