using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Plays a film with sound into a texture. Two child processes decode it; the main thread only takes the picture that is due. A
/// file that can't be read ends at once and is logged.
/// </summary>
public sealed class Movie : IRequest, IDisposable
{
    private const int BufferedPictures = 4;
    private const int PicturesPerSecond = 30;
    private const float PictureTime = 1f / PicturesPerSecond;

    private readonly BlockingCollection<byte[]> ready = new(BufferedPictures);
    private readonly ConcurrentBag<byte[]> idle = [];
    private readonly CancellationTokenSource stop = new();
    private readonly Task<short[]> sound;
    private readonly SceneObject speaker;
    private Process? pictures;
    private float time;
    private int shown = -1;

    /// <summary>Starts decoding; the first picture follows after a few frames.</summary>
    public Movie(string path, int width = 1280, int height = 720)
    {
        Texture = new Texture(width, height, new byte[width * height * 4]) { Name = Path.GetFileName(path), KeepsPixels = true };
        speaker = new SceneObject("Movie sound") { SurvivesSceneChange = true };
        sound = Task.Run(() => DecodeSound(path));
        var fit = string.Create(CultureInfo.InvariantCulture,
            $"scale={width}:{height}:force_original_aspect_ratio=decrease,pad={width}:{height}:-1:-1,fps={PicturesPerSecond}");
        pictures = StartDecoder("-loglevel", "error", "-i", path, "-vf", fit, "-f", "rawvideo", "-pix_fmt", "rgba", "-");
        if (pictures is { } decoder) _ = Task.Run(() => ReadPictures(decoder));
        else ready.CompleteAdding();
        Routines.Start(Play());
    }

    public Texture Texture { get; }

    public bool HasPicture => shown >= 0;

    public bool IsDone { get; private set; }

    public void Dispose() => End();

    private static Process? StartDecoder(params string[] arguments)
    {
        try
        {
            var start = new ProcessStartInfo("ffmpeg", ["-nostdin", .. arguments])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            // A library path for this process may prevent the decoder from finding its own libraries.
            start.Environment.Remove("LD_LIBRARY_PATH");
            var process = Process.Start(start)!;
            process.ErrorDataReceived += static (_, line) =>
            {
                if (line.Data is { Length: > 0 } text) EngineLog.Error($"The movie cannot be decoded: {text}");
            };
            process.BeginErrorReadLine();
            return process;
        }
        catch (Exception exception) when (exception is System.ComponentModel.Win32Exception or IOException)
        {
            EngineLog.Error($"Movies need ffmpeg: {exception.Message}");
            return null;
        }
    }

    private static short[] DecodeSound(string path)
    {
        // Errors are ignored, since silent films are valid and the pictures' decoder reports other problems.
        using var decoder = StartDecoder(
            "-loglevel", "quiet", "-i", path, "-map", "0:a:0?", "-f", "s16le", "-ac", "2", "-ar", "44100", "-");
        if (decoder is null) return [];
        var bytes = new MemoryStream();
        decoder.StandardOutput.BaseStream.CopyTo(bytes);
        return MemoryMarshal.Cast<byte, short>(bytes.GetBuffer().AsSpan(0, (int)bytes.Length & ~3)).ToArray();
    }

    private void ReadPictures(Process decoder)
    {
        try
        {
            var film = decoder.StandardOutput.BaseStream;
            while (true)
            {
                var picture = idle.TryTake(out var used) ? used : new byte[Texture.Width * Texture.Height * 4];
                if (film.ReadAtLeast(picture, picture.Length, throwOnEndOfStream: false) < picture.Length) break;
                ready.Add(picture, stop.Token);
            }
            // Its errors may arrive later than the end of the pictures.
            decoder.WaitForExit();
        }
        catch (Exception exception) when (exception is OperationCanceledException or IOException or InvalidOperationException)
        {
            // The film's screen was destroyed.
        }
        finally
        {
            ready.CompleteAdding();
        }
    }

    private IEnumerator<Wait> Play()
    {
        while (!sound.IsCompleted || (ready.Count == 0 && !ready.IsAddingCompleted)) yield return Wait.NextFrame;
        SoundSource? source = null;
        if (sound.IsCompletedSuccessfully && sound.Result.Length > 0 && speaker.Exists())
        {
            source = speaker.Add<SoundSource>();
            (source.Clip, source.IsHeardWhileHeld) = (new SoundClip("movie", sound.Result, SoundMixer.Rate, 2), true);
            source.Play();
        }
        while (!IsDone && !ready.IsCompleted)
        {
            // The sound also continues while a frame takes long.
            time = Math.Max(time + Clock.MachineFrameTime, source?.Time ?? 0);
            while (shown < (int)(time / PictureTime) && ready.TryTake(out var picture))
            {
                shown++;
                if (Texture.Pixels is { } last) idle.Add(last);
                Texture.Pixels = picture;
                Texture.PixelsChanged();
            }
            yield return Wait.NextFrame;
        }
        End();
    }

    private void End()
    {
        if (IsDone) return;
        IsDone = true;
        stop.Cancel();
        try
        {
            pictures?.Kill();
        }
        catch (InvalidOperationException)
        {
            // The film had already ended.
        }
        pictures?.Dispose();
        pictures = null;
        speaker.Destroy();
    }
}
