namespace MORV.SceneExt;

/// <summary>All below it run.</summary>
public sealed class MonoChapterNecessityTrigger : Component;
