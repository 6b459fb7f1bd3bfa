namespace GameData;

/// <summary>
/// What the reader must know of a record class: its full name in streams, its columns and how to make one.
/// Readers make only the kinds they are given.
/// </summary>
/// <param name="columns">Pairs like "ID:int", parted by blanks. The types are int, float and text, with "[]" for lists.</param>
public sealed class RecordKind(string className, string columns, Func<StreamRecord> create)
{
    public string ClassName { get; } = className;

    /// <summary>In declaration order; a column's place is its number.</summary>
    public RecordColumn[] Columns { get; } = Array.ConvertAll(columns.Split(' '), static pair =>
    {
        var cut = pair.IndexOf(':');
        return new RecordColumn(pair[..cut], pair[(cut + 1)..]);
    });

    public StreamRecord Create() => create();

    /// <summary>The column's number, or -1.</summary>
    public int Find(ReadOnlySpan<char> name)
    {
        for (var i = 0; i < Columns.Length; i++)
            if (name.SequenceEqual(Columns[i].Name)) return i;
        return -1;
    }
}

public readonly record struct RecordColumn(string Name, string Type);
