namespace MORV.SceneExt;

/// <summary>All conditions below its object must hold.</summary>
public sealed class MonoChapterNecessityCondition : Component;
