using System.Globalization;

/// <summary>
/// Receives the platform's answers about voice messages, tells the scripts, and saves received messages as files.
/// </summary>
[ForScripts]
public sealed partial class VoiceCallback : SingletonComponent<VoiceCallback>
{
    private string m_strTalkPath = "";
    private string m_strContent = "";
    private int m_talkTime;
    private LuaFunction? talkWordEndCb;
    private LuaFunction? playSoundCompleteCb;
    private LuaFunction? volumeChangeCb;

    /// <summary>The function gets the recognised text and the recording.</summary>
    public void AddLuaFuncToTalkEndCallback(LuaFunction? f) => talkWordEndCb = f;

    public void AddLuaFuncToPlaySoundCompleteCallback(LuaFunction? f) => playSoundCompleteCb = f;

    public void AddLuaFuncToVolumeChangeCallback(LuaFunction? f) => volumeChangeCb = f;

    /// <summary>The length of the last recording, in the platform's unit.</summary>
    public int GetTalkTime() => m_talkTime;

    /// <summary>Saves a received message, which can then be played by its id.</summary>
    public void WriteVoiceToFile(byte[] bytes, uint voiceId)
    {
        if (m_strTalkPath.Length == 0) throw new InvalidOperationException("The platform has named no folder for voices.");
        SafeFile.Write(string.Create(CultureInfo.InvariantCulture, $"{m_strTalkPath}/{voiceId}.amr"), bytes);
    }

    [TextOperation, NotForScripts]
    public void GetTalkDir(string folder)
    {
        Log(nameof(GetTalkDir), folder);
        Directory.CreateDirectory(folder);
        m_strTalkPath = folder;
    }

    [TextOperation, NotForScripts]
    public void TalkWordMessage(string piece)
    {
        Log(nameof(TalkWordMessage), piece);
        m_strContent += piece;
    }

    [TextOperation, NotForScripts]
    public void TalkTime(string time)
    {
        Log(nameof(TalkTime), time);
        m_talkTime = int.Parse(time, CultureInfo.InvariantCulture);
    }

    [TextOperation, NotForScripts]
    public void VoiceVolume(string volume)
    {
        Log(nameof(VoiceVolume), volume);
        if (volumeChangeCb is { IsPresent: true }) volumeChangeCb.Call(volume);
    }

    /// <summary>Called at the end of a recording. Without a recognised word, the scripts aren't told.</summary>
    [TextOperation, NotForScripts]
    public void TalkWordEnd(string path)
    {
        Log(nameof(TalkWordEnd), path);
        var recording = File.ReadAllBytes(path);
        var content = m_strContent;
        m_strContent = "";
        if (content.Length > 0 && talkWordEndCb is { IsPresent: true }) talkWordEndCb.Call(content, recording);
    }

    [TextOperation, NotForScripts]
    public void OnPlaySoundComplete(string ignored)
    {
        Log(nameof(OnPlaySoundComplete), ignored);
        VoiceTool.ReleaseSoundResource();
        if (playSoundCompleteCb is { IsPresent: true }) playSoundCompleteCb.Call();
    }

    [TextOperation, NotForScripts]
    public void OnPlaySoundError(string error) => Log(nameof(OnPlaySoundError), error);

    protected override void OnStart() => VoiceTool.GetVoicePath();

    private static void Log(string message, string text) =>
        GameLogManager.Instance.Log(GameLogDefine.Default, $"VoiceCallback {message}:{text}");
}
