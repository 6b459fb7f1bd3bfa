/*
 * Prepares the engine's global state, then creates the object whose Driver runs the rest.
 */
using Engine;
using Engine.Generated;
using GameCore.LayerExt;

namespace Client;

/// <summary>Creates the game's first object, which starts everything else.</summary>
public static class Launch
{
    public static void Start()
    {
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        SamplePhone.PlugIn();
        ConnectionHost.Current = new ShellConnectionHost();
        // Last, because adding a component runs its OnCreate, which may already need the
        // registrations above.
        new SceneObject(Platform.HostName).Add<Driver>();
    }
}
