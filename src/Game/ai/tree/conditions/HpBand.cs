namespace BT;

/// <summary>A part of the HP from one bound up to, but not including, the other. Bounds are percents below full: -80 is a fifth.</summary>
internal static class HpBand
{
    public static float ToRate(int percent) => (percent + 100) / 100f;

    public static bool Holds(EntityBase entity, int minPercent, int maxPercent) =>
        entity.GetHpRate() is var rate && rate >= ToRate(minPercent) && rate < ToRate(maxPercent);
}
