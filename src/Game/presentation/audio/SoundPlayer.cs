/// <summary>One source for each type of sound, on the listener's object: a new sound of a type stops the previous one.</summary>
internal sealed class SoundPlayer(Func<SceneObject> listener)
{
    private const float BgMusicFadeInDuration = 5;
    private const float BgMusicFadeOutDuration = 0.5f;

    private readonly Dictionary<AudioManager.AudioType, SoundSource> _audioSourceDic = [];
    private Tween? musicFade;
    private int musicRequests;

    /// <summary>The number of the request for the present music, or of the stop after it. Earlier ones no longer count.</summary>
    private int latestMusic;

    public SoundSource Get(AudioManager.AudioType type) => Find(type) ?? (_audioSourceDic[type] = listener().Add<SoundSource>());

    public SoundSource? Find(AudioManager.AudioType type) => _audioSourceDic.GetValueOrDefault(type).IfExists();

    public void Play(AudioManager.AudioType type, SoundClip clip, float volume)
    {
        var source = Get(type);
        // Only music starts again when a hidden interface is shown again.
        source.PlaysOnEnable = false;
        (source.Clip, source.Volume) = (clip, volume);
        source.Play();
    }

    /// <summary>Returns the number of a new request for music, since the clips of two requests may load in any order.</summary>
    public int AskForMusic() => ++musicRequests;

    /// <summary>Plays from the beginning and fades in, also if the same music already plays.</summary>
    /// <param name="asked">The request's number; nothing happens if the music was stopped or replaced since.</param>
    public void PlayMusic(int asked, SoundClip clip, float volume)
    {
        if (asked < latestMusic) return;
        latestMusic = asked;
        var source = Get(AudioManager.AudioType.BgMusic);
        (source.Clip, source.Volume, source.Pitch, source.Loops) = (clip, 0, 1, true);
        FadeMusic(source, volume, BgMusicFadeInDuration);
        source.Play();
    }

    public void StopMusic()
    {
        latestMusic = ++musicRequests;
        if (Find(AudioManager.AudioType.BgMusic) is { } source) FadeMusic(source, 0, BgMusicFadeOutDuration).Then(source.Stop);
    }

    /// <summary>Fades in real seconds, so that slow motion doesn't stretch the fade.</summary>
    private Tween FadeMusic(SoundSource source, float to, float seconds)
    {
        musicFade?.Stop();
        return musicFade = source.TweenValue(source.Volume, to, seconds, volume => source.Volume = volume)
            .With(Ease.Linear).Unscaled();
    }
}
