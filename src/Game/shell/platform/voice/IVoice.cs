/// <summary>Records and plays spoken messages. Without a platform for it nothing happens.</summary>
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
