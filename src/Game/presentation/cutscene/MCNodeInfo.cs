namespace DAruviva;

/// <summary>A story: its nodes in the file's order.</summary>
public sealed class MCNodeInfo
{
    public List<MCNode> nodes = [];

    /// <summary>Reads a story file; throws <see cref="InvalidDataException"/> if it isn't one.</summary>
    public static MCNodeInfo Read(byte[] bytes)
    {
        var stored = RecordStream.ReadList<MCNodeSerialize>(bytes, MCNodeSerialize.Kind);
        return new MCNodeInfo { nodes = [.. stored.Select(static node => new MCNode(node))] };
    }
}
