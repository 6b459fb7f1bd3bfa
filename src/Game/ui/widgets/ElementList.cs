namespace com.game.uiBase;

/// <summary>The pieces of a template in the order in which code asks for them, which saves searching the tree by name.</summary>
[ForScripts]
public partial class ElementList : Component
{
    /// <summary>Objects and components.</summary>
    [Stored] public Destroyable?[]? elementList;

    protected override void OnDestroy() => elementList = null;
}
