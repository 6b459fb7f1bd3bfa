namespace Engine;

/// <summary>The characters that can be typed.</summary>
[ForScripts]
public enum InputKind
{
    Anything,
    WholeNumber,
    Number,
    LettersAndDigits,
    /// <summary>Letters, spaces and apostrophes; words start with a capital letter.</summary>
    Name,
    EmailAddress,
    Password,
    /// <summary>Digits, shown as stars.</summary>
    Pin,
}

[ForScripts]
public enum InputLines
{
    Single,
    /// <summary>Long texts are broken into lines, and Enter ends the input.</summary>
    Wrapped,
    /// <summary>Enter starts a new line.</summary>
    Many,
}

/// <summary>A line or block of text that the player can edit. Positions and lengths are counted in 16-bit units.</summary>
[ForScripts]
public sealed partial class UiInputField : UiControl, IDrag, IPrepareDrag, IUpdateSelected
{
    private string text = "";
    private string textAtStart = "";
    private int caret;
    private int anchor;
    private int draftCaret;

    /// <summary>The label with the text, which the field sets and scrolls.</summary>
    [Stored] public UiText? Label { get; set; }

    /// <summary>Visible while the text is empty.</summary>
    [Stored] public UiGraphic? Placeholder { get; set; }

    [Stored] public InputKind Accepts { get; set; }

    [Stored] public InputLines Lines { get; set; }

    /// <summary>0 for no limit.</summary>
    [Stored] public int LengthLimit { get; set; }

    [Stored] public bool IsReadOnly { get; set; }

    [Stored] public Color CaretColor { get; set; } = Color.Parse("F4EEDD");

    [Stored] public Color SelectionColor { get; set; } = Color.Parse("4D8FA660");

    [Stored]
    public string Text
    {
        get => text;
        set => SetText(value ?? "", tells: true);
    }

    /// <summary>
    /// Called for every typed character with the text, the position and the character. Its result is written instead; '\0' writes
    /// nothing.
    /// </summary>
    public Func<string, int, char, char>? Validate { get; set; }

    public Action<string>? Changed { get; set; }

    /// <summary>Called when the field loses the selection, or when Enter ends the input.</summary>
    public Action<string>? Ended { get; set; }

    /// <summary>Called when Enter ends the input.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Whether the field receives typed text.</summary>
    public bool IsEditing { get; private set; }

    public int Caret
    {
        get => caret;
        set => MoveCaret(value, extends: false);
    }

    /// <summary>The other end of the selection; equal to the caret if nothing is selected.</summary>
    public int SelectionAnchor => anchor;

    public (int First, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    /// <summary>The text that an input method is composing at the caret.</summary>
    internal string Draft { get; private set; } = "";

    /// <summary>The text of the label.</summary>
    internal string ShownText
    {
        get
        {
            var shown = Draft.Length > 0 ? text.Insert(caret, Draft) : text;
            return Accepts is InputKind.Password or InputKind.Pin ? new string('*', shown.Length) : shown;
        }
    }

    /// <summary>The caret's position in `ShownText`.</summary>
    internal int ShownCaret => caret + draftCaret;

    /// <summary>Sets the text without calling the listeners.</summary>
    public void SetQuietly(string value) => SetText(value, tells: false);

    public void Select(int first, int end)
    {
        anchor = PlaceNear(first);
        MoveCaret(end, extends: true);
    }

    /// <summary>Starts to receive typed text, like a touch on the field.</summary>
    public void BeginEditing()
    {
        UiEvents.Selected = Object;
        StartEditing();
    }

    public void EndEditing()
    {
        if (UiEvents.Selected == Object) UiEvents.Selected = null;
        // The listener of the end may have begun the next text.
        if (UiEvents.Selected != Object) StopEditing();
    }

    public override void OnSelect(UiEvent e) => StartEditing();

    public override void OnDeselect(UiEvent e) => StopEditing();

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        // A field that was touched while it was disabled is selected already.
        StartEditing();
        if (IsEditing) MoveCaret(PlaceAt(e), extends: false);
    }

    public void OnPrepareDrag(PointerEvent e) => e.DragsAtOnce = true;

    public void OnDrag(PointerEvent e)
    {
        if (IsEditing) MoveCaret(PlaceAt(e), extends: true);
    }

    public void OnUpdateSelected(UiEvent e)
    {
        if (!IsUsable) EndEditing();
        if (!IsEditing) return;
        // Keys and texts arrive when the draft has ended.
        if (Input.Strokes.Count > 0) ShowDraft("", 0);
        for (var i = 0; i < Input.Strokes.Count && IsEditing; i++) Handle(Input.Strokes[i]);
        if (!IsEditing) return;
        ShowDraft(Input.Draft, Input.DraftCaret);
        Blink();
        ReportCaret();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        EndEditing();
    }

    private void StartEditing()
    {
        if (!IsUsable || IsEditing || UiEvents.Selected != Object) return;
        (IsEditing, textAtStart) = (true, text);
        MoveCaret(text.Length, extends: false);
    }

    private void StopEditing()
    {
        if (!IsEditing) return;
        if (Draft.Length > 0) Input.DropDraft();
        (IsEditing, Draft, draftCaret) = (false, "", 0);
        Show();
        Listeners.Call(Ended, text);
    }

    private void SetText(string value, bool tells)
    {
        if (Lines != InputLines.Many) value = value.Replace("\n", "").Replace("\r", "");
        if (LengthLimit > 0 && value.Length > LengthLimit)
            value = value[..(char.IsHighSurrogate(value[LengthLimit - 1]) ? LengthLimit - 1 : LengthLimit)];
        if (text == value) return;
        text = value;
        (caret, anchor) = (PlaceNear(caret), PlaceNear(anchor));
        Show();
        if (tells && IsReady) Listeners.Call(Changed, text);
    }
}
