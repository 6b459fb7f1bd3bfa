/*
 * Runs a menu of one column: a click on the object slides the items into the mask or out of it,
 * and a click on an item reports its index to the listeners and then closes the menu. Toggle
 * drives both directions and ignores clicks while a slide runs. Items are copies of an inactive
 * template; removed ones are hidden and reused, while DestroySubMenu drops them for good. Init
 * finds the child objects on the first call that needs them, which may come before OnStart.
 */
using UIExtend;

namespace com.game.uiBase;

/// <summary>A button whose items slide up from behind a mask.</summary>
public sealed partial class SmartMenuUp : Component
{
    private const float SlideSeconds = 0.5f;

    [Stored] public float SubMenuHeight = 70;

    private readonly List<SubMenu> menus = [];
    private Action<int>? OnValueChange;
    private UiRect? group;
    private SceneObject pivot = null!;
    private SceneObject mask = null!;
    private UiRect sign = null!;
    /// <summary>
    /// Toggle changes it only when its slide ends, so during a slide it still holds the old state.
    /// </summary>
    private bool isVisible;
    private Tween? slide;

    /// <summary>The number of items in use.</summary>
    public int curActive => menus.Count(static item => item.IsInUse);

    private bool IsSliding => slide is { IsDone: false };

    public void AddOnValueChange(Action<int> action) => OnValueChange += action;

    public void AddOnValueChange(LuaFunction luaFunc) => OnValueChange += new ScriptListener(luaFunc).Call;

    public bool IsMenuVisible() => isVisible;

    /// <summary>Reuses the first free item, or adds one. Without a title, a reused item keeps its old one.</summary>
    public void AddSubMenu(string? title)
    {
        Init();
        var item = menus.Find(static item => !item.IsInUse);
        if (item is null) menus.Add(item = Make(menus.Count));
        item.IsInUse = true;
        if (!string.IsNullOrEmpty(title))
        {
            item.Title?.Text = title;
            item.Title?.Object.Active = true;
        }
        HideColumn();
        ShowSign(true);
    }

    public void RemoveSubMenus()
    {
        // The items stay in the list, so a reused one keeps the index that its click handler
        // reports.
        foreach (var item in menus) item.IsInUse = false;
        ShowSign(false);
    }

    public void RemoveSubMenu(int index)
    {
        if ((uint)index < (uint)menus.Count) menus[index].IsInUse = false;
        else GameLogManager.Instance.LogError(GameLogDefine.Default, "RemoveSubMenu(index) faild! Index out of lenght.");
    }

    public SceneObject? GetSubMenu(int index)
    {
        if ((uint)index < (uint)menus.Count) return menus[index].Root;
        GameLogManager.Instance.LogError(GameLogDefine.Default, "GetSubMenu(index) faild! Index out of lenght.");
        return null;
    }

    /// <summary>Closes the menu and destroys all items.</summary>
    public void DestroySubMenu()
    {
        foreach (var item in menus) item.Root.Destroy();
        menus.Clear();
        // ShowSign runs Init, so the mask used below is set even if no item was ever added.
        ShowSign(false);
        SetSign(false);
        slide?.Stop();
        mask.Active = isVisible = false;
    }

    public void ResetToBeginning() => DestroySubMenu();

    public void ShowSign(bool isShow)
    {
        Init();
        sign.Object.Active = isShow;
    }

    public void SetSign(bool isOpen)
    {
        Init();
        sign.Object.LocalAngles = new Vector3(0, 0, isOpen ? 180 : 0);
    }

    protected override void OnStart() => Init();

    private void Init()
    {
        // A set group also marks that Init has run, so the click listener is added only once.
        if (group is not null) return;
        mask = Object.Find("Mask")!;
        group = mask.Find("SubMenus")!.Rect!;
        pivot = group.Object.Find("Pivot")!;
        pivot.GetOrAdd<UiLayoutElement>().LeastHeight = SubMenuHeight;
        pivot.Active = false;
        sign = Object.Find("Sign")!.Rect!;
        Listen(Object, Toggle);
    }

    private static void Listen(SceneObject target, Action action) =>
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK, (_, _) => action());

    private SubMenu Make(int index)
    {
        var root = pivot.Copy(group!.Object);
        root.LocalScale = Vector3.One;
        Listen(root, () =>
        {
            if (IsSliding) return;
            OnValueChange?.Invoke(index);
            // The listener may have closed the menu.
            if (isVisible) Toggle();
        });
        return new SubMenu(root, root.Find("Text")?.Get<UiText>());
    }

    /// <summary>Moves the items behind the mask when their height is known.</summary>
    private void HideColumn()
    {
        if (Object.ActiveInScene && !isVisible) StartRoutine(HideLater());

        IEnumerator<Wait> HideLater()
        {
            yield return Wait.FrameEnd;
            // Checked again after the wait, because a click may have opened the menu in the
            // meantime, and the column must not jump back then.
            if (!isVisible && !IsSliding) PlaceColumn(-group!.Height);
        }
    }

    private void PlaceColumn(float y) => group!.Object.LocalPosition = group.Object.LocalPosition with { Y = y };

    private void Toggle()
    {
        if (IsSliding) return;
        // The items can be seen only while the mask is active, so it goes on before the slide;
        // after closing, the slide's last step turns it off.
        mask.Active = true;
        if (!isVisible)
        {
            // Items that were added while the mask was hidden have no places yet.
            UiLayout.LayOutNow(group!);
            PlaceColumn(-group!.Height);
        }
        SetSign(!isVisible);
        // Position 0 is open and minus the height is closed: a column 210 high slides from -210 to
        // 0, and back on the next click. The flag flips in the last step, and the mask takes its
        // new value.
        slide = group!.Object.TweenLocalY(isVisible ? -group.Height : 0, SlideSeconds).With(Ease.OutQuart).Unscaled()
            .Then(() => mask.Active = isVisible = !isVisible);
    }

    private sealed record SubMenu(SceneObject Root, UiText? Title)
    {
        public bool IsInUse
        {
            get;
            set => Root.Active = field = value;
        }
    }
}
