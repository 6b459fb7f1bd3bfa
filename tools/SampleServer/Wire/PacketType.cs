namespace SampleServer;

/// <summary>The first byte of every payload.</summary>
public enum PacketType : byte
{
    Connect = 2,
    Core = 3,
    Script = 4,
    Ping = 5,
    Pong = 6,
    Sparse = 7,
}
