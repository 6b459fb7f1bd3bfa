namespace GameData;

/// <summary>The set-up of a fight, with its lists of parameters.</summary>
[ForScripts]
public sealed class CustomDataFightMake
{
    private static readonly Dictionary<int, CustomDataFightMake> _dic = [];
    private static readonly bool resets = GameReset.Join(_dic.Clear);

    private readonly ConfigSerDataFightMake _data;
    private int[]? _defaultArray;
    private Dictionary<string, int[]>? _specialDic;

    private CustomDataFightMake(ConfigSerDataFightMake data) => _data = data;

    public int ID => _data.ID;
    public int FightModel => _data.FightModel;
    public int SceneID => _data.SceneID;
    public string DefaultPara => _data.DefaultPara;
    public string SpecialPara => _data.SpecialPara;
    public int FinishTime => _data.FinishTime;
    public string TimeType => _data.TimeType;
    public int BgMusic => _data.BgMusic;
    public int[] RecomFighting => _data.RecomFighting;
    public bool HideLeftTime => _data.HideLeftTime > 0;
    public bool HidePauseBtn => _data.HidePauseBtn > 0;

    /// <summary>The numbers of a text like "5;7".</summary>
    public int[] defaultArray => _defaultArray ??= ListText.Ints(DefaultPara);

    /// <summary>Lists of numbers by name, from a text like "a;1;2&amp;b;3"; of equal names the last one counts.</summary>
    public Dictionary<string, int[]> specialDic => _specialDic ??= ReadSpecials();

    /// <summary>The shared object for a row's id; null without a row.</summary>
    public static CustomDataFightMake? GetData(ConfigSerDataFightMake? data)
    {
        if (data is null) return null;
        if (!_dic.TryGetValue(data.ID, out var view)) _dic[data.ID] = view = new CustomDataFightMake(data);
        return view;
    }

    private Dictionary<string, int[]> ReadSpecials()
    {
        var lists = new Dictionary<string, int[]>();
        if (SpecialPara.Length == 0) return lists;
        foreach (var group in SpecialPara.Split('&'))
        {
            var parts = group.Split(';', 2);
            lists[parts[0]] = parts is [_, var numbers] ? ListText.Ints(numbers) : [];
        }
        return lists;
    }
}
