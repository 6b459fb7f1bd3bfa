namespace Client;

/// <summary>A message or record that can tell its own class, and with it its fields.</summary>
public interface IWireObject
{
    MessageClass Class { get; }
}
