namespace GameBase.UtilsExt;

public static partial class UtilsExtends
{
    private const int TenThousand = 10000;

    public static bool IsNullOrEmpty(this string? text) => string.IsNullOrEmpty(text);

    public static string GetSubString(this string text, int start, int length) => text.Substring(start, length);

    public static void AccumulateValue(this Dictionary<int, float> map, int key, float amount) =>
        map[key] = map.GetValueOrDefault(key) + amount;

    public static void AccumulateValue([ChangedForScripts] this float[] array, int index, float amount) => array[index] += amount;

    [NotForScripts]
    public static TValue? GetValue<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key)
        where TKey : notnull
        where TValue : class => map.GetValueOrDefault(key);

    /// <summary>The components joined by commas, with or without the height. Zero is written "0.0".</summary>
    public static string Vec3ToStr(this Vector3 v, bool onXZ)
    {
        return onXZ ? $"{Text(v.X)},{Text(v.Z)}" : $"{Text(v.X)},{Text(v.Y)},{Text(v.Z)}";

        static string Text(float number) => number == 0 ? "0.0" : NumberText.Of(number);
    }

    /// <summary>From 10,000 on, the number is written in 万 with one decimal.</summary>
    public static string NumberCoverter(this float number) =>
        number < TenThousand ? NumberText.Of(number) : NumberText.Of(number / TenThousand, "f1") + "万";

    /// <summary>From 10,000 on, the number of ten thousands, rounded.</summary>
    public static int NumberToCoverter(this int number) =>
        number < TenThousand ? number : (int)((number + TenThousand / 2L) / TenThousand);

    /// <summary>The Unix time in whole seconds, rounded down.</summary>
    public static long GetTimeStamp() => (long)Clock.UnixSeconds;
}
