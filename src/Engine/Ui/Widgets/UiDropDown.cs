namespace Engine;

/// <summary>
/// Shows the chosen option and opens a list of all options. The list is a copy of a hidden template with a toggle, which is
/// copied for each option. It lies above everything else, and a touch outside closes it.
/// </summary>
[ForScripts]
public sealed partial class UiDropDown : UiControl, IPointerClick, ISubmit, ICancel
{
    /// <summary>The list's order, above all panels. For a drop-down that lies even higher, the list is above that.</summary>
    private const int ListOrder = 30000;

    /// <summary>The drop-down that was opened last.</summary>
    private static UiDropDown? latest;

    private int value;
    private SceneObject? list;
    private SceneObject? curtain;

    /// <summary>The hidden list.</summary>
    [Stored] public UiRect? Template { get; set; }

    [Stored] public UiText? Caption { get; set; }

    [Stored] public UiImage? CaptionImage { get; set; }

    [Stored] public List<DropDownOption> Options { get; set; } = [];

    /// <summary>The index of the chosen option.</summary>
    [Stored]
    public int Value
    {
        get => value;
        set => Choose(value, tells: true);
    }

    public Action<int>? Changed { get; set; }

    public bool IsOpen => list.Exists();

    /// <summary>The drop-down with the open list, above everything else; null if there is none.</summary>
    internal static SceneObject? Opened => latest is { IsOpen: true } ? latest.Object : null;

    public void SetQuietly(int value) => Choose(value, tells: false);

    /// <summary>Shows the chosen option again after a change of the options.</summary>
    public void ShowValue()
    {
        var option = value >= 0 && value < Options.Count ? Options[value] : null;
        if (Caption.Exists()) Caption.Text = option?.Text ?? "";
        if (!CaptionImage.Exists()) return;
        CaptionImage.Sprite = option?.Sprite;
        CaptionImage.Enabled = option?.Sprite is not null;
    }

    public void OnPointerClick(PointerEvent e) => Toggle();

    public void OnSubmit(UiEvent e) => Toggle();

    public void OnCancel(UiEvent e)
    {
        if (IsOpen) Input.Use(Key.Escape);
        Close();
    }

    public void Open()
    {
        if (!IsUsable || IsOpen || !Template.Exists() || Object.GetAbove<Canvas>()?.Root is not { } root) return;
        var order = Math.Max(ListOrder, (Canvas.HostOf(Object)?.SortingOrder ?? 0) + 1);
        latest = this;
        curtain = CreateCurtain(root, order);
        list = Template.Object.Copy(Template.Object.Parent);
        list.Name = "List";
        list.Active = true;
        LiftOver(list, order + 1);
        var item = list.GetBelow<UiToggle>(hiddenToo: true);
        if (item is null)
        {
            EngineLog.Error($"The list of the drop-down \"{Object.Name}\" has no toggle to copy.");
            Close();
            return;
        }
        FillList(list.Rect!, item);
    }

    public void Close()
    {
        list?.Destroy();
        curtain?.Destroy();
        (list, curtain) = (null, null);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Template.Exists()) Template.Object.Active = false;
        ShowValue();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Close();
    }

    private static void LiftOver(SceneObject at, int order)
    {
        var canvas = at.GetOrAdd<Canvas>();
        (canvas.HasOwnOrder, canvas.SortingOrder) = (true, order);
        at.GetOrAdd<UiRaycaster>();
    }

    private void Toggle()
    {
        if (IsOpen) Close();
        else Open();
    }

    private void Choose(int wanted, bool tells)
    {
        if (!IsReady)
        {
            value = wanted;
            return;
        }
        wanted = Math.Clamp(wanted, 0, Math.Max(Options.Count - 1, 0));
        if (value == wanted) return;
        value = wanted;
        ShowValue();
        if (tells) Listeners.Call(Changed, value);
    }

    /// <summary>Creates an invisible element that closes the list when touched.</summary>
    private SceneObject CreateCurtain(Canvas root, int order)
    {
        var created = new SceneObject("Curtain", root.Object);
        created.Add<UiRect>().Fill();
        created.Add<UiImage>().Color = Color.Clear;
        LiftOver(created, order);
        var button = created.Add<UiButton>();
        (button.ShowsState, button.Clicked) = (false, Close);
        return created;
    }

    private void FillList(UiRect window, UiToggle item)
    {
        var height = item.Object.Rect!.Height;
        var content = item.Object.Parent!.Rect!;
        for (var i = 0; i < Options.Count; i++)
        {
            var number = i;
            var row = item.Object.Copy(content.Object);
            row.Name = $"Item {i}";
            row.Active = true;
            row.Rect!.Place(1, i * height, height);
            if (row.GetBelow<UiText>(hiddenToo: true) is { } label) label.Text = Options[i].Text;
            var toggle = row.Get<UiToggle>()!;
            toggle.SetQuietly(i == value);
            toggle.Changed = _ =>
            {
                // Closed first, since a listener may copy the drop-down, or open another list.
                Close();
                Value = number;
            };
        }
        item.Object.Active = false;
        // Short lists end after their last row; long ones scroll, with the chosen row in view.
        var frame = window.Height - (content.Object.Parent?.Rect?.Height ?? window.Height);
        if (content == window) window.Height = height * Options.Count;
        else content.Height = height * Options.Count;
        window.Height = Math.Min(window.Height, height * Options.Count + Math.Max(frame, 0));
        if (content == window) return;
        var hidden = Math.Max(content.Height - (content.Object.Parent?.Rect?.Height ?? 0), 0);
        content.AnchoredPosition = content.AnchoredPosition with { Y = Math.Clamp(value * height, 0, hidden) };
    }
}
