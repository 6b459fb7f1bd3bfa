namespace Engine;

public enum NetworkKind
{
    None,
    /// <summary>A mobile network, where data may cost the player money.</summary>
    Carrier,
    Local,
}
