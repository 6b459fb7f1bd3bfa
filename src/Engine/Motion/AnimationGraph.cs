namespace Engine;

/// <summary>Which clip an animator plays when, as states with transitions between them.</summary>
[Stored]
public sealed partial class AnimationGraph : Asset
{
    [Stored] public List<AnimationParameter> Parameters { get; set; } = [];

    [Stored] public List<AnimationLayer> Layers { get; set; } = [];
}

public enum ParameterKind
{
    Float,
    Int,
    Bool,
}

[Stored]
public sealed partial class AnimationParameter
{
    [Stored] public string Name { get; set; } = "";

    [Stored] public ParameterKind Kind { get; set; }

    [Stored] public float Initial { get; set; }
}

[Stored]
public sealed partial class AnimationLayer
{
    [Stored] public string Name { get; set; } = "Base Layer";

    /// <summary>How much of it shows over the layers before; the first one always shows fully.</summary>
    [Stored] public float Weight { get; set; } = 1;

    /// <summary>The first one is where it begins.</summary>
    [Stored] public List<AnimationState> States { get; set; } = [];

    /// <summary>Looked at in order.</summary>
    [Stored] public List<AnimationTransition> Transitions { get; set; } = [];

    private AnimationWay[][]? ways;

    /// <summary>
    /// The transitions that leave each state, shared by all animators: they are read every frame, and names take long to compare.
    /// </summary>
    internal AnimationWay[][] WaysIn(AnimationGraph graph) => ways ??= [.. States.Select(from => Transitions
        .Where(t => t.From.Length == 0 ? t.To != from.Name : t.From == from.Name)
        .Select(t => new AnimationWay(t, States.FindIndex(s => s.Name == t.To), [.. t.Conditions.Select(c => new AnimationTest(
            graph.Parameters.FindIndex(p => p.Name == c.Parameter), c.Comparison, c.Value))]))
        .Where(static way => way.To >= 0)
        .ToArray())];
}

/// <summary>A transition with the number of the state that it leads to.</summary>
internal readonly record struct AnimationWay(AnimationTransition Transition, int To, AnimationTest[] Tests);

/// <summary>A condition with the number of its parameter; below 0 it has none, which counts as 0.</summary>
internal readonly record struct AnimationTest(int Parameter, Comparison Comparison, float Expected)
{
    public bool Holds(float[] parameters)
    {
        var value = Parameter >= 0 ? parameters[Parameter] : 0;
        return Comparison switch
        {
            Comparison.Equal => value == Expected,
            Comparison.NotEqual => value != Expected,
            Comparison.Greater => value > Expected,
            _ => value < Expected,
        };
    }
}

[Stored]
public sealed partial class AnimationState
{
    /// <summary>Without the layer's name, such as "Idle".</summary>
    [Stored] public string Name { get; set; } = "";

    [Stored] public string Tag { get; set; } = "";

    [Stored] public MotionClip? Clip { get; set; }

    [Stored] public float Speed { get; set; } = 1;
}

public enum Comparison
{
    Equal,
    NotEqual,
    Greater,
    Less,
}

[Stored]
public sealed partial class AnimationCondition
{
    [Stored] public string Parameter { get; set; } = "";

    [Stored] public Comparison Comparison { get; set; }

    [Stored] public float Value { get; set; }
}

[Stored]
public sealed partial class AnimationTransition
{
    /// <summary>A state's name; empty for any state but the target itself.</summary>
    [Stored] public string From { get; set; } = "";

    [Stored] public string To { get; set; } = "";

    /// <summary>How long the two states blend.</summary>
    [Stored] public float Seconds { get; set; } = 0.1f;

    /// <summary>Waits until the clip has played to its end once.</summary>
    [Stored] public bool AtEnd { get; set; }

    /// <summary>All must hold.</summary>
    [Stored] public List<AnimationCondition> Conditions { get; set; } = [];
}
