/// <summary>A sound source on an entity's object; disposing removes it.</summary>
public sealed class FightSource : IDisposable
{
    private readonly SoundSource _Source;

    public FightSource(SceneObject carrier, float volume, SoundGroup? group)
    {
        _Source = carrier.Add<SoundSource>();
        (_Source.PlaysOnEnable, _Source.Group) = (false, group);
        Volume = volume;
    }

    /// <summary>The volume of the sound itself.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    }

    /// <summary>The present volume factor for sounds of this kind.</summary>
    public float VolumeScale
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    } = 1;

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    }

    public bool Loop
    {
        get => _Source.Loops;
        set => _Source.Loops = value;
    }

    /// <summary>Null once the source is disposed or its object destroyed.</summary>
    internal SoundSource? Component => _Source.IfExists();

    public void Play() => PlayDelay(0);

    /// <summary>Starts the sound unless it already plays. A disabled source starts when it is enabled.</summary>
    public void PlayDelay(float delay)
    {
        // A story hides the entities for a while, and their loops must go on afterwards.
        if (Loop || !_Source.Enabled) _Source.PlaysOnEnable = true;
        if (_Source.Enabled && !_Source.IsPlaying) _Source.Play(delay);
    }

    public void Stop()
    {
        _Source.PlaysOnEnable = false;
        _Source.Stop();
    }

    public void Dispose()
    {
        _Source.Stop();
        _Source.Destroy();
    }

    private void ApplyVolume() => _Source.Volume = IsMuted ? 0 : Math.Clamp(Volume * VolumeScale, 0, 1);
}
