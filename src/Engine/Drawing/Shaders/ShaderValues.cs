using System.Numerics;

namespace Engine;

/// <summary>A value of a shader. Numbers, colours, and a texture's scale and offset are stored in the vector.</summary>
internal struct ShaderValue
{
    public static readonly Vector4 WholeTexture = new(1, 1, 0, 0);

    public Vector4 Vector;
    public Texture? Texture;
    public Matrix4x4[]? Matrix;
}

/// <summary>
/// Values by name: those of a material, a shader's defaults, or the global ones. There are few, so a short array is searched.
/// </summary>
internal sealed class ShaderValues
{
    private static int last;

    private int[] ids = new int[8];
    private ShaderValue[] values = new ShaderValue[8];

    /// <summary>Identifies the values without keeping a reference to them.</summary>
    public int Id { get; } = Interlocked.Increment(ref last);

    public int Count { get; private set; }

    /// <summary>Increased with every change, so that a program knows whether it already has these values.</summary>
    public int Version { get; private set; }

    public int IdAt(int index) => ids[index];

    public ref ShaderValue At(int index) => ref values[index];

    public int Find(ShaderName name) => ids.AsSpan(0, Count).IndexOf(name.Id);

    public bool Has(ShaderName name) => Find(name) >= 0;

    public Vector4 Vector(ShaderName name) => Find(name) is var at && at >= 0 ? values[at].Vector : default;

    public Texture? Texture(ShaderName name) => Find(name) is var at && at >= 0 ? values[at].Texture.IfExists() : null;

    public Matrix4x4 Matrix(ShaderName name) =>
        Find(name) is var at && at >= 0 && values[at].Matrix is { } matrix ? matrix[0] : Matrix4x4.Identity;

    public void Set(ShaderName name, Vector4 value)
    {
        ref var place = ref Place(name, default);
        if (place.Vector == value) return;
        place.Vector = value;
        Version++;
    }

    public void Set(ShaderName name, Texture? texture)
    {
        ref var place = ref Place(name, ShaderValue.WholeTexture);
        if (place.Texture == texture) return;
        place.Texture = texture;
        Version++;
    }

    public void SetArea(ShaderName name, Vector4 area)
    {
        ref var place = ref Place(name, ShaderValue.WholeTexture);
        if (place.Vector == area) return;
        place.Vector = area;
        Version++;
    }

    public void Set(ShaderName name, in Matrix4x4 matrix)
    {
        ref var place = ref Place(name, default);
        (place.Matrix ??= new Matrix4x4[1])[0] = matrix;
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        Count = 0;
        for (var i = 0; i < other.Count; i++)
        {
            ref var place = ref Place(other.ids[i], default);
            place = other.values[i];
            place.Matrix = (Matrix4x4[]?)place.Matrix?.Clone();
        }
        Version++;
    }

    public void Clear()
    {
        Array.Clear(values);
        Count = 0;
        Version++;
    }

    private ref ShaderValue Place(ShaderName name, Vector4 fresh)
    {
        var at = Find(name);
        if (at >= 0) return ref values[at];
        if (Count == ids.Length)
        {
            Array.Resize(ref ids, Count * 2);
            Array.Resize(ref values, Count * 2);
        }
        Version++;
        ids[Count] = name.Id;
        values[Count] = new ShaderValue { Vector = fresh };
        return ref values[Count++];
    }
}
