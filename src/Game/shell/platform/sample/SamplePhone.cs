/*
 * Answers operations that are called by name. PlugIn reads the settings and installs this phone
 * together with a SampleChannel that uses the same delay. Call tries the battery, then the stored
 * answers, then the commands, which return null and report back, if at all, through messages. The
 * tables are linked: setting the brightness replaces the answer that reading it returns. All voice
 * commands share one SampleVoice.
 */
using System.Globalization;
using System.Text.Json;

/// <summary>
/// Stands in for a phone's activity: it answers as the settings say and stores what it is told, so that all platform functions
/// can be tested on any machine.
/// </summary>
public sealed class SamplePhone : PlatformActivity
{
    private const string Brightness = "getCurWindowBrightness";
    private const string Battery = "GetBatteryInfo";

    private readonly PhoneSettings settings;
    /// <summary>
    /// Call looks here before it looks at the commands, so a setting with a command's name would
    /// hide that command.
    /// </summary>
    private readonly Dictionary<string, object?> answers;
    private readonly Dictionary<string, Action<string>> commands;

    public SamplePhone(PhoneSettings settings)
    {
        this.settings = settings;
        // ToDictionary makes a new table, so a changed brightness doesn't alter the settings.
        answers = settings.Answers.ToDictionary(static answer => answer.Key, static answer => ValueOf(answer.Value));
        var voice = new SampleVoice(settings.Voice);
        // The keys must match the callers' operation names exactly, including case. Brightness
        // arrives as 0 to 255 and is stored as a fraction: 51 becomes 0.2. The restart delay
        // arrives in milliseconds: 1000 waits one second. Restarts is read when the command runs,
        // so a value from an object initializer is used.
        commands = new()
        {
            ["doInit"] = StartChannel,
            ["setCurWindowBrightness"] = value => answers[Brightness] = Number(value) / 255,
            ["Restart"] = delay => PhoneTimer.After(Number(delay) / 1000, Restarts),
            ["getVoicePath"] = _ => voice.SendFolder(),
            ["startToRecordVoice"] = _ => voice.Record(),
            ["stopTalk"] = _ => voice.StopRecording(),
            ["playRecordVoice"] = voice.Play,
            ["stopPlayRecordVoice"] = _ => voice.StopPlaying(),
            ["playLocalVoice"] = _ => voice.PlayLast(),
            ["releaseSoundResource"] = _ => voice.StopPlaying(),
        };
    }

    /// <summary>Restarts the program.</summary>
    public Action Restarts { get; init; } = Relaunch.Ask;

    /// <summary>Sets this phone and its channel as the game's platform.</summary>
    public static void PlugIn()
    {
        var settings = PhoneSettings.Read(Path.Combine(AppContext.BaseDirectory, "settings", "phone.json"));
        Platform.Activity = new SamplePhone(settings);
        Platform.Channel = new SampleChannel(settings.Channel, settings.AnswerSeconds);
    }

    public override object? Call(string operation, params ReadOnlySpan<object?> arguments)
    {
        // On a machine without a battery, the settings answer.
        if (operation == Battery && Device.BatteryPercent is { } percent) return percent;
        if (answers.TryGetValue(operation, out var answer)) return answer;
        // A name in neither table throws, so a forgotten setting isn't mistaken for a null answer.
        if (!commands.TryGetValue(operation, out var command))
            throw new MissingMethodException($"The phone has no operation {operation}.");
        // Commands take only the first argument, as text; if it is absent or null, they get an
        // empty text. The invariant culture matches the parsing in Number.
        command(arguments is [{ } first, ..] ? Convert.ToString(first, CultureInfo.InvariantCulture)! : "");
        return null;
    }

    /// <summary>
    /// Numbers become float, the type that the brightness command stores too. Other values become
    /// text: true gives "True", and an object gives its JSON.
    /// </summary>
    private static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number => value.GetSingle(),
        JsonValueKind.Null => null,
        _ => value.ToString(),
    };

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// The argument names the host's method that gets the result. Serializing the problem adds the
    /// quotes and escapes it, so the message stays valid JSON.
    /// </summary>
    private void StartChannel(string operation) =>
        PhoneTimer.After(settings.AnswerSeconds, new PhoneMessage(operation, settings.Channel.StartProblem is { } problem
            ? $$"""{"resultCode":{{SDK.Type_Init_Fail}},"msg":{{JsonSerializer.Serialize(problem)}}}"""
            : $$"""{"resultCode":{{SDK.Type_Init_Success}}}""").Send);
}
