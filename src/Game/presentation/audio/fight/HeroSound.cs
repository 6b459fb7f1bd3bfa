/// <summary>One kind of fight sounds, with a single source on the hero, which is created for the first sound.</summary>
/// <param name="group">The kind's group in the fight mixer; null for none.</param>
internal sealed class HeroSound(string? group)
{
    private FightSource? _Source;

    /// <summary>The present volume factor for sounds of this kind.</summary>
    public float VolumeScale
    {
        get;
        set
        {
            field = value;
            _Source?.VolumeScale = value;
        }
    } = 1;

    /// <summary>Null without a hero.</summary>
    public FightSource? Source
    {
        get
        {
            if (_Source?.Component is not null) return _Source;
            if (ScenesManager.Instance.entityRole?.sceneObject.IfExists() is not { } hero) return _Source = null;
            var mixer = FightSoundManager.Instance.GetMixerGroup(group);
            return _Source = new FightSource(hero, 1, mixer) { VolumeScale = VolumeScale };
        }
    }

    /// <summary>Plays a sound without stopping others of this kind; ids up to 0 play nothing.</summary>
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
