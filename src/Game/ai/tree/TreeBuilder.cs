using System.Runtime.InteropServices;

namespace GameBase.UtilsExt;

/// <summary>
/// Creates the nodes of a tree from a JSON text, which names their classes without the namespace of <typeparamref
/// name="TNode"/>, or from a list of values, the first of which is the class. The values are converted to the types that
/// the class's Init method takes.
/// </summary>
public class TreeBuilder<TNode> : IJsonRecord where TNode : class
{
    private readonly List<object?> args = [];
    private readonly List<TreeBuilder<TNode>> childs = [];

    private bool IsKnown => args.Count > 0;

    /// <summary>Creates the node with its children; null, with an error in the log, for an unknown class.</summary>
    public static TNode? buildByJson(JsonNode json)
    {
        var builder = new TreeBuilder<TNode>();
        builder.FromJsonNode(json);
        return builder.IsKnown ? builder.build() : null;
    }

    /// <param name="args">At least as many values as the class's Init method takes.</param>
    public static TNode buildWithArgs(Type clsType, List<object?> args) => Make(Find(clsType), args);

    /// <summary>Adds the class of the node, then the arguments of its Init method.</summary>
    public void setArgs(params object?[] values) => args.AddRange(values);

    public void changeArgs(int index, object? value) => args[index] = value;

    /// <summary>Reads the class and the arguments from a node.</summary>
    public void setArgsByDataNode(TNode node)
    {
        args.Clear();
        args.Add(node.GetType());
        args.AddRange(Find(node.GetType()).Init?.Read(node) ?? []);
    }

    public TNode build()
    {
        var node = buildWithArgs((Type)args[0]!, args[1..]);
        foreach (var child in childs)
            if (child.IsKnown) (node as ITreeParent<TNode>)?.addChild(child.build());
        return node;
    }

    /// <summary>The data of the node as it is written to text.</summary>
    public Dictionary<string, object?> save() => this.ToDict();

    public void VisitFields(JsonFields fields)
    {
        var name = IsKnown ? ((Type)args[0]!).Name : "";
        fields.Value("type", ref name, typeof(TNode));
        var clsName = $"{typeof(TNode).Namespace}.{name}";
        if (ClassList<TNode>.Find(clsName) is not { } found)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "class not found:" + clsName);
            return;
        }
        var types = found.Init?.Types ?? [];
        if (fields.IsReading) setArgs([found.Type, .. new object?[types.Length]]);
        if (args.Count <= types.Length) throw NotEnough(found.Type);
        if (types.Length > 0) fields.Values("args", CollectionsMarshal.AsSpan(args).Slice(1, types.Length), types);
        if (fields.IsReading || childs.Count > 0) fields.List("childs", childs, static _ => new TreeBuilder<TNode>());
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
