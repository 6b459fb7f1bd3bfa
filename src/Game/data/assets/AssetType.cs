namespace GameLoad;

/// <summary>The kinds of assets; the numbers stand in tables.</summary>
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
