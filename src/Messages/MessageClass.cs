namespace Client;

/// <summary>Describes a message or record class.</summary>
public sealed class MessageClass
{
    private readonly Func<IWireObject> _create;
    private readonly Func<int, IWireObject?[]> _createArray;
    private readonly Func<MessageField[]> _describe;
    private MessageField[]? _fields;
    private MessageStep[]? _steps;

    internal MessageClass(
        string name, int id, Func<IWireObject> create, Func<int, IWireObject?[]> createArray, Func<MessageField[]> describe)
    {
        Name = name;
        Id = id;
        _create = create;
        _createArray = createArray;
        _describe = describe;
    }

    /// <summary>The name of the class without its namespace.</summary>
    public string Name { get; }

    /// <summary>The id that its messages are sent with; 0 for records and for messages that are never sent.</summary>
    public int Id { get; }

    /// <summary>The fields in the order of the payload.</summary>
    public MessageField[] Fields => _fields ??= _describe();

    /// <summary>The fields, grouped into steps for the codec.</summary>
    public MessageStep[] Steps => _steps ??= MessageStep.For(Fields);

    /// <summary>A new object with the values that its constructor sets.</summary>
    public IWireObject Create() => _create();

    /// <summary>Creates an array for fields with several objects of this class.</summary>
    public IWireObject?[] CreateArray(int length) => _createArray(length);

    public override string ToString() => Name;
}
