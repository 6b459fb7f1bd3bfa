namespace GameData;

/// <summary>
/// A group of monsters that a wave spawns: draws for who comes, how many, how strong and where. Views from <see cref="GetData"/>
/// are shared by all monsters of the group, and so is what was drawn.
/// </summary>
public sealed class CustomDataMonsterGroup(ConfigSerDataMonsterGroup data)
{
    private const int ListedAreas = 1;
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

    /// <summary>How many come: lowest, highest and weight of each interval. The first draw fixes it.</summary>
    public int[]? Count { get; set; } = data.Count;

    /// <summary>Where they come: 1 and the numbers of areas, or 2 and how many areas are drawn, -1 being all.</summary>
    public int[]? Area { get; set; } = data.Area;

    public GroupRandomData monsterIDData => _monsterIDData ??= new GroupRandomData(MonsterID, "MonsterID");

    public GroupRandomData attrIDData => _attrIDData ??= new GroupRandomData(AttrID, "AttrID");

    public GroupRandomData aiIDData => _aiIDData ??= new GroupRandomData(AIID, "AIID");

    public GroupIntervalRandomData levelData => _levelData ??= new GroupIntervalRandomData(Level, "Level");

    public GroupIntervalRandomData countData => _countData ??= new GroupIntervalRandomData(Count ?? [], "Count");

    /// <summary>The one shared view of a row's id; null for no row.</summary>
    public static CustomDataMonsterGroup? GetData(ConfigSerDataMonsterGroup? data)
    {
        if (data is null) return null;
        if (!_dic.TryGetValue(data.ID, out var view)) _dic[data.ID] = view = new CustomDataMonsterGroup(data);
        return view;
    }

    /// <summary>
    /// The area of the next monster among the scene's areas, counted from 0. No area comes again before all had their turn.
    /// Without any it is -1.
    /// </summary>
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

    /// <summary>The next monster chooses the areas anew, of the map on which it then comes.</summary>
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
                // The scene's last area is left out; the maps are made for that.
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
