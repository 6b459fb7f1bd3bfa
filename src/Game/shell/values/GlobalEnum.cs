using Engine;

/// <summary>Holds nothing; the scripts create it and hang their own values on it.</summary>
[ForScripts]
public sealed class GlobalEnum;
