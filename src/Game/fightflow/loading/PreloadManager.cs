using GameLoad;

/// <summary>Finds out which models, effects and sounds a coming scene will need, and has them loaded beforehand.</summary>
public sealed class PreloadManager
{
    private readonly Dictionary<AssetType, List<int>> _loadDic = [];

    public static PreloadManager Instance => field ??= new PreloadManager();

    public void AnalyzePreload(LoadingData loadingData)
    {
        _loadDic.Clear();
        // Gap: the models, skins, materials, effects and sounds of the fight's participants, monster groups and formulas, or in a
        // city of the hero's own look and skills, are collected here.
    }

    /// <summary>What was collected: the loaders take out what has loaded.</summary>
    public Dictionary<AssetType, List<int>> GetPreloadList() => _loadDic;

    public int GetPreloadCount() => _loadDic.Values.Sum(static ids => ids.Count);

    public List<int>? GetPreloadListByType(AssetType type) => _loadDic.GetValueOrDefault(type);

    /// <summary>Tells the owners of each kind what the scene needs. They release everything else.</summary>
    public void StartPreload()
    {
        // Gap: models, skins, materials and effects are handed to their owners here.
        AudioManager.Instance.PreloadAudio(GetPreloadListByType(AssetType.Music));
    }
}
