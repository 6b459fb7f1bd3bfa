namespace Lui;

/// <summary>
/// Text with colours, sizes, links, pictures, buttons and animations, wrapped at a width. Inserted elements appear with the next
/// <see cref="reloadData"/> and replace the previous ones.
/// </summary>
[ForScripts]
public sealed partial class LRichText : Component, IPointerClick, ISelectiveHandler
{
    /// <summary>The font size of elements from mark-up.</summary>
    private const int MarkupFontSize = 22;

    /// <summary>Null for the interface's default font.</summary>
    public static Font? DefaultFont;

    /// <summary>Sets an image's sprite by name; the last argument asks for the sprite's own size.</summary>
    public static Action<UiImage, string, bool>? SetSpriteAction;

    public static Func<string, Vector2>? GetSpriteSizeFunc;

    /// <summary>Unused by the core; scripts read and write it.</summary>
    [Stored] public int moduleId;
    [Stored] public RichAlignType alignType = RichAlignType.LEFT_TOP;

    /// <summary>Unused, but scripts set it; lines have no extra space.</summary>
    [Stored] public int verticalSpace;
    [Stored] public int maxLineWidth = 300;

    /// <summary>Unused, but scripts set it; all texts use <see cref="DefaultFont"/>.</summary>
    [Stored] public Font? font;

    /// <summary>Called with the data of a clicked element that is no button. Elements with empty data ignore clicks.</summary>
    public Action<string?>? onClickHandler;

    /// <summary>Called with the data of a clicked button and its red mark.</summary>
    public Action<string, SceneObject>? onClickButtonHandler;

    private static readonly bool resets = GameReset.Join(
        static () => (DefaultFont, SetSpriteAction, GetSpriteSizeFunc) = (null, null, null));

    private readonly List<LRichElement> _richElements = [];

    public int realLineHeight { get; private set; }

    public int realLineWidth { get; private set; }

    private UiRect Rect => Object.Rect ?? Object.Add<UiRect>();

    public void insertText(string txt, Color color, int fontSize, string? data) =>
        _richElements.Add(new LRichElementText(color, txt, fontSize, false, false, data));

    public void insertHyperLink(string txt, Color color, int fontSize, string? data) => insertText(txt, color, fontSize, data);

    /// <param name="outLineColor">Unused: all outlines have the same colour.</param>
    public void insertElement(
        string txt, Color color, int fontSize, bool isUnderLine, bool isOutLine, Color outLineColor, string? data) =>
        _richElements.Add(new LRichElementText(color, txt, fontSize, isUnderLine, isOutLine, data));

    public void insertImage(string path, int width, int height, Color color, bool setColor, string? data) =>
        _richElements.Add(new LRichElementImage(path, width, height, color, setColor, data));

    public void insertElement(string path, int width, int height, Color color, bool setColor, string? data) =>
        insertImage(path, width, height, color, setColor, data);

    public void insertButton(string path, int width, int height, string? txt, int fontSize, Color color, string? data) =>
        _richElements.Add(new LRichElementButton(path, width, height, txt, fontSize, color, data));

    public void insertElement(string path, int width, int height, string? txt, int fontSize, Color color, string? data) =>
        insertButton(path, width, height, txt, fontSize, color, data);

    /// <param name="path">A folder of built-in sprites.</param>
    /// <param name="fp">Frames in a second.</param>
    public void insertGif(string path, float fp, string? data) => _richElements.Add(new LRichElementAnim(path, fp, data));

    public void insertElement(string path, float fp, string? data) => insertGif(path, fp, data);

    public void insertNewline(int newline) => _richElements.Add(new LRichElementNewline());

    public void insertElement(int newline) => insertNewline(newline);

    /// <summary>Inserts the parts of a chat text: plain texts, links with their brackets, and emojis.</summary>
    public void InsertElements(string[] contents, Color textColor, Color hydraColor, Color outlineColor, string imgFolder)
    {
        foreach (var content in contents)
        {
            switch (LuiHelper.GetType(content))
            {
                case LuiHelper.PlainText: insertText(content, textColor, MarkupFontSize, ""); break;
                case LuiHelper.Link: insertHyperLink(content, hydraColor, MarkupFontSize, ""); break;
                case LuiHelper.Emoji:
                    insertImage(imgFolder + LuiHelper.GetEmojiName(content), 0, 0, Color.White, false, "");
                    break;
            }
        }
    }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public void SetFormatContent(string? content) { }

    /// <summary>Hides all elements. Those inserted since the last layout still appear with the next one.</summary>
    public void removeAllElements()
    {
        FreeAll();
        HideFree();
        _elemRenderArr.Clear();
    }

    /// <summary>Shows the elements that were inserted since the last layout, and only those.</summary>
    public void reloadData()
    {
        FreeAll();
        _elemRenderArr.Clear();
        if (alignType == RichAlignType.LEFT_TOP) Rect.Pivot = new Vector2(0, 1);
        else if (alignType == RichAlignType.DESIGN_CENTER) Rect.Pivot = new Vector2(0.5f);
        foreach (var element in _richElements) AddRenderElements(element);
        _richElements.Clear();
        formarRenderers();
        HideFree();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Under is { } clicked && _objectDataMap.TryGetValue(clicked, out var data) && data != "")
            onClickHandler?.Invoke(data);
    }

    /// <summary>Without a listener, a click on the text is one on the button that holds it.</summary>
    bool ISelectiveHandler.Wants(Type handler) => onClickHandler is not null;
}
