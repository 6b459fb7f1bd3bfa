using UIExtend;

/// <summary>
/// A small panel with an input line for commands: "gm:" for the server's game master, "movie:" to play a film, "log:" and "wlog:"
/// for the log and its recorder.
/// </summary>
[Stored]
public sealed partial class GmView : Component
{
    private const string FirstText = "gm:exp,10000";

    private static readonly Dictionary<string, Action<string[]>> Commands = new()
    {
        ["gm"] = static arguments => NetAppLayer.Instance.SendTos(new m_client_exe_cmd_tos { cmd = arguments[0] }),
        ["movie"] = static arguments =>
            MovieScreen.Play(Path.Combine(AppFolders.Package, arguments[0] + ".mp4"), Color.Black, static () => { }),
        ["log"] = static arguments => LogControl.OpenLog(arguments[0] == "1"),
        ["wlog"] = static arguments =>
        {
            LogControl.OpenRecordLog(arguments[0] == "1");
            if (arguments.Length > 1 && Enum.TryParse<RecordLogLvl>(arguments[1], out var level)) LogControl.SetRecordLvl(level);
        },
    };

    [Stored] public UiInputField? inputField;
    [Stored] public UiButton? btn;

    protected override void OnStart()
    {
        UIEventHandlerBase.AddSingleListener(btn!.Object, UIEventType.ON_POINTER_CLICK, (_, _) => Run(inputField!.Text));
        inputField!.Text = FirstText;
    }

    private static void Run(string text)
    {
        var colon = text.IndexOf(':');
        if (colon >= 0 && Commands.TryGetValue(text[..colon], out var command)) command(text[(colon + 1)..].Split(';'));
    }
}
