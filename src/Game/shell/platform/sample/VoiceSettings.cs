/// <summary>The content of every recording.</summary>
/// <param name="Words">The words, which arrive one after another while the player speaks.</param>
/// <param name="Seconds">The recording's length.</param>
public sealed record VoiceSettings(string[] Words, int Seconds);
