/*
 * Holds sizes set by hand, which UiLayout.SizesOf merges with those of the object's other sized
 * components, and a flag that makes UiLayoutGroup.CollectItems skip the element. Changes go
 * through Change, which reports them to UiLayout so that the groups above run again.
 */
using System.Numerics;

namespace Engine;

/// <summary>Sets the size that an element asks for, in place of its other components. Negative values are unset.</summary>
[ForScripts]
public sealed partial class UiLayoutElement : Component, ISized
{
    private Vector2 least = new(-1);
    private Vector2 preferred = new(-1);
    private Vector2 flexible = new(-1);
    private bool ignoresLayout;

    [Stored]
    public Vector2 Least
    {
        get => least;
        set => Change(ref least, value);
    }

    [Stored]
    public Vector2 Preferred
    {
        get => preferred;
        set => Change(ref preferred, value);
    }

    /// <summary>The element's share of the remaining room.</summary>
    [Stored]
    public Vector2 Flexible
    {
        get => flexible;
        set => Change(ref flexible, value);
    }

    /// <summary>Whether the group above ignores the element.</summary>
    [Stored]
    public bool IgnoresLayout
    {
        get => ignoresLayout;
        set => Change(ref ignoresLayout, value);
    }

    public float LeastWidth
    {
        get => least.X;
        // Assigns the whole property, so the height is kept and Change still reports the new
        // value.
        set => Least = least with { X = value };
    }

    public float LeastHeight
    {
        get => least.Y;
        set => Least = least with { Y = value };
    }

    public float PreferredWidth
    {
        get => preferred.X;
        set => Preferred = preferred with { X = value };
    }

    public float PreferredHeight
    {
        get => preferred.Y;
        set => Preferred = preferred with { Y = value };
    }

    /// <summary>
    /// Above the default of 0 in ISized, so values set here win and unset ones fall through: a
    /// preferred size of (200, -1) beside a simple 64 by 32 image gives 200 by 32.
    /// </summary>
    [Stored] public int SizePriority { get; set; } = 1;

    public AxisSizes SizesAlong(int axis) => new(least[axis], preferred[axis], flexible[axis]);

    protected override void OnEnable() => UiLayout.Changed(Object);

    protected override void OnDisable() => UiLayout.Changed(Object);

    private void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        // While the component isn't running its values don't count, and OnEnable reports them
        // later.
        if (IsRunning) UiLayout.Changed(Object);
    }
}
