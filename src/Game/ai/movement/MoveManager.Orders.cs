using System.Globalization;

/// <summary>
/// Orders to walk to a place. "Jump" and "run" differ in the point at which the server puts the hero into another map. A place
/// with only two coordinates lies on the ground.
/// </summary>
public sealed partial class MoveManager
{
    private const string NoMapParam = "0";
    private const int FirstOwnScene = 40001;
    private const int LastOwnScene = 40007;

    private static string CurrentMapParam => Scenes.GetCurrentMapParam().ToString(CultureInfo.InvariantCulture);

    public static void RoleMoveToPos(int sceneId, Vector3 pos, Action? cb) => RoleMoveToPosAction(sceneId, pos, cb, true);

    public static void RoleMoveToPosByRun(int sceneId, Vector3 pos, Action? cb) => RoleMoveToPosAction(sceneId, pos, cb, false);

    public static void RoleMoveToPosAction(int sceneId, Vector3 pos, Action? cb, bool isJump) =>
        RoleMoveToPosForNormal(sceneId, GetDefaultMapParam(sceneId), pos, cb, isJump, true);

    public static void RoleMoveToVec3(int sceneId, string mapParam, Vector3 pos, Action? cb, bool isJump) =>
        RoleMoveToPosForNormal(sceneId, mapParam, pos, cb, isJump, true);

    public static void RoleMoveToVec2(int sceneId, string mapParam, Vector2 pos, Action? cb, bool isJump) =>
        RoleMoveToPosForNormal(sceneId, mapParam, new Vector3(pos.X, 0, pos.Y), cb, isJump, false);

    public static void RoleMoveToVec2Action(int sceneId, Vector2 pos, Action? cb, bool isJump) =>
        RoleMoveToVec2(sceneId, GetDefaultMapParam(sceneId), pos, cb, isJump);

    public static void RoleMoveToPosForNormal(int sceneId, string mapParam, Vector3 pos, Action? cb, bool isJump, bool isVec3Pos)
    {
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_ROLE_STOP_PATROL);
        RoleMoveAction(isJump, sceneId, mapParam, pos, cb, isVec3Pos);
    }

    /// <summary>For the patrol that scripts run with the hero; other orders end the patrol, this one doesn't.</summary>
    public static void RoleMoveToPosForPatrol(int sceneId, Vector3 pos, Action? cb) =>
        RoleMoveAction(false, sceneId, GetDefaultMapParam(sceneId), pos, cb, true);

    /// <summary>
    /// The number of the player's own copy of a map, or of the player's gang; `NoMapParam` for a map without copies.
    /// </summary>
    [NotForScripts]
    public static string GetDefaultMapParam(int sceneId)
    {
        if (Scenes.GetConfigScene(sceneId)?.SubType is (int)SubSceneType.Gang or (int)SubSceneType.LockDragon)
            return LuaDataManager.Instance.GetGangId() is { Length: > 0 } gang ? gang : NoMapParam;
        if (SceneId.ShiLianSafe.Contains(sceneId)) return Global.Instance.roleId.ToString(CultureInfo.InvariantCulture);
        return sceneId is >= FirstOwnScene and <= LastOwnScene ? CurrentMapParam : NoMapParam;
    }

    /// <summary>Whether the text names one of several copies of a map.</summary>
    [NotForScripts]
    public static bool HasMapParam(string? mapParam) => mapParam is not (null or "" or NoMapParam);

    private static bool RoleMoveAction(bool isJump, int sceneId, string mapParam, Vector3 pos, Action? cb, bool isVector3Pos)
    {
        if (!CheckCanRoleMove(sceneId, mapParam) || _LockMove) return false;
        ClearCrossMove();
        if (IsHere(sceneId, mapParam)) Role!.PathTo(isVector3Pos ? pos : GetNearWalkablePoint2(pos.X, pos.Z), cb, false);
        else RoleMoveActionByRunAndJump(sceneId, mapParam, pos, cb, isVector3Pos, isJump ? 1 : 2);
        return true;
    }

    private static bool IsHere(int sceneId, string mapParam) =>
        sceneId == Scenes.GetCurrentSceneID() && mapParam == CurrentMapParam;

    private static bool CheckCanRoleMove(int sceneId, string mapParam)
    {
        if (Role is not { } role) return false;
        if (role.Following)
        {
            QuickTips.ShowQuickTipsToLua("IN_TEAM_MEMBER_NOT_MOVE");
            return false;
        }
        if (role.IsDead) return false;
        if (Scenes.GetConfigScene(sceneId) is not { } scene)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "策划大大：不存在地图" + sceneId);
            return false;
        }
        if (scene.SubType == (int)SubSceneType.Gang && LuaDataManager.Instance.GetGangId() is not { Length: > 0 })
        {
            CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, "未加入帮派，不能进入帮派领地");
            return false;
        }
        return sceneId == Scenes.GetCurrentSceneID() || Scenes.CheckChangeMap(sceneId, mapParam);
    }
}
