namespace MORV.EntityExt;

/// <summary>Everything that defines how an entity looks; 0 stands for no part.</summary>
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

    /// <summary>The effect for each point of the model.</summary>
    public int[]? effects;
    public int soleDustId;
    public int[]? footmark;

    /// <summary>Which of dust and footmarks the entity leaves: see `EntityBase.InitDustAndFootmark`.</summary>
    public int dfMode;

    /// <summary>Whether a model of higher quality may replace the usual one.</summary>
    public bool isHighModel;
}

/// <summary>A look that scripts define.</summary>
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

    /// <summary>Pairs of a point and an effect.</summary>
    public LuaTable? effects;
}
