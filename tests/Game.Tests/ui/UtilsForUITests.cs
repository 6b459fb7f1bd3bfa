/*
 * Checks the helpers of UtilsForUI by calling them straight from the core. The tests cover
 * components found by key, the placing of panels and copies, areas on the ground, the reading of
 * texts, colours and numbers, pictures for digits, and text files. Much of it concerns bad input:
 * depending on the helper, the answer is null, -1, an empty text, a default value, a logged error
 * or an exception. Objects are removed with the next frame, so tests that count children step one
 * frame first.
 */
using System.Text;

namespace Game.Tests;

public sealed class UtilsForUITests : InterfaceTest
{
    [Fact]
    public void Scripts_add_and_find_components_by_their_keys()
    {
        var at = new SceneObject("Element");
        var text = UtilsForUI.AddComponent(at, "Text");
        Assert.IsType<UiText>(text);
        // A key can also name a broader kind: Graphic finds the text component.
        Assert.Equal((text, text), (UtilsForUI.GetComponent(at, "Text"), UtilsForUI.GetComponent(at, "Graphic")));
        // A rect is already there, so adding returns it instead of making a second one.
        Assert.Same(at.Rect, UtilsForUI.AddComponent(at, "UiRect"));
        // Two keys stand for no component: Transform gives the object itself, and
        // DontDestroyOnLoad just sets a flag on it.
        Assert.Same(at, UtilsForUI.GetComponent(at, "Transform"));
        UtilsForUI.AddComponent(at, "DontDestroyOnLoad");
        Assert.True(at.SurvivesSceneChange);
        // Some kinds can only be found, not added.
        Assert.Null(UtilsForUI.AddComponent(at, "ElementList"));
        var list = at.Add<AdvancedElementList>();
        Assert.Same(list, UtilsForUI.GetComponent(at, "ElementList"));
        Assert.Null(UtilsForUI.GetComponent(at, "Button"));
        Assert.Null(UtilsForUI.GetComponent(at, "Nonsense"));
        Assert.Null(UtilsForUI.AddComponent(null, "Text"));
        var hidden = new SceneObject("Hidden") { Active = false };
        UtilsForUI.AddComponent(hidden, "Image");
        // Adding an image brings a rect along, even on an inactive object.
        Assert.NotNull(UtilsForUI.GetComponent(hidden, "UiRect"));
    }

    [Fact]
    public void A_panel_that_was_closed_counts_as_missing()
    {
        var (panel, late) = (new SceneObject("Panel"), new SceneObject("Late"));
        panel.Destroy();
        Assert.Null(UtilsForUI.AddComponent(panel, "Text"));
        // The new panel is still returned, but without a parent.
        Assert.Null(UtilsForUI.AddPanel(panel, late)!.Parent);
    }

    [Fact]
    public void Panels_copies_and_recycled_objects_get_the_right_parent_and_place()
    {
        var parent = new SceneObject("Parent", ViewTree.MainUICanvas) { Layer = 5 };
        parent.Add<UiRect>().Size = new Vector2(400, 300);
        var panel = new SceneObject("Panel") { Position = new Vector3(7), LocalScale = new Vector3(2) };
        panel.Add<UiRect>().Pivot = new Vector2(0, 1);
        var part = new SceneObject("Part", panel);
        Assert.Same(panel, UtilsForUI.AddPanel(parent, panel));
        // The panel takes the parent's size, loses its own scale, and passes the layer on to its
        // children.
        Assert.Equal((new Vector2(400, 300), Vector3.One, 5), (panel.Rect!.Size, panel.WorldScale, part.Layer));
        // A pivot of (0, 1) is the top left corner, which lies half of 400 to the left and half of
        // 300 up from the parent's middle.
        Assert.Equal(parent.PointToWorld(new Vector3(-200, 150, 0)), panel.Position);

        part.LocalPosition = new Vector3(9, 9, 9);
        var copy = UtilsForUI.CopySceneObject(part)!;
        // The copy stays under the same parent and keeps the plain name, but its position is reset
        // from (9, 9, 9) to zero.
        Assert.Equal((panel, Vector3.Zero, "Part"), (copy.Parent, copy.LocalPosition, copy.Name));
        // The path leads to an object without a canvas of its own, so the canvas above it is
        // returned.
        Assert.Same(ViewTree.MainUICanvas.Get<Canvas>(), UtilsForUI.GetCanvas("UIRootCanvas/MainUICanvas/Parent"));
        Assert.Null(UtilsForUI.GetCanvas("UIRootCanvas"));

        // Without an object named Recycle the copy stays where it is; once there is one, the copy
        // moves under it.
        Assert.Same(panel, UtilsForUI.RecycleSceneObject(copy)!.Parent);
        var recycle = new SceneObject("Recycle");
        Assert.Same(recycle, UtilsForUI.RecycleSceneObject(copy)!.Parent);
        UtilsForUI.RemoveAllChildren(parent);
        StepFrames(1);
        Assert.Equal(0, parent.ChildCount);
        UtilsForUI.RemoveAllChildren(null!);
        Assert.Single(LoggedErrors);
    }

