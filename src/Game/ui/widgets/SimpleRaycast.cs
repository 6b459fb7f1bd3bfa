namespace com.game.uiBase;

/// <summary>Accepts touches in its rectangle without drawing anything.</summary>
[ForScripts]
public sealed class SimpleRaycast : UiGraphic
{
    protected override void FillMesh(UiMesh mesh) { }
}

/// <summary>Accepts every touch.</summary>
public sealed class VerySimpleRaycast : Component, ITouchFilter
{
    public bool Accepts(Vector2 screenPoint, Camera? camera) => true;
}
