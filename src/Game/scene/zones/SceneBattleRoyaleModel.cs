namespace MORV.SceneExt;

/// <summary>
/// The scripts' data of the match: when the patrols began, each monster's path, and which monsters stand still.
/// </summary>
[ForScripts]
public sealed class SceneBattleRoyaleModel : Singleton<SceneBattleRoyaleModel>
{
    private const int Unknown = -1;

    private readonly Dictionary<(int Self, int Module), (int Patrol, int State)> monsters = [];

    public int zoneId { get; private set; }

    public int roomId { get; private set; }

    /// <summary>When the patrols began, in seconds by the server's clock.</summary>
    public int time { get; private set; }

    /// <summary>While true, the hero can't be touched.</summary>
    public bool isProtected { get; private set; }

    private static SceneBattleRoyale? Scene => ScenesManager.Instance.currentScene as SceneBattleRoyale;

    public void InitData(int zoneId, int roomId, int time)
    {
        (this.zoneId, this.roomId, this.time) = (zoneId, roomId, time);
        if (time <= 0) EngineLog.Error("天外天巡逻时间初始化异常");
    }

    /// <param name="stateType">0 lets the monster walk, anything else stops it.</param>
    public void UpdateMonsterState(int selfId, int moduleId, int patrolId, int stateType)
    {
        monsters[(selfId, moduleId)] = (patrolId, stateType);
        Scene?.UpdateMonsterState(selfId, moduleId, stateType);
    }

    public void UpdateRoleProtectState(bool isProtected)
    {
        this.isProtected = isProtected;
        Scene?.UpdateRoleProtectState(isProtected);
    }

    /// <summary>0 for a monster without a patrol.</summary>
    public int GetMonsterPatrolId(int selfId, int moduleId) => monsters.GetValueOrDefault((selfId, moduleId)).Patrol;

    /// <summary>-1 for an unknown monster.</summary>
    public int GetMonsterStateType(int selfId, int moduleId) =>
        monsters.TryGetValue((selfId, moduleId), out var monster) ? monster.State : Unknown;

    public void Clear() => monsters.Clear();
}
