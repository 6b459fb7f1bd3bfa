using UIExtend;

namespace com.game.uiBase;

/// <summary>A button that opens a list of items, which can have red marks.</summary>
[ForScripts]
public sealed class DropDown2 : Component
{
    private readonly List<BItem> menu = [];
    private SceneObject scroll = null!;
    private SceneObject templet = null!;
    private SceneObject content = null!;
    private SceneObject red_main = null!;
    private UiText text_main = null!;
    private Action<int>? callback;
    private int _value;

    /// <summary>
    /// The index of the chosen item, whose text is shown; negative for none. Setting it doesn't call a listener.
    /// </summary>
    public int value
    {
        get => _value;
        set
        {
            _value = value;
            if (Find(value) is { } item) text_main.Text = item.Text.Text;
        }
    }

    /// <summary>Finds the child objects. Must be called first.</summary>
    public void Init()
    {
        var main = Object.Find("btn_drop")!;
        (text_main, red_main) = (main.Find("Text")!.Get<UiText>()!, main.Find("red")!);
        (scroll, templet) = (Object.Find("scroll")!, Object.Find("templet")!);
        content = scroll.Find("Viewport/Content")!;
        if (menu.Count == 0) WidgetPart.DestroyBelow(content);
        (scroll.Active, templet.Active, red_main.Active) = (false, false, false);
        main.Get<UiButton>()!.Clicked += () => scroll.Active = true;
        UIEventHandlerBase.AddSingleListener(scroll.Find("mask"), UIEventType.ON_POINTER_CLICK, (_, _) => scroll.Active = false);
    }

    public void AddButton(string name)
    {
        var (root, index) = (templet.Copy(content), menu.Count);
        root.Add<WidgetPart>();
        root.LocalScale = Vector3.One;
        root.Active = true;
        var item = new BItem(root, root.Find("Text")!.Get<UiText>()!, root.Find("red")!);
        item.Text.Text = name;
        item.Red.Active = false;
        root.GetOrAdd<UiButton>().Clicked = () => Choose(index);
        menu.Add(item);
    }

    public void SetRedMain(bool isShow) => red_main.Active = isShow;

    public void SetIndexRed(int index, bool isShow) => Find(index)?.Red.Active = isShow;

    /// <summary>Removes all items.</summary>
    public void Clear()
    {
        foreach (var item in menu) item.Root.Destroy();
        menu.Clear();
    }

    /// <summary>The function gets the index of the chosen item, and must set `value` itself.</summary>
    public void AddOnLvChange(LuaFunction luaFunc) => callback += new ScriptListener(luaFunc).Call;

    private BItem? Find(int index) => (uint)index < (uint)menu.Count ? menu[index] : null;

    private void Choose(int index)
    {
        callback?.Invoke(index);
        scroll.Active = false;
    }

    private sealed record BItem(SceneObject Root, UiText Text, SceneObject Red);
}
