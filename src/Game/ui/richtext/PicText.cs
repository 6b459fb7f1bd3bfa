using System.Globalization;

namespace CustomUI;

/// <summary>How texts and pictures are aligned in a line that a picture has made higher.</summary>
public enum TextAlign
{
    TEXT_TOP,
    TEXT_MIDDLE,
    TEXT_BOTTOM,
}

/// <summary>
/// A text in which codes such as "f12;" are shown as pictures from a table. Lines are as high as their highest picture.
/// </summary>
public sealed partial class PicText : UiText
{
    private static readonly Dictionary<int, Sprite?> m_SpriteDict = [];
    private static readonly bool resets = GameReset.Join(m_SpriteDict.Clear);

    private readonly List<UiImage> m_ImagesPool = [];

    /// <summary>The centre of each picture, in the text's own space.</summary>
    private readonly List<(ConfigSerDataPicText Row, Vector2 Middle)> m_PosList = [];

    [Stored]
    public TextAlign textAlign
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Redraw();
        }
    } = TextAlign.TEXT_MIDDLE;

    /// <summary>Clears the loaded sprites.</summary>
    public static void ClearConfigData() => m_SpriteDict.Clear();

    public static ConfigSerDataPicText? GetConfigByConfigId(int id)
    {
        if (ConfigHelper<ConfigSerDataPicText>.Default.Find(id) is { } row) return row;
        GameLogManager.Instance.LogError(GameLogDefine.Default, "PicText配置不存在ID：" + id);
        return null;
    }

    public static Sprite? GetSpriteByConfigId(int id)
    {
        if (m_SpriteDict.TryGetValue(id, out var sprite)) return sprite;
        if (GetConfigByConfigId(id) is { } row) sprite = BuiltIn.Load<Sprite>($"{row.Tag}/{row.Name}".Replace('\\', '/'));
        return m_SpriteDict[id] = sprite;
    }

    protected override void FillMesh(UiMesh mesh)
    {
        base.FillMesh(mesh);
        LayOutAnew(mesh.Corners);
        RefreshImage();
    }

    private void RefreshImage()
    {
        if (m_ImagesPool.Count == 0)
            foreach (var child in Object.Children)
                if (WidgetPart.Is(child)) m_ImagesPool.Add(child.Get<UiImage>()!);
        for (var i = 0; i < m_PosList.Count; i++)
        {
            if (i == m_ImagesPool.Count)
            {
                var name = string.Create(CultureInfo.InvariantCulture, $"Image_{i + 1}");
                var added = new SceneObject(name, Object).Add<UiImage>();
                added.Object.Add<WidgetPart>();
                added.TakesTouches = false;
                m_ImagesPool.Add(added);
            }
            var (image, (row, middle)) = (m_ImagesPool[i], m_PosList[i]);
            (image.Sprite, image.Enabled) = (GetSpriteByConfigId(row.ID), true);
            image.Rect.Size = new Vector2(row.Width, row.Height);
            image.Object.LocalPosition = new Vector3(middle, 0);
        }
        for (var i = m_PosList.Count; i < m_ImagesPool.Count; i++) m_ImagesPool[i].Enabled = false;
    }
}
