/// <summary>Makes the camera draw into a texture that the water can read, while a scene with water is shown.</summary>
public sealed class CameraMonoWater : Component, IImageEffect
{
    private readonly RenderSwitch state;

    public CameraMonoWater() => state = new RenderSwitch(ChangeRenderState);

    public bool WaterEnable
    {
        get => state.Enable;
        set => state.Enable = value;
    }

    public bool WaterOpen
    {
        get => state.Open;
        set => state.Open = value;
    }

    public bool IsPlainCopy => true;

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is not null) WaterOpen = proxy._WaterOpen;
    }

    public void SetStop() => WaterOpen = false;

    public void Apply(RenderTexture source, RenderTexture target) => target.Fill(source);

    private void ChangeRenderState() => Enabled = state.IsOn;
}
