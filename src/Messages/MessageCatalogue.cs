namespace Client;

/// <summary>Every message and record class, and the registry that gives the messages their ids.</summary>
public static partial class MessageCatalogue
{
    /// <summary>The message ids in ascending order.</summary>
    public static MessageRow[] Rows { get; } = ReadRows();

    private static MessageRow[] ReadRows()
    {
        var rows = new MessageRow[Ids.Length];
        var stems = Stems.Split(' ');
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i] = new MessageRow(Ids[i], stems[i], (MessageTraits)Traits[i]);
        }

        return rows;
    }
}
