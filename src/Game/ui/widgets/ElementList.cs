namespace com.game.uiBase;

/// <summary>The elements of a template in a fixed order, which saves searching them by name.</summary>
[ForScripts]
public partial class ElementList : Component
{
    /// <summary>Objects and components.</summary>
    [Stored] public Destroyable?[]? elementList;

    protected override void OnDestroy() => elementList = null;
}
