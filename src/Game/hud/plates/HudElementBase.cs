namespace UIHud;

/// <summary>
/// A part of a plate. Plates take parts from the pools of <see cref="HudElementManager"/> and return them; an idle part is hidden
/// and keeps its content.
/// </summary>
public abstract class HudElementBase
{
    private const int LayersOfKind = 100;

    private int m_layerBase;
    private HudPiece[] pieces = [];

    /// <summary>The pieces that lie on canvases while a plate holds the part.</summary>
    private SceneObject[] m_layerGoList = [];

    protected SceneObject m_elementGo = null!;
    protected UiRect m_elementRect = null!;

    /// <summary>The offset from the plate's position.</summary>
    public Vector3 m_pos { get; private set; }

    /// <summary>The size with which the plate arranges its rows.</summary>
    public Vector2 m_wh { get; protected set; }

    public bool m_activeSelf { get; private set; } = true;

    public float m_localScale { get; private set; } = 1;

    public virtual void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        m_layerBase = (int)kind * LayersOfKind;
        pieces = HudPartKind.All[(int)kind].Pieces;
        m_elementGo = instance;
        m_elementRect = instance.Rect!;
        m_pos = template.LocalPosition;
        m_wh = template.Rect!.Size;
        m_layerGoList = Array.ConvertAll(pieces, piece =>
            piece.Element == HudPiece.WholePart ? instance : PieceAt<UiRect>(piece.Element).Object);
    }

    /// <summary>Moves the pieces to their canvases. At the first call, what remains of a part in pieces is destroyed.</summary>
    public void AddElement()
    {
        for (var i = 0; i < pieces.Length; i++)
        {
            var piece = pieces[i];
            HudElementManager.Instance.AddSceneObjectToLayer(
                m_layerGoList[i], m_layerBase + piece.Layer, piece.TakesClicks, piece.IsImage);
        }
        if (m_layerGoList[0] != m_elementGo && m_elementGo.Exists()) m_elementGo.Destroy();
    }

    /// <summary>Hides the part until another plate takes it.</summary>
    public void RemoveElement()
    {
        Forget();
        foreach (var piece in m_layerGoList) HudElementManager.Instance.RemoveSceneObjectToLayer(piece);
    }

    /// <summary>
    /// Places the part: its upper edge at a height over the plate's position, its middle at the position itself.
    /// </summary>
    public virtual void SetPosition(Vector3 point, float y) => PlaceInMiddle(m_elementGo, m_elementRect.Width, point, y);

    public virtual void SetActive(bool active)
    {
        m_activeSelf = active;
        foreach (var piece in m_layerGoList) piece.Active = active;
    }

    public virtual void SetLocalScale(float scale)
    {
        m_localScale = scale;
        foreach (var piece in m_layerGoList) piece.LocalScale = new Vector3(scale);
    }

    /// <summary>Moves the part above all others of its kind.</summary>
    public void SetAsLastSibling()
    {
        foreach (var piece in m_layerGoList)
        {
            var siblings = piece.Parent!.Children;
            if (siblings[^1] != piece) piece.SiblingIndex = siblings.Length - 1;
        }
    }

    public virtual void Dispose()
    {
        Forget();
        foreach (var piece in m_layerGoList) piece.Destroy();
        m_layerGoList = [];
    }

    /// <summary>Releases costly resources, and resets all content that the next plate may not set.</summary>
    protected virtual void Forget() { }

    protected T PieceAt<T>(int index) where T : class =>
        UtilsForUI.GetElementComponent<T>(m_elementGo.Get<ElementList>()!, index)!;

    protected void PlaceInMiddle(SceneObject piece, float width, Vector3 point, float y) =>
        Place(piece, point, -0.5f * width * m_localScale, y);

    /// <summary>Writes the position only if it has changed, since each write redraws the piece.</summary>
    protected static void Place(SceneObject piece, Vector3 point, float x, float y)
    {
        var place = point + new Vector3(x, y, 0);
        if (piece.LocalPosition != place) piece.LocalPosition = place;
    }

    /// <summary>Sets a text and makes the rectangle as wide as the text.</summary>
    protected static void RefreshText(string? text, UiText label, UiRect rect)
    {
        label.Text = text ?? "";
        rect.Width = label.PreferredWidth;
    }
}
