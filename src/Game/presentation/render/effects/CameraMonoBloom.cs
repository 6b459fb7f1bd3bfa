/// <summary>Lets bright places glow beyond their edges.</summary>
public sealed class CameraMonoBloom : CameraMonoEffect
{
    /// <summary>
    /// Pass numbers of the bloom shader: Bright fills the small glow picture from the source, Join
    /// draws the result while the glow is bound as "_Bloom".
    /// </summary>
    private const int Join = 0, Bright = 1;

    /// <summary>The two passes that blur the bright parts, vertically and horizontally.</summary>
    private static readonly Dictionary<BlurType, (int Down, int Across)> Softening = new()
    {
        [BlurType.Standard] = (2, 3),
        [BlurType.Sgx] = (4, 5),
    };

    private readonly RenderSwitch state;

    public CameraMonoBloom() => state = new RenderSwitch(ChangeRenderState);

    public enum BlurType
    {
        Standard,
        Sgx,
    }

    public float BloomThreshold { get; set; } = 0.25f;

    public float BloomIntensity { get; set; } = 0.75f;

    public float BloomSize { get; set; } = 0.5f;

    public int BloomIteration { get; set; } = 1;

    public BlurType BloomBlurType { get; set; }

    public bool BloomEnable
    {
        get => state.Enable;
        set => state.Enable = value;
    }

    public bool BloomOpen
    {
        get => state.Open;
        set => state.Open = value;
    }

    protected override string ShaderPath => "Custom/MobileBloom";

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is null) return;
        (BloomThreshold, BloomIntensity, BloomSize, BloomIteration) =
            (proxy._BloomThreshold, proxy._BloomIntensity, proxy._BloomSize, proxy._BloomIteration);
        // Opened last, so an effect that starts here already has the scene's numbers.
        BloomOpen = proxy._BloomOpen;
    }

    public void SetStop() => BloomOpen = false;

    protected override void Draw(Material material, RenderTexture source, RenderTexture target)
    {
        // A quarter of each side, so 1920 by 1080 becomes 480 by 270, and each blur pass handles a
        // sixteenth of the pixels.
        var glow = RenderTexture.Borrow(source.Width / 4, source.Height / 4);
        // The same vector also holds threshold and intensity, so it has to be set before the first
        // pass and not only in the loop.
        SetReach(0);
        glow.Fill(source, material, Bright);
        var (down, across) = Softening[BloomBlurType];
        // With 0 iterations the glow is joined without being blurred.
        for (var i = 0; i < BloomIteration; i++)
        {
            // Each round reaches one further: a size of 0.5 gives 0.5, then 1.5.
            SetReach(i);
            // Redraw returns its input to the pool and hands back another texture, so the result
            // must replace glow, and the old reference must not be used again.
            glow = Redraw(Redraw(glow, material, down), material, across);
        }
        material.Set("_Bloom", glow);
        target.Fill(source, material, Join);
        // Returned only after the Join pass, which still reads it through the material.
        glow.Return();

        void SetReach(int more) => material.Set("_Parameter", new Vector4(BloomSize + more, 0, BloomThreshold, BloomIntensity));
    }

    private void ChangeRenderState()
    {
        // Begin without seconds leaves the time at 0, so the base class doesn't count down and the
        // bloom runs until the switch goes off. Dispose then destroys the material, and Apply
        // merely copies the picture.
        if (state.IsOn) Begin();
        else Dispose();
    }
}
