/// <summary>
/// Shows an important entity: the camera moves from the hero to the entity and back, a banner names it, and a fight is paused.
/// Showcases run one after another. They wait for the end of a change of scene, a pause of the fight, and a story,
/// which hides all entities.
/// </summary>
public sealed partial class ShowImportantEntity : Component
{
    private const string ModelKey = "ShowImportantEntity";
    private const int Idle = -1;

    private static readonly List<(ShowImportantEntity Showcase, Action Begin)> Waiting = [];
    private static readonly bool resets = GameReset.Join(static () =>
    {
        Waiting!.Clear();
        running = null;
    });

    private static ShowImportantEntity? running;

    private List<CameraParameter> m_tempFrameList = [];
    private int m_frameGroupIndex = Idle;
    private float m_frameTime;
    private int m_posType;
    private int m_sceneNpcId;
    private int m_voiceID;
    private float m_delayTime;
    private bool m_isDispose;

    internal static bool IsShowing => running is not null;

    private static CameraSmoothManager Cameras => CameraSmoothManager.Instance;

    private bool IsMonster => m_sceneNpcId == 0;

    public void SetMonsterUIModelData(int modelId, int bodySkinId, int bodyMatId) =>
        SetNpcUIModelData(0, modelId, bodySkinId, bodyMatId);

    public void SetNpcUIModelData(int npcId, int modelId, int bodySkinId, int bodyMatId)
    {
        m_sceneNpcId = npcId;
        look = new LookDataForLua { modelId = modelId, bodySkinId = bodySkinId, bodyMatId = bodyMatId };
    }

    /// <param name="effect">The banner's effect.</param>
    /// <param name="des">The banner's text.</param>
    /// <param name="content">The camera's moments, for <see cref="CameraParameter.StringToList"/>.</param>
    /// <param name="delay">Seconds until the voice plays.</param>
    /// <param name="isDispose">Whether the component is destroyed at the end.</param>
    public void StartFrame(string effect, string des, string content, int voice, float delay, bool isDispose)
    {
        var frames = CameraParameter.StringToList(content);
        Waiting.Add((this, () => Begin(effect, des, frames, voice, delay, isDispose)));
        BeginNext();
    }

    /// <summary>Plays a row of "EntityStage" once.</summary>
    internal void StartFrame(ConfigSerDataEntityStage stage) => StartFrame(stage.ShowStageEffect, stage.ShowStageDes,
        stage.ShowStage, stage.Voice, stage.Delay / Constants.UnitOfTime, isDispose: true);

    /// <summary>Begins showcases that had to wait.</summary>
    protected override void OnStep() => BeginNext();

    private void Begin(string effect, string des, List<CameraParameter> frames, int voice, float delay, bool isDispose)
    {
        running = this;
        // The next scene may begin with a pause of its own, which a later end of the showcase would lift.
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, End);
        (m_effectName, m_des, m_voiceID, m_delayTime, m_isDispose) = (effect, des, voice, delay, isDispose);
        ViewTree.HudCanvas?.Active = false;
        CameraManager.Instance.HideRoleAndPlayerCullingMask();
        ViewTree.ImportantEntityUICanvas.Active = true;
        ViewTree.ImportantEntityUIMask.Active = true;

