namespace MORV.AvatarExt;

/// <summary>Marks the root of every model template.</summary>
public sealed class ModelPropsProxy : AvatarPropsProxy;
