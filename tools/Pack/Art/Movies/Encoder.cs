/*
 * Runs ffmpeg as a child process that reads raw pictures from its standard input and the sound
 * from a temporary file. Construct it, call Add for each picture in order, call Finish once for
 * the bytes of the movie, then dispose of it, which removes the temporary folder.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Pack.Art.Movies;

/// <summary>Hands pictures and stereo sound to ffmpeg, which makes one small file of them.</summary>
internal sealed class Encoder : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("movie").FullName;
    private readonly Process process;

    /// <summary>
    /// Sound holds left and right samples in turn. Width and height must be even, as yuv420p halves
    /// the colour resolution both ways.
    /// </summary>
    public Encoder(int width, int height, int picturesPerSecond, short[] sound, int soundRate)
    {
        // Standard input is taken by the pictures, so the sound has to come from a file that is
        // complete before ffmpeg starts.
        var soundFile = Path.Combine(folder, "sound");
        File.WriteAllBytes(soundFile, MemoryMarshal.AsBytes(sound.AsSpan()));
        string[] arguments =
        [
            "-loglevel", "error", "-y", "-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{width}x{height}", "-r",
                $"{picturesPerSecond}", "-i", "-",
            "-f", "s16le", "-ar", $"{soundRate}", "-ac", "2", "-i", soundFile, "-c:v", "libx264", "-preset", "veryfast", "-crf",
                "22",
            "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "112k", "-movflags", "+faststart", Result,
        ];
        try
        {
            process = Process.Start(new ProcessStartInfo("ffmpeg", arguments) { RedirectStandardInput = true })!;
        }
        catch (Win32Exception exception)
        {
            // When a constructor throws, the caller gets no object to dispose of, so the folder is
            // deleted here.
            Directory.Delete(folder, recursive: true);
            throw new InvalidOperationException(
                $"The program ffmpeg is needed for movies, but cannot be started: {exception.Message}", exception);
        }
    }

    private string Result => Path.Combine(folder, "movie.mp4");

    /// <summary>Adds a picture of four bytes a pixel, with rows from the top down.</summary>
    public void Add(byte[] picture) => process.StandardInput.BaseStream.Write(picture);

    public byte[] Finish()
    {
        // Closing the input tells ffmpeg that no more pictures come; without it the wait would
        // never end.
        process.StandardInput.Close();
        process.WaitForExit();
        return process.ExitCode == 0 ? File.ReadAllBytes(Result)
            : throw new InvalidOperationException("The program ffmpeg could not create the movie.");
    }

    public void Dispose()
    {
        // Still running if an exception came before Finish, as ffmpeg then waits for more
        // pictures.
        if (!process.HasExited) process.Kill();
        process.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
