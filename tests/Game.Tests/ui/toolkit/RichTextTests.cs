/*
 * Checks the layout, reuse of objects and clicks of three rich text classes: LRichText, RichText
 * and CustomUI.PicText. An LRichText is filled by insert calls and laid out by reloadData, which
 * shows what was inserted since the previous layout; Described then turns the active children into
 * one string to compare. RichText and PicText parse picture codes in their text and are read after
 * a frame has run. Sprites come through static hooks, which the constructor sets for LRichText and
 * some tests replace.
 */
using System.Globalization;
using Lui;

namespace Game.Tests.Ui;

public sealed class RichTextTests : ToolkitTest
{
    private static readonly Color Red = new(1, 0, 0);

    private readonly LRichText rich;

    public RichTextTests()
    {
        // These hooks are static and shared by all LRichText objects, so each test sets them anew
        // here. The name "none" stands for a sprite without a size; other names measure 30 by 40.
        LRichText.SetSpriteAction = static (image, name, _) => image.Sprite = SpriteOf(name);
        LRichText.GetSpriteSizeFunc = static name => name == "none" ? Vector2.Zero : new Vector2(30, 40);
        rich = AddBox("Rich", 100, 600, 300, 20).Add<LRichText>();
        // At font size 20 a Chinese character is 20 wide, a letter 10 and a space 5, so a line
        // holds five characters or ten letters.
        rich.maxLineWidth = 100;
    }

    /// <summary>
    /// Pairs a text with the result of Described: position and words of each label, then the size
    /// of the whole. In the first row "天地 abc " takes 20 + 20 + 5 + 30 + 5 = 80, and "def" would
    /// make it 110, over the limit of 100.
    /// </summary>
    public static TheoryData<string, string> Wrapped => new()
    {
        // A word that has no room moves as a whole, and the space before it stays.
        { "天地 abc def", "0,-20 天地 abc ; 0,-40 def; size 80,40" },
        // A line breaks between any Chinese characters, and within a word that has no space before it.
        { "天地玄黄天地", "0,-20 天地玄黄天; 0,-40 地; size 100,40" },
        { "abcdefgxyzab", "0,-20 abcdefgxyz; 0,-40 ab; size 100,40" },
        // A space that has no room begins the next line.
        { "天地玄黄天 地", "0,-20 天地玄黄天; 0,-40  地; size 100,40" },
        // A line break is 27 units high and belongs to the line that it begins.
        { "天\n地", "0,-20 天; 0,-47 地; size 20,47" },
        { "", "size 0,0" },
    };

    [Theory]
    [MemberData(nameof(Wrapped))]
    public void Lines_break_between_words_and_between_Chinese_characters(string text, string expected)
    {
        rich.insertText(text, Color.White, 20, "");
        rich.reloadData();
        Assert.Equal(expected, Described());
    }

    [Fact]
    public void Texts_of_one_style_share_a_label_and_all_elements_stand_on_the_lower_edge_of_the_line()
    {
        rich.insertText("天", Color.White, 20, "");
        rich.insertText("地", Color.White, 20, "");
        rich.insertText("玄", Red, 20, "");
        rich.insertText("a", Red, 40, "");
        rich.insertElement("b", Red, 20, false, true, Red, "");
        rich.insertImage("coin", 0, 0, Red, false, "");
        rich.insertButton("face", 50, 30, "ab", 20, Red, "");
        rich.reloadData();
        Assert.Equal("0,-40 天地; 40,-40 玄; 60,-40 a; 80,-40 b; 0,-80 coin; 30,-80 face; size 90,80", Described());
        // Of the two calls to insertElement's neighbours in red, just "b" asks for an outline, so
        // its label alone may have one running.
        Assert.Equal(["b"],
            Shown().Where(static o => o.Get<UiOutline>() is { IsRunning: true }).Select(static o => o.Get<UiText>()!.Text));
        // The red passed to insertImage must not tint the picture.
        Assert.Equal(Color.White, Shown().Single(static o => o.Get<UiImage>()?.Sprite?.Name == "coin").Get<UiImage>()!.Color);
    }

