namespace MORV.EntityExt;

/// <summary>
/// The own sorting orders of a model or an effect. A panel gives its figure another order, to show it in front of the panel; in
/// the world, that order would cover all effects.
/// </summary>
internal readonly struct SortingOrders(SceneObject picture)
{
    private readonly (SceneRenderer Renderer, int Order)[] own =
        [.. picture.GetAllBelow<SceneRenderer>(hiddenToo: true).Select(static renderer => (renderer, renderer.SortingOrder))];

    public void Restore()
    {
        foreach (var (renderer, order) in own) renderer.SortingOrder = order;
    }
}
