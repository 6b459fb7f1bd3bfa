namespace com.game.uiBase;

/// <summary>
/// Headers that each open a list of items below them. Nothing is destroyed: what was removed hides and is used again, the first free
/// place first.
/// </summary>
[ForScripts]
public sealed partial class SmartMenu : Component
{
    /// <summary>Between two headers.</summary>
    private const float HeaderGap = 2;

    /// <summary>Shows the sprite of a name, in its own size if asked to.</summary>
    public static Action<UiImage, string, bool>? SetSpriteAction;

    private static readonly bool resets = GameReset.Join(static () => SetSpriteAction = null);
    private static readonly Color ClosedTitle = Color.FromBytes(145, 73, 30);

    [Stored] public float MenuHeight = 70;
    [Stored] public float SubMenuHeight = 60;

    /// <summary>Behind the header of the open menu, and behind the others.</summary>
    [Stored] public Sprite? image_focus;
    [Stored] public Sprite? image_unfocus;

    /// <summary>An item was chosen: its menu's index and its own.</summary>
    public Action<int, int>? OnValueChange;

    /// <summary>A header was clicked.</summary>
    public Action<int>? OnClickMenuCallback;

    private readonly List<MenuClass> menus = [];
    private SceneObject? SubViewTemplate;
    private UiRect ViewPortRect = null!;

    /// <summary>The header that was clicked last.</summary>
    private int lastMenu = -1;

    public SceneObject? Content { get; private set; }

    public UiRect? ContentRect => Content?.Rect;

    /// <summary>Finds the parts, once.</summary>
    public void Init()
    {
        if (Content is not null) return;
        ViewPortRect = Object.Parent!.Rect!;
        Content = Object.Find("Viewport/Content")!;
        Content.LocalPosition = Vector3.Zero;
        SubViewTemplate = Content.Find("SubView")!;
        SubViewTemplate.Active = false;
        SubViewTemplate.Find("Menu")!.GetOrAdd<UiLayoutElement>().LeastHeight = MenuHeight;
        SubViewTemplate.Find("SubMenu")!.GetOrAdd<UiLayoutElement>().LeastHeight = SubMenuHeight;
        (Object.Rect!.OffsetMin, Object.Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        EngineLog.Info("Init SmartMenu.....");
    }

    public void AddOnValueChange(Action<int, int> action) => OnValueChange += action;

    public void AddMenu(string title)
    {
        Init();
        var menu = menus.Find(static menu => !menu.IsInUse);
        if (menu is null) menus.Add(menu = new MenuClass(this, SubViewTemplate!.Copy(Content), menus.Count));
        menu.IsInUse = true;
        menu.Title.Text = title;
    }

    public void AddSubMenu(int menu, string title) => Find(menu)?.AddItem(title);

    public void SetMenuTitle(int menu, string title) => Find(menu)?.Title.Text = title;

    public void SetMenuIcon(int menu, string spriteName) => SetSprite(Find(menu)?.Icon, spriteName);

    public void SetMenuSign(int menu, string spriteName) => SetSprite(Find(menu)?.Sign, spriteName);

    public void ShowMenuSign(int menu, bool isShow) => Find(menu)?.Sign?.Object.Active = isShow;

    /// <summary>Opens or closes a menu.</summary>
    public void SetMenuActive(int menu, bool isOpen)
    {
        if (Find(menu) is not { } found) return;
        found.IsOpen = isOpen;
        SetMenuImg(found, isOpen);
    }

    public void SetSubMenuActive(int menu, int item, bool isShow)
    {
        if (Find(menu)?.Find(item) is { } found) found.IsShown = isShow;
    }

    public void RemoveAllMenus()
    {
        foreach (var menu in menus) menu.IsInUse = false;
    }

    public void RemoveMenu(int menu)
    {
        if (Find(menu) is { } found) found.IsInUse = false;
    }

    public void RemoveAllSubMenus()
    {
        foreach (var menu in menus) menu.RemoveItems();
    }

    public void RemoveSubMenus(int menu) => Find(menu)?.RemoveItems();

    public void RemoveSubMenu(int menu, int item)
    {
        if (Find(menu)?.Find(item) is { } found) found.IsInUse = false;
    }

    /// <summary>The header's object.</summary>
    public SceneObject? GetMenu(int menu)
    {
        if (Find(menu) is { } found) return found.Header;
        EngineLog.Error("GetMenu failed! Index start from 0.");
        return null;
    }

    /// <summary>Where an item's text lies; null for an item that was never made.</summary>
    public SceneObject? GetSubMenuPivot(int menu, int item)
    {
        if (Find(menu) is { } found) return found.Find(item)?.Pivot;
        EngineLog.Error("Get menu pivot failed! Index start from 0.");
        return null;
    }

    /// <summary>How many menus are in use.</summary>
    public int GetMenuInView() => menus.Count(static menu => menu.IsInUse);

    public int GetSubMenusCount(int menu)
    {
        if (Find(menu) is { } found) return found.ItemCount;
        EngineLog.Error("GetSubMenusCount() failed! Index start from 0.");
        return 0;
    }

    /// <summary>Opens or closes the menu as a click on its header does. Another one that was clicked before closes.</summary>
    public void OnClickMenu(int menu)
    {
        if (Find(menu) is not { } clicked) return;
        if (lastMenu != menu && Find(lastMenu) is { } last)
        {
            SetMenuImg(last, false);
            last.IsOpen = false;
            last.Title.Color = ClosedTitle;
        }
        SetMenuImg(clicked, true);
        clicked.IsOpen = !clicked.IsOpen;
        clicked.Title.Color = Color.White;
        OnClickMenuCallback?.Invoke(menu);
        StartRoutine(ScrollTo(menu));
        lastMenu = menu;
    }

    public void ResetScrollToTop(float paddingTop)
    {
        Init();
        Content!.LocalPosition = new Vector3(0, paddingTop, 0);
    }

    protected override void OnStart() => Init();

    private static void SetSprite(UiImage? image, string spriteName)
    {
        if (image is not null) SetSpriteAction?.Invoke(image, spriteName, false);
    }

    private MenuClass? Find(int menu) => (uint)menu < (uint)menus.Count ? menus[menu] : null;

    private void SetMenuImg(MenuClass menu, bool isFocused)
    {
        var sprite = isFocused ? image_focus : image_unfocus;
        if (!sprite.Exists()) EngineLog.Error("Set Menu Image Faild! Check 'SmartMenu.image_focus/image_unfocus'");
        else menu.Background?.Sprite = sprite;
    }

    /// <summary>Brings a header to the top, as far as the content reaches. It waits until the layout has settled.</summary>
    private IEnumerator<Wait> ScrollTo(int menu)
    {
        yield return Wait.FrameEnd;
        var (content, view) = (ContentRect!.Height, ViewPortRect.Height);
        var way = menu * (MenuHeight + HeaderGap);
        ContentRect.AnchoredPosition = ContentRect.AnchoredPosition with
        {
            Y = content < view ? 0 : Math.Min(way, content - view),
        };
    }
}
