/// <summary>A device that neither hears nor speaks.</summary>
public sealed class VoiceEditor : IVoice;
