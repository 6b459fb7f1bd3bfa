/*
 * Gives the tests of cameras and effects a timer manager, an initialized camera manager and a
 * package with shaders.
 */
namespace Game.Tests.Presentation;

/// <summary>Begins with the main camera, the timers and the game's shaders.</summary>
public abstract class PresentationTest : InterfaceTest
{
    /// <summary>
    /// Field initializers run before the base constructor, so the shaders are in place when
    /// `InterfaceTest` sets itself up.
    /// </summary>
    private readonly PackageFolder package = new PackageFolder().AddShaders();

    protected PresentationTest()
    {
        new SceneObject("Timers").Add<CTimerManager>();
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
