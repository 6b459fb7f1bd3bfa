using System.Diagnostics;
using Client;

namespace Tours;

/// <summary>What a player does: waits for something to see, presses, writes.</summary>
internal static class Player
{
    /// <summary>Sockets and downloads take real time, so frames are shown as they are in the window.</summary>
    public static void Await(Func<bool> condition, string what) => Await(condition, what, GameWindow.ShowFrame);

    /// <summary>The same without drawing, which is what takes a fight's time here.</summary>
    public static void AwaitUnseen(Func<bool> condition, string what) => Await(condition, what, static seconds =>
    {
        World.StepUnseen(seconds);
        Thread.Sleep(5);
    });

    public static SceneObject Await(string path)
    {
        Await(() => World.Find(path) is not null, path);
        return World.Find(path)!;
    }

    public static void Press(SceneObject button)
    {
        Visitor.Press(button);
        for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
    }

    public static void Press(string path) => Press(World.Find(path) ?? throw new InvalidOperationException($"There is no {path} to press."));

    public static void Write(string path, string text)
    {
        Press(path);
        Input.Type(text);
        GameWindow.ShowFrame(1 / 60f);
    }

    public static string TextOf(SceneObject? label) => label!.Get<UiText>()!.Text;

    public static string TextOf(string path) => TextOf(World.Find(path));

    private static void Await(Func<bool> condition, string what, Action<float> showFrame)
    {
        var clock = Stopwatch.StartNew();
        var last = clock.Elapsed;
        while (!condition())
        {
            Assert.True(clock.Elapsed.TotalSeconds < 150, $"{what} did not come");
            var now = clock.Elapsed;
            showFrame((float)Math.Clamp((now - last).TotalSeconds, 0.001, 0.1));
            last = now;
        }
    }
}
