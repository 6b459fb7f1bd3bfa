namespace MORV.InputExt;

/// <summary>A place for keys that lead two sticks; the hero's keys are read with the joystick.</summary>
public sealed class KeyboardManager : Component;
