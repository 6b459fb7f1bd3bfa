namespace Lui;

/// <summary>
/// Text with colours, sizes, links, pictures, buttons and animations between its words, wrapped at a width. What is inserted
/// shows with the next <see cref="reloadData"/>, in place of what was there.
/// </summary>
[ForScripts]
public sealed partial class LRichText : Component, IPointerClick
{
    /// <summary>The size of what mark-ups insert.</summary>
    private const int MarkupFontSize = 22;

    /// <summary>Null for the interface's own.</summary>
    public static Font? DefaultFont;

    /// <summary>Shows the sprite of a name, in its own size if asked to.</summary>
    public static Action<UiImage, string, bool>? SetSpriteAction;

    public static Func<string, Vector2>? GetSpriteSizeFunc;

    /// <summary>For the scripts' own use.</summary>
    [Stored] public int moduleId;
    [Stored] public RichAlignType alignType = RichAlignType.LEFT_TOP;

    /// <summary>Kept for scripts; lines follow one another without it.</summary>
    [Stored] public int verticalSpace;
    [Stored] public int maxLineWidth = 300;

    /// <summary>Kept for scripts; all texts use <see cref="DefaultFont"/>.</summary>
    [Stored] public Font? font;

    /// <summary>Hears the data of what was clicked, buttons apart. Only what has an empty one is deaf.</summary>
    public Action<string?>? onClickHandler;

    /// <summary>Hears the data of a button and gets its red mark.</summary>
    public Action<string, SceneObject>? onClickButtonHandler;

    private static readonly bool resets = GameReset.Join(static () => (DefaultFont, SetSpriteAction, GetSpriteSizeFunc) = (null, null, null));

    private readonly List<LRichElement> _richElements = [];

    public int realLineHeight { get; private set; }

    public int realLineWidth { get; private set; }

    public void insertText(string txt, Color color, int fontSize, string? data) =>
        _richElements.Add(new LRichElementText(color, txt, fontSize, false, false, data));

    public void insertHyperLink(string txt, Color color, int fontSize, string? data) => insertText(txt, color, fontSize, data);

    /// <param name="outLineColor">Not used: all rims are alike.</param>
    public void insertElement(string txt, Color color, int fontSize, bool isUnderLine, bool isOutLine, Color outLineColor, string? data) =>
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
    /// <param name="fp">Frames a second.</param>
    public void insertGif(string path, float fp, string? data) => _richElements.Add(new LRichElementAnim(path, fp, data));

    public void insertElement(string path, float fp, string? data) => insertGif(path, fp, data);

    public void insertNewline(int newline) => _richElements.Add(new LRichElementNewline());

    public void insertElement(int newline) => insertNewline(newline);

    /// <summary>Inserts the pieces of a chat text: plain ones, links with their brackets, and emojis.</summary>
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

    /// <summary>Does nothing; scripts call it.</summary>
    public void SetFormatContent(string? content) { }

    /// <summary>Hides everything. What was inserted since the last layout still waits for the next one.</summary>
    public void removeAllElements()
    {
        FreeAll();
        HideFree();
        _elemRenderArr.Clear();
    }

    /// <summary>Lays out what was inserted since the last time, and shows it alone.</summary>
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

    private UiRect Rect => Object.Rect ?? Object.Add<UiRect>();
}
