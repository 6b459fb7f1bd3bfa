/// <summary>What every recording says.</summary>
/// <param name="Words">One after the other while the player speaks.</param>
/// <param name="Seconds">How long it is.</param>
public sealed record VoiceSettings(string[] Words, int Seconds);
