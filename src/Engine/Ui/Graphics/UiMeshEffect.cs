namespace Engine;

/// <summary>A component that changes the finished mesh of the element on the same object: an outline, a gradient.</summary>
public abstract class UiMeshEffect : Component
{
    public abstract void Modify(UiGraphic graphic, UiMesh mesh);

    protected override void OnEnable() => Get<UiGraphic>()?.Redraw();

    protected override void OnDisable() => Get<UiGraphic>()?.Redraw();

    /// <summary>Sets a field, and has the element redrawn if the value is new.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsRunning) Get<UiGraphic>()?.Redraw();
    }
}
