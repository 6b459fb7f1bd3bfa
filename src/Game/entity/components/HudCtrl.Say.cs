using System.Globalization;

namespace MORV.EntityExt;

/// <summary>Lines that an entity says when its HP fall below a limit or when it reaches an area.</summary>
public sealed partial class HudCtrl
{
    private const int HpLines = 1;
    private const int AreaLines = 2;
    private const int MostLines = 3;

    /// <summary>Above 0, so that the bubble appears in the next update.</summary>
    private const float AtOnce = 0.0001f;

    private readonly Dictionary<int, List<SayInfo>> _sayInfoListDic = [];

    /// <summary>The present line for each kind.</summary>
    private readonly Dictionary<int, SayInfo> _sayInfoDic = [];

    /// <summary>The lines for the bubble, the oldest first.</summary>
    private readonly List<SayInfo> _sayInfoList = [];

    /// <summary>Adds the lines of a text; faulty groups are left out.</summary>
    public void InitSayInfo(string? str)
    {
        foreach (var info in ReadSayInfo(str))
        {
            if (info is null) continue;
            if (!_sayInfoListDic.TryGetValue(info.type, out var list)) _sayInfoListDic[info.type] = list = [];
            list.Add(info);
        }
        if (_sayInfoListDic.TryGetValue(HpLines, out var byHp)) byHp.Sort(SortSayInfo_1);
    }

    /// <summary>The groups of a text like "{1;2;3000;2000;5000;first;second}{2;...}"; null for a faulty one.</summary>
    internal static IEnumerable<SayInfo?> ReadSayInfo(string? str) => string.IsNullOrEmpty(str) ? []
        : str.Replace("}{", "@").Replace("{", "").Replace("}", "").Split('@').Select(Read);

    public static int SortSayInfo_1(SayInfo a, SayInfo b) => a.value.CompareTo(b.value);

    private static SayInfo? Read(string group)
    {
        var fields = group.Split(';');
        Span<int> numbers = stackalloc int[4];
        if (fields.Length < numbers.Length + 1) return null;
        for (var i = 0; i < numbers.Length; i++)
        {
            if (!int.TryParse(fields[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        }
        var hasValue = numbers[0] is HpLines or AreaLines;
        var value = 0;
        if (hasValue) int.TryParse(fields[4], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);
        var lines = fields[(hasValue ? 5 : 4)..];
        return lines.Length == 0 ? null : new SayInfo(numbers[0], numbers[1], numbers[2], numbers[3], value, lines);
    }

    private void OnUpdateSayInfo(float dt)
    {
        if (_sayInfoListDic.Count == 0) return;
        if (Entity.IsDead)
        {
            ForgetSayInfo();
            Entity.HideLine(this);
            return;
        }
        ConditionSayInfoHP();
        ConditionSayInfoArea();
        foreach (var info in _sayInfoDic.Values)
        {
            if (info.currentRemain <= 0) continue;
            if (info.currentInterval > 0)
            {
                info.currentInterval -= dt;
                if (info.currentInterval <= 0) AddSayInfoList(info);
            }
            else if ((info.currentDuration -= dt) <= 0)
            {
                EndShowing(info);
            }
        }
    }

    /// <summary>If one hit passes several limits, only the line of the lowest one is said; the others count as said.</summary>
    private void ConditionSayInfoHP()
    {
        if (!_sayInfoListDic.TryGetValue(HpLines, out var list)) return;
        var rate = Entity.GetHpRate();
        for (var i = 0; i < list.Count; i++)
        {
            if (rate > list[i].value / Constants.UnitOfPercent) continue;
            if (list[i].doing || list[i].finish) return;
            for (var above = i + 1; above < list.Count; above++) list[above].doing = true;
            Begin(list[i]);
            return;
        }
    }

    /// <summary>An entity that stays in the area repeats the line.</summary>
    private void ConditionSayInfoArea()
    {
        if (!_sayInfoListDic.TryGetValue(AreaLines, out var list)) return;
        if (ScenesManager.Instance.currentScene?.areaRoot?.areaPosList is not { } areas) return;
        foreach (var info in list)
        {
            if (info.value < 1 || info.value > areas.Count) continue;
            if (!info.doing && !info.finish && areas[info.value - 1].Holds(Entity.position))
            {
                Begin(info);
                return;
            }
            if (!info.doing || !info.finish) continue;
            (info.doing, info.finish) = (false, false);
            if (_sayInfoDic.GetValueOrDefault(AreaLines) == info) _sayInfoDic.Remove(AreaLines);
        }
    }

    private void Begin(SayInfo info)
    {
        if (_sayInfoDic.TryGetValue(info.type, out var before) && before != info) RemoveSayInfoList(before);
        _sayInfoDic[info.type] = info;
        info.doing = true;
        info.currentRemain = info.remain;
        info.currentInterval = AtOnce;
        info.ChooseLine();
    }

    private void EndShowing(SayInfo info)
    {
        info.currentRemain--;
        // Without a pause the line is shown again in the next update.
        info.currentInterval = Math.Max(info.interval / Constants.UnitOfTime, AtOnce);
        if (info.currentRemain <= 0) info.finish = true;
        RemoveSayInfoList(info);
        info.ChooseLine();
    }

    private void AddSayInfoList(SayInfo info)
    {
        if (_sayInfoList.Contains(info)) return;
        while (_sayInfoList.Count >= MostLines) _sayInfoList.RemoveAt(0);
        _sayInfoList.Add(info);
        UpdateSayInfoList();
    }

    private void RemoveSayInfoList(SayInfo info)
    {
        if (_sayInfoList.Remove(info) && Entity.IsSpeaking(this)) UpdateSayInfoList();
    }

    private void UpdateSayInfoList()
    {
        if (!_HudPoint.Exists()) return;
        var text = string.Join("\n", _sayInfoList.Select(static info => info.currentContent));
        if (text.Length > 0) Entity.ShowLine(this, text);
        else Entity.HideLine(this);
    }

    private void ForgetSayInfo()
    {
        _sayInfoListDic.Clear();
        _sayInfoDic.Clear();
        _sayInfoList.Clear();
    }
}

/// <summary>
/// Lines, with their condition, number of repetitions, pause and duration. Fields are in milliseconds, running times in seconds.
/// </summary>
public sealed class SayInfo(int type, int remain, int interval, int duration, int value, string[] content)
{
    public readonly int type = type;
    public readonly int remain = remain;
    public readonly int interval = interval;
    public readonly int duration = duration;

    /// <summary>Ten-thousandths of the HP, or the number of an area, counted from 1.</summary>
    public readonly int value = value;
    public readonly string[] content = content;

    public bool doing;
    public bool finish;
    public float currentRemain;
    public float currentInterval;
    public float currentDuration;
    public string currentContent = "";

    internal void ChooseLine()
    {
        currentDuration = duration / Constants.UnitOfTime;
        currentContent = content[RandomSource.Range(0, content.Length)];
    }
}
