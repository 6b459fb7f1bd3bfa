public sealed partial class AudioManager
{
    private readonly SoundPlayer player = new(static () => ViewTree.UICamera!.Object);

    /// <summary>The source of a type, beside the interface's camera.</summary>
    [NotForScripts]
    public SoundSource GetAudioSource(AudioType type) => player.Get(type);

    public void PlayCurSceneBgMusic() => PlayBgMusic(ScenesManager.Instance.GetCurSceneBgMusicId());

    /// <summary>From the beginning and out of silence, also when it plays already.</summary>
    public void PlayBgMusic(int audioId)
    {
        if (!_musicBgSet) return;
        GetAudioClipById(audioId, clip =>
        {
            // The player may have switched it off while it loaded.
            if (_musicBgSet) player.PlayMusic(clip, GetAudioRealVolume(audioId));
        });
    }

    public void StopBgMusic() => player.StopMusic();

    public void PlayUISound(int audioId)
    {
        if (_musicEffectSet) PlayAudio(audioId, AudioType.UISound);
    }

    public void PlayVoice(int audioId)
    {
        if (_musicEffectSet) PlayAudio(audioId, AudioType.Voice);
    }

    public void StopVoice() => player.Find(AudioType.Voice)?.Stop();

    // The table keeps its first numbers for these.
    public void PlayBtnClickSound() => PlayUISound(1);

    public void PlayCloseClickSound() => PlayUISound(2);

    public void PlayToggleClickSound() => PlayUISound(3);

    public void PlayGetAwardSound() => PlayUISound(4);

    public void PlayGetDropSound() => PlayUISound(5);

    public void PlayLvlUpSound() => PlayUISound(6);

    public void PlayFightWinSound() => PlayUISound(7);

    public void PlayFightLoseSound() => PlayUISound(8);

    /// <summary>Whatever the switches say.</summary>
    [NotForScripts]
    public void PlayAudio(int audioId, AudioType audioType) =>
        GetAudioClipById(audioId, clip => player.Play(audioType, clip, GetAudioRealVolume(audioId)));

    /// <summary>Once, on an object of its own that goes with the sound's end.</summary>
    public void PlayFightSound(int audioId, SceneObject? parent, float volumeScale = 1)
    {
        if (!_musicEffectSet) return;
        GetAudioClipById(audioId, clip =>
        {
            var sound = new SceneObject("Audio:" + audioId, parent.IfExists()) { Position = default };
            sound.Add<SoundSource>().PlayOnce(clip, GetAudioRealVolume(audioId) * volumeScale);
            // In real seconds, as sounds run: a fight at a higher speed must not cut them off.
            new Tween(sound, clip.Length, static _ => { }).Unscaled().Then(sound.Destroy);
        });
    }

    /// <summary>Puts a sound into a given source, and plays it there if wished.</summary>
    /// <param name="realVolume">Sets the source to the sound's own volume.</param>
    /// <param name="forceLoad">Loads also while effects are switched off.</param>
    public void PlayFightSound(int audioId, SoundSource source, bool autoPlay = true, bool realVolume = false, bool forceLoad = false)
    {
        if (!_musicEffectSet && !forceLoad) return;
        if (realVolume) source.Volume = GetAudioRealVolume(audioId);
        GetAudioClipById(audioId, clip =>
        {
            if (!source.Exists()) return;
            source.Clip = clip;
            if (autoPlay) source.Play();
        });
    }

    /// <summary>Once, over whatever the source plays already.</summary>
    public void PlayOneShotFightSound(int audioId, SoundSource source, float volumeSacle = 1)
    {
        if (_musicEffectSet)
            GetAudioClipById(audioId, clip => source.PlayOnce(clip, GetAudioRealVolume(audioId) * volumeSacle));
    }
}
