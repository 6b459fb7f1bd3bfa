using System.Reflection;

namespace Engine;

/// <summary>
/// The way to draw a surface, written as text: passes with their state and code, tags, keywords, and values with defaults.
/// </summary>
[Stored]
public sealed partial class Shader : Asset
{
    private static readonly Dictionary<string, Shader> BuiltIns = [];

    private string text = "";
    private ShaderText? content;

    public Shader() { }

    public Shader(string name, string text) => (Name, Text) = (name, text);

    [Stored]
    public string Text
    {
        get => text;
        set
        {
            ReleasePasses();
            content = null;
            text = value;
        }
    }

    public int Queue => Content.Queue;

    /// <summary>The number of passes at the present highest detail.</summary>
    public int PassCount => CurrentPasses.Count;

    internal int[] Keywords => Content.Keywords;

    internal ShaderValues Defaults => Content.Defaults;

    internal string Declarations => Content.Declarations;

    /// <summary>
    /// The passes of the most detailed version that `ShaderGlobals.HighestDetail` allows; if it allows none, of the simplest
    /// version.
    /// </summary>
    internal List<ShaderPass> CurrentPasses
    {
        get
        {
            var details = Content.Details;
            foreach (var detail in details)
                if (detail.Level <= ShaderGlobals.HighestDetail) return detail.Passes;
            return details[^1].Passes;
        }
    }

    private ShaderText Content => content ?? Read();

    /// <summary>
    /// A shader of the engine: "Lit", "Unlit", "Glass", "Glow", "Canvas", "Copy" and others in the folder of this class.
    /// </summary>
    public static Shader BuiltIn(string name)
    {
        if (BuiltIns.TryGetValue(name, out var shader)) return shader;
        return BuiltIns[name] = new Shader(name, ReadResource(name + ".shader"));
    }

    /// <summary>Whether it declares a value of that name.</summary>
    public bool Has(ShaderName name) => Content.Defaults.Has(name);

    /// <summary>
    /// Why a shader's text cannot be read, with the line; null if it can. Only the graphics card finds faults in the code.
    /// </summary>
    public static string? FindFault(string text)
    {
        try
        {
            ShaderText.Read(text);
            return null;
        }
        catch (FormatException exception)
        {
            return exception.Message;
        }
    }

    /// <summary>The first word of a tag; empty without the tag.</summary>
    public string TagOf(ShaderName tag) => Content.Tags.GetValueOrDefault(tag.Id) is [var first, ..] ? first : "";

    internal static string ReadResource(string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("Engine.Shaders." + file)
            ?? throw new FileNotFoundException($"The engine has no \"{file}\".");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    /// <summary>Whether this shader can replace another one: both must share a word of the tag.</summary>
    internal bool Replaces(Shader other, ShaderName tag)
    {
        if (!Content.Tags.TryGetValue(tag.Id, out var mine) || !other.Content.Tags.TryGetValue(tag.Id, out var its)) return false;
        foreach (var word in mine)
            if (Array.IndexOf(its, word) >= 0) return true;
        return false;
    }

    protected override void Release() => ReleasePasses();

    private ShaderText Read()
    {
        try
        {
            content = ShaderText.Read(text);
        }
        catch (FormatException exception)
        {
            EngineLog.Error($"The shader \"{Name}\" cannot be read: {exception.Message}.");
            content = ShaderText.Read(ReadResource("Plain.shader"));
        }
        return content;
    }

    private void ReleasePasses()
    {
        if (content is null) return;
        foreach (var detail in content.Details)
            foreach (var pass in detail.Passes) pass.Release();
    }
}
