using Tours.Desktop;
using Tours.Scenes;

// Opens a test scene in a window of its own, to be looked at: dotnet run --project tests/Tours -- space
// With --pictures before the names, or without names for all, pictures go to artifacts/scenes.
// --size 1920x1080 before all that opens another window.
try
{
    return Open(args);
}
// Mistakes in the content. A trace of this program would only hide what the message says.
catch (Exception exception) when (exception is LuaException or SampleGame.NotPackedException)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}

static int Open(string[] args)
{
    if (args is ["--size", var size, .. var others])
    {
        if (Array.ConvertAll(size.Split('x'), int.Parse) is [var width, var height]) SceneHost.WindowSize = (width, height);
        args = others;
    }
    if (args is ["--pictures", .. var wanted])
    {
        if (Array.Find(wanted, static name => !TestScenes.All.ContainsKey(name)) is { } unknown) return ListScenes(unknown);
        EngineLog.Written += static line =>
            Console.WriteLine(line.Kind == LogKind.Exception ? $"{line.Text}\n{line.StackTrace}" : line.Text);
        foreach (var scene in wanted.Length > 0 ? wanted : [.. TestScenes.All.Keys])
            SceneHost.Show(TestScenes.All[scene], () => SceneHost.Pictures(scene, TestScenes.MomentsOf(scene)));
        return EngineLog.ErrorCount == 0 ? 0 : 1;
    }
    // Shows a test scene or a packaged game to another program, which moves it by mouse and keys and asks what it shows.
    if (args is ["--watched", var shown])
    {
        EngineLog.Written += static line => Console.Error.WriteLine(line.Text);
        GameWindow.Open("Watched", smoothEdges: false);
        if (TestScenes.All.TryGetValue(shown, out var scene)) scene();
        else SampleGame.Start(shown);
        new SceneObject("Witness") { SurvivesSceneChange = true }.Add<Witness>();
        GameWindow.Run();
        return EngineLog.ErrorCount == 0 ? 0 : 1;
    }
    if (args is not [var name, ..]) return ListScenes();
    if (!TestScenes.All.TryGetValue(name, out var build)) return ListScenes(name);
    if (!GameWindow.HasDisplay)
    {
        Console.WriteLine($"There is no display to show a window on. For a picture write: --pictures {name}");
        return 1;
    }
    EngineLog.Written += static line => Console.WriteLine(line.Text);
    GameWindow.Open(name, SceneHost.WindowSize.Width, SceneHost.WindowSize.Height);
    build();
    GameWindow.Run();
    return EngineLog.ErrorCount == 0 ? 0 : 1;
}

static int ListScenes(string? unknown = null)
{
    Console.WriteLine($"Name one of the scenes: {string.Join(", ", TestScenes.All.Keys)}");
    if (unknown is not null) Console.WriteLine($"There is no scene \"{unknown}\".");
    return 2;
}
