using System.Globalization;

namespace MORV.EntityExt;

/// <summary>What buffs show: the colour of an element, and icons.</summary>
public sealed partial class BuffCtrl
{
    private static int GlobalStyleId;

    private bool m_needBuffIcon;
    private bool _groupChanged;

    /// <summary>The ids of styles count from 1.</summary>
    [NotForScripts]
    public static int NextStyleId => ++GlobalStyleId;

    /// <summary>Null until <see cref="ShowBuffIcon"/>.</summary>
    public List<BuffDataForLua>? BuffIconList { get; private set; }

    /// <summary>The element of the colour that is shown now.</summary>
    public int CurrentStyle { get; private set; } = Style.Normal;

    /// <summary>Sorted by priority, the highest first; only the first style is visible.</summary>
    private List<Style> Styles { get; } = [];

    /// <summary>Of styles with equal priority the newest is visible.</summary>
    public int AddStyle(int element, int priority)
    {
        var place = Styles.FindIndex(style => style.Priority <= priority);
        if (place < 0) place = Styles.Count;
        var id = NextStyleId;
        Styles.Insert(place, new Style(id, element, priority));
        if (place == 0) SetStyle(element);
        return id;
    }

    public void RemoveStyle(int id)
    {
        Styles.RemoveAll(style => style.Id == id);
        SetStyle(Styles is [var first, ..] ? first.Element : Style.Normal);
    }

    /// <summary>Starts to maintain `BuffIconList`.</summary>
    public void ShowBuffIcon()
    {
        m_needBuffIcon = true;
        BuffIconList = [];
        _groupChanged = true;
    }

    public void SetGroupChanged() => _groupChanged = true;

    internal void ShowStyle() =>
        Entity.SetMatFlash(AvatarFlashMainType.Buff, CurrentStyle, float.MaxValue, autoRecover: false);

    private void SetStyle(int element)
    {
        if (element == CurrentStyle) return;
        var old = CurrentStyle;
        CurrentStyle = element;
        // Only the colour ends: a burnt corpse must not reappear.
        if (element == Style.Normal) Entity.StopMatFlash(AvatarFlashMainType.Buff, old);
        else ShowStyle();
    }

    /// <summary>Other entities show only the buffs that the own hero gave; the hero shows all.</summary>
    private void UpdateBufferIconList()
    {
        if (!_groupChanged || !m_needBuffIcon || ScenesManager.Instance.currSceneType != SceneType.Fight) return;
        _groupChanged = false;
        var icons = BuffIconList!;
        icons.Clear();
        var hero = Global.Instance.roleId;
        foreach (var group in _groupSet.Groups)
        {
            var row = group.BaseConf;
            if (group.IsEmpty || string.IsNullOrEmpty(row.Icon) || (Entity.gid != hero && !group.HasAtk(hero))) continue;
            icons.Add(new BuffDataForLua
            {
                id = row.ID,
                icon = row.Icon,
                type = row.IsBenefit,
                name = row.Name,
                des = row.Des,
                startTime = group.StartTime,
                num = group.EnabledCount,
            });
        }
        // The id decides between buffs that began together: otherwise their icons could change places.
        icons.Sort(static (x, y) => (y.type, x.startTime, x.id).CompareTo((x.type, y.startTime, y.id)));
        ReportIcons();
    }

    private void ClearBuffIcons()
    {
        m_needBuffIcon = false;
        if (BuffIconList is not { Count: > 0 } icons) return;
        icons.Clear();
        ReportIcons();
    }

    private void ReportIcons()
    {
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_BUFF_ICON_LIST_CHANGE, Entity.gid);
        CoreDispatcher.DispatchToLua(CoreEvent.FIGHT_BUFF_ICON_LIST_CHANGE, Entity.gid.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The colour of a group of buffs.</summary>
    public readonly record struct Style(int Id, int Element, int Priority)
    {
        /// <summary>No colour.</summary>
        public const int Normal = -1;
    }
}
