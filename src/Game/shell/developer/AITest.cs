using Engine;

/// <summary>Lets two fighters meet in an empty scene, to watch how they decide.</summary>
public sealed class AITest : Component
{
    protected override void OnStart()
    {
        CameraManager.Instance.OnInitialize();
        Object.Add<GlobalTimer>();
        Object.Add<CTimerManager>();
        // Gap: the joystick and the head-up display come, then a role of the first and a player of the second camp.
    }
}
