namespace MORV.SceneExt;

/// <summary>One of the triggers below its object runs.</summary>
public sealed class MonoChapterSufficiencyTrigger : Component;
