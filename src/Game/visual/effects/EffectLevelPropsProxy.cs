namespace MORV.EffectExt;

/// <summary>The components on one quality level of an effect that start and stop with it.</summary>
public sealed partial class EffectLevelPropsProxy : Component
{
    /// <summary>Animators, emitters, trails and other renderers.</summary>
    [Stored] public Component?[] Components { get; set; } = [];

    internal List<EffectDelayThisTimed> Delays => field ??= Object.GetAllBelow<EffectDelayThisTimed>(hiddenToo: true);

    internal SortingOrders Orders { get; set; }
}
