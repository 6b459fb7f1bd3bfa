namespace Engine;

/// <summary>
/// A component on a camera's object that changes the camera's finished picture while it runs. Several are applied one after
/// another.
/// </summary>
public interface IImageEffect
{
    /// <summary>Must fill the whole target, for example with <see cref="RenderTexture.Fill"/>.</summary>
    void Apply(RenderTexture source, RenderTexture target);
}
