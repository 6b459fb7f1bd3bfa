using System.Numerics;

namespace Engine;

/// <summary>A text in its rectangle, with tags for colour and size.</summary>
[ForScripts]
public partial class UiText : UiGraphic, ISized
{
    /// <summary>Shared by all texts; it holds the last one that was laid out.</summary>
    protected static readonly TextLayout Layout = new();

    private int slot;
    private string text = "";
    private Font? font;
    private int fontSize = 24;
    private FontStyle style;
    private Alignment alignment;
    private float lineSpacing = 1;
    private bool readsTags = true;
    private bool wraps = true;
    private bool cutsOff;
    private int smallestFit = 10;
    private int largestFit;
    private float preferredWidth = -1;
    private Vector2 preferredHeight = new(-1);

    [Stored]
    [FastForScripts]
    public string Text
    {
        get => text;
        set => Change(ref text, value ?? "");
    }

    /// <summary>Null for <see cref="Engine.Font.Standard"/>.</summary>
    [Stored]
    public Font? Font
    {
        get => font;
        set => Change(ref font, value);
    }

    [Stored]
    public int FontSize
    {
        get => fontSize;
        set => Change(ref fontSize, Math.Clamp(value, 1, 300));
    }

    [Stored]
    public FontStyle Style
    {
        get => style;
        set => Change(ref style, value);
    }

    [Stored]
    public Alignment Alignment
    {
        get => alignment;
        set => Change(ref alignment, value);
    }

    /// <summary>The distance between lines, as a fraction of the font's own.</summary>
    [Stored]
    public float LineSpacing
    {
        get => lineSpacing;
        set => Change(ref lineSpacing, value);
    }

    /// <summary>Whether tags such as &lt;color=#d9b66a&gt; are applied and hidden.</summary>
    [Stored]
    public bool ReadsTags
    {
        get => readsTags;
        set => Change(ref readsTags, value);
    }

    /// <summary>Whether lines are broken at the right edge; if not, they continue beyond it.</summary>
    [Stored]
    public bool Wraps
    {
        get => wraps;
        set => Change(ref wraps, value);
    }

    /// <summary>Whether lines are left out for which the rectangle is too low; if not, they continue beyond its edge.</summary>
    [Stored]
    public bool CutsOff
    {
        get => cutsOff;
        set => Change(ref cutsOff, value);
    }

    /// <summary>If it is above 0, the font size is the largest one from `SmallestFit` to this with which the text fits.</summary>
    [Stored]
    public int LargestFit
    {
        get => largestFit;
        set => Change(ref largestFit, value);
    }

    [Stored]
    public int SmallestFit
    {
        get => smallestFit;
        set => Change(ref smallestFit, value);
    }

    /// <summary>The width of the longest line without line breaks.</summary>
    public float PreferredWidth
    {
        get
        {
            if (preferredWidth < 0) preferredWidth = Measure(Settings with { Wraps = false, CutsOff = false, LargestFit = 0 }).X;
            return preferredWidth;
        }
    }

    /// <summary>The height of all lines at the present width.</summary>
    public float PreferredHeight
    {
        get
        {
            var width = wraps ? Rect.Width : 0;
            if (preferredHeight.X != width)
                preferredHeight = new Vector2(width, Measure(Settings with { CutsOff = false, LargestFit = 0 }).Y);
            return preferredHeight.Y;
        }
    }

    public override Texture? Texture => (font.IfExists() ?? Engine.Font.Standard).Texture.IfExists();

    /// <summary>The settings of the text's layout.</summary>
    public TextSettings Settings => new()
    {
        Font = font.IfExists() ?? Engine.Font.Standard,
        Size = fontSize,
        Style = style,
        Color = Color,
        ReadsTags = readsTags,
        LineSpacing = lineSpacing,
        Alignment = alignment,
        Wraps = wraps,
        CutsOff = cutsOff,
        SmallestFit = smallestFit,
        LargestFit = largestFit,
        Room = Rect.Size,
    };

    /// <summary>All running texts, which need new letters when the atlas or the screen has changed.</summary>
    internal static List<UiText> Shown { get; } = [];

    internal override bool SnapsToPixels => true;

    /// <summary>The text to draw. Classes with tags of their own convert them to the engine's here.</summary>
    protected virtual string DrawnText => text;

    public AxisSizes SizesAlong(int axis) => axis == 0 ? new AxisSizes(0, PreferredWidth) : new AxisSizes(0, PreferredHeight);

    /// <summary>Called when the standard font has changed.</summary>
    internal static void MeasureAll()
    {
        for (var i = 0; i < Shown.Count; i++) Shown[i].MeasureAnew();
    }

    internal static void RedrawAll()
    {
        // A loop by index, since texts with pictures may add and remove elements meanwhile.
        for (var i = 0; i < Shown.Count; i++) Shown[i].Redraw();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        Layout.LayOut(DrawnText, Settings);
        Color? outline = Get<UiOutline>() is { IsRunning: true } rim ? rim.Color : null;
        Layout.AddTo(mesh, new Vector2(Rect.Min.X, Rect.Max.Y), outline);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        slot = Shown.Count;
        Shown.Add(this);
        MeasureAnew();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        var last = Shown[^1];
        (Shown[slot], last.slot) = (last, slot);
        Shown.RemoveAt(Shown.Count - 1);
    }

    private Vector2 Measure(in TextSettings settings)
    {
        Layout.LayOut(DrawnText, settings);
        return Layout.Size;
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MeasureAnew();
    }

    private void MeasureAnew()
    {
        preferredWidth = -1;
        preferredHeight = new Vector2(-1);
        if (Object is null or { IsStored: true }) return;
        Redraw();
        UiLayout.Changed(Object);
    }
}
