namespace DAruviva;

/// <summary>A story: its nodes in the order of the file.</summary>
public sealed class MCNodeInfo
{
    public List<MCNode> nodes = [];

    /// <summary>Reads a story file; an <see cref="InvalidDataException"/> tells that it is none.</summary>
    public static MCNodeInfo Read(byte[] bytes)
    {
        var stored = RecordStream.ReadList<MCNodeSerialize>(bytes, MCNodeSerialize.Kind);
        return new MCNodeInfo { nodes = [.. stored.Select(static node => new MCNode(node))] };
    }
}
