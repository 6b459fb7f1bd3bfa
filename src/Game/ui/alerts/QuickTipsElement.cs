/*
 * Wraps the scene object of one toast, with its text and background. `InitData` must come first,
 * as it finds the parts that the other methods use; then text and size are set while the toast is
 * hidden, and `InitForUse` shows it. `QuickTips` repeats this cycle for each message, with the
 * same object.
 */
using System.Text;

namespace com.game.uiBase;

/// <summary>A toast, which is reused.</summary>
public sealed class QuickTipsElement
{
    private readonly int _maxWidth;
    private readonly int _margin;
    private UiText _txtTextContent = null!;
    private UiImage _imgBackGround = null!;

    public QuickTipsElement(int maxWidth, int margin) => (_maxWidth, _margin) = (maxWidth, margin);

    public SceneObject _kTarget { get; private set; } = null!;

    public UiRect _kTargetTrans { get; private set; } = null!;

    /// <summary>Sets the toast's object, a copy of the hidden template.</summary>
    public void InitData(SceneObject param)
    {
        param.Name = "TipsText";
        (_kTarget, _kTargetTrans) = (param, param.Rect!);
        // The toasts' canvas comes from `ViewTree.Init`, which therefore has to run before the
        // first toast is prepared.
        param.SetParent(ViewTree.QuickTipsCanvas, keepWorldPose: false);
        _txtTextContent = param.Find("Context")!.Get<UiText>()!;
        _imgBackGround = param.Find("BG")!.Get<UiImage>()!;
        _txtTextContent.Text = "";
        param.Active = false;
    }

    public void SetText(string message, Color color) => (_txtTextContent.Text, _txtTextContent.Color) = (message, color);

    /// <summary>Shows the toast at a height.</summary>
    public void InitForUse(float anchoredY)
    {
        _kTargetTrans.AnchoredPosition = _kTargetTrans.AnchoredPosition with { Y = anchoredY };
        SetAlpha(1);
        _kTarget.Active = true;
    }

    public void SetAlpha(float value)
    {
        // The fade can run slightly past its end and give a negative value, which becomes 0 here.
        var alpha = Math.Clamp(value, 0, 1);
        _imgBackGround.Color = _imgBackGround.Color with { A = alpha };
        _txtTextContent.Color = _txtTextContent.Color with { A = alpha };
    }

    /// <summary>Breaks the text into lines and sizes the toast for them. Widths are estimated from the number of bytes.</summary>
    public void Adapt(string content)
    {
        var fontSize = _txtTextContent.FontSize;
        // A byte counts as half the font size. For 154 ASCII letters at size 20, with width 800
        // and margin 30, the length is 154 * 10 + 60 = 1600, so the toast is 800 wide and 20 *
        // (1600 / 800 + 1) + 60 = 120 high.
        var length = Encoding.UTF8.GetByteCount(content) * (fontSize / 2) + 2 * _margin;
        var size = new Vector2(Math.Min(length, _maxWidth), fontSize * (length / _maxWidth + 1) + 2 * _margin);

        var (lines, bytes) = (new StringBuilder(), 0);
        foreach (var letter in content.EnumerateRunes())
        {
            lines.Append(letter);
            bytes += letter.Utf8SequenceLength;
            // At size 20 and width 800 a line ends once it has 2 * (800 / 20) = 80 bytes. Whole
            // runes are counted, so a character is never split: with three bytes each, the break
            // follows the 27th, at 81 bytes.
            if (bytes < 2 * (_maxWidth / fontSize)) continue;
            lines.Append('\n');
            bytes = 0;
        }
        SetSize(size);
        _txtTextContent.Text = lines.ToString();
    }

    public void SetSize(Vector2 size)
    {
        UtilsForUI.RectTransformResize(_txtTextContent.Rect, size);
        UtilsForUI.RectTransformResize(_imgBackGround.Rect, size);
    }

    public void Clear()
    {
        _txtTextContent.Text = "";
        _kTarget.Active = false;
    }
}
