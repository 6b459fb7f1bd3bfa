namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Exact up to 12!; larger products keep their lowest 32 bits.</summary>
    public static class Factorial
    {
        public static uint CalculateFactorial(uint num) => CalculateFactorialRange(num, 0);

        /// <summary>n · (n - 1) · … · (k + 1).</summary>
        public static uint CalculateFactorialRange(uint n, uint k)
        {
            var product = 1u;
            for (; n > k; n--) product *= n;
            return product;
        }
    }
}
