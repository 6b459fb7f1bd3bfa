/*
 * Wraps a linked OpenGL program. The constructor asks the driver for the active uniforms once; a
 * few known names get their own fields and setters, the others become slots whose values are
 * looked up by name. `Use` makes the program current and fills the slots, and it must come before
 * `SetWorld`, `SetFirstBone` and `SetMaskEdge`, since these write to whichever program is current.
 * Uniforms keep their values between draws, which is why `seen` can spare repeated uploads.
 */
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>A compiled pass for one combination of keywords, with the locations of its uniforms.</summary>
internal sealed unsafe partial class ShaderProgram
{
    public const int BoneUnit = 15;

    /// <summary>
    /// What a uniform gets if no source has its name: numbers become 0, a matrix the identity and
    /// an area the whole texture.
    /// </summary>
    private static readonly ShaderValue Missing = default;

    private readonly uint id;
    private readonly Slot[] slots;
    /// <summary>
    /// A location of -1 means that the program has no such active uniform, and the setter then does
    /// nothing. Compilers drop uniforms that the code doesn't use.
    /// </summary>
    private readonly int world = -1, firstBone = -1, maskEdge = -1;
    /// <summary>
    /// Which material values, in which version, and which version of the global values were
    /// uploaded last.
    /// </summary>
    private (int Values, int Version, int Global) seen;

    private ShaderProgram(uint id)
    {
        this.id = id;
        // The `Uniform1i` calls below write to the current program, so this must come first.
        GlState.UseProgram(id);
        var found = new List<Slot>();
        int count;
        Gl.GetProgramiv(id, Gl.ActiveUniforms, &count);
        var name = stackalloc byte[256];
        var unit = 0;
        for (var i = 0; i < count; i++)
        {
            int length, size, type;
            Gl.GetActiveUniform(id, (uint)i, 255, &length, &size, &type, name);
            var location = Gl.GetUniformLocation(id, name);
            // Members of a uniform block are listed too, but they have no location; their values
            // come from a buffer.
            if (location < 0) continue;
            var text = Encoding.UTF8.GetString(name, length);
            var kind = (SlotKind)type;
            switch (text)
            {
                case "World": world = location; break;
                case "FirstBone": firstBone = location; break;
                case "MaskEdge": maskEdge = location; break;
                case "BoneRows": Gl.Uniform1i(location, BoneUnit); break;
                default:
                    if (kind == SlotKind.Texture) Gl.Uniform1i(location, unit);
                    // A vec4 such as `_MainTexArea` is stored under `_MainTex`, without its last
                    // four letters, so that the lookup finds the texture's value, whose vector
                    // holds the scale and offset.
                    var isArea = kind == SlotKind.Vector4 && text.EndsWith("Area", StringComparison.Ordinal);
                    found.Add(new Slot(isArea ? text[..^4] : text, location, isArea ? SlotKind.TextureArea : kind, unit));
                    if (kind == SlotKind.Texture) unit++;
                    break;
            }
        }
        slots = [.. found];
        fixed (byte* block = "View\0"u8)
        {
            // The maximum is OpenGL's invalid index, for a program that doesn't use the block.
            // Otherwise the block reads the buffer at binding point 0.
            var index = Gl.GetUniformBlockIndex(id, block);
            if (index != uint.MaxValue) Gl.UniformBlockBinding(id, index, 0);
        }
    }

    /// <summary>A finalizer, since a program has no single owner: the plain program is used by many passes.</summary>
    ~ShaderProgram() => GpuTrash.Programs.Enqueue(id);

    /// <summary>The graphics card's numbers for the types.</summary>
    private enum SlotKind
    {
        Float = 0x1406,
        Vector2 = 0x8B50,
        Vector3 = 0x8B51,
        Vector4 = 0x8B52,
        Whole = 0x1404,
        Matrix = 0x8B5C,
        Texture = 0x8B5E,
        /// <summary>Scale and offset of the texture with that name.</summary>
        TextureArea = 1,
    }

