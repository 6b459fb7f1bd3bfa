namespace MORV.EffectExt;

/// <summary>On each level of an effect: what has to be started and stopped with it.</summary>
public sealed partial class EffectLevelPropsProxy : Component
{
    /// <summary>Animators, emitters, trails and other renderers.</summary>
    [Stored] public Component?[] Components { get; set; } = [];
}
