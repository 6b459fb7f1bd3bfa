namespace Engine;

/// <summary>
/// A component beside a camera that draws the camera's finished picture anew, while it runs. Several work one after another.
/// </summary>
public interface IImageEffect
{
    /// <summary>Must fill the whole target; <see cref="RenderTexture.Fill"/> does.</summary>
    void Apply(RenderTexture source, RenderTexture target);
}
