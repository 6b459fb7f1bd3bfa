/// <summary>Holds nothing; the scripts may create one.</summary>
[ForScripts]
public sealed class GlobalEnum;
