namespace BT;

/// <summary>What an editor tells of a node class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class NodeDescriptionAttribute(string name, string describe) : Attribute
{
    public string Name => name;

    public string Describe => describe;
}
