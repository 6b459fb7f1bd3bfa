/// <summary>Lets the sample phone answer after some real time, at any frame rate.</summary>
public sealed class PhoneTimer : Component
{
    private static PhoneTimer? instance;

    public static Routine After(float seconds, Action action) =>
        (instance.IfExists() ?? new SceneObject("Phone").Add<PhoneTimer>())
            .StartRoutine(Run(Clock.UnscaledTime + seconds, action));

    protected override void OnCreate()
    {
        instance = this;
        Object.SurvivesSceneChange = true;
    }

    private static IEnumerator<Wait> Run(double due, Action action)
    {
        yield return Wait.Until(() => Clock.UnscaledTime >= due);
        action();
    }
}
