namespace DAruviva;

/// <summary>A branch within a branch; whoever ends the outer one ends it too.</summary>
public sealed class NExcuteCorotine : NodeExcuteBase;
