/*
 * Runs the voice tools against the sample phone, from recording and recognized text to the
 * playback of a received message. The script in Main registers callbacks that append to the
 * variable calls, and the tests read it through Value after stepping enough frames for the phone's
 * answers.
 */
using System.Text;

namespace Game.Tests.Shell;

public sealed class VoiceTests : ScriptHostTest
{
    /// <summary>
    /// The second function for the end of talking must replace the first, or "replaced;" would
    /// appear in calls. It appends the text and the byte length of the recording's second argument.
    /// </summary>
    private const string Main = """
        calls = ''
        VoiceCallback.Instance:AddLuaFuncToTalkEndCallback(function() calls = calls .. 'replaced;' end)
        VoiceCallback.Instance:AddLuaFuncToTalkEndCallback(function(text, bytes) calls = calls .. text .. #bytes .. ';' end)
        VoiceCallback.Instance:AddLuaFuncToPlaySoundCompleteCallback(function() calls = calls .. 'played;' end)
        VoiceCallback.Instance:AddLuaFuncToVolumeChangeCallback(function(volume) loud = volume end)
        """;

    private readonly PlatformFixture platform;

    public VoiceTests()
    {
        platform = new PlatformFixture();
        platform.Host.Add<VoiceCallback>();
        // One frame passes before the script asks for VoiceCallback.Instance.
        StepFrames(1);
        Start(Main);
    }

    private static string Folder => Path.Combine(AppFolders.Persistent, "voice");

    public override void Dispose()
    {
        platform.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Recorded_speech_reaches_the_scripts_with_its_text()
    {
        VoiceTool.StartToRecordVoice();
        StepFrames(20, 0.1f);
        VoiceTool.StopTalk();
        var text = string.Concat(PlatformFixture.Settings.Voice.Words);
        Assert.Equal($"{text}{Encoding.UTF8.GetByteCount(text)};", Value("calls"));
        Assert.Equal(PlatformFixture.Settings.Voice.Seconds, VoiceCallback.Instance.GetTalkTime());
        Assert.NotNull(Value("loud"));

        // No new words were recognized, so nothing is passed on.
        platform.Host.SendText("TalkWordEnd", Path.Combine(Folder, "record.amr"));
        Assert.Equal($"{text}{Encoding.UTF8.GetByteCount(text)};", Value("calls"));
    }

    [Fact]
    public void A_received_message_is_kept_and_played()
    {
        // The longer text comes first, so leftovers of it would show in the file after the second
        // write.
        Value("VoiceCallback.Instance:WriteVoiceToFile('a long one', 42)");
        Value("VoiceCallback.Instance:WriteVoiceToFile('short', 42)");
        Assert.Equal("short", File.ReadAllText(Path.Combine(Folder, "42.amr")));
        Value("VoiceTool.PlayRecordVoice(42)");
        // Four seconds, enough for the playback to end and report to the script.
        StepFrames(40, 0.1f);
        Assert.Equal("played;", Value("calls"));
        Assert.Contains(Logged, static line => line.Text == "The phone says: short");
    }

    /// <summary>
    /// A path out of the folder, full-width digits, which Unicode also counts as digits, and an
    /// empty id.
    /// </summary>
    [Theory]
    [InlineData("../42")]
    [InlineData("４２")]
    [InlineData("")]
    public void An_id_holds_digits_only(string id)
    {
        VoiceTool.PlayRecordVoice(id);
        VoiceTool.StopPlayRecordVoice(id);
        // One error for each call.
        Assert.Equal(2, LoggedErrors.Count());
        Assert.DoesNotContain(Logged, static line => line.Text.Contains("OnPlaySoundError"));
    }
}
