namespace GameCore.Scripts.Input;

/// <summary>The same for scripts.</summary>
public sealed class KeyboardManager;
