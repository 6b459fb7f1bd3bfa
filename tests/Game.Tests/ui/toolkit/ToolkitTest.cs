/*
 * Gives toolkit tests a UI camera, a font of known widths and helpers for boxes and drags. The
 * constructor sets the static camera and font before a derived constructor or a test runs, and
 * Dispose takes the font away again. A box is placed by its lower left corner, so a test can work
 * out by hand which canvas point a touch hits.
 */
namespace Game.Tests.Ui;

/// <summary>Has a font with simple widths: at size 20 a Chinese character is 20 wide, a Latin letter 10, a space 5.</summary>
public abstract class ToolkitTest : PanelTest
{
    protected static readonly Texture Paper = new(64, 64, null);
    /// <summary>
    /// The letter f occurs twice in the text; Distinct leaves one of it.
    /// </summary>
    protected static readonly Font Ruler = new([
        .. "天地玄黄，。".Select(static c => Letter(c, 20)),
        .. "abcdefgxyzf0123456789;.:<>[]|#".Distinct().Select(static c => Letter(c, 10)), Letter(' ', 5)]);

    protected ToolkitTest()
    {
        PositionTrans.defaultCamera = ViewTree.UICamera;
        Font.Standard = Ruler;
    }

    public override void Dispose()
    {
        Font.Standard = null!;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static Sprite SpriteOf(string name, float width = 30, float height = 40) =>
        new(Paper, Vector2.Zero, new Vector2(width, height)) { Name = name };

    /// <summary>An element whose lower left corner is positioned from that of its parent.</summary>
    protected static SceneObject AddBox(SceneObject parent, string name, float x, float y, float width, float height)
    {
        var image = AddImage(parent, name);
        (image.Rect.AnchorMin, image.Rect.AnchorMax, image.Rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (image.Rect.AnchoredPosition, image.Rect.SizeOffset) = (new Vector2(x, y), new Vector2(width, height));
        return image.Object;
    }

    protected static SceneObject AddBox(string name, float x, float y, float width, float height) =>
        AddBox(ViewTree.FirstUICanvas, name, x, y, width, height);

    protected static void Drag(Vector2 from, Vector2 to, int frames = 4)
    {
        // Both ends are touched, so 4 frames make 5 touches. The number of frames must be at least
        // 1, as 0 / 0 gives no point.
        for (var i = 0; i <= frames; i++)
        {
            Input.TouchAt(Vector2.Lerp(from, to, i / (float)frames));
            StepFrames(1);
        }
        Input.Lift();
        StepFrames(1);
    }

    private static PictureLetter Letter(char character, float width) =>
        new(character, new Sprite(Paper, Vector2.Zero, new Vector2(width, 20)));
}
