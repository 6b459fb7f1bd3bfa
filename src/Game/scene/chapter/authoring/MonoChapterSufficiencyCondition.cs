namespace MORV.SceneExt;

/// <summary>One below it must hold.</summary>
public sealed class MonoChapterSufficiencyCondition : Component;
