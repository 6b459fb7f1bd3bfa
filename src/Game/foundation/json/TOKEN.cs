/*
 * Names what Parser.NextToken finds next in the text, by which the parser chooses how to continue.
 */
namespace GameBase.UtilsExt;

internal enum TOKEN
{
    NONE = 0,
    CURLY_OPEN = 1,
    CURLY_CLOSE = 2,
    SQUARED_OPEN = 3,
    SQUARED_CLOSE = 4,
    ARRAY_OPEN = 5,
    ARRAY_CLOSE = 6,
    VECTOR_OPEN = 7,
    VECTOR_CLOSE = 8,
    COLON = 9,
    COMMA = 10,
    STRING = 11,
    NUMBER = 12,
    TRUE = 13,
    FALSE = 14,
    NULL = 15,
}
