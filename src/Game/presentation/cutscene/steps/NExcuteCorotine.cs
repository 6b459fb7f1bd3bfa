namespace DAruviva;

/// <summary>A branch within a branch. It ends with the outer one.</summary>
public sealed class NExcuteCorotine : NodeExcuteBase;
