namespace Pack.Art.Maps;

/// <summary>Smooth noise over a map: places near each other have similar values.</summary>
internal static class Grain
{
    /// <summary>A value from 0 to 1; a patch is about as large as `scale`.</summary>
    public static float At(float x, float z, float scale, int seed = 0)
    {
        (x, z) = (x / scale, z / scale);
        var (left, near) = ((int)MathF.Floor(x), (int)MathF.Floor(z));
        var (across, ahead) = (Figures.Motions.Smooth(x - left), Figures.Motions.Smooth(z - near));
        return float.Lerp(float.Lerp(Corner(left, near), Corner(left + 1, near), across),
            float.Lerp(Corner(left, near + 1), Corner(left + 1, near + 1), across), ahead);

        float Corner(int atX, int atZ)
        {
            var value = (uint)(atX * 374761393 + atZ * 668265263 + seed * 2147483629);
            value = (value ^ value >> 13) * 1274126177;
            return ((value ^ value >> 16) & 0xFFFF) / 65535f;
        }
    }
}
