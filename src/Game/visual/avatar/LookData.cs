namespace MORV.EntityExt;

/// <summary>All that makes up a figure's looks; 0 stands for nothing.</summary>
public sealed class LookData
{
    public int modelId;
    public int bodySkinId;
    public int bodyMatId;
    public int headSkinId;
    public int headMatId;
    public int backSkinId;
    public int backMatId;
    public int weaponSkinId;
    public int weaponMatId;

    /// <summary>One for each point of the model.</summary>
    public int[]? effects;
    public int soleDustId;
    public int[]? footmark;
    public int dfMode;

    /// <summary>A finer model may stand in for the usual one.</summary>
    public bool isHighModel;
}

/// <summary>Looks as the scripts choose them.</summary>
[ForScripts]
public sealed class LookDataForLua
{
    public int modelId;
    public int bodySkinId;
    public int bodyMatId;
    public int headSkinId;
    public int headMatId;
    public int backSkinId;
    public int backMatId;
    public int weaponSkinId;
    public int weaponMatId;

    /// <summary>A point and an effect, one after the other.</summary>
    public LuaTable? effects;
}
