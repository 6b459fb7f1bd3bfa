/// <summary>One kind of fight sounds: they all come from one source on the hero, which is made when the first one sounds.</summary>
/// <param name="group">Its group in the fight mixer; null for none.</param>
internal sealed class HeroSound(string? group)
{
    private FightSource? _Source;

    /// <summary>How loud this kind may be at present.</summary>
    public float VolumeScale
    {
        get;
        set
        {
            field = value;
            _Source?.VolumeScale = value;
        }
    } = 1;

    /// <summary>Null while there is no hero.</summary>
    public FightSource? Source
    {
        get
        {
            if (_Source?.Component is not null) return _Source;
            if (ScenesManager.Instance.entityRole?.sceneObject.IfExists() is not { } hero) return _Source = null;
            return _Source = new FightSource(hero, 1, FightSoundManager.Instance.GetMixerGroup(group)) { VolumeScale = VolumeScale };
        }
    }

    /// <summary>Over whatever this kind plays already; 0 and less is no sound.</summary>
    public void PlayOneShot(int soundId, float volumeScale = 1)
    {
        if (soundId > 0 && volumeScale > 0 && Source?.Component is { } source)
            AudioManager.Instance.PlayOneShotFightSound(soundId, source, volumeScale);
    }

    public void Dispose()
    {
        _Source?.Dispose();
        _Source = null;
    }
}
