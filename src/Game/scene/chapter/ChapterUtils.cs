namespace MORV.SceneExt;

/// <summary>Helpers that conditions and triggers of a chapter share.</summary>
public static class ChapterUtils
{
    internal const int AnyLoop = -1;

    internal const string CampTip = "阵营类型 所有阵营 -1; 自己 1; 友军（除自己） 2; 敌军 4";
    internal const string PowerTip = "Power类型 所有能力 -1; 普通（C级） 1; 精英（B级） 2; BOSS（A级） 4; Hero（S级） 8";
    internal const string NumTip = "数量（-1代表所有）";

    /// <summary>The groups of a node are numbered within one hundred.</summary>
    internal const int GroupsOfNode = 100;

    private static readonly string[] EntityTypeNames =
    [
        "主角_1 = 1", "玩家_2 = 2", "宠物_3 = 3", "主城NPC_4 = 4", "关卡NPC_5 = 5", "关卡引导者_6 = 6", "怪物_7 = 7", "Buff_8 = 8",
        "掉落_9 = 9", "关卡触发点_10 = 10", "陷阱_11 = 11", "击碎物_12 = 12", "爆炸物_13 = 13", "阻挡墙_14 = 14", "传送门_15 = 15",
        "技能展示_16 = 16", "时装展示_17 = 17", "玩家镜像_18 = 18", "主角镜像_19 = 19", "机器人_20 = 20", "塔_21 = 21",
        "模型UI展示_22 = 22", "剧情主角_24 = 24",
    ];

    internal static readonly string EntityTypeTip = string.Join(",\r\n        ", EntityTypeNames.Prepend("Entity类型 全部 = -1"));

    /// <summary>The current fight, if it runs on this client without the server; otherwise null.</summary>
    internal static SceneFight? OwnFight =>
        ScenesManager.Instance.currHudSceneType == HUD_SCENE_TYPE.COPY ? ScenesManager.Instance.currentScene as SceneFight : null;

    /// <summary>The group of the entities that a node sends in a loop.</summary>
    internal static int GroupOf(int node, int loop) => node * GroupsOfNode + loop;

    /// <summary>Whether a compares to b as the type says.</summary>
    public static bool Compare(ChapterConditionEntityCompareType compareType, int b, int a) => compareType switch
    {
        ChapterConditionEntityCompareType.Equal => a == b,
        ChapterConditionEntityCompareType.Greater => a > b,
        ChapterConditionEntityCompareType.GreaterOrEqual => a >= b,
        ChapterConditionEntityCompareType.Less => a < b,
        ChapterConditionEntityCompareType.LessOrEqual => a <= b,
        _ => false,
    };

    /// <summary>Rounded down; 0 if the maximum is 0.</summary>
    internal static int PercentOf(int value, int maximum) => maximum > 0 ? (int)(value * 100L / maximum) : 0;

    /// <summary>Finds one monster by its number, or all entities of a type; false for an unknown number.</summary>
    internal static bool Find(
        List<BornEntity> found, SceneBase scene, int protoId, EntityType type, int campMask, int powerMask, int node, int loop)
    {
        found.Clear();
        if (protoId > 0)
        {
            if (!scene.FindBorn(protoId, out var born)) return false;
            found.Add(born);
        }
        else if (scene is SceneFight fight)
        {
            Find(found, fight, type, campMask, powerMask, node, loop);
        }
        return true;
    }

    /// <summary>
    /// Finds all entities of a type, dead or alive, that a node sent since the given loop; node 0 means all nodes.
    /// </summary>
    internal static void Find(List<BornEntity> found, SceneFight fight, EntityType type, int campMask, int powerMask,
        int node, int loop)
    {
        found.Clear();
        var own = Global.Instance.roleId is not 0 and var id ? id : fight.GetEntityRoleData()?.gid ?? 0;
        fight.FindBorn(found, new BornFilter(
            type == EntityType.All ? -1 : 1 << (int)type, campMask, powerMask, own, EntityCampMask.Self,
            GroupOf(node, loop == AnyLoop ? 0 : loop), GroupOf(node, GroupsOfNode - 1)));
    }
}
