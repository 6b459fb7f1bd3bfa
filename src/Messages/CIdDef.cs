namespace Client;

/// <summary>One message id and its two classes. A direction that only scripts use has a name but no class.</summary>
public sealed class CIdDef
{
    private readonly MessageTraits _traits;

    internal CIdDef(int id, string stem, MessageTraits traits)
    {
        this.id = id;
        Stem = stem;
        _traits = traits;
    }

    public int id { get; }

    /// <summary>The class that the client sends, if there is one.</summary>
    public MessageClass? tos => field ??= MessageCatalogue.Tos(id);

    /// <summary>The class that the server sends, if there is one.</summary>
    public MessageClass? toc => field ??= MessageCatalogue.Toc(id);

    /// <summary>What the names of the two directions have in common; they end in _tos and _toc.</summary>
    public string Stem { get; }

    public bool HasTos => _traits.HasFlag(MessageTraits.HasTos);

    public bool HasToc => _traits.HasFlag(MessageTraits.HasToc);

    /// <summary>The core itself has a handler for the server's message; every other one goes to the scripts.</summary>
    public bool IsHandledByCore => _traits.HasFlag(MessageTraits.IsHandledByCore);
}
