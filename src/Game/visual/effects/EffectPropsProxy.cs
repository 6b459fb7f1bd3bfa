namespace MORV.EffectExt;

/// <summary>On the root of every effect template: one object for each quality level, the simplest first.</summary>
public sealed partial class EffectPropsProxy : Component
{
    [Stored] public SceneObject?[] Levels { get; set; } = [];
}
