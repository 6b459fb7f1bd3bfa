using System.Numerics;

namespace Engine;

public sealed partial class Animator
{
    /// <summary>Plays one layer: the current state, and during a blend the next one.</summary>
    private sealed class LayerPlayer
    {
        private const int MostTransitionsInStep = 4;

        private readonly Animator animator;
        private readonly AnimationLayer layer;
        private readonly StatePlayer[] states;
        private int current;
        private int next = -1;
        private float blend;
        private float blendSeconds;

        public LayerPlayer(Animator animator, AnimationLayer layer)
        {
            (this.animator, this.layer, Weight) = (animator, layer, layer.Weight);
            states = [.. layer.States.Select(s => new StatePlayer(s, layer.Name))];
        }

        public float Weight { get; set; }

        public bool IsBlending => next >= 0;

        public void BindClips()
        {
            foreach (var state in states)
            {
                var clip = state.State.Clip;
                state.Bind(animator, clip is not null && animator.replacements.TryGetValue(clip.Name, out var other) ? other : clip);
            }
        }

        public void Restart()
        {
            (current, next) = (0, -1);
            if (states.Length > 0) states[0].Time = 0;
        }

        public AnimatorState Describe(bool next) =>
            (next ? this.next : current) is >= 0 and var at && at < states.Length ? states[at].Describe() : default;

        public bool Play(int hash, float normalizedTime)
        {
            var at = Array.FindIndex(states, s => s.Hash == hash || s.ShortHash == hash);
            if (at < 0) return false;
            (current, next) = (at, -1);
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
                blend += seconds;
                if (blend < blendSeconds) return;
                (current, next) = (next, -1);
            }
            for (var i = 0; i < MostTransitionsInStep && next < 0; i++)
                if (!TakeTransition()) break;
        }

        public void AddTo(BonePose[] pose, float weight)
        {
            if (states.Length == 0) return;
            states[current].AddTo(pose, weight);
            if (next >= 0) states[next].AddTo(pose, weight * Math.Clamp(blend / blendSeconds, 0, 1));
        }

        private bool TakeTransition()
        {
            foreach (var transition in layer.Transitions)
            {
                var from = states[current];
                var leaves = transition.From.Length == 0 ? transition.To != from.State.Name : transition.From == from.State.Name;
                if (!leaves || (transition.AtEnd && from.Time < from.Length) || !AllHold(transition.Conditions)) continue;
                var to = IndexOf(transition.To);
                if (to < 0) continue;
                if (to == current)
                {
                    states[to].Time = 0;
                    return false;
                }
                states[to].Time = 0;
                if (transition.Seconds <= 0)
                {
                    current = to;
                    return true;
                }
                (next, blend, blendSeconds) = (to, 0, transition.Seconds);
                return true;
            }
            return false;
        }

        private int IndexOf(string state)
        {
            for (var i = 0; i < states.Length; i++)
                if (states[i].State.Name == state) return i;
            return -1;
        }

        private bool AllHold(List<AnimationCondition> conditions)
        {
            foreach (var condition in conditions)
                if (!animator.Holds(condition)) return false;
            return true;
        }
    }

    private sealed class StatePlayer(AnimationState state, string layerName)
    {
        private readonly string fullName = layerName + "." + state.Name;
        private MotionClip? clip;
        private int[] bones = [];
        private int[] hints = [];

        public AnimationState State { get; } = state;

        public int Hash { get; } = HashOf(layerName + "." + state.Name);

        public int ShortHash { get; } = HashOf(state.Name);

        public float Time { get; set; }

        public float Length => clip?.Length ?? 0;

        public void Bind(Animator animator, MotionClip? with)
        {
            clip = with;
            bones = clip is null ? [] : [.. clip.Tracks.Select(t => animator.BoneAt(t.Path))];
            hints = new int[bones.Length];
        }

        public AnimatorState Describe() => new(fullName, Hash, State.Tag, Length > 0 ? Time / Length : 1, Length);

        public void AddTo(BonePose[] pose, float weight)
        {
            if (clip is null) return;
            var at = clip.Loops && clip.Length > 0 ? Time % clip.Length : Math.Min(Time, clip.Length);
            if (at < 0) at += clip.Length;
            for (var i = 0; i < bones.Length; i++)
            {
                var track = clip.Tracks[i];
                pose[bones[i]].Blend(track.Channel, track.At(at, ref hints[i]), weight);
            }
        }
    }
}
