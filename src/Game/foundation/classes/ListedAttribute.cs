namespace GameBase.UtilsExt;

/// <summary>
/// On a base class: whatever derives from it and can be made stands in its <see cref="ClassList{T}"/>. Nobody registers anything;
/// the lists are written at build time.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ListedAttribute : Attribute;
