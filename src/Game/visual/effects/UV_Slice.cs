/// <summary>Shows one cell of a texture that contains several, counted from the upper left.</summary>
public sealed partial class UV_Slice : Component
{
    [Stored] public SceneRenderer? R { get; set; }

    /// <summary>The number of columns and rows.</summary>
    [Stored] public int W { get; set; } = 1;

    [Stored] public int H { get; set; } = 1;

    /// <summary>The number of the visible cell. An animation may change it.</summary>
    [Stored] public int Numeber { get; set; } = 1;

    protected override void OnStep()
    {
        if (W == 0 || H == 0 || R.IfExists()?.Material is not { } mat) return;
        mat.MainTextureScale = new Vector2(1f / W, 1f / H);
        mat.MainTextureOffset = new Vector2((float)(Numeber % W) / W, 1 - (float)(Numeber / W + 1) / H);
    }
}
