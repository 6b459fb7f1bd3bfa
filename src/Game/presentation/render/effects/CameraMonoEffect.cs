/// <summary>A picture effect of the main camera. Its material lives only while it runs; without one the picture stays as it is.</summary>
public abstract class CameraMonoEffect : Component, IImageEffect
{
    private Material? _Material;

    /// <summary>Seconds that it was started for; 0 for one that stays until it is stopped.</summary>
    public float time { get; private set; }

    /// <summary>Seconds left, in real time: slow motion must not draw it out.</summary>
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

    /// <summary>Draws a borrowed picture anew with one pass and gives it back.</summary>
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
