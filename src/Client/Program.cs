using Client;
using Engine;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

// Loaded first, since the scripts' compiler needs memory at certain addresses, which may be taken later.
LuaLibrary.Load();
EngineLog.Written += new LogOutput(options.LogFile).Write;
AppFolders.Package = options.PackageFolder;
AppFolders.Persistent = options.PersistentFolder;
try
{
    Directory.CreateDirectory(AppFolders.Persistent);
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
{
    // The update will tell the player.
    EngineLog.Error($"Nothing can be stored: {exception.Message}");
}
Preferences.Open(Path.Combine(AppFolders.Persistent, "preferences.json"));

try
{
    GameWindow.Open("青石镇", smoothEdges: options.ShotFolder is null);
}
catch (NoWindowException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
if (options.ShotFolder is null) SoundMixer.Open();
Launch.Start();
if (options.ShotFolder is not null)
{
    var visit = new SceneObject("Visit") { SurvivesSceneChange = true };
    visit.Add<ShotTaker>().Begin(options.ShotFolder, options.Seconds);
    visit.Add<Visitor>().Account = options.Account;
}
GameWindow.Run();
SoundMixer.Close();
return options.ShotFolder is not null && EngineLog.ErrorCount > 0 ? 1 : 0;
