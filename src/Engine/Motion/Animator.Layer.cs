/*
 * Plays the layers of an animator: a LayerPlayer moves through the states of one layer, and a
 * StatePlayer keeps a state's time and samples its clip into the pose. Advance moves the time and
 * takes transitions; FindBones must then run before AddTo, since a state without looked-up bones
 * adds nothing. While next isn't negative, a blend runs: both states advance, and no transition is
 * checked. The pose that AddTo receives already holds the rest pose and the earlier layers.
 */
namespace Engine;

public sealed partial class Animator
{
    /// <summary>Plays a layer: the current state and, during a blend, the next one.</summary>
    private sealed class LayerPlayer
    {
        /// <summary>
        /// Transitions without a duration can follow each other within one step. This bound ends
        /// the step if they lead in a circle, such as from A to B and back.
        /// </summary>
        private const int MostTransitionsInStep = 4;

        private readonly Animator animator;
        private readonly StatePlayer[] states;
        private readonly IndexedTransition[][] transitions;
        private int current;
        private int next = -1;
        private float blend;
        private float blendSeconds;
        private BonePose[] nextPose = [];

        public LayerPlayer(Animator animator, AnimationLayer layer, IndexedTransition[][] transitions)
        {
            (this.animator, this.transitions, Weight) = (animator, transitions, layer.Weight);
            states = [.. layer.States.Select(s => new StatePlayer(s, layer.Name))];
        }

        public float Weight { get; set; }

        public bool IsBlending => next >= 0;

        /// <summary>Until a parameter changes no transition leads on.</summary>
        public bool IsSettled { get; set; }

        /// <summary>
        /// Looks replacements up by the name of the graph's own clip, which stays unchanged, so
        /// removing a replacement brings that clip back. Times and the current state are kept.
        /// </summary>
        public void BindClips()
        {
            foreach (var state in states)
            {
                var clip = state.State.Clip;
                state.Use(clip is not null && animator.replacements.TryGetValue(clip.Name, out var other) ? other : clip);
            }
        }

        /// <summary>
        /// Finds the bones of the current states only: a graph has many states, and most figures use few of them.
        /// </summary>
        public void FindBones()
        {
            if (states.Length == 0) return;
            states[current].FindBones(animator);
            if (next >= 0) states[next].FindBones(animator);
        }

        public void Restart()
        {
            (current, next, IsSettled) = (0, -1, false);
            if (states.Length > 0) states[0].Time = 0;
        }

        public AnimatorState DescribeCurrent() => states.Length > 0 ? states[current].Describe() : default;

        /// <summary>The default value without a blend.</summary>
        public AnimatorState DescribeNext() => IsBlending ? states[next].Describe() : default;

        /// <summary>
        /// Accepts the hash of the name with or without the layer's. A running blend is dropped. A
        /// normalized time of 0.5 in a clip of 2 seconds starts at 1 second.
        /// </summary>
        public bool Play(int hash, float normalizedTime)
        {
            var at = Array.FindIndex(states, s => s.Hash == hash || s.ShortHash == hash);
            if (at < 0) return false;
            (current, next, IsSettled) = (at, -1, false);
            states[at].Time = normalizedTime * states[at].Length;
            return true;
        }

        public void Advance(float seconds)
        {
            if (states.Length == 0) return;
            states[current].Time += seconds * states[current].State.Speed;
            if (next >= 0)
            {
                states[next].Time += seconds * states[next].State.Speed;
                // Counts the animator's scaled seconds without the speed of either state, so a
                // state's speed doesn't change how long the blend takes.
                blend += seconds;
                if (blend < blendSeconds) return;
                (current, next) = (next, -1);
            }
            for (var i = 0; i < MostTransitionsInStep && next < 0 && !IsSettled; i++)
                if (!TakeTransition()) break;
        }

