/// <summary>Moves the texture on its object's material.</summary>
public sealed partial class fx_Scroll_UV : Component
{
    private Material? mat;

    /// <summary>Texture widths or heights per second.</summary>
    [Stored] public float scrollSpeed_X { get; set; } = 0.5f;

    [Stored] public float scrollSpeed_Y { get; set; } = 0.5f;

    protected override void OnStart() => mat = Get<SceneRenderer>()?.Material;

    protected override void OnStep() => mat?.MainTextureOffset = OffsetAt(Clock.ScaledTime, scrollSpeed_X, scrollSpeed_Y);

    /// <summary>
    /// Whole widths and heights are left out: the texture repeats, and after some days their rounding errors would show.
    /// </summary>
    internal static Vector2 OffsetAt(double seconds, float speedX, float speedY) =>
        new((float)(seconds * speedX % 1), (float)(seconds * speedY % 1));
}
