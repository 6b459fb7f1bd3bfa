/*
 * Runs the program from its arguments to its exit code: log, folders and preferences first, then
 * the window, the game's first object and the frame loop. The code is 2 for invalid arguments, 1
 * if no window opens or a run without a player logged errors, and otherwise 0.
 */
using Client;
using Engine;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

// Loaded first, since the scripts' compiler needs memory at certain addresses, which may be taken later.
LuaLibrary.Load();
// Attached before the folder is created, so that a failure there is logged.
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
    GameWindow.Open("青石镇", smoothEdges: !options.PlaysByItself);
}
catch (NoWindowException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
if (!options.PlaysByItself) SoundMixer.Open();
Launch.Start();
if (options.PlaysByItself)
{
    // Must outlive scene changes, since one run leads through several scenes.
    var visit = new SceneObject("Visit") { SurvivesSceneChange = true };
    if (options.ShotFolder is { } folder) visit.Add<ShotTaker>().Begin(folder, options.Seconds);
    if (options.TimesFile is { } file) visit.Add<FrameTimes>().Begin(file, options.Seconds);
    visit.Add<Visitor>().Account = options.Account;
}
GameWindow.Run();
SoundMixer.Close();
return options.PlaysByItself && EngineLog.ErrorCount > 0 ? 1 : 0;
