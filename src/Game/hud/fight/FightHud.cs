using System.Globalization;

namespace UIHud;

/// <summary>
/// The numbers that fly off fighters. A number stays over the place where it appeared while the camera moves on.
/// </summary>
public static class FightHud
{
    private const int MostIdle = 512;
    private const int FLAGS_BEGIN = (int)HUD_UPDATE_CONFIG_CONTENT.FLAGS_BEGIN;

    /// <summary>
    /// Idle numbers. The one that ended last is reused first, since its data is most likely still in the processor's cache.
    /// </summary>
    private static readonly Stack<FightHudElement> m_kFightHudQueueRecycle = [];
    private static SceneObject? fightHudRoot;
    private static SceneObject? fightHudTemplate;
    private static SceneObject? fightHudDropTemplate;
    private static Camera? sceneCamera;
    private static Dictionary<(int Hud, int Player), ConfigSerDataHud>? msConfSerHud;

    /// <summary>The hero's position in the world and on the screen when the numbers were last moved.</summary>
    private static Vector3 fightHudRootPos, fightHudPos;

    private static readonly bool resets = GameReset.Join(static () =>
    {
        m_kFightHudQueueRecycle.Clear();
        (fightHudRoot, fightHudTemplate, fightHudDropTemplate, sceneCamera, msConfSerHud) = (null, null, null, null, null);
    });

    public static void InitFightHud(SceneObject root, Camera camera)
    {
        ClearFightHudElement();
        (fightHudRoot, sceneCamera) = (root.Find("FightHudContent")!, camera);
        var templates = fightHudRoot.Get<ElementList>()!;
        (fightHudTemplate, fightHudDropTemplate) =
            (UtilsForUI.GetElementSceneObject(templates, 0)!, UtilsForUI.GetElementSceneObject(templates, 1)!);
        fightHudTemplate.Active = fightHudDropTemplate.Active = false;
        msConfSerHud = [];
        foreach (var row in new ConfigSerCsv<ConfigSerDataHud>("Hud", true))
            msConfSerHud[(row.FightHudType, row.PlayerType)] = row;
    }

    /// <summary>Lets a number fly off the target of a hit.</summary>
    /// <param name="row">The number's look; null only for experience, which has a look of its own.</param>
    public static void AddFightHudElement(SceneObject target, int value, float height, ConfigSerDataHud? row,
        EntityBase? attacker, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        if (!fightHudRoot.Exists()) return;
        fightHudRoot.Active = true;
        if (secondType == HUD_UPDATE_CONFIG_CONTENT.DROP_EXP_TEXT)
        {
            var words = new FightHudDropElement(Copy(fightHudDropTemplate!));
            words.ShowFightHud(value, UIHudManager.WorldPosToScreenPos(target.Position + new Vector3(0, height, 0)));
            return;
        }
        if (row is null) return;
        if (!m_kFightHudQueueRecycle.TryPop(out var element)) element = new FightHudElement(Copy(fightHudTemplate!));
        if (!element.SetHurtIamge(value, row, secondType))
        {
            RemoveFightHudElement(element);
            return;
        }
        var start = UIHudManager.WorldPosToScreenPos(target.Position + new Vector3(0, 0.5f * height, 0));
        var direction = Vector3.Zero;
        if (attacker is not null)
        {
            var from = UIHudManager.WorldPosToScreenPos(attacker.position);
            direction = (UIHudManager.WorldPosToScreenPos(target.Position) - from).Normalized();
            if (row.FightHudType == (int)FIGHT_HUD_TYPE.EXP) start += new Vector3(180, 100, 0);
        }
        if (secondType == HUD_UPDATE_CONFIG_CONTENT.SHUANG_JI)
        {
            start += new Vector3(10, -10, 0);
            direction += new Vector3(0.05f, 0.05f, 0);
        }
        element.ShowFightHud(start, direction);
    }

    /// <summary>Keeps an idle number for the next hit, up to a maximum.</summary>
    public static void RemoveFightHudElement(FightHudElement element)
    {
        if (m_kFightHudQueueRecycle.Count >= MostIdle)
        {
            element.Destroy();
            return;
        }
        element.Park();
        m_kFightHudQueueRecycle.Push(element);
    }

    /// <summary>Destroys idle numbers after a fight. Numbers in flight end by themselves.</summary>
    public static void ClearFightHudElement()
    {
        while (m_kFightHudQueueRecycle.TryPop(out var element)) element.Destroy();
        if (fightHudRoot.Exists()) fightHudRoot.Active = false;
    }

    public static ConfigSerDataHud? GetConfSerHud(FIGHT_HUD_TYPE hudType, PLAYER_TYPE playerType) =>
        GetConfSerHud((int)hudType, (int)playerType);

    public static ConfigSerDataHud? GetConfSerHud(int hudType, int playerType) =>
        msConfSerHud?.GetValueOrDefault((hudType, playerType));

    /// <summary>Chooses a number's look from the server's flags of the hit.</summary>
    public static FIGHT_HUD_TYPE CompareFightHitHud(int[]? args)
    {
        var strongest = (int)FIGHT_HUD_TYPE.NORMAL;
        foreach (var flag in args ?? [])
            if (flag < FLAGS_BEGIN && flag > strongest) strongest = flag;
        return (FIGHT_HUD_TYPE)strongest;
    }

    /// <summary>Chooses the addition to the number from the server's flags of the hit.</summary>
    public static HUD_UPDATE_CONFIG_CONTENT CompareFightHitSecondHud(int[]? args)
    {
        var strongest = 0;
        foreach (var flag in args ?? [])
            if (flag > FLAGS_BEGIN && flag > strongest) strongest = flag;
        return (HUD_UPDATE_CONFIG_CONTENT)strongest;
    }

    public static void StartUpdateRoleScreenPos(Vector3 rolePosition)
    {
        fightHudRootPos = rolePosition;
        if (sceneCamera.Exists()) fightHudPos = sceneCamera.WorldToScreen(rolePosition);
        if (fightHudRoot.Exists()) fightHudRoot.LocalPosition = Vector3.Zero;
    }

    /// <summary>Moves all numbers as far as the world has moved on the screen, since the camera follows the hero.</summary>
    public static void SetUpdateRoleScreenPos(Vector3 rolePosition)
    {
        if (!fightHudRoot.Exists() || !sceneCamera.Exists()
            || ScenesManager.Instance.currHudSceneType == HUD_SCENE_TYPE.MAIN) return;
        // The camera lags behind the hero, so the hero's own movement would be the wrong distance.
        var shift = sceneCamera.WorldToScreen(fightHudRootPos) - fightHudPos;
        fightHudRoot.LocalPosition += shift with { Z = 0 };
        (fightHudRootPos, fightHudPos) = (rolePosition, sceneCamera.WorldToScreen(rolePosition));
    }

    private static SceneObject Copy(SceneObject template)
    {
        var copy = UtilsForUI.AddChild(fightHudRoot, template.Copy(fightHudRoot))!;
        copy.Active = true;
        return copy;
    }
}
