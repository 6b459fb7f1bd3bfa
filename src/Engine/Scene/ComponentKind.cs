using System.Reflection;

namespace Engine;

/// <summary>Describes a component class: its name in templates, how to create it, and which steps it has.</summary>
public sealed class ComponentKind
{
    private static readonly Dictionary<Type, ComponentKind> ByType = [];
    private static readonly Dictionary<string, ComponentKind> ByName = [];

    private readonly Func<Component>? create;

    public ComponentKind(string name, Type type, Func<Component> create)
        : this(name, type) => this.create = create;

    private ComponentKind(string name, Type type)
    {
        Name = name;
        Type = type;
        for (var phase = Phase.Start; phase <= Phase.ToolGui; phase++)
            HasStep[(int)phase] = Overrides(StepName(phase));
        ReceivesStays = Overrides("OnContactStay");
        ReceivesContacts = ReceivesStays || Overrides("OnContactEnter") || Overrides("OnContactExit");
    }

    public string Name { get; }

    public Type Type { get; }

    internal bool[] HasStep { get; } = new bool[(int)Phase.ToolGui + 1];

    internal bool ReceivesContacts { get; }

    internal bool ReceivesStays { get; }

    /// <summary>
    /// Registers classes. Only these can be created by name: by their full name, or by the short one, which finds the first class
    /// that has it.
    /// </summary>
    public static void Register(IEnumerable<ComponentKind> kinds)
    {
        foreach (var kind in kinds)
        {
            ByType[kind.Type] = kind;
            ByName.TryAdd(kind.Name, kind);
            ByName.TryAdd(kind.Type.FullName!, kind);
        }
    }

    /// <summary>The names under which classes can be created.</summary>
    public static IEnumerable<string> Names => ByName.Keys;

    public static ComponentKind? Find(string name) => ByName.GetValueOrDefault(name);

    internal static ComponentKind Of(Type type)
    {
        if (!ByType.TryGetValue(type, out var kind)) ByType[type] = kind = new ComponentKind(type.Name, type);
        return kind;
    }

    internal Component Create() => create is not null ? create() : (Component)Activator.CreateInstance(Type)!;

    private static string StepName(Phase phase) => phase switch
    {
        Phase.Start => "OnStart",
        Phase.Fixed => "OnFixedStep",
        Phase.Step => "OnStep",
        Phase.Late => "OnLateStep",
        _ => "OnToolGui",
    };

    private bool Overrides(string method)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var at = Type; at != typeof(Component) && at is not null; at = at.BaseType)
            if (at.GetMethod(method, own) is not null) return true;
        return false;
    }
}
