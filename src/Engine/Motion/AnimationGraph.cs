namespace Engine;

/// <summary>The clips of an animator, as states with transitions between them.</summary>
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

    /// <summary>The layer's weight over the previous layers; the first layer always has the full weight.</summary>
    [Stored] public float Weight { get; set; } = 1;

    /// <summary>The first state is the initial one.</summary>
    [Stored] public List<AnimationState> States { get; set; } = [];

    /// <summary>Checked in order.</summary>
    [Stored] public List<AnimationTransition> Transitions { get; set; } = [];

    private IndexedTransition[][]? indexed;

    /// <summary>
    /// The transitions from each state. Shared by all animators, since they are read in every frame and comparing names takes
    /// long.
    /// </summary>
    internal IndexedTransition[][] TransitionsIn(AnimationGraph graph) => indexed ??= IndexTransitions(graph);

    private IndexedTransition[][] IndexTransitions(AnimationGraph graph)
    {
        // Indexed before they are divided among the states: most lead on from any state, and a figure has many states.
        IndexedTransition[] all = [.. Transitions
            .Select(t => new IndexedTransition(
                t, States.FindIndex(s => s.Name == t.To),
                [.. t.Conditions.Select(c => new AnimationTest(
                    graph.Parameters.FindIndex(p => p.Name == c.Parameter), c.Comparison, c.Value))]))
            .Where(static transition => transition.To >= 0)];
        return [.. States.Select(from => Array.FindAll(all, one => one.Transition is { From: var start, To: var end }
            && (start.Length == 0 ? end != from.Name : start == from.Name)))];
    }
}

/// <summary>A transition with the index of its target state.</summary>
internal readonly record struct IndexedTransition(AnimationTransition Transition, int To, AnimationTest[] Tests);

/// <summary>A condition with the index of its parameter; a negative index stands for a missing one, which counts as 0.</summary>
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
    /// <summary>The name without the layer's, such as "Idle".</summary>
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
    /// <summary>The name of a state; empty for any state except the target.</summary>
    [Stored] public string From { get; set; } = "";

    [Stored] public string To { get; set; } = "";

    /// <summary>The duration of the blend between the two states.</summary>
    [Stored] public float Seconds { get; set; } = 0.1f;

    /// <summary>Whether to wait until the clip has been played once.</summary>
    [Stored] public bool AtEnd { get; set; }

    /// <summary>All conditions must hold.</summary>
    [Stored] public List<AnimationCondition> Conditions { get; set; } = [];
}
