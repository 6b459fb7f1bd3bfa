/// <summary>A line of the log console, which may span several on the screen.</summary>
internal sealed class LogConsoleLine(string text)
{
    public string Text => text;

    /// <summary>On the screen; 0 until it was measured.</summary>
    public float Height { get; set; }
}
