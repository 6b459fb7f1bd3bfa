namespace Engine;

/// <summary>The immediate-mode widgets of developer tools.</summary>
public static partial class ToolGui;
