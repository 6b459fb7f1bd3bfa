using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>Times and durations for players.</summary>
public static partial class TimeUtil
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;
    private const int MailDays = 14;

    private static readonly string[] WeekdayNames = ["星期日", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"];

    /// <summary>
    /// Replaces the placeholders ss, mm, hh and dd. The largest unit includes the missing larger ones. If smaller units are
    /// missing, the smallest one is increased by 1, so that it isn't zero before the end.
    /// </summary>
    public static string GetFormatTimeStr(int time, string strFormat)
    {
        bool Shows(string unit) => strFormat.Contains(unit);
        var (text, seconds) = (strFormat, (long)time);
        if (Shows("ss"))
        {
            if (!Shows("mm")) return Fill("ss", seconds);
            text = Fill("ss", seconds % Minute);
        }
        if (Shows("mm"))
        {
            if (!Shows("hh")) return Fill("mm", seconds / Minute);
            if (!Shows("ss")) seconds += Minute;
            text = Fill("mm", seconds / Minute % 60);
        }
        if (Shows("hh"))
        {
            if (!Shows("dd")) return Fill("hh", seconds / Hour);
            if (!Shows("mm")) seconds += Hour;
            text = Fill("hh", seconds / Hour % 24);
        }
        if (!Shows("dd")) return text;
        if (!Shows("hh")) seconds += Day;
        return text.Replace("dd", (seconds / Day).ToString(CultureInfo.InvariantCulture));

        string Fill(string unit, long value) => text.Replace(unit, value.ToString("D2", CultureInfo.InvariantCulture));
    }

    /// <summary>Only the largest unit.</summary>
    public static string GetLeftTimeStr(int time) => time switch
    {
        >= Day => $"{time / Day}天",
        >= Hour => $"{time / Hour}小时",
        >= Minute => $"{time / Minute}分钟",
        _ => $"{time}秒",
    };

    /// <summary>All units, starting with the largest one that isn't zero.</summary>
    public static string GetLeftTimeStr1(int time)
    {
        var text = $"{time % Minute}秒";
        if (time >= Minute) text = $"{time / Minute % 60}分{text}";
        if (time >= Hour) text = $"{time / Hour % 24}时{text}";
        if (time >= Day) text = $"{time / Day}天{text}";
        return text;
    }

    /// <summary>The remaining validity of a mail that was sent at a Unix time.</summary>
    public static string GetRemainTimeStr(double time)
    {
        var left = ConvertIntDateTime(time).AddDays(MailDays) - DeviceNow;
        if (left.Days > 0) return $"有效期：{left.Days}天{left.Hours}小时";
        if (left.Hours > 0) return $"有效期：{left.Hours}小时{left.Minutes}分";
        if (left.Minutes > 0) return $"有效期：{left.Minutes}分{left.Seconds}秒";
        return left.Seconds > 0 ? $"有效期：{left.Seconds}秒" : "邮件已到期，即将被删除";
    }

    /// <summary>For today the time; otherwise yesterday, the weekday of this week, or the date, followed by the time.</summary>
    public static string GetFormatWechatDateTimeStr(double time)
    {
        var then = ConvertIntDateTime(time);
        var today = DeviceNow.Date;
        string day;
        if (then.Date == today) day = "";
        else if (then.Date == today.AddDays(-1)) day = "昨天";
        else if (then.Date < today && then.Date >= today.AddDays(-GetDayOfWeek(today))) day = WeekdayNames[GetDayOfWeek(then)];
        else day = Text(then, "yyyy年MM月dd日");
        return $"{day} {Text(then, "HH:mm")}";
    }

    /// <summary>With hours from 01 to 12.</summary>
    public static string timeStampToDate(double timeStamp) => Text(Whole(timeStamp), "yyyy.MM.dd hh:mm:ss");

    public static string timeStampToDate24hour(double timeStamp) => Text(Whole(timeStamp), "HH:mm:ss");

    private static DateTime Whole(double timeStamp) => double.IsInteger(timeStamp)
        ? ConvertIntDateTime(timeStamp)
        : throw new FormatException($"{timeStamp} is no whole number of seconds.");

    private static string Text(DateTime time, string format) => time.ToString(format, CultureInfo.InvariantCulture);
}
