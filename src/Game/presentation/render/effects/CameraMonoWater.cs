/// <summary>While a scene with water shows, the camera draws into a picture of its own that the water can look at.</summary>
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

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is not null) WaterOpen = proxy._WaterOpen;
    }

    public void SetStop() => WaterOpen = false;

    public void Apply(RenderTexture source, RenderTexture target) => target.Fill(source);

    private void ChangeRenderState() => Enabled = state.IsOn;
}
