namespace Engine;

/// <summary>How a surface looks: a shader with the values it takes.</summary>
public sealed partial class Material : Asset;
