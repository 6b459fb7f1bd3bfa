namespace Engine;

public enum NetworkKind
{
    None,
    /// <summary>A carrier's, where every byte may cost the player.</summary>
    Carrier,
    Local,
}