        /// <summary>Applies the current state to the pose; during a blend, mixes it with the next one.</summary>
        public void AddTo(BonePose[] pose, float weight)
        {
            if (states.Length == 0) return;
            if (next >= 0)
            {
                if (nextPose.Length != pose.Length) nextPose = new BonePose[pose.Length];
                // Copied before the current state is applied, so that both states start from the
                // same earlier layers and the mix below is between two complete poses.
                pose.CopyTo(nextPose, 0);
                states[next].AddTo(nextPose, weight);
            }
            states[current].AddTo(pose, weight);
            if (next < 0) return;
            // Never divides by zero, since a blend only starts with a positive duration. After 0.1
            // of 0.4 seconds, the next state has a share of 0.25.
            var share = Math.Clamp(blend / blendSeconds, 0, 1);
            for (var i = 0; i < pose.Length; i++) pose[i].Blend(nextPose[i], share);
        }

        /// <summary>
        /// Takes the first transition whose conditions hold; false ends the search for this step.
        /// </summary>
        private bool TakeTransition()
        {
            var from = states[current];
            var waitsForEnd = false;
            foreach (ref readonly var transition in transitions[current].AsSpan())
            {
                // Time keeps growing over the rounds of a loop, so this stays passed after the
                // first one. A state without a clip has length 0 and passes at once.
                if (transition.Transition.AtEnd && from.Time < from.Length)
                {
                    waitsForEnd = true;
                    continue;
                }
                if (!AllHold(transition.Tests)) continue;
                states[transition.To].Time = 0;
                // A transition to the same state only restarts it. Returning true would restart it
                // again within this step; the layer isn't settled, so the next step checks again.
                if (transition.To == current) return false;
                if (transition.Transition.Seconds <= 0) current = transition.To;
                else (next, blend, blendSeconds) = (transition.To, 0, transition.Transition.Seconds);
                return true;
            }
            // A transition that waits for the clip's end can become due by time alone, so the
            // layer must keep checking even if no parameter changes.
            IsSettled = !waitsForEnd;
            return false;
        }

        private bool AllHold(AnimationTest[] tests)
        {
            foreach (ref readonly var test in tests.AsSpan())
                if (!test.Holds(animator.parameters)) return false;
            return true;
        }
    }

    private sealed class StatePlayer(AnimationState state, string layerName)
    {
        private readonly string fullName = layerName + "." + state.Name;
        private MotionClip? clip;
        /// <summary>
        /// The pose index for each track of the clip, in the same order; null until looked up, and
        /// again after the clip changes.
        /// </summary>
        private int[]? bones;
        private int[] hints = [];

        public AnimationState State { get; } = state;

        public int Hash { get; } = HashOf(layerName + "." + state.Name);

        public int ShortHash { get; } = HashOf(state.Name);

        /// <summary>Includes all rounds of a loop. A double, so that it stays precise for hours.</summary>
        public double Time { get; set; }

        public float Length => clip?.Length ?? 0;

        public void Use(MotionClip? with) => (clip, bones) = (with, null);

        public void FindBones(Animator animator)
        {
            if (bones is not null) return;
            bones = new int[clip?.Tracks.Count ?? 0];
            hints = new int[bones.Length];
            for (var i = 0; i < bones.Length; i++) bones[i] = animator.BoneAt(clip!.Tracks[i].Path);
        }

        /// <summary>
        /// The normalized time counts whole rounds: 5 seconds in a clip of 2 give 2.5. Without a
        /// length it is 1, as if finished.
        /// </summary>
        public AnimatorState Describe() => new(fullName, Hash, State.Tag, Length > 0 ? (float)(Time / Length) : 1, Length);

        public void AddTo(BonePose[] pose, float weight)
        {
            if (clip is null || bones is null) return;
            var at = (float)(clip.Loops && clip.Length > 0 ? Time % clip.Length : Math.Clamp(Time, 0, Math.Max(clip.Length, 0)));
            // Only a loop played backwards gets here, as the remainder keeps the sign: -0.5 in a
            // clip of 2 seconds becomes 1.5.
            if (at < 0) at += clip.Length;
            for (var i = 0; i < bones.Length; i++)
            {
                var track = clip.Tracks[i];
                pose[bones[i]].Blend(track.Channel, track.At(at, ref hints[i]), weight);
            }
        }
    }
}
