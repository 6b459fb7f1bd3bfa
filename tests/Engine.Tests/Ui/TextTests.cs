/*
 * Covers the way from a string to drawn letters: measuring, breaking into lines, building the
 * mesh, writing letter by letter, and the atlas that holds the letters' shapes. Some tests use a
 * UiText on the canvas, others a TextLayout directly, which needs no frame. A mesh has four
 * corners per character of the source string, so the character at index i starts at corner 4 * i;
 * corner 1 of a quad is its upper right one and corner 3 its lower left one.
 */
using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class TextTests : UiTest
{
    /// <summary>
    /// Chinese characters are as wide as the font size, so five of them at 20 take 100. Tags add no
    /// width, but a size tag counts for what it encloses: 32 + 16 = 48. A space at size 24 takes 6,
    /// hence 24 + 6 + 24 = 54. A single &lt; that opens no tag is measured as a letter.
    /// </summary>
    [Theory]
    [InlineData("你好", 24, 48)]
    [InlineData("你好，世界", 20, 100)]
    [InlineData("一 二", 24, 54)]
    [InlineData("<color=#ff0000>红</color>色", 32, 64)]
    [InlineData("<size=32>大</size>小", 16, 48)]
    [InlineData("a < b", 24, 52)]
    public void A_line_is_as_wide_as_its_whole_unit_advances(string content, int size, float width)
    {
        var text = Add<UiText>("text", 0, 0, 10, 10);
        (text.FontSize, text.Text) = (size, content);
        // The preferred width ignores the element's own width of 10 and is known before any frame.
        Assert.Equal(width, text.PreferredWidth);
    }

    [Fact]
    public void Every_character_has_four_corners_even_in_tags()
    {
        var text = Add<UiText>("text", 0, 0, 300, 50);
        text.Text = "<color=#ff0000>红</color>色 <quad name=a size=40 width=2 height=1 />";
        var mesh = text.CurrentMesh();
        // Characters of tags keep their corners, so an index into the string can be used for the
        // mesh without a translation.
        Assert.Equal(text.Text.Length * 4, mesh.Count);
        var red = text.Text.IndexOf('红');
        // The alpha is in the highest byte and red in the lowest, so opaque red reads 0xFF0000FF.
        Assert.Equal(0xFF0000FF, mesh[red * 4].Color);
        Assert.Equal(0xFFFFFFFF, mesh[text.Text.IndexOf('色') * 4].Color);
        // The corners of a tag's character fall together, so they cover no area.
        Assert.Equal(mesh[0].Position, mesh[3].Position);
        // The first character of the tag has the picture's area; corner 3 is the lower left one.
        var picture = text.Text.IndexOf("<quad", StringComparison.Ordinal) * 4;
        // The height is the size of 40, and the width is twice that.
        Assert.Equal(new Vector3(80, 40, 0), mesh[picture + 1].Position - mesh[picture + 3].Position);
        // Two characters and a space come before the picture.
        Assert.Equal(24 + 24 + 6, mesh[picture + 3].Position.X - text.Rect.Min.X);
    }

    /// <summary>
    /// Four characters of 24 fit into 100. A full stop may not begin a line, so it takes the
    /// character before it along. Spaces stay at the end of their line, and a newline belongs to
    /// the line it ends. A word that is too long first moves to a line of its own and is broken
    /// there if it still does not fit.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六", 100, "一二三四|五六")]
    [InlineData("一二三四。五", 100, "一二三|四。五")]
    [InlineData("one two three", 100, "one two |three")]
    [InlineData("incomprehensible", 100, "incompr|ehensibl|e")]
    [InlineData("i WWWWW", 100, "i |WWWW|W")]
    [InlineData("一\n\n二", 100, "一\n|\n|二")]
    [InlineData("", 100, "")]
    public void Lines_break_by_the_rules_of_Chinese_and_Latin_text(string content, float width, string expected)
    {
        var layout = new TextLayout();
        // The room's height of 0 removes no lines, because cutting off is not switched on.
        layout.LayOut(content, new TextSettings { Wraps = true, Room = new Vector2(width, 0) });
        Assert.Equal(expected, string.Join('|', layout.Lines.ToArray().Select(l => content[l.First..l.End])));
        Assert.Equal(layout.Lines.Length * 28, layout.Size.Y);
    }

    [Fact]
    public void Texts_are_cut_off_aligned_and_fitted()
    {
        var layout = new TextLayout();
        var settings = new TextSettings { Wraps = true, CutsOff = true, Alignment = Alignment.LowerRight, Room = new(48, 60) };
        // Two characters fill the width of 48, and two lines take 56 of the 60; a third line would
        // need 84, so the fifth character is cut off.
        layout.LayOut("一二三四五", settings);
        Assert.Equal((2, 4), (layout.Lines.Length, layout.Count));
        // Aligned to the bottom, the lines leave 4 free above them, and the second one starts
        // another 28 further down. The line is as wide as the room, so nothing is shifted
        // sideways.
        Assert.Equal(new Vector2(0, -4 - 28), layout.LineOffset(1));

        // The largest size that fits is sought between 8 and 40: at 25 four characters take
        // exactly 100, while 26 would need 104 or a second line, for which 30 is too low.
        layout.LayOut("一二三四", settings with { LargestFit = 40, SmallestFit = 8, Room = new Vector2(100, 30) });
        Assert.Equal(25, layout.FontSize);
    }

    [Fact]
    public void A_text_is_written_letter_by_letter_with_its_tags()
    {
        var text = Add<UiText>("text", 0, 0, 300, 50);
        // Six letters are written in one second, so steps of 0.1 skip none. The character outside
        // the basic plane counts as one letter although it has two chars, and <3 is no tag and
        // comes letter by letter.
        text.TweenText("<b>石</b><color=red>狮𠀀</color> <3", 1).With(Ease.Linear);
        var seen = new List<string>();
        for (var i = 0; i < 12; i++)
        {
            StepFrames(1, 0.1f);
            // A text that stays the same over several frames is noted once.
            if (seen.Count == 0 || seen[^1] != text.Text) seen.Add(text.Text);
        }
        string[] expected =
        [
            "<b>", "<b>石</b><color=red>", "<b>石</b><color=red>狮", "<b>石</b><color=red>狮𠀀</color>",
            "<b>石</b><color=red>狮𠀀</color> ", "<b>石</b><color=red>狮𠀀</color> <", "<b>石</b><color=red>狮𠀀</color> <3",
        ];
        Assert.Equal(expected, seen);
        text.TweenText("一<a href=shop>二三</a>", 1).With(Ease.Linear);
        // After 0.7 of the time two of three letters are there. The link is already closed behind
        // them, whereas the colour tag above stays open until its last letter.
        StepFrames(7, 0.1f);
        Assert.Equal("一<a href=shop>二</a>", text.Text);
        // The next text ends a longer one that is still being written.
        text.TweenText("一二三四五", 1);
        StepFrames(3, 0.1f);
        text.TweenText("六", 0.2f);
        StepFrames(12, 0.1f);
        Assert.Equal("六", text.Text);
        // Both start before the same frame; the later one must win.
        text.TweenText("七八", 0.4f);
        text.TweenText("九十", 0.4f);
        StepFrames(5, 0.1f);
        Assert.Equal("九十", text.Text);
    }

    [Fact]
    public void Outlines_follow_the_alpha_of_the_text_and_need_no_corners_of_their_own()
    {
        var text = Add<UiText>("text", 0, 0, 100, 50);
        text.Object.Add<UiOutline>().Color = Color.Black;
        (text.Text, text.Color) = ("字", new Color(1, 1, 1, 0.5f));
        Assert.Equal(4, text.CurrentMesh().Count);
        // The outline's alpha is in its highest byte: half of 255, rounded to 128, although its
        // own colour is opaque.
        Assert.Equal(128u, text.CurrentMesh()[0].Outline >> 24);
        // Unlike the outline, the shadow needs a second set of corners. The first set lies 1 to
        // the right of the second.
        text.Object.Add<UiShadow>();
        Assert.Equal(8, text.CurrentMesh().Count);
        Assert.Equal(1, text.CurrentMesh()[0].Position.X - text.CurrentMesh()[4].Position.X);
    }

    [Fact]
    public void Pictures_can_be_letters_that_scale_with_the_font_size()
    {
        var texture = new Texture(64, 32, null);
        var text = Add<UiText>("text", 0, 0, 300, 100);
        text.Font = new Font(
        [
            new PictureLetter('1', new Sprite(texture, Vector2.Zero, new Vector2(10, 20))),
            new PictureLetter('万', new Sprite(texture, new Vector2(32, 0), new Vector2(32, 16))),
        ]);
        (text.FontSize, text.Text) = (40, "1万x");
        // The taller letter has 20 pixels, so size 40 doubles both: 10 becomes 20 and 32 becomes
        // 64. The x has no picture in this font and takes no room.
        Assert.Equal((20f + 64, 40f), (text.PreferredWidth, text.PreferredHeight));
        var mesh = text.CurrentMesh();
        Assert.Equal(new Vector3(64, 32, 0), mesh[5].Position - mesh[7].Position);
        // Both letters stand on the same line although their heights differ. The second sprite
        // starts at pixel 32 of 64, hence 0.5.
        Assert.Equal((mesh[3].Position.Y, 0.5f, 0f), (mesh[7].Position.Y, mesh[7].Uv.X, mesh[7].Kind));
        StepFrames(1);
        // The letters are drawn from the sprites' own texture instead of the glyph atlas.
        Assert.Same(texture, Canvas.Drawing.Batches[0].Texture);
    }

    [Fact]
    public void The_quad_of_a_letter_is_larger_than_its_shape_by_a_rim()
    {
        var layout = new TextLayout();
        layout.LayOut("一 ", new TextSettings { Size = 48, Room = new Vector2(100) });
        var mesh = new UiMesh();
        layout.AddTo(mesh, Vector2.Zero);
        // The letter is a single stroke, nearly as wide as its square and very flat.
        var shape = mesh[1].Position - mesh[3].Position - new Vector3(2 * layout.RimOf(0), 2 * layout.RimOf(0), 0);
        Assert.True(shape.X is > 38 and < 48 && shape.Y is > 2 and < 8, shape.ToString());
        // The space has no shape and so no rim; its quad is as wide as its advance and has no
        // height.
        Assert.Equal((0f, new Vector3(layout.Characters[1].Advance, 0, 0)),
            (layout.RimOf(1), mesh[5].Position - mesh[7].Position));
    }

    [Fact]
    public void The_atlas_holds_the_letters_shape_with_its_outline_around_it()
    {
        var glyph = GlyphAtlas.Find(Font.Standard, '一', 48, false, isOutlined: true);
        var (shape, outline) = (0, 0);
        for (var y = glyph.Y; y < glyph.Y + glyph.Height; y++)
        {
            for (var x = glyph.X; x < glyph.X + glyph.Width; x++)
            {
                // A pixel has four bytes. The first holds the coverage of the letter, the second
                // that of the letter with its outline, so the second is never the smaller one.
                var pixel = GlyphAtlas.Texture.Pixels.AsSpan((y * GlyphAtlas.Texture.Width + x) * 4, 4);
                Assert.True(pixel[1] >= pixel[0]);
                if (pixel[0] > 128) shape++;
                if (pixel[1] > 128) outline++;
            }
        }
        // The letter is a single stroke, wide and flat. The outline adds some pixels on every side.
        Assert.InRange(shape, 100, 300);
        // The outlined area includes the letter, so the difference is the outline alone.
        Assert.InRange(outline - shape, 150, 400);
    }

    [Fact]
    public void When_the_atlas_overflows_all_texts_get_their_letters_from_the_new_one()
    {
        var text = Add<UiText>("text", 0, 0, 1000, 50);
        text.Text = "永";
        // The letter must be drawn once, so that it has a place in the old atlas.
        StepFrames(1);
        var filler = Add<UiText>("filler", 0, 0, 1000, 500);
        filler.FontSize = 200;
        var before = GlyphAtlas.Texture;
        for (var i = 0; i < 40 && GlyphAtlas.Texture == before; i++)
        {
            // A new large letter in each round fills the atlas. If 40 are not enough to replace
            // it, the assertion after the loop fails.
            filler.Text = ((char)('一' + i * 7)).ToString();
            StepFrames(1);
        }
        Assert.NotSame(before, GlyphAtlas.Texture);
        Assert.All(Canvas.Drawing.Batches, b => Assert.Same(GlyphAtlas.Texture, b.Texture));
        // The text itself was not touched since then, yet its corners must point to the letter's
        // place in the new atlas.
        var glyph = GlyphAtlas.Find(Font.Standard, '永', 24, false, false);
        Assert.Equal(glyph.X / (float)GlyphAtlas.Texture.Width, text.CurrentMesh()[0].Uv.X);
    }
}
