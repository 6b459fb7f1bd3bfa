using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace UIHud;

/// <summary>
/// The plates over entities. Each is found by the object that it floats over; calls for an object without a plate do nothing.
/// </summary>
public static class Hud
{
    /// <summary>Plates further away than this are hidden.</summary>
    private const float MostDistance = 20;

    private static readonly int[] UsualDisplay = [1, 1, 1, 1, 1, 0];

    /// <summary>Plates in the order of creation.</summary>
    private static readonly OrderedDictionary<SceneObject, HudElement> m_kHudList = [];

    /// <summary>Task marks that were set before their plate existed.</summary>
    private static readonly Dictionary<SceneObject, int> m_needUpdateNpc = [];

    /// <summary>The plate of the player's own hero.</summary>
    private static HudElement? ownPlate;
    private static Camera? sceneCamera;

    /// <summary>Converts a position on the screen to one on the plates' canvas.</summary>
    private static Vector3 elementPositionStart;
    private static Vector3 elementPositionStep;

    private static readonly bool resets = GameReset.Join(static () =>
    {
        m_kHudList.Clear();
        m_needUpdateNpc.Clear();
        (ownPlate, sceneCamera, msConfSerTitle, msConfStarBoss) = (null, null, null!, null!);
    });

    static Hud() => World.ThingsMoved += UpdateText;

    /// <summary>Meant for clicks on a speech bubble. Bubbles take no clicks, so it is never called.</summary>
    public delegate void OnBtnClickDelegate(object?[]? parameters);

    internal static ConfigSerCsv<ConfigSerDataTitle> msConfSerTitle { get; private set; } = null!;

    internal static ConfigSerCsv<ConfigSerDataStarBoss> msConfStarBoss { get; private set; } = null!;

    public static void InitPlayerHud(SceneObject root, Camera camera)
    {
        foreach (var plate in m_kHudList.Values) plate.Clear();
        var hudConent = root.Find("PlayerHudContent")!;
        hudConent.SiblingIndex = root.ChildCount - 1;
        hudConent.Active = true;
        HudElementManager.Instance.Initialize(hudConent, root.Find("PlayerHudDisuse")!);
        elementPositionStart = hudConent.PointFromWorld(Vector3.Zero);
        elementPositionStep = hudConent.PointFromWorld(Vector3.One) - elementPositionStart;
        sceneCamera = camera;
        (msConfSerTitle, msConfStarBoss) = (new("Title", true), new("StarBoss", true));
    }

    public static HudElement? AddHudElement(SceneObject? target, int[]? display, HUD_TEAM_TYPE teamType, HUD_POWER_TYPE powerType)
    {
        if (!IsThere(target)) return null;
        if (!m_kHudList.TryGetValue(target, out var plate)) m_kHudList.Add(target, plate = new HudElement(target));
        plate.SetKind(display ?? UsualDisplay, teamType, powerType);
        plate.SetActive(true);
        plate.SetPosition(OnScreen(target.Position + plate.m_heightPos));
        if (target.Name == Global.Instance.roleId.ToString(CultureInfo.InvariantCulture)) ownPlate = plate;
        ownPlate?.SetAsLastSibling();
        return plate;
    }

    /// <summary>Sets all values of a plate, whatever it showed before.</summary>
    public static void InitHudElement(SceneObject? target, string? name, Vector3 heightOffset, Color colour, float hp, float mp,
        int level, int vip, int titleId, int teamJob, int playerState, string? gangName, long gid)
    {
        if (!IsThere(target) || Find(target) is not { } plate) return;
        // Passive skills may give extra HP before there is a plate.
        var extra = ExtraHpOf(gid);
        plate.m_heightPos = heightOffset;
        plate.SetInit(false);
        plate.SetPlayerName(name, colour);
        plate.SetVIP(vip);
        plate.SetHpImage(hp, extra);
        plate.SetHudHpValue(hp);
        plate.SetHudMpValue(mp);
        plate.ShowExtraHP(extra);
        plate.SetNickName(titleId);
        plate.SetGangName(gangName, colour);
        plate.StopCountTime();
        plate.SetTeamer(teamJob);
        if (m_needUpdateNpc.Remove(target, out var taskTag)) plate.SetNPCTaskTag(taskTag);
        plate.SetInit(true);
    }

