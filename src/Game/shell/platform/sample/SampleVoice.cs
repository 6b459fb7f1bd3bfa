/*
 * Imitates recording and playback with timers and text files. Record starts a chain in which Speak
 * sends a word every half second; StopRecording ends it and saves the words so far. Play logs a
 * file's content and reports completion after the set number of seconds. The two routines are kept
 * so that they can be stopped.
 */
using System.Globalization;
using System.Text;

/// <summary>
/// Voice recording without a microphone: each recording is a text file with the settings' words, and playing it writes them to
/// the log.
/// </summary>
internal sealed class SampleVoice(VoiceSettings settings)
{
    private const float WordSeconds = 0.5f;
    private const string LastRecording = "record.amr";

    private static string Folder => AppFolders.Persistent + "/voice";

    private Routine? speaking;
    private Routine? playing;
    /// <summary>
    /// The count of words already sent and the index of the next one, from 0 to Words.Length.
    /// </summary>
    private int spoken;

    public void SendFolder() => Send("GetTalkDir", Folder);

    public void Record()
    {
        speaking?.Stop();
        spoken = 0;
        speaking = PhoneTimer.After(WordSeconds, Speak);
    }

    public void StopRecording()
    {
        speaking?.Stop();
        speaking = null;
        var path = $"{Folder}/{LastRecording}";
        // Must come before TalkWordEnd, whose receiver reads the file. Stopping after two words
        // saves just those two.
        SafeFile.Write(path, Encoding.UTF8.GetBytes(string.Concat(settings.Words[..spoken])));
        Send("TalkTime", settings.Seconds.ToString(CultureInfo.InvariantCulture));
        Send("TalkWordEnd", path);
    }

    public void PlayLast() => Play(LastRecording);

    public void Play(string name)
    {
        StopPlaying();
        // Names can arrive as "/12.amr"; without trimming, the slash would make them absolute
        // paths.
        if (SafeFile.ResolveInside(Folder, name.TrimStart('/')) is not { } path || !File.Exists(path))
        {
            Send("OnPlaySoundError", $"There is no recording {name}.");
            return;
        }
        EngineLog.Info($"The phone says: {File.ReadAllText(path)}");
        playing = PhoneTimer.After(settings.Seconds, () => Send("OnPlaySoundComplete", name));
    }

    public void StopPlaying()
    {
        playing?.Stop();
        playing = null;
    }

    private static void Send(string operation, string text) => new PhoneMessage(operation, text).Send();

    private void Speak()
    {
        if (spoken == settings.Words.Length) return;
        // Uses the index before the next line raises it, so the volume runs 20, 30, 40 and then 20
        // again.
        Send("VoiceVolume", (20 + 10 * (spoken % 3)).ToString(CultureInfo.InvariantCulture));
        Send("TalkWordMessage", settings.Words[spoken++]);
        speaking = PhoneTimer.After(WordSeconds, Speak);
    }
}
