namespace GameBase.UtilsExt;

/// <summary>
/// Makes the nodes of a tree from a JSON text, which names their classes without the namespace of <typeparamref name="TNode"/>, or
/// from a list of values, the first of which is the class. What the text says is handed to the class's Init in the types that it takes.
/// </summary>
public class TreeBuilder<TNode> where TNode : class
{
    private readonly List<object?> args = [];

    /// <summary>The node with all below it; null, and an error in the log, where there is no such class.</summary>
    public static TNode? buildByJson(JsonNode json)
    {
        var clsName = $"{typeof(TNode).Namespace}.{json["type"].toString()}";
        if (ClassList<TNode>.Find(clsName) is not { } found)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "class not found:" + clsName);
            return null;
        }
        var types = found.Init?.Types ?? [];
        var values = new object?[types.Length];
        for (var i = 0; i < types.Length; i++) values[i] = JsonNode.thunkVal(types[i], json["args"][i]);
        var node = Make(found, values);
        foreach (var item in json["childs"].toList())
            if (buildByJson(item) is { } child) (node as ITreeParent<TNode>)?.addChild(child);
        return node;
    }

    /// <param name="args">At least as many as the class's Init takes.</param>
    public static TNode buildWithArgs(Type clsType, List<object?> args) => Make(Find(clsType), args);

    /// <summary>Appends the class of the node, then what its Init takes.</summary>
    public void setArgs(params object?[] values) => args.AddRange(values);

    public void changeArgs(int index, object? value) => args[index] = value;

    /// <summary>Takes the class and the values from a node.</summary>
    public void setArgsByDataNode(TNode node)
    {
        args.Clear();
        args.Add(node.GetType());
        args.AddRange(Find(node.GetType()).Init?.Read(node) ?? []);
    }

    public TNode build() => buildWithArgs((Type)args[0]!, args[1..]);

    /// <summary>The node as the text has it, without its children.</summary>
    public Dictionary<string, object?> save()
    {
        var clsType = (Type)args[0]!;
        var saved = new Dictionary<string, object?> { ["type"] = clsType.Name };
        if (Find(clsType).Init is not { Types.Length: > 0 and var count }) return saved;
        if (args.Count <= count) throw NotEnough(clsType);
        saved["args"] = args.GetRange(1, count).ConvertAll(static value => value is Enum ? Convert.ToInt32(value) : value);
        return saved;
    }

    private static ListedClass<TNode> Find(Type clsType) => ClassList<TNode>.Find(clsType.FullName!)
        ?? throw new ArgumentException($"{clsType} is no class of these nodes.", nameof(clsType));

    private static TNode Make(ListedClass<TNode> found, IReadOnlyList<object?> args)
    {
        if (args.Count < found.Init?.Types.Length) throw NotEnough(found.Type);
        var node = found.Make();
        found.Init?.Call(node, args);
        return node;
    }

    private static ArgumentException NotEnough(Type clsType) => new("arg error:" + clsType);
}
