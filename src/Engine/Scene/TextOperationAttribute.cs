namespace Engine;

/// <summary>
/// Marks a method with one text parameter, or none, that answers texts sent to its object under its name.
/// Only marked methods can be reached so. The class must be partial.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TextOperationAttribute : Attribute;