    /// <summary>
    /// Sets the values for the next draw; unchanged ones cost nothing. If `picture` is given, it replaces the main texture.
    /// </summary>
    public void Use(ShaderValues own, ShaderValues defaults, Texture? picture = null)
    {
        GlState.UseProgram(id);
        var now = (own.Id, own.Version, ShaderGlobals.Values.Version);
        // Two draws in a row with one unchanged material upload its numbers once. A draw with
        // another material in between changes `seen`, so they are uploaded again.
        var isSame = seen == now;
        seen = now;
        foreach (ref readonly var slot in slots.AsSpan())
        {
            // Set every time, since other programs bind their textures to the same units.
            if (slot.Kind == SlotKind.Texture)
            {
                var given = slot.Name == ShaderName.MainTexture ? picture : null;
                // A null texture falls through to the next source, whereas `Find` stops at the
                // first source that has the name.
                var texture = given ?? own.Texture(slot.Name) ?? defaults.Texture(slot.Name)
                    ?? ShaderGlobals.Values.Texture(slot.Name);
                GlState.BindTexture(slot.Unit, GpuTextures.IdOf(texture));
            }
            else if (!isSame) Set(in slot, in Find(own, defaults, slot.Name));
        }
    }

    public void SetWorld(in Matrix4x4 matrix)
    {
        if (world < 0) return;
        // The 0 means "don't transpose": OpenGL reads the rows of a `Matrix4x4` as columns, which
        // suits shaders that write the matrix to the left of the vector.
        fixed (Matrix4x4* at = &matrix) Gl.UniformMatrix4fv(world, 1, 0, (float*)at);
    }

    public void SetFirstBone(int index)
    {
        if (firstBone >= 0) Gl.Uniform1i(firstBone, index);
    }

    public void SetMaskEdge(float alpha)
    {
        if (maskEdge >= 0) Gl.Uniform1fv(maskEdge, 1, &alpha);
    }

    /// <summary>The material's own value, otherwise the shader's default, otherwise the global value.</summary>
    private static ref readonly ShaderValue Find(ShaderValues own, ShaderValues defaults, ShaderName name)
    {
        // A negative index means that the name is absent. The result is a reference, not a copy,
        // so use it before the values change.
        var at = own.Find(name);
        if (at >= 0) return ref own.At(at);
        at = defaults.Find(name);
        if (at >= 0) return ref defaults.At(at);
        at = ShaderGlobals.Values.Find(name);
        if (at >= 0) return ref ShaderGlobals.Values.At(at);
        return ref Missing;
    }

    private static void Set(in Slot slot, in ShaderValue value)
    {
        fixed (Vector4* vector = &value.Vector)
        {
            switch (slot.Kind)
            {
                // The pointer is to X, and the components follow each other: a float reads X, a
                // vec2 reads X and Y, and so on.
                case SlotKind.Float: Gl.Uniform1fv(slot.Location, 1, (float*)vector); break;
                case SlotKind.Vector2: Gl.Uniform2fv(slot.Location, 1, (float*)vector); break;
                case SlotKind.Vector3: Gl.Uniform3fv(slot.Location, 1, (float*)vector); break;
                case SlotKind.Vector4: Gl.Uniform4fv(slot.Location, 1, (float*)vector); break;
                // The cast cuts off the fraction, so 2.9 becomes 2.
                case SlotKind.Whole: Gl.Uniform1i(slot.Location, (int)value.Vector.X); break;
                case SlotKind.TextureArea:
                    // With a scale of zero, the whole surface would show a single point of the
                    // texture, so a zero vector counts as not set.
                    var area = value.Vector == default ? ShaderValue.WholeTexture : value.Vector;
                    Gl.Uniform4fv(slot.Location, 1, (float*)&area);
                    break;
                case SlotKind.Matrix:
                    var matrix = value.Matrix?[0] ?? Matrix4x4.Identity;
                    Gl.UniformMatrix4fv(slot.Location, 1, 0, (float*)&matrix);
                    break;
            }
        }
    }

    private readonly record struct Slot(ShaderName Name, int Location, SlotKind Kind, int Unit);
}
