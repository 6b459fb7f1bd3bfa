namespace MORV.EntityExt;

/// <summary>
/// The attributes of a fighter, whole numbers by <see cref="FightAttrId"/>: ratios in ten-thousandths, times in milliseconds. A
/// complex attribute has a value for each sub-id, such as a skill's or a buff's. An attribute without a value reads 0.
/// </summary>
public sealed partial class FightAttr
{
    private static readonly bool resets = GameReset.Join(static () => metadata = null);
    private static Metadata? metadata;

    private readonly Dictionary<int, int> SimpleAttrSet;
    private readonly Dictionary<int, Dictionary<int, int>> ComplexAttrSet;

    public FightAttr() => (SimpleAttrSet, ComplexAttrSet) = ([], []);

    /// <summary>A copy that shares no values with the original.</summary>
    public FightAttr(FightAttr other) =>
        (SimpleAttrSet, ComplexAttrSet) = (Clone(other.SimpleAttrSet), Clone(other.ComplexAttrSet));

    public enum AttrStructType
    {
        Simple,
        Complex,
    }

    private static Metadata Templates => metadata ??= new Metadata();

    /// <summary>Null for an id that the table of attributes lacks.</summary>
    public static AttrStructType? GetStructType(int id) =>
        Templates.Attribute2Config.TryGetValue(id, out var row)
            ? row.StructType == 1 ? AttrStructType.Simple : AttrStructType.Complex
            : null;

    public static AttrStructType? GetStructType(string name) =>
        Templates.NameToIdMapper.TryGetValue(name, out var id) ? GetStructType(id) : null;

    /// <summary>The attribute that scales another one; 0 for none.</summary>
    public static int GetRelate(int id) => Templates.Attribute2Config.TryGetValue(id, out var row) ? row.RelateAttrClient : 0;

    public static string GetEName(int id) => Templates.Attribute2Config[id].EName;

    public static Dictionary<int, int> Clone(Dictionary<int, int> set) => new(set);

    public static Dictionary<int, Dictionary<int, int>> Clone(Dictionary<int, Dictionary<int, int>> set)
    {
        var copy = new Dictionary<int, Dictionary<int, int>>(set.Count);
        foreach (var (id, values) in set) copy[id] = new(values);
        return copy;
    }

    public int GetSimple(int id) => SimpleAttrSet.GetValueOrDefault(id);

    public int GetSimple(FightAttrId id) => GetSimple((int)id);

    public int GetSimple(string name) => GetSimple(IdOf(name));

    /// <summary>The attribute's value, raised by the attribute that scales it.</summary>
    public int GetSimpleRelate(int id)
    {
        var (value, relate) = (GetSimple(id), GetRelate(id));
        return relate < 1 ? value : FightMath.Scaled(value, GetSimple(relate));
    }

    public int GetSimpleRelate(string name) => GetSimpleRelate(IdOf(name));

    public void SetSimple(int id, int value) => SimpleAttrSet[id] = value;

    public void SetSimple(FightAttrId id, int value) => SetSimple((int)id, value);

    public void SetSimple(string name, int value) => SetSimple(IdOf(name), value);

    public void IncreaseSimple(int id, int value) => SimpleAttrSet[id] = unchecked(GetSimple(id) + value);

    /// <summary>Whether the attribute has a value, even if that is 0.</summary>
    public bool HasSimple(int id) => SimpleAttrSet.ContainsKey(id);

    /// <summary>The values by sub-id; null if the attribute has none.</summary>
    public Dictionary<int, int>? GetComplex(int id) => ComplexAttrSet.GetValueOrDefault(id);

    public int GetComplex(int id, int subId) =>
        ComplexAttrSet.TryGetValue(id, out var values) ? values.GetValueOrDefault(subId) : 0;

    public int GetComplex(FightAttrId id, int subId) => GetComplex((int)id, subId);

    public int GetComplex(string name, int subId) => GetComplex(IdOf(name), subId);

    public int GetComplexRelate(int id, int subId)
    {
        var (value, relate) = (GetComplex(id, subId), GetRelate(id));
        if (relate == 0) return value;
        return FightMath.Scaled(value,
            GetStructType(relate) == AttrStructType.Simple ? GetSimple(relate) : GetComplex(relate, subId));
    }

    public int GetComplexRelate(string name, int subId) => GetComplexRelate(IdOf(name), subId);

    public void SetComplex(int id, int subId, int value)
    {
        if (!ComplexAttrSet.TryGetValue(id, out var values)) ComplexAttrSet[id] = values = [];
        values[subId] = value;
    }

    public void SetComplex(FightAttrId id, int subId, int value) => SetComplex((int)id, subId, value);

    public void SetComplex(string name, int subId, int value) => SetComplex(IdOf(name), subId, value);

    public void IncreaseComplex(int id, int subId, int value) => SetComplex(id, subId, unchecked(GetComplex(id, subId) + value));

    public void IncreaseComplex(FightAttrId id, int subId, int value) => IncreaseComplex((int)id, subId, value);

    public bool HasComplex(int id) => ComplexAttrSet.ContainsKey(id);

    /// <summary>Raises each maximum by its ratio, and removes the ratio.</summary>
    public void MergeBaseRatio()
    {
        MergeSimple(FightAttrId.HP, FightAttrId.HPx, removeRatio: true);
        MergeSimple(FightAttrId.Magic, FightAttrId.Magicx, removeRatio: true);
        MergeSimple(FightAttrId.Unhit, FightAttrId.Unhitx, removeRatio: true);
    }

    public void MergeSimple(FightAttrId baseType, FightAttrId ratioType, bool removeRatio)
    {
        IncreaseSimple((int)baseType, FightMath.Share(GetSimple(baseType), GetSimple(ratioType)));
        if (removeRatio) Remove(ratioType);
    }

    internal void Remove(FightAttrId id) => SimpleAttrSet.Remove((int)id);

    private static int IdOf(string name) => Templates.NameToIdMapper[name];

    /// <summary>The rows of the table "AttributeTmp"; read once, for the first fighter.</summary>
    private sealed class Metadata
    {
        public Dictionary<int, ConfigSerDataAttributeTmp> Attribute2Config { get; } =
            ConfigHelper<ConfigSerDataAttributeTmp>.ToDict(static row => row.ID, autoRelease: true);

        public Dictionary<string, int> NameToIdMapper { get; } = new(StringComparer.OrdinalIgnoreCase);

        public Metadata()
        {
            foreach (var (id, row) in Attribute2Config) NameToIdMapper.Add(row.EName, id);
        }
    }
}
