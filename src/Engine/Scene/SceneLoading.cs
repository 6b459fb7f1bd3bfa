namespace Engine;

/// <summary>Reads a scene in one frame and replaces the current one in a later frame.</summary>
public sealed class SceneLoading : IRequest
{
    private readonly Routine routine;

    internal SceneLoading(string name) => routine = Routines.Start(Load(name));

    public bool IsDone { get; private set; }

    public bool Failed { get; private set; }

    public float Progress { get; private set; }

    /// <summary>Stops the change of scene, unless the new one is loaded already.</summary>
    public void GiveUp()
    {
        routine.Stop();
        IsDone = true;
    }

    private IEnumerator<Wait> Load(string name)
    {
        yield return Wait.NextFrame;
        // The scene is read now and kept, so that the change only has to copy it.
        Scenes.Find(name);
        Progress = 0.5f;
        yield return Wait.NextFrame;
        Failed = !Scenes.Load(name);
        (Progress, IsDone) = (1, true);
    }
}