    public static void RemoveHudElement(SceneObject? target)
    {
        if (target is not null) m_needUpdateNpc.Remove(target);
        if (Find(target) is not { } plate) return;
        m_kHudList.Remove(plate.m_playerTarget);
        plate.Clear();
        if (ownPlate == plate) ownPlate = null;
    }

    public static void UpdateHudRoleInfo(SceneObject? target, Color colour, float hp, float mp, int level, string? name, int vip,
        int titleId, int teamJob, int playerState, string? gangName, long gid)
    {
        if (Find(target) is not { } plate) return;
        plate.SetPlayerName(name, colour);
        plate.SetVIP(vip);
        plate.SetHpImage(hp, ExtraHpOf(gid));
        plate.SetHudHpValue(hp);
        plate.SetHudMpValue(mp);
        plate.SetNickName(titleId);
        plate.SetGangName(gangName, colour);
        plate.SetTeamer(teamJob);
    }

    /// <summary>Sets how far a plate floats over its object.</summary>
    public static void SetHudHeightPos(SceneObject? target, Vector3 offset) => Find(target)?.m_heightPos = offset;

    /// <summary>Sets a task mark; if the plate doesn't exist yet, the mark is kept for it.</summary>
    public static void SetNPCTaskTag(SceneObject? target, int taskTag)
    {
        if (Find(target) is { } plate) plate.SetNPCTaskTag(taskTag);
        else if (target is not null) m_needUpdateNpc.TryAdd(target, taskTag);
    }

    public static HudElement? Find(SceneObject? target) => target is null ? null : m_kHudList.GetValueOrDefault(target);

    /// <summary>Releases everything that only fights need.</summary>
    public static void RemoveDisuseElementOutFight()
    {
        ReadOnlySpan<HUD_UPDATE_ELEMENT> kinds =
        [
            HUD_UPDATE_ELEMENT.MONSTER_HP, HUD_UPDATE_ELEMENT.NPC_CHAT,
            HUD_UPDATE_ELEMENT.BUFF_ICON_LIST, HUD_UPDATE_ELEMENT.DROP_NAME,
        ];
        foreach (var kind in kinds) HudElementManager.Instance.RemoveDisuseElement(kind);
    }

    internal static Vector3 ToContent(Vector3 place) => elementPositionStart + place * elementPositionStep;

    /// <summary>Keeps the own hero's plate above all others, also when another plate has just got a part.</summary>
    internal static void MoveOwnPlateToTop(HUD_UPDATE_ELEMENT kind) => ownPlate?.GetHudElement(kind)?.SetAsLastSibling();

    private static bool IsThere([NotNullWhen(true)] SceneObject? target)
    {
        if (target.Exists()) return true;
        GameLogManager.Instance.LogError(GameLogDefine.Default, "Hud playerTarget 为空！");
        return false;
    }

    /// <summary>
    /// Moves the plates with the world: those in view and near enough to their places, the others out of sight.
    /// </summary>
    private static void UpdateText()
    {
        // Scripts may put plates over things of a map, which end with the map.
        for (var i = m_kHudList.Count - 1; i >= 0; i--)
            if (m_kHudList.GetAt(i).Key is var target && !target.Exists()) RemoveHudElement(target);
        // Entities need the timers, which start later than this class but before the first camera.
        if (!sceneCamera.Exists() || EntityManager.Instance.EntityRole is not { } hero) return;
        var eye = sceneCamera.Object.Position;
        var roleDistance = Vector3.Distance(hero.position, eye);
        for (var i = 0; i < m_kHudList.Count; i++)
        {
            var plate = m_kHudList.GetAt(i).Value;
            if (plate.IsIdle) continue;
            var anchor = plate.m_playerTarget.Position;
            var distance = Vector3.Distance(anchor, eye);
            if (distance >= MostDistance || !IsInPicture(sceneCamera.WorldToViewport(anchor)))
            {
                plate.Park();
                continue;
            }
            plate.SetLocalScale(MathF.Min(roleDistance / distance, 1));
            plate.SetPosition(OnScreen(anchor + plate.m_heightPos));
        }
    }

    /// <summary>0 without a gid: such plates never show extra HP.</summary>
    private static float ExtraHpOf(long gid) =>
        gid > 0 && EntityManager.Instance.GetUpdateEntity(gid) is { } entity ? entity.GetTempHpRate() : 0;

    private static bool IsInPicture(Vector3 place) => place is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };

    private static Vector3 OnScreen(Vector3 point) => UIHudManager.WorldPosToScreenPos(point) with { Z = 0 };
}
