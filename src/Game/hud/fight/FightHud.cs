using System.Globalization;

namespace UIHud;

/// <summary>The numbers that fly off fighters. They stay over the place where they appeared while the hero runs on.</summary>
public static class FightHud
{
    private const int MostIdle = 512;
    private const int FLAGS_BEGIN = (int)HUD_UPDATE_CONFIG_CONTENT.FLAGS_BEGIN;

    /// <summary>The last one to end is the first to fly again, while the processor still has it at hand.</summary>
    private static readonly Stack<FightHudElement> m_kFightHudQueueRecycle = [];
    private static SceneObject? fightHudRoot;
    private static SceneObject? fightHudTemplate;
    private static SceneObject? fightHudDropTemplate;
    private static Camera? sceneCamera;
    private static Dictionary<(int Hud, int Player), ConfigSerDataHud>? msConfSerHud;

    /// <summary>Where the hero was when the layer was last moved, in the world and on the screen.</summary>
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
        foreach (var row in new ConfigSerCsv<ConfigSerDataHud>("Hud", true)) msConfSerHud[(row.FightHudType, row.PlayerType)] = row;
    }

    /// <summary>Lets a number fly off the target of a hit.</summary>
    /// <param name="row">How it looks; experience does without.</param>
    public static void AddFightHudElement(SceneObject target, int value, float height, ConfigSerDataHud? row, EntityBase? attacker,
        HUD_UPDATE_CONFIG_CONTENT secondType)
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
            direction = (UIHudManager.WorldPosToScreenPos(target.Position) - UIHudManager.WorldPosToScreenPos(attacker.position)).Normalized();
            if (row.FightHudType == (int)FIGHT_HUD_TYPE.EXP) start += new Vector3(180, 100, 0);
        }
        if (secondType == HUD_UPDATE_CONFIG_CONTENT.SHUANG_JI)
        {
            start += new Vector3(10, -10, 0);
            direction += new Vector3(0.05f, 0.05f, 0);
        }
        element.ShowFightHud(start, direction);
    }

    /// <summary>Keeps a number for the next hit, but not all that one great moment called for.</summary>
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

    /// <summary>After fights. Numbers that still fly end their flight.</summary>
    public static void ClearFightHudElement()
    {
        while (m_kFightHudQueueRecycle.TryPop(out var element)) element.Destroy();
        if (fightHudRoot.Exists()) fightHudRoot.Active = false;
    }

    public static ConfigSerDataHud? GetConfSerHud(FIGHT_HUD_TYPE hudType, PLAYER_TYPE playerType) =>
        GetConfSerHud((int)hudType, (int)playerType);

    public static ConfigSerDataHud? GetConfSerHud(int hudType, int playerType) => msConfSerHud?.GetValueOrDefault((hudType, playerType));

    /// <summary>How the number of a hit looks, by the server's list of what the hit was.</summary>
    public static FIGHT_HUD_TYPE CompareFightHitHud(int[]? args)
    {
        var strongest = (int)FIGHT_HUD_TYPE.NORMAL;
        foreach (var flag in args ?? [])
            if (flag < FLAGS_BEGIN && flag > strongest) strongest = flag;
        return (FIGHT_HUD_TYPE)strongest;
    }

    /// <summary>What the number says besides.</summary>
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

    /// <summary>Moves all numbers by as much as the world has moved on the screen, since the camera follows the hero.</summary>
    public static void SetUpdateRoleScreenPos(Vector3 rolePosition)
    {
        if (!fightHudRoot.Exists() || !sceneCamera.Exists() || ScenesManager.Instance.currHudSceneType == HUD_SCENE_TYPE.MAIN) return;
        // The camera lags behind the hero: the numbers move as far as the world did in the picture, not as far as the hero.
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
