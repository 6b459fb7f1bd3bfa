namespace Client;

/// <summary>A message or record that knows its class, and thereby its fields.</summary>
public interface IWireObject
{
    MessageClass Class { get; }
}
