namespace GameLoad;

/// <summary>The types of assets. Tables use the numbers.</summary>
public enum AssetType
{
    Manifest,
    Assembly,
    Lua,
    Config,
    FontSystem,
    FontBitmap,
    Shader,
    StoryPrefab,
    StoryScript,
    Music,
    UIPrefab,
    UISprite,
    UITexture,
    Effect,
    Model,
    ModelSkin,
    ModelMat,
    PrefabOther,
    Scene,
    SceneSkybox,
    SceneLightmap,
}
