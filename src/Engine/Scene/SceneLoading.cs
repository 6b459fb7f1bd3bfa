namespace Engine;

/// <summary>A scene that loads over some frames.</summary>
public sealed class SceneLoading : IRequest
{
    internal SceneLoading(string name) => Routines.Start(Load(name));

    public bool IsDone { get; private set; }

    public bool Failed { get; private set; }

    public float Progress { get; private set; }

    private IEnumerator<Wait> Load(string name)
    {
        yield return Wait.NextFrame;
        Progress = 0.5f;
        yield return Wait.NextFrame;
        Failed = !Scenes.Load(name);
        (Progress, IsDone) = (1, true);
    }
}
