namespace MORV.AvatarExt;

/// <summary>On the root of every model template.</summary>
public sealed class ModelPropsProxy : AvatarPropsProxy;
