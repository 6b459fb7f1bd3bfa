/// <summary>A device without any functions: every answer is the interface's default.</summary>
public sealed class EditorNativeFunction : INativeFunction;
