/// <summary>For a device that can't record or play.</summary>
public sealed class VoiceEditor : IVoice;
