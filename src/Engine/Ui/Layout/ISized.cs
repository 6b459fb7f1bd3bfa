namespace Engine;

/// <summary>A component that knows how large its element wants to be. Axis 0 runs across, 1 up.</summary>
public interface ISized
{
    /// <summary>Of several on one object the highest is heard first.</summary>
    int SizePriority => 0;

    AxisSizes SizesAlong(int axis);
}
