/// <summary>Moves the hero into other maps: it walks towards a portal while the server is asked to move it.</summary>
public sealed partial class MoveManager
{
    /// <summary>Seconds between two requests to move to the other map.</summary>
    private const float ShortAutoMoveTime = 2.8f;

    /// <summary>True while the hero waits to be moved to another map.</summary>
    public static bool isShortAutoMove;

    private static CrossMoveInfo? _crossMoveInfo;
    private static TimerForLua? _shortAutoMoveTimer;

    /// <summary>
    /// Walks the next part of the path, if it lies in the current map. A hero that has just arrived waits until it can walk.
    /// </summary>
    public static void CheckCrossMove()
    {
        if (Role is { isBorn: false }) return;
        if (_crossMoveInfo is not { moveInfoList: [var leg, ..] legs } way) return;
        if (leg.desMapId != Scenes.GetCurrentSceneID())
        {
            ClearCrossMove();
        }
        else if (legs.Count == 1)
        {
            ClearCrossMove();
            Role?.PathTo(way.isVector3Pos ? leg.desPos : GetNearWalkablePoint2(leg.desPos.X, leg.desPos.Z), way.cbArrived, false);
        }
        else
        {
            legs.RemoveAt(0);
            Role?.PathTo(leg.desPos, RunOnTheSpot, false);
        }
    }

    /// <summary>Drops the rest of the path through other maps.</summary>
    public static void ClearCrossMove()
    {
        var runsOnTheSpot = isShortAutoMove && !IsHeroMoving();
        _shortAutoMoveTimer?.StopTimer();
        ForgetPath();
        if (runsOnTheSpot) Role?.SetAnimatorMoveState(false);
    }

    private static void ForgetPath() => (_crossMoveInfo, _shortAutoMoveTimer, isShortAutoMove) = (null, null, false);

    private static void DisturbAutoMove() => ClearCrossMove();

    /// <summary>A hero who joins a team follows the captain from then on.</summary>
    private static void StayWithTeam(long member)
    {
        if (Role?.gid == member) ClearCrossMove();
    }

    private static void ContinueWhenBorn(EntityBase entity)
    {
        if (entity == Role) CheckCrossMove();
    }

    private static void ClearPathOutsideCity()
    {
        if (Scenes.currSceneType != SceneType.City) ClearCrossMove();
    }

    private static void RunOnTheSpot()
    {
        if (isShortAutoMove) Role?.SetAnimatorMoveState(true);
    }

    /// <summary>Walks through every portal on the path. If no portals lead there, the server moves the hero.</summary>
    [NotForScripts]
    public static void RoleMoveActionByRun(int sceneId, Vector3 pos, Action? cb, bool isVector3Pos)
    {
        if (CrossMoveManager.Instance.GetRunCrossMoveInfo(Scenes.GetCurrentSceneID(), sceneId, pos, cb, isVector3Pos)
            is not { } way)
        {
            RoleMoveActionByJump(sceneId, NoMapParam, pos, cb, isVector3Pos);
            return;
        }
        ClearCrossMove();
        _crossMoveInfo = way;
        CheckCrossMove();
    }

    /// <summary>The server moves the hero to the map; there the hero walks to the place.</summary>
    [NotForScripts]
    public static void RoleMoveActionByJump(int sceneId, string mapParam, Vector3 pos, Action? cb, bool isVector3Pos)
    {
        ClearCrossMove();
        _crossMoveInfo = CrossMoveManager.Instance.GetJumpCrossMoveInfo(sceneId, pos, cb, isVector3Pos);
        Scenes.ChangeMap1(sceneId, mapParam);
    }

    private static void RoleMoveActionByRunAndJump(int sceneId, string mapParam, Vector3 pos, Action? cb,
        bool isVector3Pos, int pointIndex)
    {
        _crossMoveInfo = CrossMoveManager.Instance.GetRunAndJumpCrossMoveInfo(
            Scenes.GetCurrentSceneID(), sceneId, pos, cb, isVector3Pos);
        StartShortAutoMoveTimer(sceneId, mapParam, pointIndex);
        CheckCrossMove();
    }

    /// <summary>The server may refuse for a while, so the request is repeated until the path ends.</summary>
    private static void StartShortAutoMoveTimer(int sceneId, string mapParam, int pointIndex)
    {
        isShortAutoMove = true;
        _shortAutoMoveTimer = new TimerForLua();
        _shortAutoMoveTimer.BeginTimerForCore(0, ShortAutoMoveTime, () => Scenes.ChangeMap2(sceneId, mapParam, pointIndex), null);
    }
}