        m_tempFrameList = [CurrentView(), .. frames];
        (m_frameGroupIndex, m_frameTime, m_posType) = (0, 0, 2);
        Cameras.EndEffectsOfHits();
        Cameras.Enabled = false;
        GlobalTimer.Instance.AddUpdateAction(OnFrameUpdate);
        if (IsMonster) CTimerManager.Instance.SetPause(int.MaxValue, isForce: true);
        // Called last, so that an error here can't stop the camera's way back.
        LoadBanner();
    }

    private static CameraParameter CurrentView()
    {
        var follow = Cameras.Follow;
        return new CameraParameter
        {
            frame = 1,
            distance = follow.cameraDis,
            fov = follow.cameraFOV,
            horAngle = follow.cameraHorAngle,
            verAngle = follow.cameraVerAngle,
        };
    }

    /// <summary>The last moment, with the values of the follow camera, which takes over there, and the usual shakes.</summary>
    private static CameraParameter ViewAtEnd(CameraParameter last)
    {
        var follow = Cameras.Follow;
        return new CameraParameter
        {
            frame = last.frame,
            posType = last.posType,
            openShake = last.openShake,
            showEffect = last.showEffect,
            hideUI = last.hideUI,
            showTxt = last.showTxt,
            distance = follow.distance,
            fov = follow.FOV,
            horAngle = follow.horAngle,
            verAngle = follow.verAngle,
        };
    }

    private void OnFrameUpdate(float delta)
    {
        if (m_voiceID > 0 && (m_delayTime -= delta) <= 0)
        {
            AudioManager.Instance.PlayVoice(m_voiceID);
            m_voiceID = 0;
        }
        var hero = EntityManager.Instance.EntityRole;
        if (!IsRunning || hero is null || m_frameGroupIndex + 1 >= m_tempFrameList.Count) End();
        else Step(delta, hero.position);
    }

    private void Step(float delta, Vector3 hero)
    {
        var (from, to) = (m_tempFrameList[m_frameGroupIndex], m_tempFrameList[m_frameGroupIndex + 1]);
        // Read only now, since a boss may choose its own view after the beginning.
        if (m_frameGroupIndex + 2 == m_tempFrameList.Count) to = ViewAtEnd(to);
        m_frameTime += delta;
        var frame = (int)MathF.Ceiling(m_frameTime * GlobalTimer.FIXED_UPDATE_FRAME);
        if (frame != 1 && frame >= to.frame) m_frameGroupIndex++;
        // Two moments at the same time are a cut.
        var share = to.frame > from.frame ? Math.Clamp((float)(frame - from.frame) / (to.frame - from.frame), 0, 1) : 1;
        if (to.posType is 1 or 2) m_posType = to.posType;
        var objectShare = to.posType switch { 1 => share, 2 => 1 - share, _ => m_posType == 1 ? 1 : 0 };
        ShowBanner(to);
        SetOtherUIActive(!to.hideUI);

        var (shake, roll) = to.openShake ? Shake(to.sceneShakeOffset, to.sceneShakeFrequency) : default;
        MoveBanner(to.openShake ? Shake(to.uiShakeOffset, to.uiShakeFrequency).Offset : Vector3.Zero);
        Cameras.Follow.SetCameraFollowImme(Vector3.Lerp(hero, Object.Position, objectShare),
            float.Lerp(from.distance, to.distance, share), float.Lerp(from.fov, to.fov, share),
            float.Lerp(from.horAngle, to.horAngle, share), float.Lerp(from.verAngle, to.verAngle, share), shake, roll);

        // The shake gets weaker until `to` is reached.
        (Vector3 Offset, float Roll) Shake(float range, int frequency)
        {
            if (frequency <= 0) return default;
            var (left, period) = ((to.frame - from.frame) * (1 - share) / GlobalTimer.FIXED_UPDATE_FRAME, 1f / frequency);
            var strength = (1 - share) * range * RandomSource.Range(0.8f, 1.6f);
            return (new Vector3(CameraCtrlFollow.TriFun(left + RandomSource.Range(0, period), strength, period), 0, 0),
                CameraCtrlFollow.TriFun(left, range * 0.3f, period));
        }
    }

    /// <summary>Restores the game's view, also after a showcase that was interrupted.</summary>
    private void End()
    {
        running = null;
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, End);
        m_frameGroupIndex = Idle;
        GlobalTimer.Instance.RemoveUpdateAction(OnFrameUpdate);
        ClearEffect();
        SetOtherUIActive(true);
        ViewTree.ClearImportantEntityUI();
        Cameras.StopCameraGaussBlur();
        ViewTree.HudCanvas?.Active = true;
        CameraManager.Instance.RestoreCullingMask();
        if (EntityManager.Instance.EntityRole is { } hero) Cameras.Follow.SetCameraFollowImme(hero.position);
        Cameras.Enabled = true;
        if (IsMonster) CTimerManager.Instance.ResetTimeScale();
        else
        {
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_START_AFTER_SHOW_ENTITY,
                $"{CoreEvent.C2L_GUIDE_START_AFTER_SHOW_ENTITY},{m_sceneNpcId}");
        }
        if (m_isDispose) Destroy();
        BeginNext();
    }

    private static void BeginNext()
    {
        if (running is not null || ScenesManager.Instance.IsLoading || ScenesManager.IsStandingStill) return;
        Waiting.RemoveAll(static next => next.Showcase.IsDestroyed);
        var at = Waiting.FindIndex(static next => next.Showcase.IsRunning);
        if (at < 0) return;
        var begin = Waiting[at].Begin;
        Waiting.RemoveAt(at);
        begin();
    }
}
