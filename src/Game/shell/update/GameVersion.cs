using System.Globalization;

namespace GameUpdate;

/// <summary>A version of four numbers, with a flag that forces clients to use exactly this version.</summary>
[ForScripts]
public sealed class GameVersion
{
    private const string FORCE_FLAG = "f";
    private const double MAX_VALUE = 10000;
    private const NumberStyles Digits = NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite;

    public int main;
    public int sub;
    public int tiny;
    public int little;

    public bool isForceUpdate { get; private set; }

    /// <summary>All four numbers combined into one, for comparisons.</summary>
    public double decimalValue
    {
        get => ((main * MAX_VALUE + sub) * MAX_VALUE + tiny) * MAX_VALUE + little;
        set
        {
            little = (int)(value % MAX_VALUE);
            tiny = (int)(Math.Floor(value / MAX_VALUE) % MAX_VALUE);
            sub = (int)(Math.Floor(value / (MAX_VALUE * MAX_VALUE)) % MAX_VALUE);
            main = (int)Math.Floor(value / (MAX_VALUE * MAX_VALUE * MAX_VALUE));
        }
    }

    /// <summary>Reads a text such as "1.2.3.4" or "1.2.3.4f"; without four parts, all numbers are 0.</summary>
    public static GameVersion Create(string text)
    {
        var version = new GameVersion { isForceUpdate = text.Contains(FORCE_FLAG) };
        var parts = text.Replace(FORCE_FLAG, "").Split('.');
        if (parts.Length != 4) return version;
        var numbers = Array.ConvertAll(parts, static p => int.Parse(p, NumberStyles.Integer, CultureInfo.InvariantCulture));
        (version.main, version.sub, version.tiny, version.little) = (numbers[0], numbers[1], numbers[2], numbers[3]);
        return version;
    }

    /// <summary>Like `Create`, but false for a text that is no version, such as a downloaded error page.</summary>
    [NotForScripts]
    public static bool TryCreate(string text, out GameVersion version)
    {
        version = new GameVersion();
        var parts = text.Replace(FORCE_FLAG, "").Split('.');
        if (parts.Length != 4 || !parts.All(static p => int.TryParse(p, Digits, CultureInfo.InvariantCulture, out _)))
            return false;
        version = Create(text);
        return true;
    }

    public static bool operator >(GameVersion first, GameVersion second) =>
        (first.main, first.sub, first.tiny, first.little).CompareTo((second.main, second.sub, second.tiny, second.little)) > 0;

    public static bool operator <(GameVersion first, GameVersion second) => !(first > second) && !first.Equals(second);

    public static GameVersion operator ++(GameVersion version)
    {
        version.decimalValue++;
        return version;
    }

    public static double operator -(GameVersion first, GameVersion second) => first.decimalValue - second.decimalValue;

    /// <summary>Copies the numbers, not the flag.</summary>
    public void Copy(GameVersion other) => (main, sub, tiny, little) = (other.main, other.sub, other.tiny, other.little);

    /// <summary>Compares the numbers, not the flag.</summary>
    public override bool Equals(object? other) =>
        other is GameVersion v && (main, sub, tiny, little) == (v.main, v.sub, v.tiny, v.little);

    public bool EqualsFull(GameVersion other) => Equals(other) && isForceUpdate == other.isForceUpdate;

    public override int GetHashCode() => HashCode.Combine(main, sub, tiny, little);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{main}.{sub}.{tiny}.{little}");

    public string ToString(bool withFlag) => withFlag && isForceUpdate ? this + FORCE_FLAG : ToString();
}
