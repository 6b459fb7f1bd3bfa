/*
 * Holds what a surface is drawn with: a shader, an optional queue of its own, keywords and named
 * values. Setters write to this material's `Values` only; vector and colour getters fall back to
 * the shader's defaults for names that it lacks. `KeywordBits` joins the material's keywords with
 * the global ones into a mask for the present shader, and is calculated again only when one of
 * these three changes.
 */
using System.Numerics;

namespace Engine;

/// <summary>The look of a surface: a shader and its values.</summary>
[Stored]
[ForScripts]
public sealed partial class Material : Asset
{
    public const int OpaqueQueue = 2000;

    /// <summary>Queues from here on are transparent: they are drawn after all others, the farthest first.</summary>
    public const int TransparentQueue = 2501;

    private readonly ShaderKeywords keywords = new();
    private Shader? shader;
    /// <summary>
    /// Zero means unset, so setting `Queue` to 0 returns to the shader's queue.
    /// </summary>
    private int ownQueue;
    /// <summary>
    /// The state for which `bits` was calculated. Its shader is null at first, so the first reading
    /// always calculates.
    /// </summary>
    private (Shader Shader, int Own, int Global) bitsVersion;
    private ulong bits;

    public Material() { }

    public Material(Shader shader) => this.shader = shader;

    /// <summary>Creates an independent copy.</summary>
    public Material(Material original)
    {
        (Name, shader, ownQueue) = (original.Name, original.shader, original.ownQueue);
        // Values and keywords are copied into this material's own containers, so later changes to
        // one material don't reach the other. `Owner` is not taken over.
        Values.CopyFrom(original.Values);
        keywords.CopyFrom(original.keywords);
    }

    /// <summary>Values and keywords are kept when the shader changes.</summary>
    public Shader Shader
    {
        // A shader that is unset or destroyed is replaced at each reading; the field itself stays
        // as it is.
        get => shader.IfExists() ?? Shader.BuiltIn("Lit");
        set => shader = value;
    }

    /// <summary>The shader's queue unless set.</summary>
    public int Queue
    {
        get => ownQueue != 0 ? ownQueue : Shader.Queue;
        set => ownQueue = value;
    }

    public Color Color
    {
        get => GetColor(ShaderName.Color);
        set => Set(ShaderName.Color, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(ShaderName.MainTexture);
        set => Set(ShaderName.MainTexture, value);
    }

    public Vector2 MainTextureScale
    {
        get => GetTextureScale(ShaderName.MainTexture);
        set => SetTextureScale(ShaderName.MainTexture, value);
    }

    public Vector2 MainTextureOffset
    {
        get => GetTextureOffset(ShaderName.MainTexture);
        set => SetTextureOffset(ShaderName.MainTexture, value);
    }

    /// <summary>The renderer for which the material was copied; null for all others.</summary>
    internal SceneRenderer? Owner { get; init; }

    internal ShaderValues Values { get; } = new();

    /// <summary>The bits of the shader's keywords that are on, in this material or globally.</summary>
    internal ulong KeywordBits
    {
        get
        {
            // Uses the `Shader` property, so the bits are also renewed when a destroyed shader
            // gives way to the fallback. Bits belong to one shader's keyword list and mean nothing
            // for another.
            var now = (Shader, keywords.Version, ShaderGlobals.Keywords.Version);
            if (bitsVersion != now)
            {
                bitsVersion = now;
                bits = keywords.BitsFor(now.Shader.Keywords) | ShaderGlobals.Keywords.BitsFor(now.Shader.Keywords);
            }
            return bits;
        }
    }

    /// <summary>
    /// A number is a vector with only X set: 0.5 becomes (0.5, 0, 0, 0), and `GetFloat` reads X
    /// back.
    /// </summary>
    public void Set(ShaderName name, float value) => Values.Set(name, new Vector4(value, 0, 0, 0));

    public void Set(ShaderName name, Vector4 value) => Values.Set(name, value);

    public void Set(ShaderName name, Color value) => Values.Set(name, (Vector4)value);

    public void Set(ShaderName name, in Matrix4x4 value) => Values.Set(name, in value);

    public void Set(ShaderName name, Texture? texture) => Values.Set(name, texture);

    /// <summary>
    /// Scale and offset share one vector, with the scale in X and Y and the offset in Z and W. Each
    /// setter reads the other half first to keep it: scale (2, 2) with offset (0.5, 0) gives (2, 2,
    /// 0.5, 0).
    /// </summary>
    public void SetTextureScale(ShaderName name, Vector2 scale) =>
        Values.SetArea(name, new Vector4(scale, GetTextureOffset(name).X, GetTextureOffset(name).Y));

    public void SetTextureOffset(ShaderName name, Vector2 offset) =>
        Values.SetArea(name, new Vector4(GetTextureScale(name), offset.X, offset.Y));

    public float GetFloat(ShaderName name) => GetVector(name).X;

    public Vector4 GetVector(ShaderName name) => (Values.Has(name) ? Values : Shader.Defaults).Vector(name);

    public Color GetColor(ShaderName name) => (Color)GetVector(name);

    /// <summary>
    /// Unlike vectors, matrices and textures are read from the material alone, without the shader's
    /// defaults.
    /// </summary>
    public Matrix4x4 GetMatrix(ShaderName name) => Values.Matrix(name);

    public Texture? GetTexture(ShaderName name) => Values.Texture(name);

    public Vector2 GetTextureScale(ShaderName name) => Area(name) is var area ? new Vector2(area.X, area.Y) : default;

    public Vector2 GetTextureOffset(ShaderName name) => Area(name) is var area ? new Vector2(area.Z, area.W) : default;

    public void SetKeyword(ShaderName name, bool on) => keywords.Set(name, on);

    public bool HasKeyword(ShaderName name) => keywords.Has(name);

    /// <summary>
    /// Without a value of its own, a texture is used whole, so setting only the offset keeps that
    /// default's scale.
    /// </summary>
    private Vector4 Area(ShaderName name) => Values.Has(name) ? Values.Vector(name) : ShaderValue.WholeTexture;
}
