namespace MORV.SceneExt;

/// <summary>
/// A path up and down, on which a monster's position follows from the time alone. Each step takes equally long, and a turn takes
/// a step of rest.
/// </summary>
public sealed class BattleRoyalePatrol
{
    private readonly Vector3[] points;
    private readonly float length;

    /// <summary>Seconds for a step.</summary>
    private readonly float unitTime;

    private BattleRoyalePatrol(ConfigSerDataBattleRoyalepatrol row)
    {
        points = [.. row.Pos.Chunk(3).Where(static place => place.Length == 3)
            .Select(static place => new Vector3(place[0], place[1], place[2]))];
        (length, MoveSpeed, unitTime) = (row.Length, row.MoveSpeed, row.Length / row.MoveSpeed);
    }

    /// <summary>Units a second.</summary>
    public float MoveSpeed { get; }

    /// <summary>Null for a path without points, or with fewer numbers than two points need.</summary>
    public static BattleRoyalePatrol? Read(ConfigSerDataBattleRoyalepatrol row)
    {
        if (row.Pos is { Length: 3 or >= 6 }) return new BattleRoyalePatrol(row);
        EngineLog.Error($"BattleRoyalepatrol配置有误：ID={row.ID}的Pos不是有效的Vector3坐标列表");
        return null;
    }

    /// <summary>Position and direction of a monster that started so many seconds ago.</summary>
    public (Vector3 Place, Vector3 Forward) PlaceAfter(int seconds)
    {
        var step = GetPatrolPathIndex(seconds);
        var (from, forward) = (GetPatrolPathPoint(step), GetPatrolPathPoint(step).DirOnXZ(GetPatrolPathPoint(step + 1)));
        return (from + forward * GetPatrolPathRate(seconds) * length, forward);
    }

    /// <summary>The point that the monster walks to after so many seconds.</summary>
    public Vector3 TargetAfter(int seconds) => GetPatrolPathPoint(GetPatrolPathIndex(seconds) + 1);

    /// <summary>A monster without speed stays at the first point.</summary>
    private int GetPatrolPathIndex(int seconds) => seconds > 0 && unitTime > 0 ? (int)(seconds / unitTime) : 0;

    private float GetPatrolPathRate(int seconds) => seconds > 0 && unitTime > 0 ? seconds % unitTime / unitTime : 0;

    private Vector3 GetPatrolPathPoint(int step)
    {
        var (pass, place) = Math.DivRem(step, points.Length);
        return points[pass % 2 == 0 ? place : points.Length - 1 - place];
    }
}
