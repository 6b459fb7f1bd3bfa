using System.Text;

namespace Engine;

/// <summary>A named block of bytes, such as a text, a table or a script.</summary>
[Stored]
public sealed partial class BytesAsset : Asset
{
    [Stored] private byte[] bytes = [];

    public BytesAsset() { }

    public BytesAsset(string name, byte[] bytes) => (Name, this.bytes) = (name, bytes);

    public byte[] Bytes => bytes;

    public string Text => Encoding.UTF8.GetString(bytes);

    protected override void Release() => bytes = [];
}
