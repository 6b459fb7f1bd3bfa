namespace BT;

/// <summary>The name and description of a node class in an editor.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class NodeDescriptionAttribute(string name, string describe) : Attribute
{
    public string Name => name;

    public string Describe => describe;
}
