namespace MORV.EntityExt;

/// <summary>Finds out what somebody looks like: from what he wears, what he is, and what he has become.</summary>
public sealed class LookManager : Singleton<LookManager>
{
    // Gap: clothes, figures and talismans are looked up.

    public LookData GetLookDataByFashion(p_fashion_style style, long roleId) => new() { modelId = style.model_id };

    public LookData GetLookDataBySceneLua(SceneLuaToCs record) => new() { modelId = record.modelId };

    public LookData GetLookDataByDataForLua(LookDataForLua data) => new() { modelId = data.modelId };

    public void SetEntityDataFashion(EntityData data, LookData look) => data.modelId = look.modelId;

    public void SetEntityFashion(EntityBase entity, LookData look) { }

    /// <summary>From a point and an effect, one after the other, to one for each point.</summary>
    public static int[]? ConvertEffectArr(int[]? pairs) => null;
}
