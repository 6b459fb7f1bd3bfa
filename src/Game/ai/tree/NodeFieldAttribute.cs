namespace BT;

/// <summary>The name and description of a node's field or argument in an editor.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Parameter)]
public sealed class NodeFieldAttribute(string name, string describe) : Attribute
{
    public string Name => name;

    public string Describe => describe;

    public object? DefaultValue { get; init; }
}
