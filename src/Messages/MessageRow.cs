namespace Client;

/// <summary>One message id and its two classes. A direction that only scripts use has a name but no class.</summary>
public sealed class MessageRow
{
    private readonly Func<MessageClass>? _tos;
    private readonly Func<MessageClass>? _toc;

    internal MessageRow(int id, string stem, Func<MessageClass>? tos, Func<MessageClass>? toc, bool isHandledByCore = false)
    {
        Id = id;
        TosName = stem + "_tos";
        TocName = stem + "_toc";
        _tos = tos;
        _toc = toc;
        IsHandledByCore = isHandledByCore;
    }

    public int Id { get; }

    public string TosName { get; }

    public string TocName { get; }

    public bool HasTos => _tos != null;

    public bool HasToc => _toc != null;

    /// <summary>The class that the client sends.</summary>
    public MessageClass? Tos => _tos?.Invoke();

    /// <summary>The class that the server sends.</summary>
    public MessageClass? Toc => _toc?.Invoke();

    /// <summary>The core itself has a handler for the server's message; every other one goes to the scripts.</summary>
    public bool IsHandledByCore { get; }
}
