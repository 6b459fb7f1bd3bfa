namespace Engine;

/// <summary>
/// On a method with one text parameter or none: texts that are sent to the object under the method's name call it. Other methods
/// can't be called this way. The class must be partial.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TextOperationAttribute : Attribute;
