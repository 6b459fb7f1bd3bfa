namespace GameData;

/// <summary>
/// A record class for streams. The reader sets the fields by column number, in the stream's order; missing columns keep their
/// defaults.
/// </summary>
[Serializable]
public abstract class StreamRecord
{
    /// <summary>Sets whole numbers up to 32 bits, booleans and enumerations.</summary>
    [NotForScripts]
    public virtual void Set(int column, int value) => throw new InvalidDataException($"Column {column} holds no whole number.");

    [NotForScripts]
    public virtual void Set(int column, float value) => throw new InvalidDataException($"Column {column} holds no float.");

    /// <summary>
    /// Sets texts and arrays, never null. A stored list arrives as an array, a list of arrays as an array of objects.
    /// </summary>
    [NotForScripts]
    public virtual void Set(int column, object value) => throw new InvalidDataException($"Column {column} holds no text.");
}