    /// <summary>
    /// The second layout needs a text, an image and a button, as the first did, but with other
    /// looks; anything not reset would show up here.
    /// </summary>
    [Fact]
    public void Reused_objects_keep_nothing_of_their_former_looks()
    {
        rich.insertImage("coin", 0, 0, Red, true, "");
        rich.insertButton("face", 50, 30, "", 20, Red, "");
        rich.insertElement("b", Red, 20, false, true, Red, "");
        rich.reloadData();
        var before = rich.Object.Children.ToArray();
        rich.insertElement("a", Color.White, 20, true, false, Red, "");
        rich.insertButton("face", 50, 30, "ab", 20, Red, "");
        rich.reloadData();
        // The same children in the same order prove that the second layout neither created nor
        // dropped an object, without which the checks below would say nothing about reuse.
        Assert.Equal(before, rich.Object.Children.ToArray());
        // The image without a button is the line under "a": as wide as the letter, one unit high,
        // and free of the coin's sprite.
        var line = Shown().Single(static o => o.Get<UiImage>() is not null && o.Get<UiButton>() is null).Get<UiImage>()!;
        Assert.Equal((null, Color.White, new Vector2(10, 1)), (line.Sprite, line.Color, line.Rect.Size));
        Assert.Equal(Color.White, Shown().Single(static o => o.Get<UiButton>() is not null).Get<UiImage>()!.Color);
        Assert.DoesNotContain(Shown(), static o => o.Get<UiOutline>() is { IsRunning: true });
        rich.removeAllElements();
        Assert.Empty(Shown());
    }

    [Fact]
    public void A_copy_shows_only_its_own_words_and_pictures()
    {
        rich.insertText("天", Color.White, 20, "");
        rich.insertImage("coin", 0, 0, Red, false, "");
        rich.reloadData();
        // The copy is taken after a layout, so it starts with the children of the source and must
        // not go on showing them beside its own.
        var copy = rich.Object.Copy(rich.Object.Parent);
        copy.Get<LRichText>()!.insertText("地", Color.White, 20, "");
        copy.Get<LRichText>()!.reloadData();
        Assert.Equal("地", copy.Children.ToArray().Single(static part => part.Exists() && part.Active).Get<UiText>()!.Text);

        RichText.funLoadSprite = static (image, name) => image.Sprite = SpriteOf(name);
        SetTable(new ConfigSerDataPicText { key = "1", ID = 1, Width = 30, Height = 40 });
        // The string carries a quad tag and a table code, so that it yields a picture in either
        // class.
        foreach (var text in new UiText[] { AddText<RichText>(), AddText<CustomUI.PicText>() })
        {
            text.Text = "天<quad name=coin size=20 width=2 height=1 />f1;";
            StepFrames(1);
            // Copied while the picture is visible; the new text must switch off the copy's picture
            // and leave that of the source alone.
            var second = text.Object.Copy(text.Object.Parent).Get<UiText>()!;
            second.Text = "天";
            StepFrames(1);
            Assert.Equal((true, false), (HasPicture(text), HasPicture(second)));
        }

        static T AddText<T>() where T : UiText, new() => AddBox("Text", 100, 300, 200, 100).Add<T>();

        // The picture object stays as the first child when its code is gone and is merely
        // disabled, so Child(0) is there in both cases.
        static bool HasPicture(UiText text) => text.Object.Child(0).Get<UiImage>()!.Enabled;
    }

