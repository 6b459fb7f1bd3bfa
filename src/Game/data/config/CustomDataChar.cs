namespace GameData;

/// <summary>The look and size of a character, converted from the table's units.</summary>
[ForScripts]
public sealed class CustomDataChar
{
    private static readonly Dictionary<int, CustomDataChar> _dic = [];
    private static readonly bool resets = GameReset.Join(_dic.Clear);

    private readonly ConfigSerDataChar _data;

    private CustomDataChar(ConfigSerDataChar data) => _data = data;

    public int ID => _data.ID;
    public string Name => _data.Name;
    public int Type => _data.Type;
    public int Career => _data.Career;
    public int BoneId => _data.BoneId;
    public int ControlId => _data.ControlId;
    public int ModelId => _data.ModelId;
    public int BodySkinId => _data.BodySkinId;
    public int[] BodyMatId => _data.BodyMatId;
    public int WeaponSkinId => _data.WeaponSkinId;
    public int WeaponMatId => _data.WeaponMatId;
    public int WeaponId => _data.WeaponId;
    public int WingId => _data.WingId;
    public int[] BodySize => _data.BodySize;
    public int[] BoxSize => _data.BoxSize;
    public int BornId => _data.BornId;
    public int DieId => _data.DieId;
    public int SoundId => _data.SoundId;
    public int BuildType => _data.BuildType;
    public int[] BreakBleedEffect => _data.BreakBleedEffect;
    public int[] Effect => _data.Effect;

    /// <summary>Effects by model point. All entities with this look share the list, so it must not be changed.</summary>
    internal int[]? EffectOfPoints => field ??= LookManager.ConvertEffectArr(_data.Effect);

    public int IsShadow => _data.IsShadow;

    public float Scale => _data.TransformScale * 0.0001f;

    /// <summary>The shared object for a row's id; null without a row.</summary>
    public static CustomDataChar? GetData(ConfigSerDataChar? data)
    {
        if (data is null) return null;
        if (!_dic.TryGetValue(data.ID, out var view)) _dic[data.ID] = view = new CustomDataChar(data);
        return view;
    }

    public Vector3 GetBodySize() => SizeOf(_data.BodySize, Vector3.Zero);

    public Vector3 GetBoxSize() => SizeOf(_data.BoxSize, Vector3.Zero);

    /// <summary>Tables hold the sizes of figures in hundredths.</summary>
    internal static Vector3 SizeOf(int[]? hundredths, Vector3 usual) =>
        hundredths is [var x, var y, var z, ..] ? new Vector3(x, y, z) / 100 : usual;
}
