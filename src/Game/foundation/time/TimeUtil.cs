using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>
/// Local dates and times by the server's clock. The time zone's offset in 1970 is used for all dates, so that every day has 24
/// hours. Weekdays are counted from 0, Sunday.
/// </summary>
[ForScripts]
public static partial class TimeUtil
{
    private static DateTime LocalEpoch => DateTimeOffset.UnixEpoch.ToLocalTime().DateTime;

    /// <summary>The device's own clock, which the player can change.</summary>
    private static DateTime DeviceNow => ConvertIntDateTime(Clock.UnixSeconds);

    public static DateTime ConvertIntDateTime(double d) => LocalEpoch.AddSeconds(d);

    public static int ConvertDateTimeInt(DateTime time) => (int)(time - LocalEpoch).TotalSeconds;

    public static DateTime GetNowTime() => ConvertIntDateTime(ServerClock.Now);

    public static DateTime GetNowDate() => GetNowTime().Date;

    public static int GetNowWeekday() => GetDayOfWeek(GetNowTime());

    public static int GetDayOfWeek(DateTime date) => (int)date.DayOfWeek;

    /// <summary>The device's Unix time in seconds, rounded.</summary>
    public static long GetTimeStamp() => (long)Math.Round(Clock.UnixSeconds);

    public static bool IsSameDay(double d1, double d2) => ConvertIntDateTime(d1).Date == ConvertIntDateTime(d2).Date;

    /// <summary>
    /// Seconds until the start of the day that is `day` days after a Unix time; negative once that day has begun.
    /// </summary>
    public static int GetCountDownSecond(double opentime, int day) =>
        (int)(ConvertIntDateTime(opentime).Date.AddDays(day) - GetNowTime()).TotalSeconds;

    public static DateTime GetTodayTime(int hour, int minute, int second) => At(GetNowDate(), hour, minute, second);

    /// <summary>Only the time of day is read from the text.</summary>
    public static DateTime GetTodayTimeByString(string timeStr) => GetNowDate() + Read(timeStr).TimeOfDay;

    /// <summary>A weekday of the current week, which started on Sunday; the time may be in the past.</summary>
    public static DateTime GetWeekTime(int weekDay, int hour, int minute, int second) =>
        At(GetNowDate().AddDays(weekDay - GetNowWeekday()), hour, minute, second);

    public static DateTime GetMonthTime(int day, int hour, int minute, int second)
    {
        var today = GetNowDate();
        return new DateTime(today.Year, today.Month, day, hour, minute, second);
    }

    public static DateTime GetYearTime(int month, int day, int hour, int minute, int second) =>
        new(GetNowDate().Year, month, day, hour, minute, second);

    public static DateTime GetNextDayTime(int hour, int minute, int second)
    {
        var time = GetTodayTime(hour, minute, second);
        return HasPassed(time) ? time.AddDays(1) : time;
    }

    public static DateTime GetNextWeekdayTime(int weekday, int hour, int minute, int second)
    {
        var time = GetWeekTime(weekday, hour, minute, second);
        return HasPassed(time) ? time.AddDays(7) : time;
    }

    public static DateTime GetNextMonthdayTime(int day, int hour, int minute, int second)
    {
        var time = GetMonthTime(day, hour, minute, second);
        return HasPassed(time) ? time.AddMonths(1) : time;
    }

    public static DateTime GetNextYearTime(int month, int day, int hour, int minute, int second)
    {
        var time = GetYearTime(month, day, hour, minute, second);
        return HasPassed(time) ? time.AddYears(1) : time;
    }

    /// <summary>Whether today is between two dates, or one of them. Always true without two dates.</summary>
    public static bool IsNowInDateByStrArr(string[]? dayStrArr)
    {
        if (dayStrArr is not [var first, var last, ..]) return true;
        var today = GetNowDate();
        return today >= Read(first) && today <= Read(last);
    }

    public static bool IsNowInWeekday(int[]? weekdayArr) =>
        weekdayArr is null or [] || weekdayArr.Contains(GetNowWeekday());

    /// <summary>Whether the time of day is between two times, or equal to one. Always true without two times.</summary>
    public static bool IsNowInTimeByStrArr(string[]? timeStrArr)
    {
        if (timeStrArr is not [var first, var last, ..]) return true;
        var now = GetNowTime();
        return now >= GetTodayTimeByString(first) && now <= GetTodayTimeByString(last);
    }

    private static bool HasPassed(DateTime time) => time < GetNowTime();

    private static DateTime At(DateTime date, int hour, int minute, int second) =>
        new(date.Year, date.Month, date.Day, hour, minute, second);

    private static DateTime Read(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
