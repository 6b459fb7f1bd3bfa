/*
 * Checks the text functions behind the chat: splitting a message into plain text, links and
 * emojis, telling these pieces apart, finding what an edit changed, and masking forbidden words.
 * Nearly all tests pass a text straight to a static function and compare the result, with pieces
 * joined by a bar to keep the expected values readable. The constructor supplies the emoji and
 * word tables that some of these functions look up.
 */
using Chat;
using Lui;

namespace Game.Tests.Ui;

public sealed class ChatTextTests : GameTest
{
    public ChatTextTests()
    {
        // The one emoji known here is smile, so a well-formed name such as frown has no row and
        // counts as plain text.
        SetTable(new ConfigSerDataChatEmoji { key = "1", ID = 1, Name = "smile" });
        // The empty word is there on purpose: it must be reported and skipped while the words
        // beside it still work.
        SetTable(new ConfigSerDataWordFilter { key = "1", ID = 1, words = ["ab", "b", ""] });
    }

    /// <summary>
    /// Nested brackets stay together in one group. If an outer bracket is not closed, as in x[a[b],
    /// the group starts at the inner one and the outer stays plain text.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("x[1.go]y", "x|[1.go]|y")]
    [InlineData("x[a[b]c]", "x|[a[b]c]")]
    [InlineData("x[a[b]", "x[a|[b]")]
    [InlineData("x]y[", "x]y[")]
    public void A_chat_text_is_split_at_groups_in_brackets(string text, string pieces) =>
        Assert.Equal(pieces, string.Join('|', ChatUtils.ParseContent(text)));

    [Theory]
    [InlineData("ab<smile>cd", "ab|<smile>|cd")]
    [InlineData("ab<c[1.go]", "ab<c|[1.go]")]
    [InlineData("a<b]", "a<b]")]
    [InlineData("a<b]c[1.d]>", "a<b]c|[1.d]|>")]
    [InlineData("a<", "a<")]
    public void A_chat_text_is_split_at_emojis_and_links(string text, string pieces) =>
        Assert.Equal(pieces, string.Join('|', LuiHelper.AnalyizeContent(text)));

    /// <summary>
    /// A link needs digits before the dot and some text after it. Type 2 is a link, 3 an emoji with
    /// a row in the table, and 1 anything else.
    /// </summary>
    [Theory]
    [InlineData("[12.go]", 2)]
    [InlineData("[x.go]", 1)]
    [InlineData("[12.]", 1)]
    [InlineData("<", 1)]
    [InlineData("<smile>", 3)]
    [InlineData("<frown>", 1)]
    public void A_piece_is_a_link_an_emoji_or_plain_text(string piece, int type) => Assert.Equal(type, LuiHelper.GetType(piece));

    /// <summary>
    /// The result is the number of parts between the dots minus two: 0 for a number and a text, -1
    /// if the text is missing, 1 if there is a part too many, which is ignored.
    /// </summary>
    [Theory]
    [InlineData("[7.abc]", 7, "abc", 0)]
    [InlineData("[7]", 7, "", -1)]
    [InlineData("[7.a.b]", 7, "a", 1)]
    public void A_link_has_a_number_and_a_text(string link, int index, string text, int more)
    {
        Assert.Equal(more, LuiHelper.GetHydraLinkData(link, out var number, out var shown));
        Assert.Equal((index, text, index), (number, shown, LuiHelper.GetAttachmentID(link)));
    }

    /// <summary>
    /// What both ends have in common is left out, so abc and abxc differ by x. Line breaks are
    /// dropped from the added text, the mark # is flagged, and an emoji becomes two boxes, one for
    /// each of its UTF-16 units.
    /// </summary>
    [Theory]
    [InlineData("abc", "abxc", "", "x", false)]
    [InlineData("ab", "ab\n", "", "", false)]
    [InlineData("ab", "a#b", "", "#", true)]
    [InlineData("aaa", "aa", "a", "", false)]
    [InlineData("a", "a😀", "", "□□", false)]
    public void The_change_between_two_texts_is_found(string before, string after, string removed, string added, bool isMark)
    {
        var change = new ChatInputText(before, after);
        change.FindChange();
        Assert.Equal((removed, added, isMark), (change.delStr, change.addStr, change.containSysChar));
    }

    [Fact]
    public void Words_are_masked_and_a_list_without_a_row_masks_nothing()
    {
        Assert.Equal(("**c", "abc", "", true, false),
            (WordFilter.GetStringAfterFilt("abc", 1), WordFilter.GetStringAfterFilt("abc", 9),
                WordFilter.GetStringAfterFilt(null, 1), WordFilter.HasFilterWord("cb", 1), WordFilter.HasFilterWord("cb", 9)));
        // Single also proves that the empty word is logged once and not at each of the calls
        // above.
        Assert.EndsWith("警告：WordFilter表含有空字符!", LoggedErrors.Single());
        Assert.Equal((false, true), (RegexManager.HasMoreSpecialChar("青_a1"), RegexManager.HasMoreSpecialChar("青_-")));
    }

    /// <summary>
    /// The place is an index into the text: the new c of abc stands at 2. Removing two characters
    /// at once is no single edit and gives Illegal, and without a place the result is -1.
    /// </summary>
    [Theory]
    [InlineData("ab", "abc", CHAT_INPUT_TEXT_CHANGE.Add, 2)]
    [InlineData("abc", "ac", CHAT_INPUT_TEXT_CHANGE.Delete, 1)]
    [InlineData("abc", "axc", CHAT_INPUT_TEXT_CHANGE.Modify, 1)]
    [InlineData("abc", "a", CHAT_INPUT_TEXT_CHANGE.Illegal, -1)]
    [InlineData("", "", CHAT_INPUT_TEXT_CHANGE.None, -1)]
    public void An_edit_of_one_character_has_a_kind_and_a_place(
        string before, string after, CHAT_INPUT_TEXT_CHANGE kind, int place)
    {
        Assert.Equal((kind, place), UtilsForChat.FindChange(before, after));
    }

    [Fact]
    public void Small_text_functions_have_results_for_unusual_texts()
    {
        // The number -1 is written as its 32-bit two's complement. A single character has no two
        // ends to remove, an empty text passes as an integer, and an index behind the end gives
        // -1.
        Assert.Equal(("0A", "FFFFFFFF", "error", true, -1), (LxStringUtils.DecToHexString(10), LxStringUtils.DecToHexString(-1),
            LxStringUtils.RemoveBothEnds("a"), LxStringUtils.IsInt(""), LxStringUtils.GetChar("a", 1)));
        Assert.Equal(["a b"], LxStringUtils.Split("a b", "")!);
        // One day after the epoch is 86400 seconds. The date has no time zone, and the result must
        // not shift with that of the machine.
        Assert.Equal(86400, LUtils.DateTimeToUnixTimestamp(new DateTime(1970, 1, 2)));
    }
}
