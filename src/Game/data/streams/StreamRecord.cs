namespace GameData;

/// <summary>
/// A class of records that streams hold. The stream's reader sets the fields by column number, in whatever order they come;
/// a column that the stream lacks keeps its default.
/// </summary>
[Serializable]
public abstract class StreamRecord
{
    /// <summary>Whole numbers up to 32 bits, booleans and enumerations.</summary>
    [NotForScripts]
    public virtual void Set(int column, int value) => throw new InvalidDataException($"Column {column} holds no whole number.");

    [NotForScripts]
    public virtual void Set(int column, float value) => throw new InvalidDataException($"Column {column} holds no float.");

    /// <summary>Texts and arrays, never null. A stored list arrives as an array; one of arrays as an array of objects.</summary>
    [NotForScripts]
    public virtual void Set(int column, object value) => throw new InvalidDataException($"Column {column} holds no text.");
}
