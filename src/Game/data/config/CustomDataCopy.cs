/*
 * Gives fights a read-only view of a monster's table row and turns the row's skill texts into
 * lookups. GetData hands out one view per row id, so the lookups are built once and shared by all
 * who ask for that id. Both are built on demand: the sorted set comes from the skill dictionary,
 * which comes from the row's texts.
 */
using System.Globalization;

namespace GameData;

/// <summary>A monster's data for fights.</summary>
[ForScripts]
public sealed class CustomDataCopy
{
    private static readonly Dictionary<int, CustomDataCopy> _dic = [];
    /// <summary>
    /// Must stay below _dic: static fields are initialized in textual order, and the delegate binds
    /// to the dictionary that exists at that moment.
    /// </summary>
    private static readonly bool resets = GameReset.Join(_dic.Clear);

    private readonly ConfigSerDataCopy _data;
    private Dictionary<int, int>? _SkillDict;
    private SortedSkills? _sortedSkills;

    private CustomDataCopy(ConfigSerDataCopy data) => _data = data;

    public int ID => _data.ID;
    public string Name => _data.Name;
    public int[] Display => _data.Display;
    public int MonsterID => _data.MonsterID;
    public int Color => _data.Color;
    public int HP => _data.HP;
    public int Power => _data.Power;
    public int AttrID => _data.AttrID;
    public int AiId => _data.AiId;
    public string[] SkillList => _data.SkillList;
    public int SkinValue => _data.SkinValue;
    public int UnCapture => _data.UnCapture;
    public int SceneID => _data.SceneID;
    public int Camp => _data.Camp;
    public int Level => _data.Level;
    public int TreasureId => _data.TreasureId;
    public int LifeTime => _data.LifeTime;
    public int SeekRange => _data.SeekRange;
    public int[] GuardRange => _data.GuardRange;
    public int CombatRange => _data.CombatRange;
    public int LeaveRange => _data.LeaveRange;
    public int[] BornPos => _data.BornPos;
    public int[] AttrFollow => _data.AttrFollow;
    public int[] FollowRange => _data.FollowRange;
    public int ReviveNum => _data.ReviveNum;
    public int[] ReviveCD => _data.ReviveCD;
    public int[] ReviveAttr => _data.ReviveAttr;
    public int[] TalksHp => _data.TalksHp;
    public string[] Talks => _data.Talks;
    public string SayInBattle => _data.SayInBattle;
    public string[] Thing => _data.Thing;
    public float[] CameraParam => _data.CameraParam;
    public int[] BornParam => _data.BornParam;
    public int EntityStage => _data.EntityStage;

    /// <summary>The shared object for a row's id; null without a row.</summary>
    public static CustomDataCopy? GetData(ConfigSerDataCopy? data)
    {
        if (data is null) return null;
        // The id alone decides, so a different row object with a known id still gets the view of
        // the first one.
        if (!_dic.TryGetValue(data.ID, out var view)) _dic[data.ID] = view = new CustomDataCopy(data);
        return view;
    }

    /// <summary>Skill levels by skill id, from texts like "1001,1".</summary>
    public Dictionary<int, int> GetSkillDict() => _SkillDict ??= ReadSkills();

    /// <summary>All entities of this row share the set, so it must not be changed.</summary>
    internal SortedSkills GetSortedSkills()
    {
        if (_sortedSkills is { } known) return known;
        var sorted = SortedSkills.Of(GetSkillDict());
        // A set with unknown skills is returned but not kept, so the next call sorts the same
        // dictionary again.
        if (sorted.AreAllKnown) _sortedSkills = sorted;
        return sorted;
    }

    private Dictionary<int, int> ReadSkills()
    {
        var skills = new Dictionary<int, int>();
        foreach (var text in SkillList)
        {
            // "1001,1" gives two parts; "1001" or "1001,1,2" is logged and skipped, and the other
            // skills still count.
            var parts = text.Split(',');
            if (parts.Length != 2)
            {
                GameLogManager.Instance.LogError(GameLogDefine.Default, $"Copy的技能报错 ID {ID}, 错误数据 {text}");
                continue;
            }
            // A part that is no integer throws out of GetSkillDict, which then keeps nothing and
            // reads all texts again at the next call.
            var id = int.Parse(parts[0], CultureInfo.InvariantCulture);
            var level = int.Parse(parts[1], CultureInfo.InvariantCulture);
            // The first level wins: "1001,1" followed by "1001,3" leaves level 1 and logs the
            // second.
            if (!skills.TryAdd(id, level))
                GameLogManager.Instance.LogError(GameLogDefine.Default, $"CopyID:{ID} 的技能ID:{id}, LV:{level} 重复!");
        }
        return skills;
    }
}
