/// <summary>A line of the log console, which may take several lines on the screen.</summary>
internal sealed class LogConsoleLine(string text)
{
    public string Text => text;

    /// <summary>The height on the screen; 0 until it is measured.</summary>
    public float Height { get; set; }
}
