using System.Globalization;
using System.Text.Json;

/// <summary>
/// Stands where a phone's activity would: it answers as the settings say and keeps what it is told, so that everything which goes
/// through the platform can be seen on any machine.
/// </summary>
public sealed class SamplePhone : PlatformActivity
{
    private const string Brightness = "getCurWindowBrightness";
    private const string Battery = "GetBatteryInfo";

    private readonly PhoneSettings settings;
    private readonly Dictionary<string, object?> answers;
    private readonly Dictionary<string, Action<string>> commands;

    public SamplePhone(PhoneSettings settings)
    {
        this.settings = settings;
        answers = settings.Answers.ToDictionary(static answer => answer.Key, static answer => ValueOf(answer.Value));
        var voice = new SampleVoice(settings.Voice);
        commands = new()
        {
            ["doInit"] = StartChannel,
            ["setCurWindowBrightness"] = value => answers[Brightness] = Number(value) / 255,
            ["Restart"] = delay => PhoneTimer.After(Number(delay) / 1000, Restarts),
            ["getVoicePath"] = _ => voice.TellFolder(),
            ["startToRecordVoice"] = _ => voice.Record(),
            ["stopTalk"] = _ => voice.StopRecording(),
            ["playRecordVoice"] = voice.Play,
            ["stopPlayRecordVoice"] = _ => voice.StopPlaying(),
            ["playLocalVoice"] = _ => voice.PlayLast(),
            ["releaseSoundResource"] = _ => voice.StopPlaying(),
        };
    }

    /// <summary>How the program starts again.</summary>
    public Action Restarts { get; init; } = Relaunch.Ask;

    /// <summary>Gives the game this phone and its channel.</summary>
    public static void PlugIn()
    {
        var settings = PhoneSettings.Read(Path.Combine(AppContext.BaseDirectory, "settings", "phone.json"));
        Platform.Activity = new SamplePhone(settings);
        Platform.Channel = new SampleChannel(settings.Channel, settings.AnswerSeconds);
    }

    public override object? Call(string operation, params ReadOnlySpan<object?> arguments)
    {
        // The settings answer for machines without a battery.
        if (operation == Battery && Device.BatteryPercent is { } percent) return percent;
        if (answers.TryGetValue(operation, out var answer)) return answer;
        if (!commands.TryGetValue(operation, out var command)) throw new MissingMethodException($"The phone has no operation {operation}.");
        command(arguments is [{ } first, ..] ? Convert.ToString(first, CultureInfo.InvariantCulture)! : "");
        return null;
    }

    private static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number => value.GetSingle(),
        JsonValueKind.Null => null,
        _ => value.ToString(),
    };

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private void StartChannel(string operation) =>
        PhoneTimer.After(settings.AnswerSeconds, new PhoneMessage(operation, settings.Channel.StartProblem is { } problem
            ? $$"""{"resultCode":{{SDK.Type_Init_Fail}},"msg":{{JsonSerializer.Serialize(problem)}}}"""
            : $$"""{"resultCode":{{SDK.Type_Init_Success}}}""").Send);
}
