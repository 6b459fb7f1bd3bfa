/*
 * Checks values that the core derives while running: the server's time between two messages,
 * notice texts looked up by number, and texts cut to a width.
 */
namespace Game.Tests.Shell;

public sealed class ProcessValueTests : GameTest
{
    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        base.Dispose();
    }

    [Fact]
    public void The_time_of_the_server_runs_on_between_its_messages()
    {
        // 10.7 seconds pass and the time grows by 11, so the elapsed time is not simply cut to
        // whole seconds.
        var now = 100.4;
        Clock.RealTimeSource = () => now;
        Global.Instance.ServerNowTime = 1_700_000_000;
        now += 10.7;
        Assert.Equal(1_700_000_011, Global.Instance.ServerNowTime);
    }

    [Fact]
    public void Notices_by_number_find_their_text_in_the_language_table()
    {
        SetTable<ConfigSerDataLangTxt>(new ConfigSerDataLangTxt { key = "3", Id = 3, Name = "铜钱不足" });
        Assert.Equal(("铜钱不足", ""), (CProto.LanguageText(3), CProto.LanguageText(99)));
    }

    /// <summary>
    /// Chinese characters and the lantern count as two, Latin letters as one. A character that does
    /// not fit is left out whole: "ab镇" needs 4, so a limit of 3 gives "ab".
    /// </summary>
    [Theory]
    [InlineData("青石镇口", 6, "青石镇")]
    [InlineData("abcdefg", 6, "abcdef")]
    [InlineData("ab镇", 3, "ab")]
    [InlineData("ab镇", 4, "ab镇")]
    [InlineData("a🏮", 2, "a")]
    [InlineData(null, 2, null)]
    public void A_text_is_cut_by_the_width_of_its_characters(string? text, int length, string? cut) =>
        Assert.Equal(cut, LanguageManager.Instance.GetStrLengthLmt(text, length));
}