    /// <summary>
    /// The button sits on the parent, so a tap on the words has to pass through both kinds of text
    /// to reach it.
    /// </summary>
    [Fact]
    public void A_click_on_a_text_without_links_is_one_on_its_button()
    {
        var clicks = 0;
        rich.Object.Parent!.Add<UiButton>().Clicked = () => clicks++;
        rich.insertText("天", Color.White, 20, "");
        rich.reloadData();
        var text = new SceneObject("Text", rich.Object.Parent).Add<RichText>();
        StepFrames(1);
        foreach (var word in new[] { Shown().Single().Rect!, text.Rect })
        {
            var middle = word.Object.PointToWorld(new Vector3(word.Centre, 0));
            Input.Tap(new Vector2(middle.X, middle.Y));
            StepFrames(2);
        }
        Assert.Equal(2, clicks);
    }

    /// <summary>The sprites' manager leaves the image of an unknown name alone.</summary>
    [Fact]
    public void A_picture_without_a_sprite_is_invisible()
    {
        LRichText.SetSpriteAction = static (image, name, _) => image.Sprite = name == "none" ? image.Sprite : SpriteOf(name);
        // The second "none" comes after "coin", when the image still holds a sprite that the hook
        // does not touch; the layout itself has to clear it.
        foreach (var name in new[] { "none", "coin", "none" })
        {
            rich.insertImage(name, 0, 0, Color.White, false, "");
            rich.reloadData();
            var picture = Shown().Single().Get<UiImage>()!;
            (string?, Vector2) expected = name == "none" ? (null, Vector2.Zero) : (name, new Vector2(30, 40));
            Assert.Equal(expected, (picture.Sprite?.Name, picture.Rect.Size));
        }
        // With a width of 20 given, a missing sprite must still bring the size down to zero.
        foreach (var name in new[] { "coin", "none" })
        {
            rich.insertImage(name, 20, 0, Color.White, false, "");
            rich.reloadData();
        }
        Assert.Equal(Vector2.Zero, Shown().Single().Rect!.Size);
    }

    [Fact]
    public void An_animation_without_sprites_shows_none_of_another_one()
    {
        using var package = new PackageFolder();
        package.AddBuiltIn([Paper, SpriteOf("wave/1")]);
        // The folder "none" has no sprites, so the image must lose the one from "wave"; the last
        // round shows that it gets it back.
        foreach (var folder in new[] { "wave", "none", "wave" })
        {
            rich.insertGif(folder, 10, "");
            rich.reloadData();
            Assert.Equal(folder == "wave" ? "wave/1" : null, Shown().Single().Get<UiImage>()!.Sprite?.Name);
        }
    }

    [Fact]
    public void A_click_reports_the_data_of_the_link_or_button_that_it_hits()
    {
        SetGlobal("rich", rich);
        Run("UIEventHandler.AddLRichTextClickListener(rich, writer('link')) "
            + "UIEventHandler.AddLRichTextClickButtonListener(rich, writer('button'))");
        rich.insertText("天地", Color.White, 20, "");
        rich.insertHyperLink("玄", Red, 20, "12");
        rich.insertButton("face", 40, 20, "", 20, Red, "7,1");
        rich.reloadData();
        // The plain text covers 0 to 40, the link 40 to 60 and the button 60 to 100. The first tap
        // thus reports nothing, the second the link's data and the third the 7 from "7,1" with the
        // object.
        foreach (var x in new[] { 10, 50, 80 })
        {
            Input.Tap(PointOf(x, -10));
            StepFrames(3);
        }
        Assert.Equal("link 12, button 7 SceneObject", TakeCalls());
    }

    /// <summary>
    /// Codes with too few parts or an unknown name vanish without taking room. The last code has a
    /// colour that cannot be read, yet its word stays and joins the label of "玄", hence in the
    /// default style. The widths 25, 20, 25 and 40 add up to 110.
    /// </summary>
    [Fact]
    public void Texts_over_heads_leave_out_codes_that_cannot_be_read()
    {
        rich.maxLineWidth = 200;
        LuiHelper.InitHudRtf(rich.Object,
            "天 [simple_txt|#FF0000|地][emoji|e1][simple_txt|#FF][emoji][what|a]玄[simple_txt|none|黄]", Color.White, 20);
        Assert.Equal("0,-25 天 ; 25,-25 地; 45,-25 e1; 70,-25 玄黄; size 110,25", Described());
    }

