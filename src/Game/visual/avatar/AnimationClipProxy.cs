namespace MORV.AvatarExt;

/// <summary>The animations of a template that contains nothing else, such as those of a rider.</summary>
public sealed partial class AnimationClipProxy : Component
{
    private Dictionary<string, MotionClip>? clipCaches;

    [Stored] public MotionClip[] Clips { get; set; } = [];

    /// <summary>Fails for a name that the template lacks. Of clips with equal names the last one counts.</summary>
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
