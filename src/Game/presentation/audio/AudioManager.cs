using Engine;
using GameBase.SingletonExt;

/// <summary>Plays music, interface sounds, voices and fight sounds by their number in the "Audio" table.</summary>
[ForScripts]
public sealed class AudioManager : Singleton<AudioManager>
{
    public string GetAssetName(int id) => "";

    /// <summary>Loads the sounds of a coming scene and releases all others.</summary>
    public void PreloadAudio(List<int>? listPreload) { }

    public void PlayCurSceneBgMusic() { }

    public void PlayBgMusic(int audioId) { }

    public void StopBgMusic() { }

    public void PlayUISound(int audioId) { }

    public void PlayVoice(int audioId) { }

    public void PlayBtnClickSound() { }

    public void PlayCloseClickSound() { }

    public void PlayToggleClickSound() { }
}
