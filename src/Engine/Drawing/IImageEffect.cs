namespace Engine;

/// <summary>
/// A component on a camera's object that changes the camera's finished picture while it runs. Several are applied one after
/// another.
/// </summary>
public interface IImageEffect
{
    /// <summary>Whether the effect leaves the picture as it is: then it only needs the camera to draw into a texture.</summary>
    bool IsPlainCopy => false;

    /// <summary>Must fill the whole target, for example with <see cref="RenderTexture.Fill"/>.</summary>
    void Apply(RenderTexture source, RenderTexture target);
}
