namespace MORV.SceneExt;

/// <summary>All below it must hold.</summary>
public sealed class MonoChapterNecessityCondition : Component;
