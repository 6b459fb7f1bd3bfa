using GameBase.SingletonExt;

namespace GameLoad;

/// <summary>Shows sprites by their name in the "Icon" table.</summary>
public sealed class SpriteManager : Singleton<SpriteManager>
{
    /// <summary>Lets go of the atlases of images that are no more.</summary>
    public void Clear() { }
}
