using Engine;

/// <summary>The switches of the engine's log.</summary>
public static partial class LogControl
{
    private static SceneObject? _root;

    /// <summary>Names the object that will carry the log's recorder.</summary>
    public static void Init(SceneObject root) => _root = root;

    /// <summary>Off, nothing reaches the log, errors included.</summary>
    public static void OpenLog(bool isOpen) => EngineLog.Enabled = isOpen;
}
