/*
 * Saves a material in bundles and templates through private properties over its fields, and
 * restores it through their setters. The setters for keywords and values clear the present
 * contents first, so loading replaces them instead of merging.
 */
using System.Numerics;

namespace Engine;

public sealed partial class Material
{
    [Stored]
    private Shader? StoredShader
    {
        // Reads the field, not `Shader`, so that a missing shader is stored as null and not as the
        // built-in fallback.
        get => shader;
        set => shader = value;
    }

    [Stored]
    private int StoredQueue
    {
        // Zero means that the shader's queue applies; `Queue` would store the shader's number as
        // the material's own.
        get => ownQueue;
        set => ownQueue = value;
    }

    /// <summary>Stored by name, since the numbers of names differ between runs.</summary>
    [Stored]
    private List<string> StoredKeywords
    {
        get => [.. keywords.Names];
        set
        {
            keywords.Clear();
            foreach (var name in value) keywords.Set(name, true);
        }
    }

    [Stored]
    private List<MaterialValue> StoredValues
    {
        get
        {
            var all = new List<MaterialValue>();
            for (var i = 0; i < Values.Count; i++)
            {
                ref var value = ref Values.At(i);
                all.Add(new MaterialValue
                {
                    Name = new ShaderName(Values.IdAt(i)).Text,
                    Vector = value.Vector,
                    Texture = value.Texture.IfExists(),
                });
            }
            return all;
        }
        set
        {
            Values.Clear();
            foreach (var item in value)
            {
                if (item.Texture is not null) Values.Set(item.Name, item.Texture);
                Values.SetArea(item.Name, item.Vector);
            }
        }
    }
}

/// <summary>A material's value in bundles and templates.</summary>
[Stored]
internal sealed partial class MaterialValue
{
    [Stored] public string Name = "";
    [Stored] public Vector4 Vector;
    [Stored] public Texture? Texture;
}
