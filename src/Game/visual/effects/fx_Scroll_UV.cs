/// <summary>Moves the texture on its object's material.</summary>
public sealed partial class fx_Scroll_UV : Component
{
    private Material? mat;

    /// <summary>Texture widths or heights per second.</summary>
    [Stored] public float scrollSpeed_X { get; set; } = 0.5f;

    [Stored] public float scrollSpeed_Y { get; set; } = 0.5f;

    protected override void OnStart() => mat = Get<SceneRenderer>()?.Material;

    protected override void OnStep() =>
        mat?.MainTextureOffset = (float)Clock.ScaledTime * new Vector2(scrollSpeed_X, scrollSpeed_Y);
}
