/// <summary>
/// Moves the hero: in a direction, to a place or to an entity, in this map or through others. Every order passes the same
/// checks and ends the previous one.
/// </summary>
[ForScripts]
public sealed partial class MoveManager : Singleton<MoveManager>
{
    /// <summary>Stands for "no position".</summary>
    public static Vector3 defalseVector3 = new(999999);

    /// <summary>True while scripts are told of the end of an ordered path to an entity; false after a click.</summary>
    public static bool _isAutoPath;

    private static readonly bool resets = GameReset.Join(static () =>
    {
        (_isAutoPath, _LockMove) = (false, false);
        ForgetPath();
    });

    private static bool _LockMove;

    /// <summary>While this is set, all orders are refused.</summary>
    public static bool LockMove
    {
        get => _LockMove;
        set
        {
            _LockMove = value;
            if (!value || Role is not { } role) return;
            ClearCrossMove();
            role.StopPath();
            role.StopMove();
        }
    }

    private static EntityRole? Role => EntityManager.Exists ? EntityManager.Instance.EntityRole : null;

    private static ScenesManager Scenes => ScenesManager.Instance;

    /// <summary>Called once, when the first scene is entered.</summary>
    public void Init()
    {
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_ROLE_START_MOVE, DisturbAutoMove);
        CoreDispatcher.AddEventListener(CoreEvent.MAP_FLY_TO, DisturbAutoMove);
        CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, ClearCrossMove);
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE, ClearPathOutsideCity);
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_BORN, ContinueWhenBorn);
        CoreDispatcher.AddEventListener<long>(CoreEvent.TEAM_ADD_MEMBER, StayWithTeam);
    }

    /// <summary>Moves the hero in the joystick's direction; called in every frame while the joystick is held.</summary>
    public static void RoleMoveToDir(Vector3 direction)
    {
        if (_LockMove || Role is not { } role) return;
        _isAutoPath = false;
        role.MoveTo(direction);
    }

    public static void StopPath()
    {
        if (Role is { isPathing: true } role) role.PathTo(role.position, null, false);
    }

    public static bool IsHeroHasPath() => Role is { isPathing: true };

    public static bool IsHeroMoving() => Role is { isMoving: true } or { isPathing: true };

    public static Vector3 GetHeroCurrentPosition() => Role?.position ?? defalseVector3;

    public static SceneObject? GetHeroTransform() => Role?.transform;

    /// <summary>The corners of the hero's path to a place; null without a hero.</summary>
    public static List<Vector3>? GetNavMeshPathCorners(Vector3 endPos) =>
        Role?.GetPathCorner(endPos) is { } corners ? [.. corners] : null;

    /// <summary>Moves an entity that the tables place in this scene.</summary>
    public static void MoveToPosByConfigId(int npcId, Vector3 pos, int speed, Action? cb) =>
        MoveTo(Scenes.currentScene?.GetLocalEntityByConfigId(npcId), pos, speed, cb);

    public static void MoveToPosByGid(string gid, Vector3 pos, int speed, Action? cb) =>
        MoveTo(Scenes.GetEntityWithLua(gid), pos, speed, cb);

    private static void MoveTo(EntityBase? entity, Vector3 pos, int speed, Action? cb)
    {
        if (entity is null) return;
        entity.MoveSpeed = speed;
        entity.PathTo(pos, cb, false);
    }
}
