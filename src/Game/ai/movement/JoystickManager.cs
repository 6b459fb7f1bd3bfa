namespace MORV.InputExt;

/// <summary>The stick at the lower left, and the keys that stand for it.</summary>
public sealed class JoystickManager : SingletonComponent<JoystickManager>
{
    // Gap: it moves the hero.

    /// <summary>It neither moves nor shows a touch.</summary>
    public bool Pause { get; set; }
}
