/// <summary>One change of scene: its target, the parameters of the new scene, and the callback for the end of the load.</summary>
[ForScripts]
public sealed class LoadingData
{
    private const int FightTypePlace = 3;
    private const int SyncPlace = 4;

    public SceneType preSceneType = SceneType.None;
    public SceneType sceneType = SceneType.None;

    /// <summary>The engine scene that is being left; empty when there is none to unload.</summary>
    public string preSceneName = "";

    /// <summary>The engine scene to enter.</summary>
    public string sceneName = "";
    public int sceneId;

    /// <summary>Tells equal scenes apart: the guild's id for a guild's scene.</summary>
    public long mapParam;

    /// <summary>For fights: seed, fighters, extra numbers, kind of fight, whether the server runs it, extra texts.</summary>
    public object?[]? addParams;

    /// <summary>Whether the engine scene changes.</summary>
    public bool isNeedLoadScene;

    /// <summary>Called once, when everything has loaded.</summary>
    public Action<LoadingData>? LoadingFinishCallBack;

    /// <summary>Null for the first scene of the process.</summary>
    public ConfigSerDataScene? sceneConfData;

    public FightType fightType => addParams is { Length: > FightTypePlace } && addParams[FightTypePlace] is IConvertible type
        ? (FightType)type.ToInt32(null) : FightType.None;

    /// <summary>Whether the server runs the fight.</summary>
    public bool isSync => addParams is { Length: > SyncPlace } && addParams[SyncPlace] is true;

    /// <summary>The "FightMake" row of the requested fight.</summary>
    internal CustomDataFightMake? fightMake;
}
