namespace GameData;

/// <summary>The kinds of data that the core reads from the scripts.</summary>
[ForScripts]
public enum GetLuaDataType
{
    ROLE_DATA = 1,
    ITEM_NAME = 2,
    GANG_ID = 3,
    LOOK_PHASE = 4,
}
