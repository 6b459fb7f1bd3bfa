using System.Globalization;

namespace Lui;

/// <summary>Times as numbers and as texts.</summary>
public static class LUtils
{
    /// <summary>Where Unix time begins, in local time.</summary>
    public static readonly DateTime dtStart = DateTime.UnixEpoch.ToLocalTime();

    /// <summary>Now, in seconds or else in thousandths.</summary>
    public static long GetTimeStamp(bool bflag) => (long)Math.Round(Clock.UnixSeconds * (bflag ? 1 : 1000));

    public static string NormalizeTimpstamp0(long timpStamp) =>
        dtStart.AddSeconds(timpStamp).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Two digits each for hours, minutes and seconds.</summary>
    public static string GetSecondString(int second) =>
        string.Create(CultureInfo.InvariantCulture, $"{second / 3600:D2}:{second % 3600 / 60:D2}:{second % 60:D2}");

    public static DateTime ConvertIntDateTime(double d)
    {
        EngineLog.Info(dtStart.ToString(CultureInfo.InvariantCulture));
        return dtStart.AddSeconds(d);
    }

    public static double ConvertDateTimeInt(DateTime time) => (time - dtStart).TotalSeconds;

    /// <summary>Counted in the time's own kind: local, universal or neither.</summary>
    public static long DateTimeToUnixTimestamp(DateTime dateTime) => (long)Math.Round((dateTime - EpochLike(dateTime)).TotalSeconds);

    public static DateTime UnixTimestampToDateTime(DateTime target, long timestamp) => EpochLike(target).AddSeconds(timestamp);

    private static DateTime EpochLike(DateTime time) => new(1970, 1, 1, 0, 0, 0, time.Kind);
}
