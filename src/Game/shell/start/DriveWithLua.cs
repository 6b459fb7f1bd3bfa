using Engine;
using GameBase.SingletonExt;

/// <summary>The root of the running client: it creates the services that live as long as the process.</summary>
public sealed class DriveWithLua : SingletonComponent<DriveWithLua>
{
    /// <summary>Whether a finger was on the screen in this frame.</summary>
    public static bool isTouch;

    /// <summary>The brightness of the screen that the player had set, 0 to 1.</summary>
    public static float ScreenBrightness;

    /// <summary>Switches all logs but the engine's, which stays on.</summary>
    public void EnableLog(bool isEnable) => throw new NotImplementedException();
}
