namespace Engine;

/// <summary>Pictures of the whole screen.</summary>
public static class Screenshot
{
    private static readonly List<(string Path, Action<Texture>? Taken)> Wanted = [];

    /// <summary>Ends with the last file. They are written one after another, since several may have the same name.</summary>
    private static Task writing = Task.CompletedTask;

    /// <summary>
    /// Saves the next frame as a PNG file, which appears, complete, a little later. Without a window the picture is black.
    /// </summary>
    /// <param name="taken">Gets the picture when it is taken.</param>
    public static void Save(string path, Action<Texture>? taken = null) => Wanted.Add((path, taken));

    /// <summary>The last drawn screen, opaque; for routines that have waited for the frame's end.</summary>
    public static Texture Take()
    {
        var pixels = GpuTargets.ReadPixels(null);
        for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        return new Texture(Screen.PixelWidth, Screen.PixelHeight, pixels) { KeepsPixels = true };
    }

    /// <summary>Waits until all files are written.</summary>
    public static void FinishFiles() => writing.Wait();

    internal static void SaveWanted()
    {
        if (Wanted.Count == 0) return;
        Save(Take());
        Wanted.Clear();
    }

    private static void Save(Texture picture)
    {
        // Kept here, since the receiver may destroy the picture before it is written.
        var pixels = picture.Pixels!;
        foreach (var (path, taken) in Wanted)
        {
            writing = writing.ContinueWith(_ => Write(path, picture.Width, picture.Height, pixels), TaskScheduler.Default);
            taken?.Invoke(picture);
        }
    }

    private static void Write(string path, int width, int height, byte[] pixels)
    {
        try
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
            SafeFile.Write(path, PictureFile.WritePng(width, height, pixels));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The screenshot cannot be saved: {exception.Message}");
        }
    }
}
