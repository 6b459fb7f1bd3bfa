namespace BT;

/// <summary>What an editor tells of something that a node takes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Parameter)]
public sealed class NodeFieldAttribute(string name, string describe) : Attribute
{
    public string Name => name;

    public string Describe => describe;

    public object? DefaultValue { get; init; }
}
