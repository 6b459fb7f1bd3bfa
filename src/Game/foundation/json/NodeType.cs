namespace GameBase.UtilsExt;

/// <summary>
/// The type of a JSON node. Vectors are lists; their values are only here because other code knows the numbers.
/// </summary>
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
