/// <summary>One change of scene: its target, the parameters of the new scene, and the callback for the end of the load.</summary>
[ForScripts]
public sealed class LoadingData
{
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

    public FightType fightType => ParameterAt(3) is IConvertible type ? (FightType)type.ToInt32(null) : FightType.None;

    /// <summary>Whether the server runs the fight.</summary>
    public bool isSync => ParameterAt(4) is true;

    /// <summary>Null stands for a record that is missing.</summary>
    internal p_player?[] Fighters => ParameterAt(1) as p_player?[] ?? [];

    internal p_kvi[] Extras => (ParameterAt(2) as p_kvi?[]).WithoutGaps();

    /// <summary>The "FightMake" row of the requested fight.</summary>
    internal CustomDataFightMake? fightMake;

    private object? ParameterAt(int place) => addParams is { } all && place < all.Length ? all[place] : null;
}
