/// <summary>Puts what lies below it, or a canvas of its own, between the interface's layers. It works once, at its start.</summary>
[ForScripts]
public sealed partial class UIDepth : Component
{
    [Stored] public int order;

    /// <summary>Sorts by a canvas; else the renderers below are sorted.</summary>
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
