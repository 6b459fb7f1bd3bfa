using System.Numerics;

namespace Engine;

public enum AspectFit
{
    None,
    HeightFollowsWidth,
    WidthFollowsHeight,
    InsideParent,
    AroundParent,
}

/// <summary>
/// Keeps the ratio of its element's width to its height. The pivot of an element inside or around its parent lies at the same
/// fraction of both, so it decides which side is cut off.
/// </summary>
public sealed partial class UiAspectFitter : UiArranger
{
    private AspectFit fit;
    private float ratio = 1;

    [Stored]
    public AspectFit Fit
    {
        get => fit;
        set => Change(ref fit, value);
    }

    /// <summary>Width divided by height.</summary>
    [Stored]
    public float Ratio
    {
        get => ratio;
        set => Change(ref ratio, Math.Clamp(value, 0.001f, 1000));
    }

    public override bool PlacesChildren => false;

    public override float? LengthAlong(int axis) => fit switch
    {
        AspectFit.HeightFollowsWidth when axis == 1 => Object.Rect!.Width / ratio,
        AspectFit.WidthFollowsHeight when axis == 0 => Object.Rect!.Height * ratio,
        _ => null,
    };

    public override void Arrange(int axis)
    {
        var rect = Object.Rect!;
        switch (fit)
        {
            case AspectFit.HeightFollowsWidth when axis == 1: rect.Height = rect.Width / ratio; break;
            case AspectFit.WidthFollowsHeight when axis == 0: rect.Width = rect.Height * ratio; break;
            case AspectFit.InsideParent or AspectFit.AroundParent when axis == 1 && Object.Parent?.Rect is { } parent:
                var followsWidth = parent.Width / parent.Height < ratio == (fit == AspectFit.InsideParent);
                (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (rect.Pivot, rect.Pivot, Vector2.Zero);
                rect.Size = followsWidth
                    ? new Vector2(parent.Width, parent.Width / ratio) : new Vector2(parent.Height * ratio, parent.Height);
                break;
        }
    }
}
