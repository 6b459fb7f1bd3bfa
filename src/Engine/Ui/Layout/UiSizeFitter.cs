/*
 * Derives a length for each axis from the sizes that UiLayout reports for its own object.
 * LengthAlong picks the least or preferred one, or null for an axis that is left alone, and
 * Arrange writes the result to the rectangle.
 */
namespace Engine;

[ForScripts]
public enum SizeFit
{
    None,
    Least,
    Preferred,
}

/// <summary>Sets its element to the size that its content asks for.</summary>
[ForScripts]
public sealed partial class UiSizeFitter : UiArranger
{
    private SizeFit width;
    private SizeFit height;

    [Stored]
    public SizeFit Width
    {
        get => width;
        set => Change(ref width, value);
    }

    [Stored]
    public SizeFit Height
    {
        get => height;
        set => Change(ref height, value);
    }

    public override bool PlacesChildren => false;

    public override float? LengthAlong(int axis)
    {
        var fit = axis == 0 ? width : height;
        if (fit == SizeFit.None) return null;
        var sizes = UiLayout.SizesOf(Object, axis).Filled();
        return fit == SizeFit.Least ? sizes.Least : sizes.Preferred;
    }

    public override void Arrange(int axis)
    {
        if (LengthAlong(axis) is not { } length) return;
        var size = Object.Rect!.Size;
        // Only this axis is replaced, so the other keeps its length.
        size[axis] = length;
        Object.Rect.Size = size;
    }
}
