using System.Numerics;

namespace Engine;

/// <summary>Settings for all shaders: keywords, values and textures that no material sets, and the highest detail.</summary>
public static class ShaderGlobals
{
    internal static readonly ShaderValues Values = new();
    internal static readonly ShaderKeywords Keywords = new();

    /// <summary>Shaders are drawn in their most detailed version up to this level.</summary>
    public static int HighestDetail { get; set; } = int.MaxValue;

    internal static KeywordLimit? Limit { get; private set; }

    public static void Set(ShaderName name, float value) => Values.Set(name, new Vector4(value, 0, 0, 0));

    public static void Set(ShaderName name, Vector4 value) => Values.Set(name, value);

    public static void Set(ShaderName name, Color value) => Values.Set(name, (Vector4)value);

    public static void Set(ShaderName name, in Matrix4x4 value) => Values.Set(name, in value);

    public static void Set(ShaderName name, Texture? texture) => Values.Set(name, texture);

    public static float GetFloat(ShaderName name) => Values.Vector(name).X;

    public static Vector4 GetVector(ShaderName name) => Values.Vector(name);

    public static Matrix4x4 GetMatrix(ShaderName name) => Values.Matrix(name);

    public static Texture? GetTexture(ShaderName name) => Values.Texture(name);

    public static void SetKeyword(ShaderName name, bool on) => Keywords.Set(name, on);

    public static bool HasKeyword(ShaderName name) => Keywords.Has(name);

    /// <summary>
    /// Lets a keyword count only for facets in line with something that an orthographic camera drew in its latest
    /// <see cref="Camera.DrawNow"/>. Shadows need it: only what lies behind a figure has to look for them.
    /// </summary>
    public static void LimitKeyword(ShaderName name, Camera camera) => Limit = new KeywordLimit(name, camera);

    internal static void Reset()
    {
        Limit = null;
        Values.Clear();
        Keywords.Clear();
        HighestDetail = int.MaxValue;
    }
}
