/// <summary>An empty class that scripts may create.</summary>
[ForScripts]
public sealed class GlobalEnum;
