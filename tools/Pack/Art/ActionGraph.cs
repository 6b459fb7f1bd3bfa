/*
 * Builds one animation graph for any figure from whatever clips it has. Make adds the standing and
 * running states, then walks through the list from Actions, which pairs the names of states with
 * their numbers, and adds a state and its transitions for each pair. The numbers are a contract
 * with whoever sets the parameter "Action": they follow from the order of the names, so a name put
 * in the middle of a list shifts those behind it.
 */
using Engine;

namespace Pack.Art;

/// <summary>
/// The graph that all figures share: the base layer goes to the state whose number "Action" asks for and comes back to Idle by itself;
/// "Move" switches between standing and running.
/// </summary>
internal static class ActionGraph
{
    private const string Action = "Action";

    /// <summary>Picks a clip for every state by the beginning of its name; states without one use Idle.</summary>
    public static AnimationGraph Make(string name, IReadOnlyDictionary<string, MotionClip> clips)
    {
        var layer = new AnimationLayer();
        layer.States.Add(State("Idle", 0));
        // Idle and Run have the number 0, which falls into none of the ranges in State and so
        // gives an empty tag.
        layer.States.Add(State("Run", 0));
        Go("Idle", "Run", 0.12f, new AnimationCondition { Parameter = "Move", Comparison = Comparison.Greater, Value = 0.5f });
        Go("Run", "Idle", 0.12f, new AnimationCondition { Parameter = "Move", Comparison = Comparison.Less, Value = 0.5f });
        foreach (var (state, number) in Actions())
        {
            layer.States.Add(State(state, number));
            Go("", state, 0.06f, new AnimationCondition { Parameter = Action, Value = number });
            // Die has no way back at its end, so the figure stays down until "Action" changes, for
            // example to 0.
            if (state != "Die") layer.Transitions.Add(new AnimationTransition { From = state, To = "Idle", Seconds = 0.12f, AtEnd = true });
        }
        Go("", "Idle", 0.12f, new AnimationCondition { Parameter = Action, Value = 0 });
        // "Action" starts at -1, a number that no transition asks for, so the graph rests in its
        // first state until a number is set.
        return new AnimationGraph
        {
            Name = name,
            Parameters =
            [
                new() { Name = "Move" }, new() { Name = "Ride" }, new() { Name = Action, Kind = ParameterKind.Int, Initial = -1 },
                new() { Name = "State", Kind = ParameterKind.Int }, new() { Name = "HitStrength", Kind = ParameterKind.Int },
                new() { Name = "IsReverting", Kind = ParameterKind.Bool }, new() { Name = "IsRise", Kind = ParameterKind.Int },
                new() { Name = "KeepTime" },
            ],
            Layers = [layer, new AnimationLayer { Name = "Story Layer", Weight = 0, States = [State("Idle", 0)] }],
        };

        // The bounds are exclusive: Hit_Air with 301 is a "Hit", and Attack1 with 91 counts as a
        // "Skill". The clip is the first key with which the name begins, so "Skill1" serves
        // Skill1_1 to Skill1_5. If several keys fit, the order of the dictionary decides. "Idle"
        // must be among the clips, or the lookup throws.
        AnimationState State(string state, int number) => new()
        {
            Name = state,
            Tag = number is > 300 and < 400 ? "Hit" : number is > 400 and < 500 ? "Hold" : number is > 500 and < 600 ? "Recovery"
                : number is > 10 and < 100 ? "Skill" : "",
            Clip = clips[clips.Keys.FirstOrDefault(k => state.StartsWith(k, StringComparison.Ordinal)) ?? "Idle"],
        };

        void Go(string from, string to, float seconds, AnimationCondition condition) =>
            layer.Transitions.Add(new AnimationTransition { From = from, To = to, Seconds = seconds, Conditions = [condition] });
    }

    /// <summary>
    /// Born is 1 and Roll is 6. Skill2_3 is 10 * 2 + 3 = 23, Attack5 is 95 and Fun1 is 211.
    /// </summary>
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
            ("Recovery_", 500, "Back Bow Push Knee Lie Tare Flip"), ("", 1000, "Dizzy"), ("", 10000, "Sit Open Pill SafeAwait Enter"),
        })
        {
            var number = start;
            // The number is raised before use, so a group's start itself is not given out: Hit_Air
            // is 301, Dizzy 1001 and Sit 10001.
            foreach (var name in names.Split(' ')) yield return (group + name, ++number);
        }
    }
}
