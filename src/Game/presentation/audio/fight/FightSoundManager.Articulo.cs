/// <summary>
/// The hero's last breaths: a warning that goes on while his HP are low, makes all else quieter and frames the screen.
/// </summary>
public sealed partial class FightSoundManager
{
    private readonly HeroSound _Articulo = new("Articulo");

    /// <summary>How loud all other fight sounds are at present.</summary>
    private float otherVolume = 1;

    public bool IsArticulo { get; private set; }

    private void UpdateArticulo()
    {
        // While another scene loads, or once the fight is decided, the frame would lie over other pictures.
        if (ScenesManager.Instance is not { IsLoading: false, currentScene: SceneFight { IsFightFinish: false }, entityRole: { IsDead: false } hero }) SwitchArticulo(false);
        else if (ConfOf(hero) is { } row) SwitchArticulo(IsLow(hero, row), row);
    }

    /// <summary>A hero without any maximum HP is no fighter.</summary>
    private static bool IsLow(EntityBase hero, ConfigSerDataEntitySound row) =>
        hero.MaxHp > 0 && (int)(hero.GetHpRate() * Constants.UnitOfPercent) < row.ArticuloHpPro;

    private void SwitchArticulo(bool isOn, ConfigSerDataEntitySound? row = null)
    {
        if (IsArticulo == isOn) return;
        IsArticulo = isOn;
        SetOtherVolumeSacle(isOn ? CommonConfigs.NotArticuloVolume : 1);
        CameraSmoothManager.GetInstance()?.cameraMonoDanger.SwithCameraDanger(isOn);
        if (!isOn)
        {
            _Articulo.Dispose();
            return;
        }
        if (_Articulo.Source is not { Component: { } source } loop) return;
        (loop.Loop, loop.Volume) = (true, AudioManager.Instance.GetAudioRealVolume(row!.Articulo));
        AudioManager.Instance.PlayFightSound(row.Articulo, source);
    }

    private void SetOtherVolumeSacle(float volumeScale)
    {
        otherVolume = volumeScale;
        _BornDie.VolumeScale = _AttackDefend.VolumeScale = _RoleSkill.VolumeScale = _OtherSkill.VolumeScale = volumeScale;
        foreach (var run in _SoundList) run.VolumeScale = volumeScale;
    }
}
