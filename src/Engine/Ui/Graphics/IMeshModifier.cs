namespace Engine;

/// <summary>A component that changes the finished mesh of the element on the same object: an outline, a gradient.</summary>
public interface IMeshModifier
{
    void Modify(UiGraphic graphic, UiMesh mesh);
}