    [Fact]
    public void Points_inside_a_turned_square_on_the_ground_are_recognised()
    {
        var square = new SceneObject("Area")
        {
            Position = new Vector3(10, 3, 0),
            LocalScale = new Vector3(4, 1, 4),
            LocalAngles = new Vector3(0, 45, 0),
        };
        var bounds = UtilsForUI.GetChildWorldPosition(square);
        var reach = MathF.Sqrt(8);
        // The square has sides of 4, so its corners lie half a diagonal, √8 or about 2.83, from
        // the middle. The bounds hold least x, least z, greatest x and greatest z.
        Assert.Equal([10 - reach, -reach, 10 + reach, reach], bounds, (a, b) => MathF.Abs(a - b) < 0.001f);
        bool IsInside(float x, float z) => UtilsForUI.CheckChildLocalPosition(square, bounds, new Vector3(x, 50, z));
        // The point (12, 2) lies within the bounds but outside the turned square, as 2 + 2 is more
        // than 2.83. The height of 50 plays no part.
        Assert.Equal((true, true, false, false), (IsInside(10, 0), IsInside(12.7f, 0), IsInside(12, 2), IsInside(13, 0)));
        Assert.Equal(new float[4], UtilsForUI.GetChildWorldPosition(null));
    }

    /// <summary>
    /// The bar is not a known separator: asking for it splits at commas instead. An empty part at
    /// the end is kept, and an empty text gives null.
    /// </summary>
    [Theory]
    [InlineData("a,b", ",", "a b")]
    [InlineData("a/b/", "/", "a b ")]
    [InlineData("a|b", "|", "a|b")]
    [InlineData("a|b,c", "|", "a|b c")]
    [InlineData("", ",", null)]
    public void Texts_split_at_known_separators(string text, string separator, string? parts) =>
        Assert.Equal(parts?.Split(' '), UtilsForUI.StringSplit(text, separator));

    /// <summary>
    /// Digits that can't be read give white, and whatever follows the sixth digit is ignored.
    /// </summary>
    [Theory]
    [InlineData("FF8000", 1, 128 / 255f, 0)]
    [InlineData("GG0000", 1, 1, 1)]
    [InlineData("000000FF", 0, 0, 0)]
    public void Colours_are_read_from_six_digits(string text, float red, float green, float blue) =>
        Assert.Equal(new Color(red, green, blue), UtilsForUI.HexStrToColor(text));

    [Fact]
    public void Numbers_are_read_from_texts()
    {
        // Spaces around a number are allowed. A text that is no number gives -1 and logs one
        // error.
        Assert.Equal((-42, -1), (UtilsForUI.StringToInt32(" -42 "), UtilsForUI.StringToInt32("4x")));
        Assert.Single(LoggedErrors);
        // Eight digits fill all 32 bits, so 80000000 becomes the lowest number; nine digits or
        // none give -1.
        Assert.Equal((int.MinValue, -1, -1),
            (UtilsForUI.HexStrToInt32("80000000"), UtilsForUI.HexStrToInt32("123456789"), UtilsForUI.HexStrToInt32("")));
        Assert.Equal([3, 10, 7], UtilsForUI.GetArrayStringToInt("[3,10,7]"));
        // A colour text that is too short throws instead of giving white.
        Assert.ThrowsAny<ArgumentException>(() => UtilsForUI.HexStrToColor("FF80"));
    }

    /// <summary>
    /// The digits run from the highest to the lowest, and each carries the sign. The lowest int has
    /// no positive counterpart, so it can't be split by negating it first.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 0 })]
    [InlineData(1000, new[] { 1, 0, 0, 0 })]
    [InlineData(-123, new[] { -1, -2, -3 })]
    [InlineData(int.MinValue, new[] { -2, -1, -4, -7, -4, -8, -3, -6, -4, -8 })]
    public void A_number_is_split_into_its_digits(int value, int[] digits) =>
        Assert.Equal(digits, UtilsForUI.DataValueToArray(value));

    [Fact]
    public void A_number_shows_as_one_picture_for_each_digit()
    {
        SetTable<ConfigSerDataIcon>();
        var unit = new SceneObject("Unit");
        AddImage(unit, "Digit");
        var row = new SceneObject("Row");
        // The row starts with one copy of the unit. It is used for the first digit, so 305 leads
        // to three children and not four.
        unit.Copy(row);
        UtilsForUI.SetImageData(unit, "Digit", "gold", 305, row);
        Assert.Equal(3, row.ChildCount);
        // Without rows for icons, the sprite manager logs the name of each missing picture.
        Assert.Equal(["gold3_cn", "gold0_cn", "gold5_cn"],
            LoggedErrors.Where(static line => line.Contains("alts for ")).Select(static line => line.Split(' ')[^1]));
        UtilsForUI.SetImageData(unit, "Digit", "gold", 7, row);
        // A shorter number doesn't remove the spare children.
        Assert.Equal(3, row.ChildCount);
        UtilsForUI.RemoveAllChildren(row);
        // The old children are still waiting for removal here and must not be used again, or fewer
        // than two would be left after the frame.
        UtilsForUI.SetImageData(unit, "Digit", "gold", 12, row);
        StepFrames(1);
        Assert.Equal(2, row.ChildCount);
    }

    [Fact]
    public void Text_files_are_written_and_read_whole_and_failures_are_logged()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var path = Path.Combine(folder, "note.txt");
        UtilsForUI.WriteText2(path, "青石", withBom: true);
        // The two characters take six bytes, and the mark at the start takes three more.
        Assert.Equal(Encoding.UTF8.GetByteCount("青石") + 3, new FileInfo(path).Length);
        Assert.Equal("青石", UtilsForUI.ReadText2(path, withBom: false));
        // A missing file reads as an empty text and isn't logged, unlike the failed write below.
        Assert.Equal("", UtilsForUI.ReadText2(path + "x", withBom: false));
        Assert.Empty(LoggedErrors);
        UtilsForUI.WriteText2(folder, "a folder is no file", withBom: false);
        Directory.Delete(folder, recursive: true);
        Assert.Contains(folder, Assert.Single(LoggedErrors));
    }
}
