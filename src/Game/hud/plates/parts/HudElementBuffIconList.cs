/*
 * Shows one icon per buff and reuses its items from call to call. Initialize collects the items
 * that the template brings; SetBuffIconList adds copies when there are too few, hides those left
 * over and then derives the part's size from the grid.
 */
using System.Globalization;

namespace UIHud;

/// <summary>The icons of an entity's buffs.</summary>
public sealed class HudElementBuffIconList : HudElementBase
{
    private readonly List<Item> items = [];
    private UiGridLayout m_hudContentGrid = null!;

    private sealed record Item(SceneObject Object, UiImage Icon, UiText Count);

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_hudContentGrid = instance.Get<UiGridLayout>()!;
        foreach (var item in instance.GetAllBelow<ElementList>(hiddenToo: true)) AddItem(item);
    }

    public void AddItem(ElementList item)
    {
        SpriteManager.Instance.SetImage(UtilsForUI.GetElementComponent<UiImage>(item, 0), "icon_BUFF_mengban", false);
        items.Add(new Item(
            item.Object, UtilsForUI.GetElementComponent<UiImage>(item, 1)!, UtilsForUI.GetElementComponent<UiText>(item, 2)!));
    }

    public void SetBuffIconList(List<BuffDataForLua> buffs)
    {
        // Copies the first item, so the template must bring at least one. The list never shrinks:
        // with 5 items and 2 buffs, the last 3 are only hidden.
        while (items.Count < buffs.Count)
            AddItem(UtilsForUI.AddChild(m_elementGo, items[0].Object.Copy(m_elementGo))!.Get<ElementList>()!);
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Object.Active = i < buffs.Count;
            if (i >= buffs.Count) continue;
            SpriteManager.Instance.SetImage(items[i].Icon, buffs[i].icon, false);
            // A count is written from 2 up; otherwise the text is cleared, since a reused item may
            // still hold an older count.
            items[i].Count.Text = buffs[i].num > 1 ? buffs[i].num.ToString(CultureInfo.InvariantCulture) : "";
        }
        // The width has one gap fewer than columns in use: 6 buffs in 4 columns, with cells 20
        // wide and gaps of 2, give 3 * 22 + 20 = 86.
        var (columns, cell, spacing) = (m_hudContentGrid.LimitCount, m_hudContentGrid.CellSize, m_hudContentGrid.Spacing);
        m_elementRect.Size = m_wh = new Vector2(
            (Math.Min(buffs.Count, columns) - 1) * (cell.X + spacing.X) + cell.X,
            buffs.Count / columns * (cell.Y + spacing.Y) + cell.Y + 2);
    }
}
