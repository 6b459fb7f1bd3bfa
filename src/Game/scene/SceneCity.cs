namespace MORV.SceneExt;

/// <summary>A scene where players meet: the hero, the other players, and the reports of the hero's position.</summary>
public partial class SceneCity : SceneBase
{
    /// <summary>Seconds between two reports, and also the distance that the hero must have moved for one.</summary>
    private const float m_PosGap = 1;
    private const float GapOfScripts = 0.5f;

    private float m_PosTick = m_PosGap;

    /// <summary>The positions that the server and the scripts were told last.</summary>
    private Vector3 m_Pos_1, m_Pos_2;

    public override void OnInitialize(LoadingData loadingData)
    {
        base.OnInitialize(loadingData);
        var city = CityModel.Instance;
        if (GetEntityRole() is null && city.SelfData is { } self) AddEntity(DataOf(self, EntityType.Role));
        foreach (var player in city.PlayerDataDic.Values) AddToLine(player);
        _isInit = true;
        InitUI();
        if (loadingData is { preSceneType: SceneType.Fight, sceneType: SceneType.City })
        {
            FightHud.ClearFightHudElement();
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_ENTER_CITY_FROM_FIGHT);
        }
        if (GetEntityRole() is { } role) ReportPosition(role.position);
    }

    public override void OnUpdate(float deltaTime)
    {
        base.OnUpdate(deltaTime);
        // The last report may have been lost with the connection, so the next one goes out wherever the hero is.
        if (!LoginManager.Instance.isConnectSuccess) m_Pos_1 = new Vector3(float.PositiveInfinity);
        if (!isActive || ScenesManager.Instance.IsLoading || (m_PosTick -= deltaTime) > 0) return;
        m_PosTick = m_PosGap;
        SyncRolePosition();
    }

    public override void OnDestory()
    {
        if (!isActive) return;
        ForgetVisible();
        CityModel.Instance.Clear();
        base.OnDestory();
    }

    /// <summary>Reports the hero's position to the server and to the scripts, each only if the hero moved far enough.</summary>
    public void SyncRolePosition()
    {
        if (GetEntityRole() is not { position: var place }) return;
        // A report without a connection would be lost, and others would see the hero at the old place until the next walk.
        if (LoginManager.Instance.isConnectSuccess && place.DistanceOnXZ(m_Pos_1) > m_PosGap)
        {
            NetAppLayer.Instance.SendTos(new m_map_move_tos { x = place.X, y = place.Y, z = place.Z, map_id = sceneId });
            m_Pos_1 = place;
        }
        if (place.DistanceOnXZ(m_Pos_2) <= GapOfScripts) return;
        m_Pos_2 = place;
        ReportPosition(place);
    }

    protected override void DoLoadFinishAction()
    {
        if (GetLoadingData() is { sceneType: SceneType.City, preSceneType: SceneType.City }) MoveManager.CheckCrossMove();
    }

    private static void ReportPosition(Vector3 place)
    {
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_ROLE_POS_CHANGE, place);
        CoreDispatcher.Dispatch(CoreEvent.C2L_ROLE_POS_CHANGE, place);
    }
}
