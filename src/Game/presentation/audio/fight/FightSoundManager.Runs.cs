using System.Diagnostics.CodeAnalysis;

/// <summary>Footsteps of heroes: each hero has a looping source.</summary>
public sealed partial class FightSoundManager
{
    private readonly List<FightSource> _SoundList = [];

    /// <summary>The loops are muted instead of stopped, so that they go on afterwards.</summary>
    private static bool AreRunsMuted => !AudioManager.Instance.MusicEffectSet || ScenesManager.IsStandingStill;

    /// <summary>Creates an entity's loop of footsteps, silent at first; false for entities without footsteps.</summary>
    public bool CreateRun(
        EntityBase owner, [NotNullWhen(true)] out FightSource? source, [NotNullWhen(true)] out ConfigSerDataEntitySound? config)
    {
        (source, config) = (null, null);
        if (owner.entityType is not (EntityType.Role or EntityType.Player)
            || ConfOf(owner) is not { Run.Length: >= 3 } row) return false;
        // Outside fights there are no camps: the first sound is the hero's, the second one that of others.
        var soundId = ScenesManager.Instance.IsInFight ? ByCamp(row.Run, owner.camp) : row.Run[IsHero(owner) ? 0 : 1];
        if (soundId <= 0 || owner.sceneObject.IfExists() is not { } carrier) return false;
        var audio = AudioManager.Instance;
        source = new FightSource(carrier, audio.GetAudioRealVolume(soundId), GetMixerGroup("Run"))
        {
            VolumeScale = otherVolume,
            IsMuted = AreRunsMuted,
        };
        config = row;
        _SoundList.Add(source);
        audio.PlayFightSound(soundId, source.Component!, autoPlay: false, forceLoad: true);
        return true;
    }

    public void DeleteRun(FightSource? source)
    {
        if (source is not null && _SoundList.Remove(source)) source.Dispose();
    }

    /// <summary>Follows the player's switch for sounds, and the pauses in which a running hero stands still.</summary>
    private void MuteRuns()
    {
        var isMuted = AreRunsMuted;
        foreach (var run in _SoundList) run.IsMuted = isMuted;
    }

    private void DisposeRuns()
    {
        foreach (var run in _SoundList) run.Dispose();
        _SoundList.Clear();
    }
}
