namespace MORV.SceneExt;

/// <summary>All triggers below its object run.</summary>
public sealed class MonoChapterNecessityTrigger : Component;
