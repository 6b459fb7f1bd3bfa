/*
 * Checks countdown texts, chat and mail times, and the search for dates and periods. The tests
 * stop one of two clocks first: SetDeviceTime sets the device's time, and SetServerTime the
 * server's. Expected moments are written as text and converted by Date and Unix, and Unix itself
 * uses TimeUtil. Dispose clears the clocks after each test because they are static.
 */
namespace Game.Tests.Foundation;

public sealed class TimeUtilTests : GameTest
{
    public override void Dispose()
    {
        Clock.UtcSource = null;
        Clock.RealTimeSource = null;
        ServerClock.Now = 0;
        base.Dispose();
    }

    /// <summary>
    /// The largest unit in the format takes in what lies above it, so 90000 seconds are 25 hours
    /// without days. If hours are shown but seconds are not, one unit of the smallest kind is
    /// added: 3600 becomes 01:01 and 3599 becomes 01:00, so a running countdown does not show zero.
    /// With days and hours alone an hour is added. "mm" by itself adds nothing.
    /// </summary>
    [Theory]
    [InlineData(59, "mm:ss", "00:59")]
    [InlineData(3599, "hh:mm:ss", "00:59:59")]
    [InlineData(90000, "dd天hh:mm:ss", "1天01:00:00")]
    [InlineData(90000, "hh:mm", "25:01")]
    [InlineData(3600, "hh:mm", "01:01")]
    [InlineData(3599, "hh:mm", "01:00")]
    [InlineData(90, "hh:mm", "00:02")]
    [InlineData(90, "mm:ss", "01:30")]
    [InlineData(90, "mm", "01")]
    [InlineData(12345, "ss", "12345")]
    [InlineData(0, "dd天hh时", "0天01时")]
    [InlineData(86399, "dd天hh时", "1天00时")]
    [InlineData(86399, "dd天hh:mm", "1天00:00")]
    [InlineData(5, "还剩", "还剩")]
    public void Fills_countdowns(int time, string format, string expected) =>
        Assert.Equal(expected, TimeUtil.GetFormatTimeStr(time, format));

    /// <summary>
    /// The first text keeps only the largest unit and drops the rest, so 86399 is 23 hours. The
    /// second starts at the same unit and lists the smaller ones down to seconds, zeros included.
    /// </summary>
    [Theory]
    [InlineData(59, "59秒", "59秒")]
    [InlineData(60, "1分钟", "1分0秒")]
    [InlineData(3600, "1小时", "1时0分0秒")]
    [InlineData(86399, "23小时", "23时59分59秒")]
    [InlineData(86400, "1天", "1天0时0分0秒")]
    [InlineData(90061, "1天", "1天1时1分1秒")]
    public void Shows_what_is_left(int time, string largest, string all) =>
        Assert.Equal((largest, all), (TimeUtil.GetLeftTimeStr(time), TimeUtil.GetLeftTimeStr1(time)));

    // 2 January 2019 was a Wednesday.
    [Theory]
    [InlineData("2019-01-02 08:05", " 08:05")]
    [InlineData("2019-01-01 23:59", "昨天 23:59")]
    [InlineData("2018-12-31 07:00", "星期一 07:00")]
    [InlineData("2018-12-29 07:00", "2018年12月29日 07:00")]
    [InlineData("2018-12-02 07:00", "2018年12月02日 07:00")]
    [InlineData("2019-01-03 07:00", "2019年01月03日 07:00")]
    public void Shows_chat_times(string time, string expected)
    {
        // Seen from Wednesday noon, Monday gets the name of its weekday, but the Saturday before
        // gets a full date, and so does tomorrow. Today's time keeps a leading space where the day
        // would stand.
        SetDeviceTime("2019-01-02 12:00");
        Assert.Equal(expected, TimeUtil.GetFormatWechatDateTimeStr(Unix(time)));
    }

    /// <summary>
    /// At most two units are shown, so 10 days and 1.5 hours lose their minutes. With nothing left
    /// the text says that the mail has expired.
    /// </summary>
    [Theory]
    [InlineData("2019-01-12 09:30", "有效期：10天1小时")]
    [InlineData("2019-01-02 09:30:30", "有效期：1小时30分")]
    [InlineData("2019-01-02 08:02:03", "有效期：2分3秒")]
    [InlineData("2019-01-02 08:00:59", "有效期：59秒")]
    [InlineData("2019-01-02 08:00:00", "邮件已到期，即将被删除")]
    public void Shows_how_long_a_mail_is_valid(string expiry, string expected)
    {
        SetDeviceTime("2019-01-02 08:00");
        // The method takes the time from which a mail is valid for 14 days, so these are taken off
        // the expiry.
        Assert.Equal(expected, TimeUtil.GetRemainTimeStr(Unix(expiry) - 14 * 86400));
    }

