/// <summary>A device that knows nothing.</summary>
public sealed class EditorNativeFunction : INativeFunction;