    [Fact]
    public void A_chat_text_shows_links_and_emojis()
    {
        SetTable(new ConfigSerDataChatEmoji { key = "1", ID = 1, Name = "smile" });
        // Wide enough for one line, so that the link is not split into several labels.
        rich.maxLineWidth = 1000;
        LuiHelper.AddLRichText(rich.Object, "天[12.地]<smile>", Color.White, Red);
        Assert.Equal(["天", "[12.地]", "smile"],
            Shown().Select(static o => o.Get<UiText>()?.Text ?? o.Get<UiImage>()!.Sprite!.Name));
    }

    [Fact]
    public void A_layout_creates_no_garbage_besides_its_texts()
    {
        var texts = new[] { "天地玄黄，天地 abc", "abc def 天地玄黄。" };
        var turn = 0;
        var garbage = GarbageOf(() =>
        {
            // The two texts take turns, so each layout differs from the one before and has real
            // work to do.
            rich.insertText(texts[turn++ % 2], Color.White, 20, "");
            rich.reloadData();
        });
        // Fifty layouts, each with one element and the strings of two lines.
        Assert.InRange(garbage, 0, 50 * 250);
    }

    /// <summary>
    /// Five characters fit a line, so the first link covers 60 to 100 on line one and 0 to 20 on
    /// line two. Expected lists each tapped point, followed by "shop" where the tap hit the link.
    /// The second link begins at the first character, so 10,10 hits as well.
    /// </summary>
    [Theory]
    [InlineData("天地玄<a href=shop>黄天地</a>玄", "70,10 shop 10,50 shop 10,10 30,50 10,30 90,30")]
    [InlineData("<a href=shop>天地玄黄天地</a>玄", "70,10 shop 10,50 shop 10,10 shop 30,50 10,30 90,30")]
    public void A_link_over_two_lines_is_hit_on_both_and_not_between_them(string content, string expected)
    {
        var text = AddBox("Text", 100, 300, 100, 100).Add<RichText>();
        (text.FontSize, text.LineSpacing, text.Text) = (20, 2, content);
        var events = new List<string>();
        text.onHrefClick += events.Add;
        StepFrames(1);
        foreach (var (x, y) in new[] { (70, 10), (10, 50), (10, 10), (30, 50), (10, 30), (90, 30) })
        {
            events.Add($"{x},{y}");
            // The points count from the box's upper left corner, which lies at 100,400 on the
            // screen, where y grows upwards.
            Input.Tap(new Vector2(100 + x, 400 - y));
            StepFrames(2);
        }
        Assert.Equal(expected, string.Join(' ', events));
    }

    [Fact]
    public void Pictures_are_placed_between_the_words_of_a_text()
    {
        var loads = 0;
        RichText.funLoadSprite = (image, name) =>
            (image.Sprite, loads) = (name == "none" ? image.Sprite : SpriteOf(name), loads + 1);
        var text = AddBox("Text", 100, 300, 200, 100).Add<RichText>();
        text.FontSize = 20;
        // The coin is 20 * 2 = 40 wide. The size "20%" cannot be read and the height 0 leaves
        // nothing to show, so neither of those codes gets an image or takes room: 20 + 40 + 20 +
        // 20 = 100.
        text.Text = "天<quad name=coin size=20 width=2 height=1 />地"
            + "<quad name=bad size=20% width=1 height=1 /><quad name=flat size=9 width=1 height=0 />玄";
        StepFrames(1);
        var coin = text.Object.Children.ToArray().Single().Get<UiImage>()!;
        Assert.Equal((new Vector2(40, 20), new Vector3(40, 90, 0)), (coin.Rect.Size, coin.Object.LocalPosition));
        Assert.Equal(100, text.PreferredWidth);
        // One more character moves the picture by 20, but its name is unchanged, so the sprite
        // must not be loaded again.
        text.Text = "玄" + text.Text;
        StepFrames(1);
        Assert.Equal((60, 1), (coin.Object.LocalPosition.X, loads));
        // The hook leaves the image alone for "none", so a null sprite means that the text cleared
        // the coin before it asked.
        text.Text = text.Text.Replace("coin", "none");
        StepFrames(1);
        Assert.Null(coin.Sprite);
        text.Text = "天";
        StepFrames(1);
        Assert.False(coin.Enabled);
    }

