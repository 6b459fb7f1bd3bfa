using System.Diagnostics;

namespace Tours;

/// <summary>What a player does: waits for something to see, presses, writes.</summary>
internal static class Player
{
    /// <summary>
    /// Sockets and downloads take real time, so the game's seconds are the machine's. A few frames a second are drawn.
    /// </summary>
    public static void Await(Func<bool> condition, string what)
    {
        const double secondsUndrawn = 0.3;
        var last = Stopwatch.GetTimestamp();
        var drawn = last;
        Await(condition, what, () =>
        {
            var now = Stopwatch.GetTimestamp();
            var seconds = (float)Math.Clamp(Stopwatch.GetElapsedTime(last, now).TotalSeconds, 0.001, 0.1);
            last = now;
            if (Stopwatch.GetElapsedTime(drawn, now).TotalSeconds < secondsUndrawn)
            {
                StepUnseen(seconds);
                return;
            }
            GameWindow.ShowFrame(seconds);
            drawn = Stopwatch.GetTimestamp();
        });
    }

    /// <summary>Like `Await`, but undrawn and several times as fast as the machine's clock: fights would take too long.</summary>
    public static void AwaitUnseen(Func<bool> condition, string what) => Await(condition, what, static () => StepUnseen(1 / 30f));

    public static SceneObject Await(string path)
    {
        Await(() => World.Find(path) is not null, path);
        return World.Find(path)!;
    }

    public static void Press(SceneObject button)
    {
        Visitor.Press(button);
        for (var i = 0; i < 3; i++) World.StepUnseen();
    }

    public static void Press(string path) =>
        Press(World.Find(path) ?? throw new InvalidOperationException($"There is no {path} to press."));

    public static void Write(string path, string text)
    {
        Press(path);
        Input.Type(text);
        World.StepUnseen();
    }

    public static string TextOf(SceneObject? label) => label!.Get<UiText>()!.Text;

    public static string TextOf(string path) => TextOf(World.Find(path));

    private static void Await(Func<bool> condition, string what, Action step)
    {
        var clock = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(clock.Elapsed.TotalSeconds < 150, $"{what} did not come");
            step();
        }
    }

    /// <summary>Sleeps a moment after the frame, so that other threads get on.</summary>
    private static void StepUnseen(float seconds)
    {
        World.StepUnseen(seconds);
        Thread.Sleep(5);
    }
}
