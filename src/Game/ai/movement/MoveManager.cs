/// <summary>Sends the hero somewhere, in this map or through others.</summary>
[ForScripts]
public sealed class MoveManager : Singleton<MoveManager>
{
    // Gap: orders are carried out.

    /// <summary>Stands for no position.</summary>
    public static Vector3 defalseVector3 = new(999999);
    public static bool _isAutoPath;
    public static bool isShortAutoMove;

    /// <summary>Nobody may send the hero anywhere.</summary>
    public static bool LockMove { get; set; }

    public void Init() { }

    public static void RoleMoveToPos(int sceneId, Vector3 pos, Action? cb) { }

    /// <summary>Walks to a person of the map and clicks it.</summary>
    public static void RoleMoveToNPCAndClickAction(int npcId, bool isJump) { }

    /// <summary>As the joystick says.</summary>
    public static void RoleMoveToDir(Vector3 direction) { }

    [NotForScripts]
    public static void MoveToEntityByClick(EntityBase entity) { }

    /// <summary>The nearest place where one can stand.</summary>
    public static Vector3 GetNearWalkablePoint(Vector3 pos) => pos;

    public static void StopPath() { }

    /// <summary>Goes on with a way through several maps.</summary>
    public static void CheckCrossMove() { }

    public static void ClearCrossMove() { }
}
