namespace GameBase.UtilsExt;

/// <summary>
/// On a base class: <see cref="ClassList{T}"/> then finds all derived classes that can be created. The build generates the lists,
/// so no class is registered by hand.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ListedAttribute : Attribute;
