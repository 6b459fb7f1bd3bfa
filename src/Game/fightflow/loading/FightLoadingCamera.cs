/// <summary>Keeps one picture of the camera in a texture, without changing what the camera shows.</summary>
public sealed class FightLoadingCamera : Component, IImageEffect
{
    private RenderTexture? m_Texture;

    /// <summary>Whether the camera's next picture is to be kept.</summary>
    public bool isWaitRender { get; private set; } = true;

    public RenderTexture texture => m_Texture ??= RenderTexture.Borrow(Screen.PixelWidth, Screen.PixelHeight);

    public void Apply(RenderTexture source, RenderTexture target)
    {
        if (isWaitRender) texture.Fill(source);
        isWaitRender = false;
        target.Fill(source);
    }

    public void Dispose()
    {
        m_Texture?.Return();
        m_Texture = null;
        Destroy();
    }
}
