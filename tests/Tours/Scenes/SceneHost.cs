using System.Collections.Concurrent;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tours.Scenes;

/// <summary>
/// Opens test scenes on the screen, steps them and keeps pictures. One thread owns the window, whichever thread a test runs on.
/// </summary>
internal static class SceneHost
{
    private static readonly BlockingCollection<Action> Work = [];
    private static readonly Lazy<Thread> WindowThread = new(static () =>
    {
        var thread = new Thread(static () =>
        {
            foreach (var work in Work.GetConsumingEnumerable()) work();
        })
        { IsBackground = true, Name = "Window" };
        thread.Start();
        return thread;
    });

    private static readonly List<string> ErrorLines = [];

    static SceneHost() => EngineLog.Written += static entry =>
    {
        if (entry.Kind is not (LogKind.Error or LogKind.Exception)) return;
        lock (ErrorLines) ErrorLines.Add(entry.Text + "\n" + entry.StackTrace);
    };

    public static string PictureFolder { get; } =
        Directory.CreateDirectory(Path.Combine(FindProjectFolder(), "artifacts", "scenes")).FullName;

    public static (int Width, int Height) WindowSize { get; set; } = ((int)Screen.LeastWidth, (int)Screen.LeastHeight);

    /// <summary>Visits a test scene.</summary>
    public static T Visit<T>(string scene, Func<T> visit) => Visit(TestScenes.All[scene], visit);

    /// <summary>Builds a world and visits it; fails if errors are logged meanwhile.</summary>
    public static T Visit<T>(Action build, Func<T> visit)
    {
        lock (ErrorLines) ErrorLines.Clear();
        try
        {
            var found = Show(build, visit);
            Assert.Equal("", JoinErrors());
            return found;
        }
        // The log often names the cause of the exception.
        catch (Exception exception) when (JoinErrors() is { Length: > 0 } errors)
        {
            throw new InvalidOperationException(errors, exception);
        }

        static string JoinErrors()
        {
            lock (ErrorLines) return string.Join("\n\n", ErrorLines);
        }
    }

    /// <summary>
    /// Fills an empty world and visits it, on the window's thread. The caller gets the visit's result or its exception.
    /// </summary>
    public static T Show<T>(Action build, Func<T> visit)
    {
        _ = WindowThread.Value;
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Work.Add(() =>
        {
            try
            {
                if (!GameWindow.IsOpen) GameWindow.Open("Test scenes", WindowSize.Width, WindowSize.Height, smoothEdges: false);
                GameReset.All();
                RandomSource.Seed(1);
                // On a busy machine frames take longer, and the same must happen in them.
                Clock.RealTimeSource = static () => Clock.UnscaledTime;
                build();
                var found = visit();
                Screenshot.FinishFiles();
                done.SetResult(found);
            }
            catch (Exception exception)
            {
                done.SetException(exception);
            }
            finally
            {
                GameReset.All();
                Clock.RealTimeSource = null;
            }
        });
        return done.Task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Steps the open scene and keeps the last frame, also as a file. Only the last two frames are drawn: some effects need the
    /// picture of the frame before.
    /// </summary>
    public static Texture Picture(string name, int frames = 2)
    {
        for (var i = 2; i < frames; i++) World.StepUnseen();
        if (frames > 1) GameWindow.ShowFrame(1 / 60f);
        // The file of the last picture may have the same name, so it must be finished first.
        Screenshot.FinishFiles();
        Texture? taken = null;
        Screenshot.Save(Path.Combine(PictureFolder, name + ".png"), picture => taken = picture);
        GameWindow.ShowFrame(1 / 60f);
        return taken!;
    }

    /// <summary>Keeps pictures at several frames, numbered if there is more than one.</summary>
    public static int Pictures(string name, int[] frames)
    {
        for (var i = 0; i < frames.Length; i++)
            Picture(frames.Length > 1 ? $"{name}-{i + 1}" : name, i > 0 ? frames[i] - frames[i - 1] : frames[i]);
        return frames.Length;
    }

    /// <summary>Gives the window another size, as a player's mouse does.</summary>
    public static unsafe void Resize(int width, int height)
    {
        SDL.SDL3.SDL_SetWindowSize(SDL.SDL3.SDL_GL_GetCurrentWindow(), width, height);
        for (var i = 0; i < 200 && Screen.PixelWidth != width; i++)
        {
            Thread.Sleep(5);
            GameWindow.ShowFrame(1 / 60f);
        }
        Assert.Equal(width, Screen.PixelWidth);
    }

    /// <summary>The colour at a place in screen units from the lower left.</summary>
    public static Color At(this Texture picture, Vector3 screen)
    {
        var x = Math.Clamp((int)(screen.X * Screen.PixelsPerUnit), 0, picture.Width - 1);
        var y = Math.Clamp(picture.Height - 1 - (int)(screen.Y * Screen.PixelsPerUnit), 0, picture.Height - 1);
        var at = (y * picture.Width + x) * 4;
        return Color.FromBytes(picture.Pixels![at], picture.Pixels[at + 1], picture.Pixels[at + 2]);
    }

    private static string FindProjectFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "GameClient.slnx"))) return at.FullName;
        return AppContext.BaseDirectory;
    }
}
