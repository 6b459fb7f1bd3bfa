namespace Engine;

/// <summary>
/// On a field or property: it is stored in templates and copied. On a class: stored fields can hold it as a plain record. Fields
/// can be plain values, texts, records, references to objects, components and assets, and lists or arrays of these.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class StoredAttribute : Attribute;
