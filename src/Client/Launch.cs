using Engine;
using Engine.Generated;
using GameCore.LayerExt;

namespace Client;

/// <summary>Brings the game into the world: from its first object on it starts itself.</summary>
public static class Launch
{
    public static void Start()
    {
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        SamplePhone.PlugIn();
        ConnectionHost.Current = new ShellConnectionHost();
        new SceneObject(Platform.HostName).Add<Driver>();
    }
}
