namespace Engine;

public sealed partial class UiRect
{
    private UiGraphic? follower;

    /// <summary>The scroll view whose content this is.</summary>
    internal UiScrollView? ScrolledBy { get; set; }

    /// <summary>Adds a graphic that is told when this rectangle moves.</summary>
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
