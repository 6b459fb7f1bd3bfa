namespace com.game.uiBase;

/// <summary>Takes touches in its rectangle and shows nothing.</summary>
[ForScripts]
public sealed class SimpleRaycast : UiGraphic
{
    protected override void FillMesh(UiMesh mesh) { }
}

/// <summary>Leaves no touch out, wherever in its element it lies.</summary>
public sealed class VerySimpleRaycast : Component, ITouchFilter
{
    public bool Accepts(Vector2 screenPoint, Camera? camera) => true;
}
