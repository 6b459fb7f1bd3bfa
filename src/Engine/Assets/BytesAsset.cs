using System.Text;

namespace Engine;

/// <summary>A named block of bytes: a text, a table, a script.</summary>
public sealed class BytesAsset(byte[] bytes) : Asset
{
    public byte[] Bytes { get; private set; } = bytes;

    public string Text => Encoding.UTF8.GetString(Bytes);

    protected override void Release() => Bytes = [];
}
