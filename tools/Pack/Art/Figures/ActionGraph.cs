using Engine;

namespace Pack.Art.Figures;

/// <summary>
/// The animation graph that all figures share. The base layer goes to the state whose number "Action" requests, and returns to
/// Idle by itself; "Move" and "Ride" choose how the figure stands and runs. A figure that was thrown into the air falls, lies and
/// gets up as the game reports it.
/// </summary>
internal static class ActionGraph
{
    private const string Action = "Action", Move = "Move", Ride = "Ride", Rise = "IsRise";
    private const int Rising = 0, Falling = 1, Landed = 2;

    private static readonly string[] Moves = ["Idle", "Run", "Stand", "Ride"];

    /// <summary>The names of all states; stories play them.</summary>
    public static IEnumerable<string> States => Moves.Concat(Actions().Select(static action => action.State));

    /// <summary>
    /// Each state plays the clip whose name matches the longest part of the beginning of the state's name;
    /// states without a match use Idle.
    /// </summary>
    public static AnimationGraph Make(string name, IReadOnlyDictionary<string, MotionClip> clips)
    {
        var layer = new AnimationLayer();
        foreach (var state in Moves) layer.States.Add(State(state, 0));
        var actions = Actions().ToList();
        foreach (var (state, number) in actions)
        {
            layer.States.Add(State(state, number));
            // A figure that rises out of the ground was not seen before, so there is no pose to come from.
            Go("", state, state == "Born" ? 0 : 0.06f, Is(Action, number));
            // Only from the state itself: 0 ends an action, and a running figure has none.
            Go(state, "Idle", 0.12f, Is(Action, 0));
        }
        // A rider who gets off where the ride ends doesn't run on the spot first.
        Go("Ride", "Idle", 0.12f, Is(Ride, 0.5f, Comparison.Less), Is(Move, 0.5f, Comparison.Less));
        Go("Idle", "Stand", 0.12f, Is(Ride, 0.5f, Comparison.Greater));
        Go("Idle", "Run", 0.12f, Is(Move, 0.5f, Comparison.Greater));
        Go("Run", "Ride", 0.12f, Is(Ride, 0.5f, Comparison.Greater));
        Go("Run", "Idle", 0.12f, Is(Move, 0.5f, Comparison.Less));
        Go("Stand", "Idle", 0.12f, Is(Ride, 0.5f, Comparison.Less));
        Go("Stand", "Ride", 0.12f, Is(Move, 0.5f, Comparison.Greater));
        Go("Ride", "Run", 0.12f, Is(Ride, 0.5f, Comparison.Less));
        Go("Ride", "Stand", 0.12f, Is(Move, 0.5f, Comparison.Less));

        GoAtEnd("Hit_Air", "Hold_Rise", Is(Rise, Rising));
        GoAtEnd("Hit_Air", "Hold_Fall", Is(Rise, Falling));
        GoAtEnd("Hit_Air", "Hold_Lie", Is(Rise, Landed));
        Go("Hold_Rise", "Hold_Fall", 0.1f, Is(Rise, Falling));
        Go("Hold_Rise", "Hold_Lie", 0.08f, Is(Rise, Landed));
        Go("Hold_Fall", "Hold_Lie", 0.08f, Is(Rise, Landed));
        GoAtEnd("Hit_Lie", "Hold_Lie");
        GoAtEnd("Hit_Tare", "Hold_Tare");
        Go("Hold_Lie", "Recovery_Lie", 0.1f, Is("IsReverting", 1));
        Go("Hold_Tare", "Recovery_Tare", 0.1f, Is("IsReverting", 1));
        Go("Dizzy", "Idle", 0.2f, Is("KeepTime", 0.001f, Comparison.Less));
        string[] staying =
            ["Die", "Dizzy", "Sit", "Hit_Air", "Hit_Lie", "Hit_Tare", "Hold_Rise", "Hold_Fall", "Hold_Lie", "Hold_Tare"];
        foreach (var (state, _) in actions)
            if (!staying.Contains(state)) GoAtEnd(state, "Idle");

        return new AnimationGraph
        {
            Name = name,
            Parameters =
            [
                new() { Name = Move }, new() { Name = Ride }, new() { Name = Action, Kind = ParameterKind.Int, Initial = -1 },
                new() { Name = "State", Kind = ParameterKind.Int }, new() { Name = "HitStrength", Kind = ParameterKind.Int },
                new() { Name = "IsReverting", Kind = ParameterKind.Bool },
                    new() { Name = Rise, Kind = ParameterKind.Int, Initial = Landed },
                new() { Name = "KeepTime" },
            ],
            Layers = [layer, StoryLayer()],
        };

        // Stories play any action by its name. Actions that don't loop return to Idle.
        AnimationLayer StoryLayer() => new()
        {
            Name = "Story Layer",
            Weight = 0,
            States = [.. layer.States.Select(static state => new AnimationState { Name = state.Name, Clip = state.Clip })],
            Transitions = [.. layer.States.Where(static state => state.Clip is { Loops: false })
                .Select(static state =>
                    new AnimationTransition { From = state.Name, To = "Idle", Seconds = 0.12f, AtEnd = true })],
        };

        AnimationState State(string state, int number) => new()
        {
            Name = state,
            Tag = number is > 300 and < 400 ? "Hit" : number is > 400 and < 500 ? "Hold" : number is > 500 and < 600 ? "Recovery"
                : number is > 10 and < 100 ? "Skill" : "",
            Clip = clips[clips.Keys.Where(k => state.StartsWith(k, StringComparison.Ordinal))
                .MaxBy(static k => k.Length) ?? "Idle"],
        };

        void Go(string from, string to, float seconds, params AnimationCondition[] conditions) =>
            layer.Transitions.Add(new AnimationTransition
            {
                From = from,
                To = to,
                Seconds = seconds,
                Conditions = [.. conditions]
            });

        void GoAtEnd(string from, string to, params AnimationCondition[] conditions) => layer.Transitions.Add(
            new AnimationTransition { From = from, To = to, Seconds = 0.12f, AtEnd = true, Conditions = [.. conditions] });
    }

    private static AnimationCondition Is(string parameter, float value, Comparison comparison = Comparison.Equal) =>
        new() { Parameter = parameter, Value = value, Comparison = comparison };

    private static IEnumerable<(string State, int Number)> Actions()
    {
        string[] first = ["Born", "Die", "Victory", "Failure", "Revive", "Roll"];
        for (var i = 0; i < first.Length; i++) yield return (first[i], i + 1);
        for (var skill = 1; skill <= 8; skill++)
            for (var part = 1; part <= 5; part++) yield return ($"Skill{skill}_{part}", 10 * skill + part);
        for (var i = 1; i <= 5; i++) yield return ($"Attack{i}", 90 + i);
        foreach (var (group, start) in new[] { ("Show", 200), ("Fun", 210), ("Story", 220) })
            for (var i = 1; i <= 8; i++) yield return ($"{group}{i}", start + i);
        foreach (var (group, start, names) in new[]
        {
            ("Hit_", 300, "Air Back Bow Lie Tare"), ("Hold_", 400, "Rise Fall Back Push Pull Knee Roll Drop Turn Loss Lie Tare"),
            ("Recovery_", 500, "Back Bow Push Knee Lie Tare Flip"), ("", 1000, "Dizzy"),
                ("", 10000, "Sit Open Pill SafeAwait Enter"),
        })
        {
            var number = start;
            foreach (var name in names.Split(' ')) yield return (group + name, ++number);
        }
    }
}
