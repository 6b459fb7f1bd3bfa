using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;

namespace com.game.uiBase;

/// <summary>
/// A text with pictures and links between its words: "&lt;quad name=coin size=24 width=1 height=1 /&gt;" and
/// "&lt;a href=shop&gt;商店&lt;/a&gt;".
/// </summary>
[ForScripts]
public partial class RichText : UiText, IPointerClick
{
    /// <summary>Shows the sprite of a name.</summary>
    public static Action<UiImage, string>? funLoadSprite;

    private const string LinkStart = "<color=blue>", LinkEnd = "</color>";

    private static readonly StringBuilder s_TextBuilder = new();
    private static readonly bool resets = GameReset.Join(static () => funLoadSprite = null);

    private readonly List<UiImage> m_ImagesPool = [];
    private readonly List<string> m_SpriteNames = [];

    /// <summary>For each picture the last corner of its place in the mesh.</summary>
    private readonly List<int> m_ImagesVertexIndex = [];
    private readonly List<HrefInfo> m_HrefInfos = [];
    private string? m_ReadText;
    private string m_OutputText = "";

    /// <summary>Hears the target of a clicked link.</summary>
    public Action<string>? onHrefClick { get; set; }

    protected override string DrawnText
    {
        get
        {
            if (m_ReadText != Text) UpdateQuadImage();
            return m_OutputText;
        }
    }

    /// <summary>Has text and pictures looked at again before the next picture of the screen.</summary>
    public void SetVerticesDirty()
    {
        m_ReadText = null;
        Redraw();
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
                return;
            }
        }
    }

    /// <summary>The text with its links coloured; it remembers where they are.</summary>
    protected virtual string GetOutputText(string text)
    {
        s_TextBuilder.Clear();
        m_HrefInfos.Clear();
        var end = 0;
        foreach (Match link in Href().Matches(text))
        {
            s_TextBuilder.Append(text, end, link.Index - end).Append(LinkStart);
            var shown = link.Groups[2].ValueSpan;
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
        for (var i = 0; i < m_ImagesVertexIndex.Count; i++) PlacePicture(m_ImagesPool[i], m_ImagesVertexIndex[i], mesh);
        foreach (var link in m_HrefInfos) FindBoxes(link, mesh.Corners);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowPictures();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var picture in m_ImagesPool)
            if (picture.Exists()) picture.Enabled = false;
    }

    private static void PlacePicture(UiImage picture, int lastCorner, UiMesh mesh)
    {
        // Its line may be cut off.
        if (lastCorner >= mesh.Count || !picture.Exists()) return;
        var corner = mesh[lastCorner].Position;
        picture.Object.LocalPosition = corner + new Vector3(picture.Rect.Size / 2, 0);
    }

    /// <summary>A corner farther left than the box begins another line.</summary>
    private static void FindBoxes(HrefInfo link, Span<CanvasVertex> corners)
    {
        link.boxes.Clear();
        if (link.startIndex >= corners.Length) return;
        var (min, max) = (PlaceOf(corners[link.startIndex]), PlaceOf(corners[link.startIndex]));
        foreach (ref readonly var corner in corners[link.startIndex..Math.Min(link.endIndex, corners.Length)])
        {
            var place = PlaceOf(corner);
            if (place.X < min.X)
            {
                link.boxes.Add((min, max));
                (min, max) = (place, place);
            }
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }
        link.boxes.Add((min, max));

        static Vector2 PlaceOf(in CanvasVertex corner) => new(corner.Position.X, corner.Position.Y);
    }
}
