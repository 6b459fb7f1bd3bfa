/// <summary>Lets the platform's activity record and play; its answers go to <see cref="VoiceCallback"/>.</summary>
public sealed class VoiceAndroid : IVoice
{
    public void GetVoicePath() => PluginTool.Tell("getVoicePath");

    public void StartToRecordVoice() => PluginTool.Tell("startToRecordVoice");

    public void StopTalk() => PluginTool.Tell("stopTalk");

    public void PlayRecordVoice(string id) => CallWithId("playRecordVoice", id);

    public void StopPlayRecordVoice(string id) => CallWithId("stopPlayRecordVoice", id);

    public void PlayLocalVoice() => PluginTool.Tell("playLocalVoice");

    public void ReleaseSoundResource() => PluginTool.Tell("releaseSoundResource");

    /// <summary>
    /// Ids come from other players' messages. Only digits are allowed, since other text could name a file elsewhere.
    /// </summary>
    private static void CallWithId(string operation, string id)
    {
        if (id.Length > 0 && id.All(char.IsAsciiDigit)) PluginTool.Tell(operation, $"/{id}.amr");
        else GameLogManager.Instance.LogError(GameLogDefine.Default, $"{operation}: \"{id}\" is no voice id.");
    }
}
