namespace MORV.AvatarExt;

/// <summary>On a template that only carries motions, such as those of a rider.</summary>
public sealed partial class AnimationClipProxy : Component
{
    private Dictionary<string, MotionClip>? clipCaches;

    [Stored] public MotionClip[] Clips { get; set; } = [];

    /// <summary>Ask only for names that the template holds; of two equal ones the later counts.</summary>
    public MotionClip this[string name]
    {
        get
        {
            if (clipCaches is not null) return clipCaches[name];
            clipCaches = [];
            foreach (var clip in Clips) clipCaches[clip.Name] = clip;
            return clipCaches[name];
        }
    }
}
