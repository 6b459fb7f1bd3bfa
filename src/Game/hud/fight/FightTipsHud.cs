namespace UIHud;

/// <summary>
/// Points at enemies while all of them are outside the picture, with arrows on a small box around its middle; without enemies,
/// points the way to the next ones.
/// </summary>
public static class FightTipsHud
{
    /// <summary>The box, in fractions of the picture.</summary>
    private const float min = 0.4f, max = 0.6f, Middle = 0.5f;

    /// <summary>Distance of the go tip from the middle of the picture.</summary>
    private const float m_fCircleR = 150;

    private static readonly List<EntityTargetData> m_lMonsterEntity = [];
    private static SceneObject[] m_kMonsterArrow = [];
    private static SceneObject? m_kHudGoTips;
    private static SceneObject? m_kArrowTips;
    private static Camera? sceneCamera;

    /// <summary>Whether an arrow is visible.</summary>
    private static bool m_ArrowFlag;

    private static readonly bool resets = GameReset.Join(static () =>
        (m_kMonsterArrow, m_kHudGoTips, m_kArrowTips, sceneCamera, m_ArrowFlag) = ([], null, null, null, false));

    public static void InitFightTipsHud(SceneObject root, Camera camera)
    {
        var tips = root.Find("FightTipsHud")!;
        var arrows = tips.Find("HudMonsterTips")!;
        (m_kMonsterArrow, arrows.Active) = (arrows.Children.ToArray(), true);
        m_kHudGoTips = tips.Find("HudGoTips")!;
        m_kArrowTips = m_kHudGoTips.Find("Arrow");
        sceneCamera = camera;
        Hide();
    }

    public static void Hide()
    {
        ShowArrows(0);
        m_kHudGoTips?.Active = false;
    }

    public static void HudMonsterTips() => ShowArrows(PointAtEnemies());

    public static void HudGoTips()
    {
        if (m_kHudGoTips.Exists()) m_kHudGoTips.Active = PointToNextArea(m_kHudGoTips);
    }

    /// <summary>The point at which the line from the middle to a place crosses the box's edge; null for a place inside.</summary>
    internal static Vector2? LeaveBox(Vector2 place)
    {
        var way = place - new Vector2(Middle);
        var reach = MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        if (reach < max - Middle) return null;
        var edge = new Vector2(Middle) + way * ((max - Middle) / reach);
        // The point must lie exactly on the edge, since `AngleAt` compares with it.
        return MathF.Abs(way.Y) >= MathF.Abs(way.X)
            ? edge with { Y = way.Y > 0 ? max : min }
            : edge with { X = way.X > 0 ? max : min };
    }

    /// <summary>The rotation of an arrow at a point of the box's edge. The upper arrows lean a little.</summary>
    internal static float AngleAt(Vector2 edge)
    {
        if (edge.X == max) return Lean(edge.Y) - 90;
        if (edge.X == min) return 90 - Lean(edge.Y);
        return edge.Y == max ? -Lean(edge.X) : 180 + Turn(edge.X - Middle);

        static float Lean(float at) => Turn(at >= Middle ? at - min : at - Middle);

        static float Turn(float aside) => MathF.Atan2(aside, min) / Space.DegreesToRadians;
    }

    private static void ShowArrows(int count)
    {
        m_ArrowFlag = count > 0;
        for (var i = 0; i < m_kMonsterArrow.Length; i++) m_kMonsterArrow[i].Active = i < count;
    }

    /// <summary>Places the arrows and returns how many to show.</summary>
    private static int PointAtEnemies()
    {
        if (!ScenesManager.Instance.IsInFight || !sceneCamera.Exists() || !FindEnemies()) return 0;
        foreach (var enemy in m_lMonsterEntity)
            if (sceneCamera.WorldToViewport(enemy.entity.position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 }) return 0;
        var shown = 0;
        foreach (var enemy in m_lMonsterEntity)
        {
            if (shown == m_kMonsterArrow.Length) break;
            var place = sceneCamera.WorldToViewport(enemy.entity.position);
            // A point behind the camera is projected mirrored.
            var seen = place.Z < 0 ? new Vector2(1 - place.X, 1 - place.Y) : new Vector2(place.X, place.Y);
            if (LeaveBox(seen) is not { } edge) continue;
            var arrow = m_kMonsterArrow[shown++];
            arrow.LocalPosition = new Vector3(new Vector3(edge, 0).ViewToAnchroed(), 0);
            arrow.LocalAngles = new Vector3(0, 0, AngleAt(edge));
        }
        return shown;
    }

    /// <summary>Turns the tip towards the area of the next enemies; false if no tip is needed.</summary>
    private static bool PointToNextArea(SceneObject tip)
    {
        if (m_ArrowFlag || !sceneCamera.Exists()) return false;
        // After a decided fight the way leads home.
        if (ScenesManager.Instance is not { IsInFight: true, currentScene: not SceneFight { IsFightFinish: true } }) return false;
        if (AreaCubeData.currentMonsterArea is not { } area || area.position == Vector3.Zero || FindEnemies()) return false;
        if (EntityManager.Instance.EntityRole is not { } hero) return false;
        var way = area.position - hero.position;
        if (way.X == 0 && way.Z == 0) return true;
        var angle = sceneCamera.Object.Angles.Y * Space.DegreesToRadians - MathF.Atan2(way.X, way.Z);
        tip.LocalPosition = new Vector3(-MathF.Sin(angle), MathF.Cos(angle), 0) * m_fCircleR;
        m_kArrowTips!.LocalAngles = new Vector3(0, 0, angle / Space.DegreesToRadians);
        return true;
    }

    private static bool FindEnemies()
    {
        m_lMonsterEntity.Clear();
        return EntityManager.Instance.EntityRole is { } hero && EntityManager.Instance.GetEntityListInRange(
            m_lMonsterEntity, hero.position, hero.gid, hero.camp, 0, int.MaxValue, EntityCampMask.Enemy, (int)EntityType.All);
    }
}
