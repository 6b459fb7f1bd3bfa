namespace GameBase.LogExt;

/// <summary>
/// Logs errors that may come in thousands, such as those caused by a server: each kind is logged in full once, and then only when
/// its number has grown tenfold.
/// </summary>
internal sealed class FaultLog
{
    private const int MostKinds = 1000;

    private readonly Dictionary<(Type Fault, object? Source), int> counts = [];

    /// <param name="source">What failed, such as a message class. The same fault with another source counts separately.</param>
    public void Write(Exception fault, object source, string text)
    {
        var kind = (fault.GetType(), counts.Count < MostKinds ? source : null);
        var count = counts[kind] = counts.GetValueOrDefault(kind) + 1;
        if (count == 1) GameLogManager.Instance.LogError(GameLogDefine.Default, $"{text}: {fault}");
        else if (IsPowerOfTen(count)) GameLogManager.Instance.LogError(GameLogDefine.Default, $"{text}: {count} times so far.");
    }

    private static bool IsPowerOfTen(int count)
    {
        while (count % 10 == 0) count /= 10;
        return count == 1;
    }
}