    [Fact]
    public void Finds_the_next_times()
    {
        SetServerTime("2019-01-31 12:00"); // a Thursday
        // A moment equal to now still counts as next. One second earlier, as below, moves to
        // tomorrow.
        Assert.Equal(Date("2019-01-31 12:00"), TimeUtil.GetNextDayTime(12, 0, 0));
        Assert.Equal(Date("2019-02-01 11:59:59"), TimeUtil.GetNextDayTime(11, 59, 59));
        Assert.Equal(Date("2019-02-01 08:00"), TimeUtil.GetNextWeekdayTime(5, 8, 0, 0));
        Assert.Equal(Date("2019-02-06 08:00"), TimeUtil.GetNextWeekdayTime(3, 8, 0, 0));
        // Weekday 4 is today, but 8:00 has passed, so the answer is a week later.
        Assert.Equal(Date("2019-02-07 08:00"), TimeUtil.GetNextWeekdayTime(4, 8, 0, 0));
        // The week starts on Sunday, day 0, and this method may answer with a time in the past.
        Assert.Equal(Date("2019-01-27 08:00"), TimeUtil.GetWeekTime(0, 8, 0, 0));
        // January's 31st at 8:00 is over, and February has no 31st, so its last day is taken.
        Assert.Equal(Date("2019-02-28 08:00"), TimeUtil.GetNextMonthdayTime(31, 8, 0, 0));
        Assert.Equal(Date("2020-01-30 08:00"), TimeUtil.GetNextYearTime(1, 30, 8, 0, 0));
        // The day of the start counts in full: the 30th, the 31st and the 1st make three days,
        // which end at midnight. From noon on the 31st that is a day and a half.
        Assert.Equal(2 * 86400 - 12 * 3600, TimeUtil.GetCountDownSecond(Unix("2019-01-30 23:00"), 3));
        Assert.Throws<ArgumentOutOfRangeException>(() => TimeUtil.GetTodayTime(24, 0, 0));
    }

    [Fact]
    public void Recognizes_the_periods_of_design_data()
    {
        SetServerTime("2019-01-31 12:00");
        // It is noon on the last day, so an end date without a time reaches beyond its midnight.
        Assert.True(TimeUtil.IsNowInDateByStrArr(["2019-1-30", "2019/1/31"]));
        Assert.False(TimeUtil.IsNowInDateByStrArr(["2019-1-31 8:00", "2019-2-1"]));
        Assert.True(TimeUtil.IsNowInDateByStrArr(["2030-1-1"]));
        // Only the time of day counts, so the year 2018 does not matter. The end itself still
        // belongs to the period.
        Assert.True(TimeUtil.IsNowInTimeByStrArr(["11:00", "2018-5-1 12:00:00"]));
        Assert.False(TimeUtil.IsNowInTimeByStrArr(["12:00:01", "13:00"]));
        // An empty list allows every day. Today is Thursday, 4, which the next list does not hold.
        Assert.True(TimeUtil.IsNowInWeekday([]));
        Assert.False(TimeUtil.IsNowInWeekday([0, 5]));
        Assert.Throws<FormatException>(() => TimeUtil.IsNowInTimeByStrArr(["soon", "later"]));
    }

    [Fact]
    public void Converts_unix_times()
    {
        var time = Unix("2019-01-31 15:04:05");
        // This text uses the 12-hour clock without saying which half of the day, so 15 becomes 03.
        Assert.Equal("2019.01.31 03:04:05", TimeUtil.timeStampToDate(time));
        Assert.Equal("15:04:05", TimeUtil.timeStampToDate24hour(time));
        // A time stamp with a fraction is refused, not rounded.
        Assert.Throws<FormatException>(() => TimeUtil.timeStampToDate(time + 0.5));
        Assert.True(TimeUtil.IsSameDay(time, Unix("2019-01-31 00:00")));
        Assert.False(TimeUtil.IsSameDay(time, Unix("2018-01-31 15:04:05")));

        // Halves go to the even second: 7.5 gives 8, and 6.5 gives 6.
        Clock.UtcSource = () => DateTimeOffset.UnixEpoch.AddSeconds(7.5);
        Assert.Equal(8, TimeUtil.GetTimeStamp());
        Clock.UtcSource = () => DateTimeOffset.UnixEpoch.AddSeconds(6.5);
        Assert.Equal(6, TimeUtil.GetTimeStamp());
    }

    private static DateTime Date(string text) => DateTime.Parse(text);

    private static int Unix(string text) => TimeUtil.ConvertDateTimeInt(Date(text));

    private static void SetDeviceTime(string text) => Clock.UtcSource = () => DateTimeOffset.FromUnixTimeSeconds(Unix(text));

    private static void SetServerTime(string text)
    {
        // Real time stands still here, so the server's clock does not run on between setting and
        // reading it.
        Clock.RealTimeSource = () => 5;
        ServerClock.Now = Unix(text);
    }
}
