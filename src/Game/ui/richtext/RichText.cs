/*
 * Turns tags in a text into images and clickable links. `DrawnText` calls `ReadText` when the text
 * has changed; that drops invalid picture tags, colours the links and notes where both stand in
 * the output. `FillMesh` then uses the finished quads to place one pooled image per picture and to
 * compute the boxes of each link, which `OnPointerClick` tests. Positions count characters of the
 * output text with its tags, four mesh corners to each, so they only fit the text that was read
 * last.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace com.game.uiBase;

/// <summary>
/// A text with pictures and links: "&lt;quad name=coin size=24 width=1 height=1 /&gt;" and "&lt;a href=shop&gt;商店&lt;/a&gt;".
/// </summary>
[ForScripts]
public partial class RichText : UiText, IPointerClick
{
    /// <summary>Sets an image's sprite by name.</summary>
    public static Action<UiImage, string>? funLoadSprite;

    /// <summary>The largest picture. Players write texts too, and must not be able to cover the screen.</summary>
    private const float LargestPicture = 1000;
    private const string LinkStart = "<color=blue>", LinkEnd = "</color>";

    /// <summary>
    /// Shared by all instances, so `GetOutputText` must finish with it before another call starts.
    /// </summary>
    private static readonly StringBuilder s_TextBuilder = new();
    private static readonly bool resets = GameReset.Join(static () => funLoadSprite = null);

    /// <summary>
    /// Image i shows picture i; images beyond the last picture are disabled and kept for later.
    /// </summary>
    private readonly List<UiImage> m_ImagesPool = [];
    private readonly List<Picture> m_Pictures = [];
    private readonly List<HrefInfo> m_HrefInfos = [];

    /// <summary>The text that `ReadText` read last.</summary>
    private string? m_ReadText;
    private string m_OutputText = "";

    /// <summary>Called with the target of a clicked link.</summary>
    public Action<string>? onHrefClick { get; set; }

    protected override string DrawnText
    {
        get
        {
            if (m_ReadText != Text) ReadText();
            return m_OutputText;
        }
    }

    /// <summary>Reads the text again and redraws it.</summary>
    public void SetVerticesDirty()
    {
        // Reads even an unchanged text, which `DrawnText` would skip. The new links have no boxes
        // until `FillMesh` runs.
        Redraw();
        ReadText();
        UpdateQuadImage();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Rect.LocalPoint(e.Position, e.PressCamera) is not { } point) return;
        foreach (var link in m_HrefInfos)
        {
            foreach (var (min, max) in link.boxes)
            {
                if (point.X < min.X || point.Y < min.Y || point.X > max.X || point.Y > max.Y) continue;
                onHrefClick?.Invoke(link.name);
                // The first link that is hit wins. Leaving here also ends the loop before a
                // listener's change to the links could break it.
                return;
            }
        }
    }

    /// <summary>The text with coloured links; also stores the links' positions.</summary>
    protected virtual string GetOutputText(string text)
    {
        s_TextBuilder.Clear();
        m_HrefInfos.Clear();
        var end = 0;
        foreach (Match link in Href().Matches(text))
        {
            s_TextBuilder.Append(text, end, link.Index - end).Append(LinkStart);
            var shown = link.Groups[2].ValueSpan;
            // Both are corner indices, the end being the last letter's last corner. A link at the
            // start of the text that shows two letters follows the 12 characters of `LinkStart`
            // and gets 48 and 55. An empty one ends before it starts and gets no box.
            m_HrefInfos.Add(new HrefInfo
            {
                startIndex = s_TextBuilder.Length * 4,
                endIndex = (s_TextBuilder.Length + shown.Length) * 4 - 1,
                name = link.Groups[1].Value,
            });
            s_TextBuilder.Append(shown).Append(LinkEnd);
            end = link.Index + link.Length;
        }
        return s_TextBuilder.Append(text, end, text.Length - end).ToString();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        base.FillMesh(mesh);
        // Comes before the loop, which expects an image in the pool for each picture.
        UpdateQuadImage();
        for (var i = 0; i < m_Pictures.Count; i++)
        {
            // The lower left corner of the tag's first character, for example 23 for character 5.
            // Half the size leads from there to the picture's centre.
            var corner = (m_Pictures[i].Character + 1) * 4 - 1;
            // The picture's line may be cut off.
            if (corner >= mesh.Count) continue;
            m_ImagesPool[i].Object.LocalPosition = mesh[corner].Position + new Vector3(m_Pictures[i].Size / 2, 0);
        }
        foreach (var link in m_HrefInfos) FindBoxes(link, mesh.Corners);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var picture in m_ImagesPool)
            if (picture.Exists()) picture.Enabled = false;
    }

    /// <summary>Pictures without a valid size are left out.</summary>
    private void ReadText()
    {
        m_ReadText = Text;
        // Invalid tags go first, since removing them later would shift the positions of links and
        // pictures.
        m_OutputText = GetOutputText(Quad().Replace(Text, static quad => SizeOf(quad) is null ? "" : quad.Value));
        m_Pictures.Clear();
        // Searched in the output, not in `Text`, because the colour tags of the links move the
        // characters behind them.
        foreach (Match quad in Quad().Matches(m_OutputText))
            if (SizeOf(quad) is { } size) m_Pictures.Add(new Picture(quad.Groups[1].Value, size, quad.Index));
    }

    private static Vector2? SizeOf(Match quad)
    {
        var (height, width, part) = (Number(2), Number(3), Number(4));
        // The height is the tag's size, and the width follows from the ratio: size=24 width=2
        // height=1 gives 48 by 24.
        var size = new Vector2(height * width / part, height);
        // Number gives NaN for text it can't parse, such as "50%", and each comparison with NaN is
        // false, so such a tag has no size. A height of zero fails the first test.
        return part > 0 && size.X <= LargestPicture && size.Y <= LargestPicture ? size : null;

        float Number(int group) =>
            float.TryParse(quad.Groups[group].ValueSpan, CultureInfo.InvariantCulture, out var number) ? number : float.NaN;
    }

    /// <summary>Shows an image with its sprite at each picture's place.</summary>
    private void UpdateQuadImage()
    {
        m_ImagesPool.RemoveAll(static picture => picture.IsDestroyed);
        // An empty pool first takes over images that already exist below the text. Without
        // pictures only marked children count, since the last loop would disable any other image
        // too.
        if (m_ImagesPool.Count == 0)
            foreach (var child in Object.Children)
                if (m_Pictures.Count > 0 || WidgetPart.Is(child)) child.GetAllBelow(m_ImagesPool);
        for (var i = 0; i < m_Pictures.Count; i++)
        {
            if (i == m_ImagesPool.Count)
            {
                var added = new SceneObject("Image", Object).Add<UiImage>();
                added.Object.Add<WidgetPart>();
                (added.KeepsAspect, added.TakesTouches) = (true, false);
                m_ImagesPool.Add(added);
            }
            var (picture, wanted) = (m_ImagesPool[i], m_Pictures[i]);
            // The loader is called only when the name differs, so a redraw with the same pictures
            // keeps their sprites.
            if (picture.Sprite.IfExists()?.Name != wanted.Sprite)
            {
                // An unknown name leaves the image as it is.
                picture.Sprite = null;
                funLoadSprite?.Invoke(picture, wanted.Sprite);
            }
            (picture.Rect.Size, picture.Enabled) = (wanted.Size, true);
        }
        for (var i = m_Pictures.Count; i < m_ImagesPool.Count; i++) m_ImagesPool[i].Enabled = false;
    }

    /// <summary>A box for each line around the link's letters, without their outlines.</summary>
    private static void FindBoxes(HrefInfo link, Span<CanvasVertex> corners)
    {
        // The same link is measured again at each redraw as long as the text isn't read anew.
        link.boxes.Clear();
        var line = -1;
        // Letters that the mesh no longer holds are skipped, so a link that is cut off can be
        // clicked only where it shows.
        for (var i = link.startIndex; i < Math.Min(link.endIndex, corners.Length); i += 4)
        {
            var rim = new Vector2(Layout.RimOf(i / 4));
            var (min, max) = (PlaceOf(corners[i + 3]) + rim, PlaceOf(corners[i + 1]) - rim);
            // The first letter of a line opens a box and the following ones widen it. A link
            // broken across two lines gets two boxes, and the space beside them doesn't react.
            if (Layout.Characters[i / 4].Line != line) link.boxes.Add((min, max));
            else link.boxes[^1] = (Vector2.Min(link.boxes[^1].Min, min), Vector2.Max(link.boxes[^1].Max, max));
            line = Layout.Characters[i / 4].Line;
        }

        static Vector2 PlaceOf(in CanvasVertex corner) => new(corner.Position.X, corner.Position.Y);
    }

    /// <summary>
    /// The attributes must stand in this order with single spaces. A percent sign is matched so
    /// that `SizeOf` can reject the tag and `ReadText` remove it.
    /// </summary>
    [GeneratedRegex(@"<quad name=(.+?) size=(\d*\.?\d+%?) width=(\d*\.?\d+%?) height=(\d*\.?\d+%?) />", RegexOptions.Singleline)]
    private static partial Regex Quad();

    /// <summary>
    /// The target ends at the first space or "&gt;", and the shown text at the nearest closing tag,
    /// even on a later line.
    /// </summary>
    [GeneratedRegex(@"<a href=([^>\n\s]+)>(.*?)(</a>)", RegexOptions.Singleline)]
    private static partial Regex Href();

    /// <summary>
    /// `Character` is the index of the tag's "&lt;" in the output text.
    /// </summary>
    private readonly record struct Picture(string Sprite, Vector2 Size, int Character);
}
