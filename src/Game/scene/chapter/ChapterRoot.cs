namespace MORV.SceneExt;

/// <summary>
/// The chapter of a scene, written by designers. It is read once and runs each time the scene is entered, by real time, so that
/// slow motion doesn't delay it.
/// </summary>
public sealed class ChapterRoot : ChapterObject
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterRoot>
    {
        { "chapterId", "", static root => ref root.chapterId },
        { "nodes", "", static root => ref root.nodes, static _ => new ChapterNode() },
    };

    public int chapterId;
    public List<ChapterNode> nodes = [];

    private bool _Finish;

    public bool finish => _Finish;

    protected override ChapterKeys Keys => keys;

    public override Dictionary<string, object?> SerializeTip()
    {
        var tips = base.SerializeTip();
        tips["chapterId"] = chapterId;
        return tips;
    }

    /// <summary>
    /// Runs all nodes; true in the update in which the last one finishes. A node's exception is logged, and the others go on.
    /// </summary>
    /// <param name="deltaTime">Seconds of real time.</param>
    public bool OnUpdate(float deltaTime)
    {
        if (_Finish) return false;
        var isFinished = true;
        foreach (var node in nodes)
        {
            try
            {
                isFinished &= node.OnUpdate(deltaTime);
            }
            catch (Exception exception)
            {
                isFinished = false;
                GameLogManager.Instance.LogError(GameLogDefine.Default, exception);
            }
        }
        return _Finish = isFinished;
    }

    /// <summary>Prepares the chapter for the next time the scene is entered.</summary>
    public void OnDispose()
    {
        _Finish = false;
        foreach (var node in nodes) node.OnDispose();
    }
}
