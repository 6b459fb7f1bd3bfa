namespace GameBase.UtilsExt;

/// <summary>What a JSON node holds. Vectors are lists; their values stand here only because others know the numbers.</summary>
public enum NodeType : byte
{
    NUL = 0,
    VAL = 1,
    STR = 2,
    LST = 3,
    DICT = 4,
    Vector2 = 5,
    Vector3 = 6,
    Vector4 = 7,
}
