using System.Globalization;

/// <summary>Knows how portals connect the maps, and finds paths through several maps.</summary>
public sealed class CrossMoveManager : Singleton<CrossMoveManager>
{
    private readonly ConfigSerCsv<ConfigSerDataChar> _charConfigs = new("Char", true);
    private readonly ConfigSerCsv<ConfigSerDataSceneEntity> _entityConfigs = new("SceneEntity", true);

    /// <summary>The portals in each map.</summary>
    private readonly Dictionary<int, List<ConfigSerDataSceneEntity>> _portalDic = [];

    private readonly Dictionary<(int Source, int Destination), List<MoveInfo>> _pathDic = [];

    public CrossMoveManager()
    {
        InitConfig();
        InitPath();
    }

    public List<ConfigSerDataSceneEntity>? GetPortalsByMap(int mapId) => _portalDic.GetValueOrDefault(mapId);

    /// <summary>
    /// One entry for each map, with the portal through which the path leaves it. The place in the last map isn't set.
    /// </summary>
    public List<MoveInfo>? GetMoveInfoList(int srcMapId, int desMapId) => _pathDic.GetValueOrDefault((srcMapId, desMapId));

    public static List<MoveInfo> CopyMoveInfoList(List<MoveInfo> list) =>
        list.ConvertAll(static leg => new MoveInfo { desMapId = leg.desMapId, desPos = leg.desPos });

    /// <summary>A path through portals only; null if no portals lead to the map.</summary>
    public CrossMoveInfo? GetRunCrossMoveInfo(int srcMapId, int desMapId, Vector3 desPos, Action? cbArrived, bool isVector3Pos)
    {
        if (GetMoveInfoList(srcMapId, desMapId) is not { } known) return null;
        var legs = CopyMoveInfoList(known);
        legs[^1].desPos = desPos;
        return new CrossMoveInfo { moveInfoList = legs, cbArrived = cbArrived, isVector3Pos = isVector3Pos };
    }

    /// <summary>A path that starts with a jump into the map.</summary>
    public CrossMoveInfo GetJumpCrossMoveInfo(int desMapId, Vector3 desPos, Action? cbArrived, bool isVector3Pos) => new()
    {
        moveInfoList = [new MoveInfo { desMapId = desMapId, desPos = desPos }],
        cbArrived = cbArrived,
        isVector3Pos = isVector3Pos,
    };

    /// <summary>A path towards the portal that leads to the map; the server moves the hero into the map on the way.</summary>
    public CrossMoveInfo GetRunAndJumpCrossMoveInfo(int srcMapId, int desMapId, Vector3 desPos,
        Action? cbArrived, bool isVector3Pos)
    {
        var way = GetJumpCrossMoveInfo(desMapId, desPos, cbArrived, isVector3Pos);
        // Between maps of the same kind there are no portals.
        var start = srcMapId != desMapId && GetMoveInfoList(srcMapId, desMapId) is [var first, ..]
            ? first.desPos : WayOut(srcMapId);
        way.moveInfoList.Insert(0, new MoveInfo { desMapId = srcMapId, desPos = start });
        return way;
    }

    private Vector3 WayOut(int mapId) =>
        GetPortalsByMap(mapId) is [var portal, ..] ? Util.Float3ToVector3(portal.BornPos)
        : ScenesManager.Instance.GetConfigScene(mapId) is { } scene ? Util.Float3ToVector3(scene.BornPos1)
        : Vector3.Zero;

    private void InitConfig()
    {
        foreach (var config in _entityConfigs)
        {
            var charId = SceneLocalEntityManager.Instance.GetCharId(config.ID);
            if (_charConfigs.Find(charId) is not { } row) EngineLog.Error("策划哒哒，charid 没有配置 " + charId);
            else if ((EntityType)row.Type == EntityType.Portal) InitAddPortal(config);
        }
    }

    private void InitAddPortal(ConfigSerDataSceneEntity config)
    {
        if (!_portalDic.TryGetValue(config.BornScene, out var portals)) _portalDic[config.BornScene] = portals = [];
        portals.Add(config);
    }

    private void InitPath()
    {
        foreach (var mapId in _portalDic.Keys) SetMoveInfoList(mapId, mapId, []);
    }

    /// <summary>Follows every path that enters no map twice. Of several paths into one map the last one found is kept.</summary>
    private void SetMoveInfoList(int srcMapId, int mapId, List<MoveInfo> list)
    {
        list.Add(new MoveInfo { desMapId = mapId });
        _pathDic[(srcMapId, mapId)] = list;
        foreach (var portal in GetPortalsByMap(mapId) ?? [])
        {
            if (portal.Thing is not [var target, ..] || !int.TryParse(target, CultureInfo.InvariantCulture, out var next))
            {
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "SceneEntity {0} 的传送点没有目的场景", portal.ID);
                continue;
            }
            if (list.Exists(leg => leg.desMapId == next)) continue;
            var further = CopyMoveInfoList(list);
            further[^1].desPos = Util.Float3ToVector3(portal.BornPos);
            SetMoveInfoList(srcMapId, next, further);
        }
    }
}
