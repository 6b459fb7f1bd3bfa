using System.Runtime.InteropServices;

namespace GameBase.MathExt;

public static partial class MathLib
{
    /// <summary>The same four bytes seen as an integer or as a float.</summary>
    [StructLayout(LayoutKind.Explicit)]
    public struct IntOrFloat
    {
        [FieldOffset(0)] public int i;
        [FieldOffset(0)] public uint u;
        [FieldOffset(0)] public float f;

        public IntOrFloat(int value) => i = value;

        public IntOrFloat(float value) => f = value;
    }

    /// <summary>Elements are named by row and column. The matrix transforms column vectors.</summary>
    public struct Matrix3x3
    {
        public float m00, m01, m02;
        public float m10, m11, m12;
        public float m20, m21, m22;
    }

    public struct GPlane
    {
        public float a, b, c, d;
    }

    [Flags]
    public enum FustrumPlaneMask
    {
        Left = 1,
        Right = 2,
        Top = 4,
        Bottom = 8,
        Near = 16,
        Far = 32,
        All = int.MaxValue,
    }
}
