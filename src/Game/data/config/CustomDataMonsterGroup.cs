namespace GameData;

/// <summary>
/// A group of monsters for a wave: random choices of kind, number, strength and area. Objects from <see cref="GetData"/> are
/// shared by all monsters of the group, as are their random choices.
/// </summary>
public sealed class CustomDataMonsterGroup(ConfigSerDataMonsterGroup data)
{
    internal const int ListedAreas = 1;
    private const int SomeAreas = 2;

    private static readonly Dictionary<int, CustomDataMonsterGroup> _dic = [];
    private static readonly bool resets = GameReset.Join(_dic.Clear);

    private readonly ConfigSerDataMonsterGroup _data = data;
    private readonly List<int> _RandomArea = [];
    private readonly List<int> _freeIndexList = [];
    private GroupRandomData? _monsterIDData;
    private GroupRandomData? _attrIDData;
    private GroupRandomData? _aiIDData;
    private GroupIntervalRandomData? _levelData;
    private GroupIntervalRandomData? _countData;

    public int ID => _data.ID;
    public int Type => _data.Type;
    public int[] MonsterID => _data.MonsterID;
    public int[] Level => _data.Level;
    public int[] AttrID => _data.AttrID;
    public int[] Camp => _data.Camp;
    public int[] AIID => _data.AIID;
    public int Next => _data.Next;
    public int[] AddAttribute => _data.AddAttribute;

    public int DropTreasure
    {
        get => _data.DropTreasure;
        set => _data.DropTreasure = value;
    }

    public int DropDisplayID
    {
        get => _data.DropDisplayID;
        set => _data.DropDisplayID = value;
    }

    /// <summary>
    /// The number of monsters: lowest, highest and weight of each interval. It is chosen once, at the first use.
    /// </summary>
    public int[]? Count { get; set; } = data.Count;

    /// <summary>
    /// The monsters' areas: 1 and the numbers of areas, or 2 and how many areas are chosen by lot (-1 for all).
    /// </summary>
    public int[]? Area { get; set; } = data.Area;

    public GroupRandomData monsterIDData => _monsterIDData ??= new GroupRandomData(MonsterID, "MonsterID");

    public GroupRandomData attrIDData => _attrIDData ??= new GroupRandomData(AttrID, "AttrID");

    public GroupRandomData aiIDData => _aiIDData ??= new GroupRandomData(AIID, "AIID");

    public GroupIntervalRandomData levelData => _levelData ??= new GroupIntervalRandomData(Level, "Level");

    public GroupIntervalRandomData countData => _countData ??= new GroupIntervalRandomData(Count ?? [], "Count");

    /// <summary>The shared object for a row's id; null without a row.</summary>
    public static CustomDataMonsterGroup? GetData(ConfigSerDataMonsterGroup? data)
    {
        if (data is null) return null;
        if (!_dic.TryGetValue(data.ID, out var view)) _dic[data.ID] = view = new CustomDataMonsterGroup(data);
        return view;
    }

    /// <summary>The area of the next monster, counted from 0; -1 without areas. No area repeats before all had a turn.</summary>
    public int RandomArea(int count)
    {
        if (_RandomArea.Count == 0) DoRandomArea(count);
        if (_RandomArea.Count == 0) return -1;
        if (_freeIndexList.Count == 0) _freeIndexList.AddRange(_RandomArea);
        var place = RandomSource.Range(0, _freeIndexList.Count);
        var area = _freeIndexList[place];
        _freeIndexList.RemoveAt(place);
        if (area >= count)
            GameLogManager.Instance.LogError(GameLogDefine.Default, string.Concat(_RandomArea.Select(static i => i + ";")));
        return area;
    }

    /// <summary>Resets the choice of areas, so that the next monster chooses among those of the present map.</summary>
    public void DisposeRandomArea()
    {
        _RandomArea.Clear();
        _freeIndexList.Clear();
    }

    private void DoRandomArea(int count)
    {
        _RandomArea.Clear();
        switch (Area)
        {
            case [ListedAreas, .. var numbers]:
                foreach (var number in numbers) _RandomArea.Add(number - 1);
                break;
            case [SomeAreas, var wanted, ..]:
                // The scene's last area is never chosen, which the maps take into account.
                for (var area = 0; area < count - 1; area++) _RandomArea.Add(area);
                if (wanted == -1) break;
                while (_RandomArea.Count > Math.Max(wanted, 0)) _RandomArea.RemoveAt(RandomSource.Range(0, _RandomArea.Count));
                break;
            default:
                GameLogManager.Instance.LogError(GameLogDefine.Default, "请检查MonsterGroup表配置，Area数据格式错误！！！");
                break;
        }
    }
}
