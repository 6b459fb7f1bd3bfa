namespace Engine;

/// <summary>
/// Without a graphics card, the processor's other cores draw; they begin when a part of the picture is handed over. Mesa frees
/// its record of a part as soon as the last core has counted itself out, but that core still unlocks the record afterwards. On a
/// busy machine it may be interrupted in between, and would then write into memory that has another use. So a marker keeps each
/// record until all cores have certainly left it.
/// </summary>
internal static unsafe class Handover
{
    private static readonly Queue<nint> Markers = [];

    /// <summary>Must also be called before another framebuffer is drawn into, since that ends a part, too.</summary>
    public static void EndPart()
    {
        if (GameWindow.HasGraphicsCard) return;
        Gl.Flush();
        Markers.Enqueue(Gl.FenceSync(Gl.AllCommands, 0));
    }

    /// <summary>
    /// Called after a picture was shown, which waits for its last part. The cores draw one part after another, so they have left
    /// all others.
    /// </summary>
    public static void PictureShown()
    {
        while (Markers.Count > 1) Gl.DeleteSync(Markers.Dequeue());
    }
}
