using Engine;

/// <summary>Carries one change of scene from its start to the moment when the new scene may be entered.</summary>
public abstract class BaseLoader : Component;
