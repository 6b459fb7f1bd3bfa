using Engine;
using GameBase.SingletonExt;

namespace GameLoad;

/// <summary>Shows whole textures.</summary>
public sealed class TextureManager : Singleton<TextureManager>
{
    public void SetTexture(UiRawImage? image, string? path)
    {
        if (image is null || string.IsNullOrEmpty(path)) return;
        ResourceManager.Instance.LoadAsset<Texture>(AssetType.UITexture, path, texture => image.Picture = texture);
    }

    /// <summary>Lets go of the textures of elements that are hidden or no more.</summary>
    public void Clear() { }
}
