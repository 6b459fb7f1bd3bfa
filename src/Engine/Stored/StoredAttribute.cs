namespace Engine;

/// <summary>
/// On a field or property: templates keep it, copies take it over. On a class: a plain record that stored fields may hold.
/// Fields can be plain values, texts, records, references to objects, components and assets, and lists or arrays of these.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class StoredAttribute : Attribute;
