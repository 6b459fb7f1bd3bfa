namespace Client;

/// <summary>Every message and record class, and the registry that gives the messages their ids.</summary>
public static partial class MessageCatalogue
{
    private static readonly Dictionary<int, CIdDef> s_rowOfId;

    static MessageCatalogue()
    {
        Rows = new CIdDef[Ids.Length];
        s_rowOfId = new Dictionary<int, CIdDef>(Ids.Length);
        var stems = Stems.Split(' ');
        for (var i = 0; i < Rows.Length; i++)
        {
            Rows[i] = new CIdDef(Ids[i], stems[i], (MessageTraits)Traits[i]);
            s_rowOfId.Add(Ids[i], Rows[i]);
        }
    }

    /// <summary>The registry: every message id in ascending order.</summary>
    public static CIdDef[] Rows { get; }

    /// <summary>The registry's row of an id; null for an unknown id.</summary>
    public static CIdDef? Find(int id) => s_rowOfId.GetValueOrDefault(id);
}
