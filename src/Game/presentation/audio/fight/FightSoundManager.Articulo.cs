/// <summary>
/// The warning for low HP of the hero: a looping sound that makes all other sounds quieter, and a red frame around the screen.
/// </summary>
public sealed partial class FightSoundManager
{
    private readonly HeroSound _Articulo = new("Articulo");

    /// <summary>The present volume factor of all other fight sounds.</summary>
    private float otherVolume = 1;

    public bool IsArticulo { get; private set; }

    private void UpdateArticulo()
    {
        // No warning while another scene loads or after the fight is decided: the frame would cover other pictures.
        if (ScenesManager.Instance is not { IsLoading: false, currentScene: SceneFight { IsFightFinish: false } } scenes
            || scenes.entityRole is not { IsDead: false } hero) SwitchArticulo(false);
        else if (ConfOf(hero) is { } row) SwitchArticulo(IsLow(hero, row), row);
    }

    /// <summary>False for a hero without maximum HP, who takes no part in the fight.</summary>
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
        source.PlaysOnEnable = true;
        AudioManager.Instance.PlayFightSound(row.Articulo, source);
    }

    private void SetOtherVolumeSacle(float volumeScale)
    {
        otherVolume = volumeScale;
        _BornDie.VolumeScale = _AttackDefend.VolumeScale = _RoleSkill.VolumeScale = _OtherSkill.VolumeScale = volumeScale;
        foreach (var run in _SoundList) run.VolumeScale = volumeScale;
    }
}
