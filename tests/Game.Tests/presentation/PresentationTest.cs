using Engine;

namespace Game.Tests.Presentation;

/// <summary>Begins with the main camera, the timers and the game's shaders. Whoever keeps a state between scenes starts anew.</summary>
public abstract class PresentationTest : InterfaceTest
{
    private readonly PackageFolder package = new PackageFolder().AddShaders();

    protected PresentationTest()
    {
        new SceneObject("Timers").Add<CTimerManager>();
        GameQualityManager.Instance = null!;
        ShadowManager.Instance = null!;
        WeatherManager.Instance = null!;
        LightmapTurnManager.Instance = null!;
        CameraManager.Instance.OnInitialize();
    }

    protected static CameraSmoothManager Cameras => CameraSmoothManager.Instance;

    public override void Dispose()
    {
        base.Dispose();
        package.Dispose();
        GC.SuppressFinalize(this);
    }
}
