/// <summary>
/// A picture effect of the main camera. Its material exists only while it runs; without one the picture stays unchanged.
/// </summary>
public abstract class CameraMonoEffect : Component, IImageEffect
{
    private Material? _Material;

    /// <summary>The duration in seconds; 0 for an effect that runs until it is stopped.</summary>
    public float time { get; private set; }

    /// <summary>Remaining seconds of real time, so that slow motion doesn't extend the effect.</summary>
    protected float _Tick { get; private set; }

    protected abstract string ShaderPath { get; }

    public void Apply(RenderTexture source, RenderTexture target)
    {
        if (_Material.IfExists() is { } material) Draw(material, source, target);
        else target.Fill(source);
    }

    public void Dispose()
    {
        Enabled = false;
        _Material?.Destroy();
        _Material = null;
    }

    protected void Begin(float seconds = 0)
    {
        Enabled = true;
        time = _Tick = seconds;
        _Material ??= new Material(ShaderManager.Instance.Find(ShaderPath));
    }

    protected abstract void Draw(Material material, RenderTexture source, RenderTexture target);

    /// <summary>Draws a borrowed picture with one pass into a new one, and returns the old one to the pool.</summary>
    protected static RenderTexture Redraw(RenderTexture picture, Material material, int pass)
    {
        var next = RenderTexture.Borrow(picture.Width, picture.Height);
        next.Fill(picture, material, pass);
        picture.Return();
        return next;
    }

    protected override void OnStep()
    {
        if (time <= 0) return;
        _Tick -= CTimerManager.Instance.unscaledDeltaTime;
        if (_Tick <= 0) Dispose();
    }
}
