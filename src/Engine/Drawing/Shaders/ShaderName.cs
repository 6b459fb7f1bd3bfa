using System.Collections.Concurrent;

namespace Engine;

/// <summary>A number for the name of a shader value or keyword, which is faster to compare than the text.</summary>
public readonly record struct ShaderName(int Id)
{
    private static readonly ConcurrentDictionary<string, int> Ids = [];
    private static readonly ConcurrentDictionary<int, string> Names = [];
    private static int last;

    public static readonly ShaderName MainTexture = "_MainTex";
    public static readonly ShaderName Color = "_Color";

    public string Text => Names.GetValueOrDefault(Id, "");

    public static implicit operator ShaderName(string name) => new(Ids.GetOrAdd(name, static text =>
    {
        var id = Interlocked.Increment(ref last);
        Names[id] = text;
        return id;
    }));

    public static implicit operator ShaderName(int id) => new(id);

    public override string ToString() => Text;
}
