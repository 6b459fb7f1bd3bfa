namespace GameData;

/// <summary>What the core asks the scripts for.</summary>
[ForScripts]
public enum GetLuaDataType
{
    ROLE_DATA = 1,
    ITEM_NAME = 2,
    GANG_ID = 3,
    LOOK_PHASE = 4,
}
