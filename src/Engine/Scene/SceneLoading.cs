namespace Engine;

/// <summary>A scene that is read in one frame and takes the old one's place in a later one.</summary>
public sealed class SceneLoading : IRequest
{
    private readonly Routine routine;

    internal SceneLoading(string name) => routine = Routines.Start(Load(name));

    public bool IsDone { get; private set; }

    public bool Failed { get; private set; }

    public float Progress { get; private set; }

    /// <summary>Leaves the current scene as it is, unless the new one stands already.</summary>
    public void GiveUp()
    {
        routine.Stop();
        IsDone = true;
    }

    private IEnumerator<Wait> Load(string name)
    {
        yield return Wait.NextFrame;
        // The scene stays read, so that the change itself only copies it.
        Scenes.Find(name);
        Progress = 0.5f;
        yield return Wait.NextFrame;
        Failed = !Scenes.Load(name);
        (Progress, IsDone) = (1, true);
    }
}
