/*
 * Builds the GLSL source of a vertex and a fragment stage from the shader's declarations, the
 * prelude and the pass's code, then compiles and links both. The bits become #define lines at the
 * top, so one pass can yield a separate program for each combination. A step that fails logs the
 * driver's message and returns 0, which `Compile` answers with the built-in plain shader's
 * program. An OpenGL context must be current on the calling thread.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Compiles a pass to a program.</summary>
internal sealed unsafe partial class ShaderProgram
{
    private const int PreludeLine = 100_000;

    private static readonly string Prelude = Shader.ReadResource("Prelude.glsl");

    /// <summary>Compiles a pass. If it has errors, they are logged with their lines, and a plain program is returned.</summary>
    public static ShaderProgram Compile(Shader shader, ShaderPass pass, ulong bits)
    {
        var head = new StringBuilder("#version 330 core\n");
        if ((bits & ShaderPass.Skinned) != 0) head.Append("#define SKINNED\n");
        if ((bits & ShaderPass.Rigid) != 0) head.Append("#define RIGID\n");
        if ((bits & ShaderPass.Canvas) != 0) head.Append("#define CANVAS\n");
        // The prelude reads an interface picture's texture, whether or not the shader declares it.
        if ((bits & ShaderPass.Canvas) != 0 && !shader.Has(ShaderName.MainTexture)) head.Append("uniform sampler2D _MainTex;\n");
        // Bit i belongs to the shader's keyword at index i, the same order in which
        // `ShaderKeywords.BitsFor` sets it.
        for (var i = 0; i < shader.Keywords.Length; i++)
            if ((bits & 1UL << i) != 0) head.Append("#define ").Append(new ShaderName(shader.Keywords[i]).Text).Append('\n');

        var vertex = CompileStage(Gl.VertexShader, $"{head}#define VERTEX\n", shader, pass.Common, pass.Vertex);
        var fragment = CompileStage(Gl.FragmentShader, head.ToString(), shader, pass.Common, pass.Fragment);
        var program = vertex != 0 && fragment != 0 ? Link(shader, vertex, fragment) : 0;
        // A linked program keeps its attached stages until it is deleted itself, so they can be
        // given up here. A stage of 0 was already deleted by `CompileStage`.
        if (vertex != 0) Gl.DeleteShader(vertex);
        if (fragment != 0) Gl.DeleteShader(fragment);
        if (program != 0) return new ShaderProgram(program);

        var stand = Shader.BuiltIn("Plain");
        // The plain shader would fall back to itself, and `Compile` and `ProgramFor` would call
        // each other without end.
        if (shader == stand) throw new InvalidOperationException("The graphics card cannot compile even the simplest shader.");
        // Keyword bits count places in the failed shader's list and mean nothing to the plain one,
        // so they are dropped. The other three describe the triangles and must stay.
        return stand.CurrentPasses[0].ProgramFor(bits & (ShaderPass.Skinned | ShaderPass.Rigid | ShaderPass.Canvas), stand);
    }

    private static uint CompileStage(int kind, string head, Shader shader, ShaderCode common, ShaderCode code)
    {
        // The shader's own lines keep their numbers for error messages; the prelude's lines are numbered from `PreludeLine`.
        var source = $"{head}#line {PreludeLine}\n{shader.Declarations}{Prelude}\n#line {common.FirstLine}\n{common.Text}\n"
            + $"#line {code.FirstLine}\n{code.Text}\n";
        var stage = Gl.CreateShader(kind);
        var bytes = Encoding.UTF8.GetBytes(source);
        fixed (byte* text = bytes)
        {
            var start = text;
            var length = bytes.Length;
            // The length is given in bytes, so the source needs no zero at its end. OpenGL copies
            // the text during this call, so the array may be unpinned afterwards.
            Gl.ShaderSource(stage, 1, &start, &length);
        }
        Gl.CompileShader(stage);
        int compiled;
        Gl.GetShaderiv(stage, Gl.CompileStatus, &compiled);
        if (compiled != 0) return stage;

        var log = stackalloc byte[4096];
        int written;
        Gl.GetShaderInfoLog(stage, 4096, &written, log);
        ReportError(shader, Encoding.UTF8.GetString(log, written));
        Gl.DeleteShader(stage);
        return 0;
    }

    private static uint Link(Shader shader, uint vertex, uint fragment)
    {
        var program = Gl.CreateProgram();
        Gl.AttachShader(program, vertex);
        Gl.AttachShader(program, fragment);
        Gl.LinkProgram(program);
        int linked;
        Gl.GetProgramiv(program, Gl.LinkStatus, &linked);
        if (linked != 0) return program;

        var log = stackalloc byte[4096];
        int written;
        Gl.GetProgramInfoLog(program, 4096, &written, log);
        ReportError(shader, Encoding.UTF8.GetString(log, written));
        Gl.DeleteProgram(program);
        return 0;
    }

    private static void ReportError(Shader shader, string log)
    {
        var line = LineNumber().Match(log);
        // For "0:23(4)" the group holds 23. Without a number, as in many link errors, the place is
        // left out.
        var place = line.Success && int.Parse(line.Groups[1].Value) < PreludeLine ? $", line {line.Groups[1].Value}" : "";
        EngineLog.Error($"The shader \"{shader.Name}\"{place} does not compile: {log.Trim()}");
    }

    /// <summary>Drivers write the line as 0:23(4), 0(23) or 0:23.</summary>
    [GeneratedRegex(@"\b0[:(](\d{1,7})")]
    private static partial Regex LineNumber();
}
