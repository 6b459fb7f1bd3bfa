/// <summary>Blurs the whole picture for some seconds.</summary>
public sealed class CameraMonoBlur2 : CameraMonoEffect
{
    private const int Shrink = 0, Down = 1, Across = 2;

    private int downsample = 1;
    private float blurSize = 3;
    private int blurIterations = 2;
    private float intensity = 1;

    protected override string ShaderPath => "Custom/GaussBlur";

    /// <param name="downsample">How often the picture is halved before it is blurred.</param>
    public void SetCameraBlur(float time, int downsample, float blurSize, int blurIterations, float intensity)
    {
        // A time of 0 would make Begin start an effect without an end. The negated comparison
        // turns away NaN as well.
        if (!(time > 0)) return;
        (this.downsample, this.blurSize, this.blurIterations, this.intensity) = (downsample, blurSize, blurIterations, intensity);
        Begin(time);
    }

    protected override void Draw(Material material, RenderTexture source, RenderTexture target)
    {
        // Scaled down like the texture: a blurSize of 3 with a downsample of 1 gives 1.5.
        var reach = blurSize / (1 << downsample);
        material.Set("_Intensity", intensity);
        SetReach(0);
        // Each shift halves both sides, so a downsample of 2 turns 1920 by 1080 into 480 by 270.
        var soft = RenderTexture.Borrow(source.Width >> downsample, source.Height >> downsample);
        soft.Fill(source, material, Shrink);
        for (var i = 0; i < blurIterations; i++)
        {
            SetReach(i);
            soft = Redraw(Redraw(soft, material, Down), material, Across);
        }
        // Without blur rounds this still shows the shrunken picture.
        target.Fill(soft);
        soft.Return();

        // The first two components are always opposite: a reach of 1.5 in the second round gives
        // 2.5 and -2.5.
        void SetReach(int more) => material.Set("_Parameter", new Vector4(reach + more, -reach - more, 0, 0));
    }
}
