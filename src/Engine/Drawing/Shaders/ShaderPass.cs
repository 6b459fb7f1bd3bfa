namespace Engine;

/// <summary>A pass over the triangles. A program is compiled for each combination of keywords that is used.</summary>
internal sealed class ShaderPass
{
    /// <summary>
    /// Bits that the renderer sets instead of keywords: the mesh has bones, and each vertex follows only one of them; the
    /// triangles are an interface's.
    /// </summary>
    public const ulong Skinned = 1UL << 63, Rigid = 1UL << 62, Canvas = 1UL << 61;

    public const int MostKeywords = 61;

    private readonly Dictionary<ulong, ShaderProgram> programs = [];
    private ulong lastBits;
    private ShaderProgram? last;

    public DrawState State { get; set; } = new();

    public ShaderCode Common { get; init; }

    public ShaderCode Vertex { get; set; }

    public ShaderCode Fragment { get; set; }

    /// <summary>Whether the program for these keywords is compiled.</summary>
    public bool Has(ulong bits) => programs.ContainsKey(bits);

    public ShaderProgram ProgramFor(ulong bits, Shader shader)
    {
        if (last is not null && lastBits == bits) return last;
        if (!programs.TryGetValue(bits, out var program)) programs[bits] = program = ShaderProgram.Compile(shader, this, bits);
        (last, lastBits) = (program, bits);
        return program;
    }

    public void Release()
    {
        programs.Clear();
        last = null;
    }
}
