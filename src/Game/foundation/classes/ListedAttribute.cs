namespace GameBase.UtilsExt;

/// <summary>
/// On a base class: all classes below it that can be created stand in its <see cref="ClassList{T}"/>. The lists are written at
/// build time, so no class is registered by hand.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ListedAttribute : Attribute;
