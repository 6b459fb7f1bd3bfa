namespace MORV.SceneExt;

/// <summary>One below it runs.</summary>
public sealed class MonoChapterSufficiencyTrigger : Component;
