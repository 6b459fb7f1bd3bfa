namespace GameBase.MathExt;

public static partial class EasyMath
{
    public static class Binomial
    {
        /// <summary>The number of ways to choose k of n items; exact up to 32 bits.</summary>
        public static uint C(uint n, uint k)
        {
            if (n == 0) return 1;
            if (n < k) return 0;
            var choices = 1ul;
            for (var i = 1u; i <= Math.Min(k, n - k); i++) choices = choices * (n - i + 1) / i;
            return (uint)choices;
        }

        /// <summary>The weight of a control point without its coefficient; -1 outside the curve.</summary>
        public static float BinomialNormalizeExpansion(float t, uint n, uint k)
        {
            if (!(t >= 0 && t <= 1) || n < k) return -1;
            return MathF.Pow(t, k) * MathF.Pow(1 - t, n - k);
        }
    }
}
