namespace com.game.uiBase;

/// <summary>Sorts its object's renderer between the interface's layers.</summary>
public sealed partial class SortOrderTool : Component
{
    [Stored] public int order = 21;

    protected override void OnStart()
    {
        if (Get<SceneRenderer>() is { } renderer) renderer.SortingOrder = order;
    }
}
