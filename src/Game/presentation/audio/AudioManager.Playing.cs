public sealed partial class AudioManager
{
    private readonly SoundPlayer player = new(static () => ViewTree.UICamera!.Object);

    /// <summary>The source of a type, on the object of the interface's camera.</summary>
    [NotForScripts]
    public SoundSource GetAudioSource(AudioType type) => player.Get(type);

    public void PlayCurSceneBgMusic() => PlayBgMusic(ScenesManager.Instance.GetCurSceneBgMusicId());

    /// <summary>Plays from the beginning and fades in, also if the same music already plays.</summary>
    public void PlayBgMusic(int audioId)
    {
        if (!_musicBgSet) return;
        var asked = player.AskForMusic();
        GetAudioClipById(audioId, clip => player.PlayMusic(asked, clip, GetAudioRealVolume(audioId)));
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

    // The first ids of the "Audio" table are reserved for these sounds.
    public void PlayBtnClickSound() => PlayUISound(1);

    public void PlayCloseClickSound() => PlayUISound(2);

    public void PlayToggleClickSound() => PlayUISound(3);

    public void PlayGetAwardSound() => PlayUISound(4);

    public void PlayGetDropSound() => PlayUISound(5);

    public void PlayLvlUpSound() => PlayUISound(6);

    public void PlayFightWinSound() => PlayUISound(7);

    public void PlayFightLoseSound() => PlayUISound(8);

    /// <summary>Plays a sound even if its kind is switched off.</summary>
    [NotForScripts]
    public void PlayAudio(int audioId, AudioType audioType) =>
        GetAudioClipById(audioId, clip => player.Play(audioType, clip, GetAudioRealVolume(audioId)));

    /// <summary>Plays a sound once, on an object of its own that is destroyed at the sound's end.</summary>
    public void PlayFightSound(int audioId, SceneObject? parent, float volumeScale = 1)
    {
        if (!_musicEffectSet) return;
        GetAudioClipById(audioId, clip =>
        {
            var sound = new SceneObject("Audio:" + audioId, parent.IfExists()) { Position = default };
            sound.Add<SoundSource>().PlayOnce(clip, GetAudioRealVolume(audioId) * volumeScale);
            // Measured in real seconds, like the sound: in a sped-up fight, game time would cut it off.
            new Tween(sound, clip.Length, static _ => { }).Unscaled().Then(sound.Destroy);
        });
    }

    /// <summary>Sets a source's clip, and plays it if `autoPlay` is set.</summary>
    /// <param name="realVolume">Whether to set the source's volume to that of the sound's row.</param>
    /// <param name="forceLoad">Whether to load the clip even while effects are switched off.</param>
    public void PlayFightSound(int audioId, SoundSource source, bool autoPlay = true, bool realVolume = false,
        bool forceLoad = false)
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

    /// <summary>Plays a sound once without stopping what the source already plays.</summary>
    public void PlayOneShotFightSound(int audioId, SoundSource source, float volumeSacle = 1)
    {
        if (_musicEffectSet)
            GetAudioClipById(audioId, clip => source.PlayOnce(clip, GetAudioRealVolume(audioId) * volumeSacle));
    }
}
