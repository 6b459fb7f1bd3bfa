/*
 * Turns a shader's text into passes, default values and uniform declarations. Read splits the text
 * into lines and walks them with one cursor, which the loop shares with ReadCode: a code section
 * is consumed up to the next line that starts with a bracket, and the loop goes on there. Other
 * lines go to ReadHead while no pass is open, and to ReadState, which adds to the open pass's
 * state, once there is one. Errors in a line surface as a FormatException that names it.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Reads a shader's text. It starts with single lines ("queue 3000", "tag RenderType Opaque", "keyword A B", "property _Color
/// color 1 1 1 1"), followed by sections: [detail N] starts the version for a level of detail, [common] has code for both stages,
/// [pass] starts a pass with lines for its state, [vertex] and [fragment] have its code.
/// </summary>
internal sealed class ShaderText
{
    private readonly string[] lines;
    /// <summary>
    /// Index of the next line. It moves on as soon as a line is taken, so while that line is
    /// handled it equals the line's number counted from 1, which the error message uses.
    /// </summary>
    private int at;

    /// <summary>
    /// One kind of line ending keeps the line numbers right and leaves no stray carriage returns in
    /// the code sections.
    /// </summary>
    private ShaderText(string text) => lines = text.ReplaceLineEndings("\n").Split('\n');

    public int Queue { get; private set; } = Material.OpaqueQueue;

    /// <summary>
    /// The words after a tag's name, by the name's id. A repeated tag replaces the earlier one.
    /// </summary>
    public Dictionary<int, string[]> Tags { get; } = [];

    public int[] Keywords { get; private set; } = [];

    public ShaderValues Defaults { get; } = new();

    /// <summary>The declarations of the uniforms for the properties.</summary>
    public string Declarations { get; private set; } = "";

    /// <summary>The versions, the most detailed one first.</summary>
    public List<ShaderDetail> Details { get; } = [];

    /// <summary>Reads a text. Throws <see cref="FormatException"/> with the line's number if it is invalid.</summary>
    public static ShaderText Read(string text)
    {
        var shader = new ShaderText(text);
        try
        {
            shader.Read();
        }
        catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException or OverflowException)
        {
            // A line with too few words, such as "queue" alone, fails with an index out of range,
            // and a whole number that is too large with an overflow. Both become the same kind of
            // error as a malformed number.
            throw new FormatException($"line {shader.at}: {exception.Message}");
        }
        if (shader.Details.Count == 0) throw new FormatException("it has no [pass]");
        if (shader.Keywords.Length > ShaderPass.MostKeywords) throw new FormatException("it has too many keywords");
        // Levels 100, 300, 200 become 300, 200, 100.
        shader.Details.Sort(static (a, b) => b.Level.CompareTo(a.Level));
        return shader;
    }

    private void Read()
    {
        var detail = 0;
        // Each pass takes the common code as it stands at its [pass] line, so a later [common]
        // only affects the passes after it.
        var common = default(ShaderCode);
        ShaderPass? pass = null;
        while (at < lines.Length)
        {
            var words = lines[at++].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith("//")) continue;
            switch (words[0])
            {
                case "[detail":
                    // Splitting at white space turns "[detail 200]" into "[detail" and "200]",
                    // hence the odd case label and the trimmed bracket. The open pass ends here,
                    // so following lines belong to the head again until the next [pass].
                    detail = Whole(words[1].TrimEnd(']'));
                    pass = null;
                    break;
                case "[common]":
                    common = ReadCode();
                    break;
                case "[pass]":
                    // The entry is made with the first pass of a level, so a [detail] without
                    // passes leaves none. Consecutive passes of the same level share it.
                    if (Details.Count == 0 || Details[^1].Level != detail) Details.Add(new ShaderDetail(detail));
                    pass = new ShaderPass { Common = common };
                    Details[^1].Passes.Add(pass);
                    break;
                // Without an open pass the guard fails, and the line ends up in ReadHead, which
                // rejects it as unknown.
                case "[vertex]" when pass is not null:
                    pass.Vertex = ReadCode();
                    break;
                case "[fragment]" when pass is not null:
                    pass.Fragment = ReadCode();
                    break;
                default:
                    if (pass is null) ReadHead(words);
                    else pass.State = ReadState(pass.State, words);
                    break;
            }
        }
    }

    /// <summary>
    /// Stops before the next line with a bracket in its first column, or at the end of the text. An
    /// indented bracket stays part of the code.
    /// </summary>
    private ShaderCode ReadCode()
    {
        var first = at;
        while (at < lines.Length && !lines[at].StartsWith('[')) at++;
        return new ShaderCode(first + 1, string.Join('\n', lines, first, at - first));
    }

    private void ReadHead(string[] words)
    {
        switch (words[0])
        {
            case "queue": Queue = Whole(words[1]); break;
            case "tag": Tags[((ShaderName)words[1]).Id] = words[2..]; break;
            // Adds to the keywords of earlier lines, in the order of the text.
            case "keyword": Keywords = [.. Keywords, .. words[1..].Select(static w => ((ShaderName)w).Id)]; break;
            case "property": ReadProperty(words[1], words[2], words[3..]); break;
            default: throw new FormatException($"\"{words[0]}\" is unknown here");
        }
    }

    /// <summary>
    /// Stores the default and declares the matching uniform, so shader code needs no declaration of
    /// its own for a property.
    /// </summary>
    private void ReadProperty(string name, string kind, string[] value)
    {
        // A texture's value is a name, so it must not be parsed as numbers.
        var numbers = kind is "texture" ? [] : value.Select(Number).ToArray();
        switch (kind)
        {
            case "float":
                Defaults.Set(name, new Vector4(numbers[0], 0, 0, 0));
                Declarations += $"uniform float {name};\n";
                break;
            case "color" or "vector":
                // The fourth number is optional: "color 1 0 0" gives (1, 0, 0, 1).
                Defaults.Set(name, new Vector4(numbers[0], numbers[1], numbers[2], numbers.Length > 3 ? numbers[3] : 1));
                Declarations += $"uniform vec4 {name};\n";
                break;
            case "texture":
                Defaults.Set(name, PlainTextures.Find(value.Length > 0 ? value[0] : "white"));
                Declarations += $"uniform sampler2D {name};\nuniform vec4 {name}Area;\n";
                break;
            default:
                throw new FormatException($"\"{kind}\" is no kind of property");
        }
    }

    /// <summary>
    /// Changes only what the line names and keeps the rest, so the state builds up over the lines
    /// of a pass.
    /// </summary>
    private static DrawState ReadState(DrawState state, string[] words)
    {
        switch (words[0])
        {
            // The first pair of factors is for the colour, the second for alpha. Unknown words
            // already fail in the first switch, so the second's last case only covers "alpha" and
            // "premultiplied". With "add" and "multiply", the factors zero and one leave the
            // target's alpha as it was.
            case "blend":
                (state.BlendSource, state.BlendTarget) = words[1] switch
                {
                    "off" => (DrawState.One, DrawState.Zero),
                    "alpha" => (DrawState.SourceAlpha, DrawState.OneMinusSourceAlpha),
                    "premultiplied" => (DrawState.One, DrawState.OneMinusSourceAlpha),
                    "add" => (DrawState.SourceAlpha, DrawState.One),
                    "multiply" => (DrawState.DestinationColor, DrawState.Zero),
                    _ => throw new FormatException($"there is no blending \"{words[1]}\""),
                };
                (state.AlphaSource, state.AlphaTarget) = words[1] switch
                {
                    "off" => (DrawState.One, DrawState.Zero),
                    "add" or "multiply" => (DrawState.Zero, DrawState.One),
                    _ => (DrawState.One, DrawState.OneMinusSourceAlpha),
                };
                return state;
            case "depth": return state with { DepthTest = Comparison(words[1]) };
            case "write": return state with { DepthWrite = words[1] == "on" };
            case "cull":
                return state with { Cull = words[1] switch { "back" => DrawState.Back, "front" => DrawState.Front, _ => 0 } };
            case "colors":
                // Each letter sets the bit of its position in "rgba": "rgb" gives 1 + 2 + 4 = 7,
                // "a" gives 8.
                return state with { Colors = words[1] == "none" ? 0 : words[1].Sum(static c => 1 << "rgba".IndexOf(c)) };
            case "offset": return state with { DepthSlope = Number(words[1]), DepthOffset = Number(words[2]) };
            case "stencil":
                // The third word after "stencil" is optional; without it the stored value is kept
                // when the test passes.
                return state with
                {
                    StencilTest = Comparison(words[1]),
                    StencilValue = (byte)Whole(words[2]),
                    StencilPass = words.Length < 4 ? DrawState.Keep : words[3] switch
                    {
                        "replace" => DrawState.Replace,
                        "increase" => DrawState.Increase,
                        "decrease" => DrawState.Decrease,
                        _ => DrawState.Keep,
                    },
                };
            default:
                throw new FormatException($"\"{words[0]}\" is no state of a pass");
        }
    }

    private static int Comparison(string word) => word switch
    {
        "never" => DrawState.Never,
        "less" => DrawState.Less,
        "equal" => DrawState.Equal,
        "lessequal" => DrawState.LessEqual,
        "greater" => DrawState.Greater,
        "always" => DrawState.Always,
        _ => throw new FormatException($"\"{word}\" is no comparison"),
    };

    private static int Whole(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture reads "0.5" the same on systems that write a decimal comma.
    /// </summary>
    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
}

/// <summary>Code with the number of its first line in the shader's text.</summary>
internal readonly record struct ShaderCode(int FirstLine, string Text);

/// <summary>The passes for one level of detail.</summary>
internal sealed class ShaderDetail(int level)
{
    public int Level => level;

    public List<ShaderPass> Passes { get; } = [];
}
