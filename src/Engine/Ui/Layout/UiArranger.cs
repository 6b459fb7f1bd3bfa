namespace Engine;

/// <summary>A component that sets sizes or positions during the layout: first horizontally, then vertically.</summary>
[ForScripts]
public abstract class UiArranger : Component
{
    /// <summary>Whether it places the children, so that it must run again when they change.</summary>
    public abstract bool PlacesChildren { get; }

    public abstract void Arrange(int axis);

    /// <summary>The length that it will give its own element; null if it doesn't set it.</summary>
    public virtual float? LengthAlong(int axis) => null;

    protected override void OnEnable()
    {
        (Object.Rect ?? Object.Add<UiRect>()).HasArranger = true;
        UiLayout.Changed(Object);
    }

    protected override void OnDisable() => UiLayout.Changed(Object);

    /// <summary>Sets a field, and runs the layout again if the value is new.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsRunning) UiLayout.Changed(Object);
    }
}
