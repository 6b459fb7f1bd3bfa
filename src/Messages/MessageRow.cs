namespace Client;

/// <summary>One message id and its two classes. A direction that only scripts use has a name but no class.</summary>
public sealed class MessageRow
{
    private readonly MessageTraits _traits;

    internal MessageRow(int id, string stem, MessageTraits traits)
    {
        Id = id;
        Stem = stem;
        _traits = traits;
    }

    public int Id { get; }

    /// <summary>What the names of the two classes have in common.</summary>
    public string Stem { get; }

    public string TosName => Stem + "_tos";

    public string TocName => Stem + "_toc";

    public bool HasTos => _traits.HasFlag(MessageTraits.HasTos);

    public bool HasToc => _traits.HasFlag(MessageTraits.HasToc);

    /// <summary>The class that the client sends.</summary>
    public MessageClass? Tos => MessageCatalogue.Tos(Id);

    /// <summary>The class that the server sends.</summary>
    public MessageClass? Toc => MessageCatalogue.Toc(Id);

    /// <summary>The core itself has a handler for the server's message; every other one goes to the scripts.</summary>
    public bool IsHandledByCore => _traits.HasFlag(MessageTraits.IsHandledByCore);
}
