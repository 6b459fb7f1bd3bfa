namespace Client;

/// <summary>A message id and its two classes. A direction that only scripts use has a name but no class.</summary>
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

    /// <summary>The class that the client sends; null if there is none.</summary>
    public MessageClass? tos => field ??= MessageCatalogue.Tos(id);

    /// <summary>The class that the server sends; null if there is none.</summary>
    public MessageClass? toc => field ??= MessageCatalogue.Toc(id);

    /// <summary>The common part of both names, without _tos and _toc.</summary>
    public string Stem { get; }

    public bool HasTos => _traits.HasFlag(MessageTraits.HasTos);

    public bool HasToc => _traits.HasFlag(MessageTraits.HasToc);

    /// <summary>Whether the core handles the server's message; otherwise the scripts do.</summary>
    public bool IsHandledByCore => _traits.HasFlag(MessageTraits.IsHandledByCore);
}
