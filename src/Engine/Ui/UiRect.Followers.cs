namespace Engine;

public sealed partial class UiRect
{
    private UiGraphic? follower;

    /// <summary>The view whose content it is.</summary>
    internal UiScrollView? ScrolledBy { get; set; }

    /// <summary>From now on the graphic hears of this rectangle's moves.</summary>
    internal void Follow(UiGraphic graphic)
    {
        graphic.NextFollower = follower;
        follower = graphic;
    }

    internal void Unfollow(UiGraphic graphic)
    {
        if (follower == graphic) follower = graphic.NextFollower;
        for (var at = follower; at is not null; at = at.NextFollower)
            if (at.NextFollower == graphic) at.NextFollower = graphic.NextFollower;
        graphic.NextFollower = null;
    }

    internal void Moved()
    {
        for (var at = follower; at is not null; at = at.NextFollower) at.Changed();
        ScrolledBy?.Wake();
    }
}
