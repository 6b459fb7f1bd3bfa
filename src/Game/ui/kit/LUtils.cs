using System.Globalization;

namespace Lui;

/// <summary>Conversions of times to numbers and texts.</summary>
public static class LUtils
{
    /// <summary>The start of Unix time, in local time.</summary>
    public static readonly DateTime dtStart = DateTime.UnixEpoch.ToLocalTime();

    /// <summary>The present Unix time in seconds, or in milliseconds if `bflag` is false.</summary>
    public static long GetTimeStamp(bool bflag) => (long)Math.Round(Clock.UnixSeconds * (bflag ? 1 : 1000));

    public static string NormalizeTimpstamp0(long timpStamp) =>
        dtStart.AddSeconds(timpStamp).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Hours, minutes and seconds with two digits each.</summary>
    public static string GetSecondString(int second) =>
        string.Create(CultureInfo.InvariantCulture, $"{second / 3600:D2}:{second % 3600 / 60:D2}:{second % 60:D2}");

    public static DateTime ConvertIntDateTime(double d)
    {
        EngineLog.Info(dtStart.ToString(CultureInfo.InvariantCulture));
        return dtStart.AddSeconds(d);
    }

    public static double ConvertDateTimeInt(DateTime time) => (time - dtStart).TotalSeconds;

    /// <summary>Unix time of a date, in the date's own kind: local, universal or unspecified.</summary>
    public static long DateTimeToUnixTimestamp(DateTime dateTime) =>
        (long)Math.Round((dateTime - EpochLike(dateTime)).TotalSeconds);

    public static DateTime UnixTimestampToDateTime(DateTime target, long timestamp) => EpochLike(target).AddSeconds(timestamp);

    private static DateTime EpochLike(DateTime time) => new(1970, 1, 1, 0, 0, 0, time.Kind);
}
