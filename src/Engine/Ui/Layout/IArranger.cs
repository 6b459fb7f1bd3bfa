namespace Engine;

/// <summary>A component that sets sizes or places during the layout: first across, then up.</summary>
public interface IArranger
{
    /// <summary>Whether it places the children, so that their changes concern it.</summary>
    bool PlacesChildren { get; }

    void Arrange(int axis);
}
