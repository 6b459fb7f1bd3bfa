namespace MORV.SceneExt;

/// <summary>One of the conditions below its object must hold.</summary>
public sealed class MonoChapterSufficiencyCondition : Component;
