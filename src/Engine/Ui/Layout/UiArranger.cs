namespace Engine;

/// <summary>A component that sets sizes or places during the layout: first across, then up.</summary>
[ForScripts]
public abstract class UiArranger : Component
{
    /// <summary>Whether it places the children, so that their changes concern it.</summary>
    public abstract bool PlacesChildren { get; }

    public abstract void Arrange(int axis);

    /// <summary>How long it will make its own element; null when it leaves that to others.</summary>
    public virtual float? LengthAlong(int axis) => null;

    protected override void OnEnable()
    {
        (Object.Rect ?? Object.Add<UiRect>()).HasArranger = true;
        UiLayout.Changed(Object);
    }

    protected override void OnDisable() => UiLayout.Changed(Object);

    /// <summary>Has it work again when one of its settings becomes another.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsRunning) UiLayout.Changed(Object);
    }
}
