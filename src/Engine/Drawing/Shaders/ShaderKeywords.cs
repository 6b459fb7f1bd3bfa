/*
 * Keeps the ids of enabled keywords in a list without duplicates and turns them into the bits that
 * select a shader's compiled program.
 */
namespace Engine;

/// <summary>A set of enabled keywords.</summary>
internal sealed class ShaderKeywords
{
    private readonly List<int> on = [];

    /// <summary>Increased with every change.</summary>
    public int Version { get; private set; }

    public IEnumerable<string> Names => on.Select(static id => new ShaderName(id).Text);

    public bool Has(ShaderName name) => on.Contains(name.Id);

    public void Set(ShaderName name, bool value)
    {
        if (Has(name) == value) return;
        if (value) on.Add(name.Id);
        else on.Remove(name.Id);
        Version++;
    }

    public void CopyFrom(ShaderKeywords other)
    {
        on.Clear();
        on.AddRange(other.on);
        Version++;
    }

    public void Clear()
    {
        on.Clear();
        Version++;
    }

    /// <summary>The bits of the keywords that a shader declares.</summary>
    public ulong BitsFor(int[] declared)
    {
        var bits = 0UL;
        // A bit stands for the keyword's place in the declaration, not its id: with 7, 4 and 9
        // declared and 4 and 9 enabled, the result is 0b110.
        for (var i = 0; i < declared.Length; i++)
            if (on.Contains(declared[i])) bits |= 1UL << i;
        return bits;
    }
}
