namespace Engine;

/// <summary>A component that sets the size its element asks for. Axis 0 is horizontal, 1 vertical.</summary>
public interface ISized
{
    /// <summary>The highest priority counts first if an object has several such components.</summary>
    int SizePriority => 0;

    AxisSizes SizesAlong(int axis);
}
