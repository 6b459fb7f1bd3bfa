using Engine;

/// <summary>Lets the sample's phone answer some time after it was asked.</summary>
public sealed class PhoneTimer : Component
{
    private static PhoneTimer? instance;

    public static ScheduledCall After(float seconds, Action action) =>
        (instance.IfExists() ?? new SceneObject("Phone").Add<PhoneTimer>()).CallAfter(seconds, action);

    protected override void OnCreate()
    {
        instance = this;
        Object.SurvivesSceneChange = true;
    }
}
