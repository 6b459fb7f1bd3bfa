namespace DAruviva;

/// <summary>Sounds of a story. They have a listener on the story's own interface, since the game's is hidden meanwhile.</summary>
public sealed class MCAudioManager : Singleton<MCAudioManager>
{
    private SoundPlayer? player;

    private static AudioManager Sounds => AudioManager.Instance;

    public void InitAudioListener(SceneObject story) => player = new SoundPlayer(() => story);

    public void PlayVoice(int audioId)
    {
        if (Sounds.MusicEffectSet)
            Play(audioId, static (player, clip, volume) => player.Play(AudioManager.AudioType.Voice, clip, volume));
    }

    public void PlayBgMusic(int audioId)
    {
        if (!Sounds.MusicBgSet || player is null) return;
        var asked = player.AskForMusic();
        Play(audioId, (player, clip, volume) => player.PlayMusic(asked, clip, volume));
    }

    /// <summary>Clips that are still loading are no longer played.</summary>
    public void Clear() => player = null;

    private void Play(int audioId, Action<SoundPlayer, SoundClip, float> play)
    {
        var asked = player;
        Sounds.GetAudioClipById(audioId, clip =>
        {
            if (asked is not null && asked == player) play(asked, clip, Sounds.GetAudioRealVolume(audioId));
        });
    }
}
