namespace com.game.uiBase;

/// <summary>
/// Menus with a header, each of which opens a list of items below it. Removed menus and items are hidden and reused, the first
/// free one first.
/// </summary>
[ForScripts]
public sealed partial class SmartMenu : Component
{
    /// <summary>Sets an image's sprite by name; the last argument asks for the sprite's own size.</summary>
    public static Action<UiImage, string, bool>? SetSpriteAction;

    private static readonly bool resets = GameReset.Join(static () => SetSpriteAction = null);
    private static readonly Color ClosedTitle = Color.FromBytes(145, 73, 30);

    [Stored] public float MenuHeight = 70;
    [Stored] public float SubMenuHeight = 60;

    /// <summary>The sprites behind the header of an open menu and of a closed one.</summary>
    [Stored] public Sprite? image_focus;
    [Stored] public Sprite? image_unfocus;

    /// <summary>Called with the indices of the menu and of the chosen item.</summary>
    public Action<int, int>? OnValueChange;

    /// <summary>Called with the index of the menu whose header was clicked.</summary>
    public Action<int>? OnClickMenuCallback;

    private readonly List<MenuClass> menus = [];
    private SceneObject? SubViewTemplate;
    private UiRect ViewPortRect = null!;

    /// <summary>The index of the header that was clicked last.</summary>
    private int lastMenu = -1;

    public SceneObject? Content { get; private set; }

    public UiRect? ContentRect => Content?.Rect;

    /// <summary>Finds the child objects; later calls do nothing.</summary>
    public void Init()
    {
        if (Content is not null) return;
        ViewPortRect = Object.Parent!.Rect!;
        Content = Object.Find("Viewport/Content")!;
        Content.LocalPosition = Vector3.Zero;
        SubViewTemplate = Content.Find("SubView")!;
        WidgetPart.DestroyBelow(Content);
        SubViewTemplate.Active = false;
        SubViewTemplate.Find("Menu")!.GetOrAdd<UiLayoutElement>().LeastHeight = MenuHeight;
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

    public void SetMenuActive(int menu, bool isOpen)
    {
        if (Find(menu) is not { } found) return;
        found.IsOpen = isOpen;
        Highlight(found, isOpen);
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

    /// <summary>The object of a menu's header.</summary>
    public SceneObject? GetMenu(int menu)
    {
        if (Find(menu) is { } found) return found.Header;
        EngineLog.Error("GetMenu failed! Index start from 0.");
        return null;
    }

    /// <summary>The object with an item's text; null for an unknown item.</summary>
    public SceneObject? GetSubMenuPivot(int menu, int item)
    {
        if (Find(menu) is { } found) return found.Find(item)?.Pivot;
        EngineLog.Error("Get menu pivot failed! Index start from 0.");
        return null;
    }

    /// <summary>The number of menus in use.</summary>
    public int GetMenuInView() => menus.Count(static menu => menu.IsInUse);

    public int GetSubMenusCount(int menu)
    {
        if (Find(menu) is { } found) return found.ItemCount;
        EngineLog.Error("GetSubMenusCount() failed! Index start from 0.");
        return 0;
    }

    /// <summary>Opens or closes a menu like a click on its header, and closes the one that was clicked before.</summary>
    public void OnClickMenu(int menu)
    {
        if (Find(menu) is not { } clicked) return;
        if (lastMenu != menu && Find(lastMenu) is { } last)
        {
            Highlight(last, false);
            last.IsOpen = false;
        }
        Highlight(clicked, true);
        clicked.IsOpen = !clicked.IsOpen;
        lastMenu = menu;
        StartRoutine(ScrollTo(clicked.Header.Parent!));
        // Called last, since it may open another menu.
        OnClickMenuCallback?.Invoke(menu);
    }

    public void ResetScrollToTop(float paddingTop)
    {
        Init();
        Get<UiScrollView>()?.Stop();
        Content!.LocalPosition = new Vector3(0, paddingTop, 0);
    }

    protected override void OnStart() => Init();

    private static void SetSprite(UiImage? image, string spriteName)
    {
        if (image is not null) SetSpriteAction?.Invoke(image, spriteName, false);
    }

    private MenuClass? Find(int menu) => (uint)menu < (uint)menus.Count ? menus[menu] : null;

    private void Highlight(MenuClass menu, bool isFocused)
    {
        menu.Title.Color = isFocused ? Color.White : ClosedTitle;
        var sprite = isFocused ? image_focus : image_unfocus;
        if (!sprite.Exists()) EngineLog.Error("Set Menu Image Faild! Check 'SmartMenu.image_focus/image_unfocus'");
        else menu.Background?.Sprite = sprite;
    }

    /// <summary>Scrolls a header to the top, as far as possible. Waits for the layout first, which a hidden menu lacks.</summary>
    private IEnumerator<Wait> ScrollTo(SceneObject menu)
    {
        // A click that closes the panel must not scroll it when it is opened again.
        var wasHidden = !Object.ActiveInScene;
        do yield return Wait.FrameEnd;
        while (wasHidden && !Object.ActiveInScene);
        Get<UiScrollView>()?.Stop();
        var (content, view) = (ContentRect!.Height, ViewPortRect.Height);
        var way = ContentRect.Max.Y - menu.LocalPosition.Y - menu.Rect!.Max.Y;
        ContentRect.AnchoredPosition = ContentRect.AnchoredPosition with
        {
            Y = content < view ? 0 : Math.Min(way, content - view),
        };
    }
}
