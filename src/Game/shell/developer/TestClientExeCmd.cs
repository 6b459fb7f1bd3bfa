using System.Globalization;

/// <summary>
/// Runs commands that a developer writes into its fields while the game runs, one in each line. A command is either the client's
/// or one for the server's game master.
/// </summary>
[Stored]
public sealed partial class TestClientExeCmd : Component
{
    [Stored] public string Cmd = "";
    [Stored] public string Param1 = "";
    [Stored] public string Param2 = "";
    [Stored] public string Param3 = "";

    /// <summary>Set to run all lines in the next frame.</summary>
    [Stored] public bool RunNow;

    protected override void OnStart() => RunNow = false;

    protected override void OnStep()
    {
        if (!RunNow) return;
        // Reset first, so that a failing line doesn't run again in every frame.
        RunNow = false;
        foreach (var line in Cmd.Split('\n'))
        {
            Cmd = line;
            Run(line);
        }
    }

    private static int Number(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    private static bool IsNumber(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    private static void SendTos(BaseToSC message) => NetAppLayer.Instance.SendTos(message);

    private static void SendToGameMaster(params ReadOnlySpan<string> commands)
    {
        foreach (var command in commands) SendTos(new m_client_exe_cmd_tos { cmd = command });
    }

    private void Run(string line)
    {
        var pieces = line.Split(',');
        if (Commands.TryGetValue(line, out var command)) command(this);
        else if (CmdActions.TryGetValue(pieces[0], out var action)) action(this, pieces);
        else SendToGameMaster(line);
    }
}
