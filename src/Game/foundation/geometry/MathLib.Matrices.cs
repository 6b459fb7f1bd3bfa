namespace GameBase.MathExt;

// Matrices are those of System.Numerics, which transform row vectors: products apply their factors from first to last. Methods
// named for column vectors therefore multiply in the opposite order.
public static partial class MathLib
{
    public static void ToMatrix3(out Matrix3x3 o, Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        o = new Matrix3x3
        {
            m00 = m.M11,
            m01 = m.M21,
            m02 = m.M31,
            m10 = m.M12,
            m11 = m.M22,
            m12 = m.M32,
            m20 = m.M13,
            m21 = m.M23,
            m22 = m.M33,
        };
    }

    public static void ToMatrix4(out Matrix4x4 o, Quaternion q) => o = Matrix4x4.CreateFromQuaternion(q);

    /// <summary>The matrix that applies m2 first and m1 after it.</summary>
    public static void Mul(out Matrix3x3 o, in Matrix3x3 m1, in Matrix3x3 m2) => o = new Matrix3x3
    {
        m00 = m1.m00 * m2.m00 + m1.m01 * m2.m10 + m1.m02 * m2.m20,
        m01 = m1.m00 * m2.m01 + m1.m01 * m2.m11 + m1.m02 * m2.m21,
        m02 = m1.m00 * m2.m02 + m1.m01 * m2.m12 + m1.m02 * m2.m22,
        m10 = m1.m10 * m2.m00 + m1.m11 * m2.m10 + m1.m12 * m2.m20,
        m11 = m1.m10 * m2.m01 + m1.m11 * m2.m11 + m1.m12 * m2.m21,
        m12 = m1.m10 * m2.m02 + m1.m11 * m2.m12 + m1.m12 * m2.m22,
        m20 = m1.m20 * m2.m00 + m1.m21 * m2.m10 + m1.m22 * m2.m20,
        m21 = m1.m20 * m2.m01 + m1.m21 * m2.m11 + m1.m22 * m2.m21,
        m22 = m1.m20 * m2.m02 + m1.m21 * m2.m12 + m1.m22 * m2.m22,
    };

    /// <summary>The matrix that applies m2 first and m1 after it.</summary>
    public static void Mul(out Matrix4x4 o, in Matrix4x4 m1, in Matrix4x4 m2) => o = m2 * m1;

    /// <summary>Scales, then rotates, then translates.</summary>
    public static void CreateFromSRT(out Matrix4x4 rotM, Vector3 scale, Quaternion rot, Vector3 trans)
    {
        CreateFromSRT(out rotM, scale, rot);
        rotM.Translation = trans;
    }

    public static void CreateFromSRT(out Matrix4x4 rotM, Quaternion rot, Vector3 trans) =>
        CreateFromSRT(out rotM, Vector3.One, rot, trans);

    public static void CreateFromSRT(out Matrix4x4 rotM, Vector3 scale, Quaternion rot) =>
        rotM = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rot);

    public static void TransformCoord(out Vector3 o, in Matrix4x4 mat, Vector3 p) => o = Vector3.Transform(p, mat);

    public static Vector3 TransformCoord(in Matrix4x4 mat, Vector3 p) => Vector3.Transform(p, mat);

    /// <summary>Transforms a point, including the division for a projection.</summary>
    public static Vector3 MultiplyPoint(in Matrix4x4 mat, Vector3 v)
    {
        var point = Vector4.Transform(v, mat);
        return point.AsVector3() / point.W;
    }

    /// <summary>Transforms a direction: rotates and scales it, without translation.</summary>
    public static Vector3 MultiplyVector(in Matrix4x4 mat, Vector3 v) => Vector3.TransformNormal(v, mat);

    /// <summary>Transforms a point with z set to 0.</summary>
    public static Vector3 TransformCoordXY(in Matrix4x4 mat, Vector3 p) => Vector3.Transform(p with { Z = 0 }, mat);
}
