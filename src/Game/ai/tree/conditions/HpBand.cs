namespace BT;

/// <summary>
/// A range of HP from one bound up to, but not including, the other. Bounds are percents below full: -80
/// stands for a fifth of the HP.
/// </summary>
internal static class HpBand
{
    public static float ToRate(int percent) => (percent + 100) / 100f;

    public static bool Holds(EntityBase entity, int minPercent, int maxPercent) =>
        entity.GetHpRate() is var rate && rate >= ToRate(minPercent) && rate < ToRate(maxPercent);
}