    /// <summary>
    /// The coin's centre lies at 20 + 1 + 15 = 36, and its height of 40 puts it at 100 - 20 = 80.
    /// The next letters begin at 52 and 73; a third would end beyond 100 and wraps.
    /// </summary>
    [Fact]
    public void Picture_codes_make_their_lines_higher()
    {
        SetTable(new ConfigSerDataPicText { key = "1", ID = 1, Tag = "Textures", Name = "coin", Width = 30, Height = 40 });
        var text = AddBox("Text", 100, 300, 100, 100).Add<CustomUI.PicText>();
        (text.FontSize, text.textAlign, text.Text) = (20, CustomUI.TextAlign.TEXT_BOTTOM, "天f1;地玄黄f2;");
        StepFrames(1);
        var coin = text.Object.Children.ToArray().Single();
        // Letters and pictures lie one unit apart.
        Assert.Equal((new Vector2(30, 40), new Vector3(36, 80, 0)), (coin.Rect!.Size, coin.LocalPosition));
        // The three empty places are the letters of the code "f1;", which keep their quads in the
        // mesh but are not drawn.
        Assert.Equal(["0,62", "", "", "", "52,62", "73,62"], PlacesOf(text).Take(6));
        // The table has no row 2, so the code "f2;" is reported in the log.
        Assert.Contains(LoggedErrors, static line => line.EndsWith("PicText配置不存在ID：2"));
    }

    /// <summary>
    /// Gives the position of vertex 3 of each letter, which has four vertices in the mesh, or an
    /// empty string if two opposite corners coincide and the quad has no area. The array is filled
    /// at once, so a later change of the mesh cannot alter the result.
    /// </summary>
    private static IEnumerable<string> PlacesOf(UiText text)
    {
        var mesh = text.CurrentMesh();
        return Enumerable.Range(0, mesh.Count / 4)
            .Select(i => mesh[i * 4].Position == mesh[i * 4 + 2].Position
                ? ""
                : string.Create(CultureInfo.InvariantCulture, $"{mesh[i * 4 + 3].Position.X},{mesh[i * 4 + 3].Position.Y}"))
            .ToArray();
    }

    /// <summary>
    /// Turns a point in the text's own space, where y is negative below the top, into one that
    /// Input.Tap accepts.
    /// </summary>
    private Vector2 PointOf(float x, float y)
    {
        var point = rich.Object.PointToWorld(new Vector3(x, y, 0));
        return new Vector2(point.X, point.Y);
    }

    /// <summary>
    /// Skips inactive children, which a layout can leave behind for later use.
    /// </summary>
    private IEnumerable<SceneObject> Shown() => rich.Object.Children.ToArray().Where(static o => o.Active);

    /// <summary>
    /// Lists the parts from top to bottom and left to right, whatever order the children have, and
    /// adds the measured size. A part without a text is named by its sprite, so an image that has
    /// none, such as an underline, would throw here.
    /// </summary>
    private string Described()
    {
        var parts = Shown().Select(static o => (o.LocalPosition, Text: o.Get<UiText>()?.Text ?? o.Get<UiImage>()!.Sprite!.Name))
            .OrderByDescending(static p => p.LocalPosition.Y).ThenBy(static p => p.LocalPosition.X)
            .Select(static p => $"{p.LocalPosition.X},{p.LocalPosition.Y} {p.Text}");
        return string.Join("; ", [.. parts, $"size {rich.realLineWidth},{rich.realLineHeight}"]);
    }
}
