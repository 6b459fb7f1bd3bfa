namespace GameCore.Scripts.Input;

/// <summary>The name under which scripts know the keys; it reads nothing either.</summary>
public sealed class KeyboardManager;
