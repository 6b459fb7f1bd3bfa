namespace GameData;

/// <summary>
/// Describes a record class for the reader: its full name in streams, its columns and how to create it. Readers only create the
/// kinds that they are given.
/// </summary>
/// <param name="columns">Pairs like "ID:int", separated by blanks. Types: int, float, text, with "[]" for lists.</param>
public sealed class RecordKind(string className, string columns, Func<StreamRecord> create)
{
    public string ClassName { get; } = className;

    /// <summary>In the order of declaration; a column's index is its number.</summary>
    public RecordColumn[] Columns { get; } = Array.ConvertAll(columns.Split(' '), static pair =>
    {
        var cut = pair.IndexOf(':');
        return new RecordColumn(pair[..cut], pair[(cut + 1)..]);
    });

    public StreamRecord Create() => create();

    /// <summary>The column's number; -1 for an unknown name.</summary>
    public int Find(ReadOnlySpan<char> name)
    {
        for (var i = 0; i < Columns.Length; i++)
            if (name.SequenceEqual(Columns[i].Name)) return i;
        return -1;
    }
}

public readonly record struct RecordColumn(string Name, string Type);
