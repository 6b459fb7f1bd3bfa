using GameBase.SingletonExt;

/// <summary>What the core asks the scripts for.</summary>
public sealed class LuaDataManager : Singleton<LuaDataManager>
{
    public string GetItemName(int typeId) => "";

    public string GetGangId() => "";

    public int GetLookPhase(int lookId, int lookLvl) => 0;
}
