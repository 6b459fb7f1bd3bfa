namespace Engine;

public enum SizeFit
{
    None,
    Least,
    Preferred,
}

/// <summary>Makes its element as large as its content wants.</summary>
public sealed partial class UiSizeFitter : Component, IArranger
{
    private SizeFit width;
    private SizeFit height;

    [Stored]
    public SizeFit Width
    {
        get => width;
        set
        {
            width = value;
            if (IsRunning) UiLayout.Changed(Object);
        }
    }

    [Stored]
    public SizeFit Height
    {
        get => height;
        set
        {
            height = value;
            if (IsRunning) UiLayout.Changed(Object);
        }
    }

    public bool PlacesChildren => false;

    public void Arrange(int axis)
    {
        var fit = axis == 0 ? width : height;
        if (fit == SizeFit.None) return;
        var sizes = UiLayout.SizesOf(Object, axis).Filled();
        var size = Object.Rect!.Size;
        size[axis] = fit == SizeFit.Least ? sizes.Least : sizes.Preferred;
        Object.Rect.Size = size;
    }

    protected override void OnEnable()
    {
        (Object.Rect ?? Object.Add<UiRect>()).HasArranger = true;
        UiLayout.Changed(Object);
    }
}
