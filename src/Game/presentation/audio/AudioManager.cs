/// <summary>
/// Plays music, interface sounds, voices and fight sounds by their id in the "Audio" table, if the player's settings allow their
/// kind. An id that the table lacks plays nothing.
/// </summary>
[ForScripts]
public sealed partial class AudioManager : AssetHolder<AudioManager>
{
    /// <summary>For each sound, the number of loads that must still be released.</summary>
    private readonly Dictionary<int, int> _audioClipDic = [];
    private bool _musicBgSet = IsOn(LocalPrefs.MUSIC_BG_SET);
    private bool _musicEffectSet = IsOn(LocalPrefs.MUSIC_EFFECT_SET);

    public AudioManager() => ApplySavedVolume();

    /// <summary>Called with whether effects, interface sounds and voices are allowed from now on.</summary>
    public event Action<bool>? MusicEffectSetChanged;

    /// <summary>Each type has one source, so a new sound of a type stops the previous one.</summary>
    public enum AudioType
    {
        BgMusic,
        UISound,
        Voice,
    }

    /// <summary>The volume of all sounds. It is stored only by an explicit save.</summary>
    public float Volume
    {
        get => SoundMixer.Volume;
        set => SoundMixer.Volume = value;
    }

    public bool MusicBgSet
    {
        get => _musicBgSet;
        set
        {
            if (_musicBgSet == value) return;
            _musicBgSet = value;
            Save(LocalPrefs.MUSIC_BG_SET, value);
            if (value) PlayCurSceneBgMusic();
            else StopBgMusic();
        }
    }

    /// <summary>Switching it off doesn't stop sounds that already play.</summary>
    public bool MusicEffectSet
    {
        get => _musicEffectSet;
        set
        {
            if (_musicEffectSet == value) return;
            _musicEffectSet = value;
            Save(LocalPrefs.MUSIC_EFFECT_SET, value);
            MusicEffectSetChanged?.Invoke(value);
        }
    }

    /// <summary>Read again while it is empty, since the first click may come before the tables are loaded.</summary>
    private Dictionary<int, ConfigSerDataAudio> AudioConfigs =>
        field is { Count: > 0 }
            ? field
            : field = ConfigHelper<ConfigSerDataAudio>.ToDict(static row => row.ID, autoRelease: true);

    /// <summary>Also called before the opening film, which is heard long before the game's own sounds.</summary>
    [NotForScripts]
    public static void ApplySavedVolume()
    {
        if (Preferences.Has(LocalPrefs.MUSIC_VOLUME)) SoundMixer.Volume = Preferences.GetFloat(LocalPrefs.MUSIC_VOLUME, 0.5f);
    }

    public void SaveVolume(float volume) => Preferences.Set(LocalPrefs.MUSIC_VOLUME, volume);

    public float GetAudioRealVolume(int audioId) => AudioConfigs.TryGetValue(audioId, out var row) ? row.Volume : 0;

    public string GetAssetName(int id) =>
        AudioConfigs.TryGetValue(id, out var row) ? Assets.GetAssetName(AssetType.Music, row.Path) : "";

    /// <summary>Each call adds a reference to the clip; <see cref="PreloadAudio"/> releases them.</summary>
    [NotForScripts]
    public void GetAudioClipById(int id, Action<SoundClip>? callback)
    {
        var name = GetAssetName(id);
        if (!HasClip(name)) return;
        if (IsLost(name)) Release(id, name);
        Assets.LoadAsset<SoundClip>(AssetType.Music, name, Take);

        void Take(SoundClip? clip)
        {
            if (clip is null) return;
            _audioClipDic[id] = _audioClipDic.GetValueOrDefault(id) + 1;
            callback?.Invoke(clip);
        }
    }

    /// <summary>Loads the sounds of a coming scene and releases all others; with null, only releases.</summary>
    public void PreloadAudio(List<int>? listPreload)
    {
        foreach (var id in _audioClipDic.Keys)
        {
            var name = GetAssetName(id);
            if (listPreload is null || !listPreload.Contains(id) || IsLost(name)) Release(id, name);
        }
        if (listPreload is null) return;
        foreach (var id in listPreload)
            if (!_audioClipDic.ContainsKey(id)) GetAudioClipById(id, null);
    }

    private static bool IsOn(string key) => Preferences.GetInt(key, 1) != 0;

    private static void Save(string key, bool isOn) => Preferences.Set(key, isOn ? 1 : 0);

    /// <summary>Loading a missing clip would throw, and stop the scene that asks for it.</summary>
    private bool HasClip(string name) => name.Length > 0 && Assets.IsKnown(AssetType.Music, name);

    /// <summary>
    /// Whether the clip was destroyed while its bundle still counts as loaded. Only a release makes it load again.
    /// </summary>
    private bool IsLost(string name) => Assets.GetAssetLoadState(AssetType.Music, name) == LoadState.Loaded
        && !Assets.GetLoadedAsset<Asset>(AssetType.Music, name).Exists();

    private void Release(int id, string name) =>
        Assets.UnloadAsset(AssetType.Music, name, _audioClipDic.Remove(id, out var count) ? count : 1);
}
