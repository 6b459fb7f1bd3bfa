/// <summary>Records and plays voice messages. The default methods do nothing.</summary>
public interface IVoice
{
    void GetVoicePath() { }

    void StartToRecordVoice() { }

    void StopTalk() { }

    void PlayRecordVoice(string id) { }

    void StopPlayRecordVoice(string id) { }

    void PlayLocalVoice() { }

    void ReleaseSoundResource() { }
}
