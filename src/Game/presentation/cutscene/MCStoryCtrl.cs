namespace DAruviva;

/// <summary>Plays stories and films for the scripts, and tells them when one ends.</summary>
[ForScripts]
public sealed class MCStoryCtrl
{
    private static readonly bool resets = GameReset.Join(static () => _instance = null);
    private static MCStoryCtrl? _instance;

    private MovieExcute? excuteScript;
    private Action<int>? onFinish;
    private int request;
    private int films;
    private bool isLoading;

    /// <summary>
    /// The story that ended while the next one was loading. Scripts hear of its end only if the next one can't be played.
    /// </summary>
    private int? unreported;

    private MCStoryCtrl() { }

    public static MCStoryCtrl instance => _instance ??= new MCStoryCtrl();

    /// <summary>A film of the scripts is playing.</summary>
    public bool isPlayMovie { get; private set; }

    /// <summary>
    /// Sets the callback for the next story or film that ends, which gets its number. Replaces an earlier callback.
    /// </summary>
    public void AddOnFinish(Action<int> callback) => onFinish = callback;

    /// <summary>Plays a story. One that is still playing ends without a call of its callback.</summary>
    /// <param name="extraID">The file's number, if it isn't `storyID`; -1 to use that.</param>
    public void PlayStory(int storyID, int extraID = -1)
    {
        var resources = ResourceManager.Instance;
        var name = resources.GetAssetName(AssetType.StoryScript, $"_story{(extraID == -1 ? storyID : extraID)}");
        if (!resources.IsKnown(AssetType.StoryScript, name)) return;
        var asked = ++request;
        isLoading = true;
        resources.LoadAsset<BytesAsset>(AssetType.StoryScript, name, story =>
        {
            if (asked != request) return;
            var last = unreported;
            (isLoading, unreported) = (false, null);
            if (Read(story) is { } next) Play(storyID, next);
            else if (last is { } ended) Report(ended);
        });
    }

    /// <summary>Plays a film. Only the last of several reports its end.</summary>
    public void PlayMovie(int storyID, string name)
    {
        isPlayMovie = true;
        var film = ++films;
        MovieManager.Instance.PlayMovie(name, () =>
        {
            if (film != films) return;
            isPlayMovie = false;
            Report(storyID);
        });
    }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public void PlayCG(string name) { }

    /// <summary>Null for a missing or damaged file.</summary>
    private static MCNodeInfo? Read(BytesAsset? file)
    {
        try
        {
            return file is null ? null : MCNodeInfo.Read(file.Bytes);
        }
        catch (InvalidDataException exception)
        {
            EngineLog.Exception(exception);
            return null;
        }
    }

    private void Play(int storyID, MCNodeInfo story)
    {
        if (excuteScript.IfExists() is { } last)
        {
            last.onFinish = null;
            last.EndMovie();
        }
        excuteScript = new SceneObject("_MCStory").Add<MovieExcute>();
        excuteScript.onFinish = () =>
        {
            if (isLoading) unreported = storyID;
            else Report(storyID);
        };
        excuteScript.Init(story);
    }

    private void Report(int storyID)
    {
        var told = onFinish;
        onFinish = null;
        told?.Invoke(storyID);
    }
}
