namespace GameBase.UtilsExt;

internal enum ParsedKind
{
    Null,
    False,
    True,

    /// <summary>A number without a point.</summary>
    Integer,

    /// <summary>A number with a point.</summary>
    Fraction,

    /// <summary>A number with an exponent and without a point, as large floats are written.</summary>
    Exponent,

    String,

    /// <summary>A string with escape sequences.</summary>
    EscapedString,

    List,
    AngleList,
    Object,
}
