namespace Engine;

/// <summary>A drawn letter: how much of each pixel it covers, and the way from the pen at the line's top to its upper
/// left.</summary>
public sealed record LetterPicture(int Width, int Height, int OffsetX, int OffsetY, byte[] Cover);
