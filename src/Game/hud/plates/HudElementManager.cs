/*
 * Lends out plate parts and takes them back, with one list of idle parts per kind, and builds the
 * canvases on which pieces are drawn. Initialize must run first, since AddElement copies the
 * templates and AddLayer the pattern canvas that it stores. AddElement reuses an idle part or
 * makes a new one; RemoveElement keeps the part for later or disposes of it. A canvas is made when
 * the first piece asks for its number and stays until the next Initialize.
 */
using System.Globalization;

namespace UIHud;

/// <summary>The pools of idle parts, and the canvases on which each kind is drawn.</summary>
public sealed class HudElementManager : Singleton<HudElementManager>
{
    private readonly List<HudElementBase>[] m_disuseListDic = [.. HudPartKind.All.Select(static _ => new List<HudElementBase>())];

    /// <summary>The canvases by number, which is also their order.</summary>
    private readonly SortedList<int, SceneObject> m_layerDic = [];

    private SceneObject m_hudConent = null!;

    /// <summary>A hidden object with the templates and the idle parts.</summary>
    private SceneObject m_hudConentDisuse = null!;
    private SceneObject m_layer = null!;
    private SceneObject[] m_elementList = [];

    public void Initialize(SceneObject content, SceneObject disuse)
    {
        (m_hudConent, m_hudConentDisuse, m_layer) = (content, disuse, content.Child(0));
        m_elementList = [.. disuse.Get<ElementList>()!.elementList!.Cast<SceneObject>()];
        foreach (var template in m_elementList) template.Active = true;
        // Idle parts were copied from the former templates, so a repeated call drops them, along
        // with the old canvases.
        for (var kind = 0; kind < HudPartKind.All.Length; kind++) RemoveDisuseElement((HUD_UPDATE_ELEMENT)kind);
        foreach (var layer in m_layerDic.Values) layer.Destroy();
        m_layerDic.Clear();
    }

    /// <summary>Null for an unknown kind.</summary>
    public HudElementBase? AddElement(HUD_UPDATE_ELEMENT kind)
    {
        // The cast turns a negative number into a huge one, so one comparison rejects both ends:
        // -1 becomes 4294967295.
        if ((uint)kind >= HudPartKind.All.Length) return null;
        var idle = m_disuseListDic[(int)kind];
        HudElementBase element;
        if (idle.Count > 0)
        {
            element = idle[0];
            idle.RemoveAt(0);
        }
        else
        {
            var template = m_elementList[(int)kind];
            element = HudPartKind.All[(int)kind].Make();
            element.Initialize(kind, template, template.Copy(m_hudConentDisuse));
        }
        element.AddElement();
        return element;
    }

    public void RemoveElement(HUD_UPDATE_ELEMENT kind, HudElementBase element)
    {
        var idle = m_disuseListDic[(int)kind];
        // With a cap of 0, as for the slider, this is never true and each returned part is
        // disposed of.
        if (idle.Count < HudPartKind.All[(int)kind].PoolCap)
        {
            element.RemoveElement();
            idle.Add(element);
        }
        else
        {
            element.Dispose();
        }
    }

    public void RemoveDisuseElement(HUD_UPDATE_ELEMENT kind)
    {
        foreach (var element in m_disuseListDic[(int)kind]) element.Dispose();
        m_disuseListDic[(int)kind].Clear();
    }

    /// <summary>
    /// The two flags count only when this call creates the canvas; a later piece with the same
    /// number gets the canvas as it is.
    /// </summary>
    public void AddSceneObjectToLayer(SceneObject piece, int layer, bool takesClicks, bool isImage)
    {
        if (!m_layerDic.TryGetValue(layer, out var canvas)) canvas = AddLayer(layer, takesClicks, isImage);
        UtilsForUI.AddChild(canvas, piece);
    }

    public void RemoveSceneObjectToLayer(SceneObject piece) => UtilsForUI.AddChild(m_hudConentDisuse, piece);

    private SceneObject AddLayer(int number, bool takesClicks, bool isImage)
    {
        var layer = UtilsForUI.AddChild(m_hudConent, m_layer.Copy(m_hudConent))!;
        layer.Name = number.ToString(CultureInfo.InvariantCulture);
        layer.Active = true;
        if (takesClicks) layer.Add<UiRaycaster>();
        if (isImage) layer.Get<Canvas>()!.IsPixelPerfect = true;
        // Must come before the index is read. If canvases 3 and 7 exist, a new 5 gets index 1 and
        // sibling index 2, which puts it between them.
        m_layerDic[number] = layer;
        // The canvas that serves as the pattern lies below all others.
        layer.SiblingIndex = m_layerDic.IndexOfKey(number) + 1;
        return layer;
    }
}
