/// <summary>Blurs the picture outwards from a point for some seconds.</summary>
public sealed class CameraMonoBlur : CameraMonoEffect
{
    private float factor = 2;
    private int amount = 15;
    private Vector2 center = new(0.5f);

    protected override string ShaderPath => "Custom/RadialBlur";

    /// <param name="center">In fractions of the picture, from its lower left.</param>
    public void SetCameraBlur(float time, float factor, int amount, Vector2 center)
    {
        if (!(time > 0)) return;
        (this.factor, this.amount, this.center) = (factor, amount, center);
        Begin(time);
    }

    protected override void Draw(Material material, RenderTexture source, RenderTexture target)
    {
        material.Set("_Amount", amount);
        material.Set("_Factor", factor);
        material.Set("_Center", new Vector4(center, 0, 0));
        target.Fill(source, material);
    }
}
