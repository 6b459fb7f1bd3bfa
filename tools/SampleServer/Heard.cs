namespace SampleServer;

/// <summary>A message from a client.</summary>
public readonly record struct Heard(PacketType Type, int Id, byte[] Body);
