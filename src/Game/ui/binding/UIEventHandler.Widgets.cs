using Lui;

namespace UIExtend;

/// <summary>
/// Events of the kit's own widgets. Where a widget has room for one listener, a new one replaces the old one, and unbinding
/// removes any.
/// </summary>
public sealed partial class UIEventHandler
{
    /// <summary>The function gets the target, and whether it is pressed.</summary>
    public static Action? AddButtonPressListener(SceneObject? target, LuaFunction luaFunc) =>
        AddDelayPressListener(target, 0, luaFunc);

    /// <param name="delay">Scaled seconds until a press is reported.</param>
    public static Action? AddDelayPressListener(SceneObject? target, float delay, LuaFunction luaFunc)
    {
        if (!target.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        var undo = target.GetOrAdd<PressButton>().AddDelayListener(isDown => listener.Call(target, isDown), delay);
        return listener.UndoneBy(target, undo);
    }

    /// <summary>The function is called once for a tap, and repeatedly while the target is held.</summary>
    /// <param name="delay">Real seconds until a press counts as held.</param>
    /// <param name="interval">Seconds between two calls.</param>
    public static Action? AddLongPressButtonListener(SceneObject? target, LuaFunction luaFunc, float delay, float interval)
    {
        if (!target.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        var undo = target.GetOrAdd<LongPressButton>().AddListener(() => listener.Call(target), delay, interval);
        return listener.UndoneBy(target, undo);
    }

    /// <inheritdoc cref="AddLongPressButtonListener"/>
    public static Action? AddLongPressButtonListenerCs(SceneObject? target, Action action, float delay, float interval) =>
        target.Exists() ? target.GetOrAdd<LongPressButton>().AddListener(action, delay, interval) : null;

    /// <summary>
    /// The function gets a free cell, or nil, and an index. It returns the cell to show, or nothing for the free cell.
    /// </summary>
    public static Action? AddLTableViewDataSourceAdapterListener(LTableView? table, LuaFunction luaFunc)
    {
        if (!table.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            if (listener.Function is not { IsPresent: true } function || function.Ask(cell, index) is not [var shown, ..])
                return cell;
            return shown is null or LTableViewCell ? (LTableViewCell?)shown
                : throw new ScriptArgumentException($"a table view shows cells, not {shown}");
        };
        return listener.UndoneBy(table, () => table.onDataSourceAdapterHandler = null);
    }

    public static Action? AddLTableViewCenterIndexChangeListener(LTableView? table, LuaFunction luaFunc) => !table.Exists() ? null
        : Bind<Action<int>>(
            table, luaFunc, static l => l.Call, c => table.onCenterIndexChange = c, _ => table.onCenterIndexChange = null);

    /// <summary>The function gets the data of the clicked element.</summary>
    public static Action? AddLRichTextClickListener(LRichText? richText, LuaFunction luaFunc) => !richText.Exists() ? null
        : Bind<Action<string?>>(
            richText, luaFunc, static l => l.Call, c => richText.onClickHandler = c, _ => richText.onClickHandler = null);

    /// <summary>The function gets the data of a button and its red mark.</summary>
    public static Action? AddLRichTextClickButtonListener(LRichText? richText, LuaFunction luaFunc) => !richText.Exists() ? null
        : Bind<Action<string, SceneObject>>(
            richText, luaFunc, static l => l.Call,
            c => richText.onClickButtonHandler = c, _ => richText.onClickButtonHandler = null);

    /// <summary>The function gets the indices of the menu and the item.</summary>
    public static Action? AddSmartMenuValueChangeListener(SmartMenu? menu, LuaFunction luaFunc) => !menu.Exists() ? null
        : Bind<Action<int, int>>(
            menu, luaFunc, static l => l.Call, c => menu.OnValueChange += c, c => menu.OnValueChange -= c);

    /// <summary>The function gets the index of the menu whose header was clicked.</summary>
    public static Action? AddSmartMenuClickListener(SmartMenu? menu, LuaFunction luaFunc) => !menu.Exists() ? null
        : Bind<Action<int>>(
            menu, luaFunc, static l => l.Call, c => menu.OnClickMenuCallback += c, c => menu.OnClickMenuCallback -= c);
}
