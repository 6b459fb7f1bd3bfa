/// <summary>
/// A row of icons on a panel. Backgrounds, icons and marks have separate layers; missing items are copied from the first one.
/// </summary>
public abstract class IconStrip
{
    /// <summary>The strip's element list holds the three layers, then the three parts of the first item.</summary>
    private const int Parts = 3;

    private readonly SceneObject m_hudContent;
    private readonly SceneObject[] m_layers;
    private readonly List<SceneObject[]> m_items = [];
    private readonly int m_most;

    protected IconStrip(SceneObject content, int most)
    {
        (m_hudContent, m_most) = (content, most);
        var elements = content.GetBelow<ElementList>(hiddenToo: true)!.elementList!;
        m_layers = [.. elements.Take(Parts).Cast<SceneObject>()];
        m_items.Add([.. elements.Skip(Parts).Take(Parts).Cast<SceneObject>()]);
        content.Active = false;
    }

    public void SetItemActiveByIndex(int index, bool value)
    {
        foreach (var part in m_items[index]) part.Active = value;
    }

    /// <summary>Shows as many items as asked for, up to the row's maximum.</summary>
    /// <returns>The number of items shown.</returns>
    protected int Show(int count)
    {
        m_hudContent.Active = count > 0;
        count = Math.Min(count, m_most);
        while (m_items.Count < count) m_items.Add([.. m_items[0].Zip(m_layers, static (part, layer) => part.Copy(layer))]);
        for (var i = 0; i < m_items.Count; i++) SetItemActiveByIndex(i, i < count);
        return count;
    }

    protected UiImage Background(int index) => m_items[index][0].Get<UiImage>()!;

    protected UiImage Icon(int index) => m_items[index][1].Get<UiImage>()!;

    protected SceneObject Mark(int index) => m_items[index][2];
}
