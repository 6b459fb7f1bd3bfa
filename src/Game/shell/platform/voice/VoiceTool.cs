/// <summary>Requests of the scripts about voice messages.</summary>
[ForScripts]
public static class VoiceTool
{
    private static readonly IVoice Voice = new VoiceAndroid();

    /// <summary>Asks the platform for the folder of voice files.</summary>
    public static void GetVoicePath() => Voice.GetVoicePath();

    public static void StartToRecordVoice() => Voice.StartToRecordVoice();

    public static void StopTalk() => Voice.StopTalk();

    public static void PlayRecordVoice(string id) => Voice.PlayRecordVoice(id);

    public static void StopPlayRecordVoice(string id) => Voice.StopPlayRecordVoice(id);

    /// <summary>Plays the last recording.</summary>
    public static void PlayLocalVoice() => Voice.PlayLocalVoice();

    public static void ReleaseSoundResource() => Voice.ReleaseSoundResource();
}
