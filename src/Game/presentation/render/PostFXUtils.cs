/// <summary>Blurs the main camera's picture outwards from a point, and fades the blur out.</summary>
public sealed class PostFXUtils : Component, IImageEffect
{
    private readonly Material material = new(ShaderManager.Instance.Find("Custom/Post/RadialBlur"));
    private float amount;
    private float pow;
    private float total;
    private float remaining;

    /// <param name="center">In fractions of the picture, from its lower left.</param>
    /// <param name="pow">1 fades evenly, higher values fade faster at first.</param>
    public static void RadialBlur(Vector2 center, float amount, float seconds, float pow = 1)
    {
        if (seconds <= 0 || Camera.Main is not { } camera) return;
        var blur = camera.Object.GetOrAdd<PostFXUtils>();
        (blur.amount, blur.pow, blur.total, blur.remaining) = (amount, pow, seconds, seconds);
        blur.material.Set("_CenterPos", new Vector4(center, 0, 0));
        blur.Enabled = true;
    }

    public void Apply(RenderTexture source, RenderTexture target)
    {
        material.Set("_Amount", amount * MathF.Pow(remaining / total, pow));
        var blurred = RenderTexture.Borrow(512, 256);
        blurred.Fill(source, material, 0);
        target.Fill(source);
        target.Fill(blurred, material, 1);
        blurred.Return();
    }

    protected override void OnStep()
    {
        remaining -= Clock.UnscaledFrameTime;
        if (remaining <= 0) Enabled = false;
    }
}
