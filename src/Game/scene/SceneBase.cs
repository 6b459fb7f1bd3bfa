using Engine;
using GameEvent;

namespace MORV.SceneExt;

/// <summary>
/// One kind of scene, entered and left many times. It builds itself from the request that led to it and takes everything down again
/// when it is left.
/// </summary>
[ForScripts]
public partial class SceneBase
{
    /// <summary>Updates from the moment when everybody stands until the scene may act on it.</summary>
    private const int FramesBeforeLoadFinish = 3;

    private LoadingData _loadingData = new();
    private int _waitFrame;
    private bool _isFinishInitEntity;

    /// <summary>Set by scenes that create their hero and players themselves, once they have.</summary>
    protected bool _isInit;

    /// <summary>Between being entered and being left.</summary>
    public bool isActive { get; private set; }

    /// <summary>Stops the scene's time and what it stages; who comes in and the surroundings go on.</summary>
    public bool isPause { get; set; }

    /// <summary>Seconds since the scene was entered, pauses left out.</summary>
    public float tick { get; private set; }

    public int sceneId { get; set; }

    public long mapParam { get; set; }

    /// <summary>The request that led here.</summary>
    public LoadingData GetLoadingData() => _loadingData;

    public virtual void OnInitialize(LoadingData loadingData)
    {
        _loadingData = loadingData;
        // Gap: the player may walk again from here on.
        tick = 0;
        isActive = true;
        isPause = false;
        (sceneId, mapParam) = (loadingData.sceneId, loadingData.mapParam);
        // Gap: in this order the scene listens for entities that come and go, queues its own people, gets its drops, the memory of
        // its AI, its chapter, its areas with the camera's border, and its walk grid.
        AudioManager.Instance.PlayCurSceneBgMusic();
        InitSceneWall();
        // Gap: the joystick shows in cities and fights, and hides elsewhere.
        OnInitializeByType(loadingData);
        // Gap: light, weather and water are set up as the scene's art says.
    }

    public virtual void OnUpdate(float deltaTime)
    {
        if (!isActive) return;
        // Gap: one waiting entity comes in here a frame; the scripts hear when the last one has.
        if (!_isFinishInitEntity)
        {
            _isFinishInitEntity = true;
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_ENTITY_INIT_FINISH, sceneId);
        }
        // Gap: unless paused, the scene also answers clicks and its chapter goes on.
        if (!isPause) tick += deltaTime;
        if (_isInit && _waitFrame < FramesBeforeLoadFinish && ++_waitFrame == FramesBeforeLoadFinish) DoLoadFinishAction();
        // Gap: those who follow the team line up, the camera's softened move ends, the surroundings change.
    }

    public virtual void OnLateUpdate(float deltaTime)
    {
        // Gap: shadows, weather and water are drawn for the current scene.
    }

    /// <summary>Does nothing for a scene that was left already: what stands now belongs to another one.</summary>
    public virtual void OnDestory()
    {
        if (!isActive) return;
        _waitFrame = 0;
        isActive = _isInit = _isFinishInitEntity = false;
        // Gap: surroundings, chapter, listeners, entities, projectiles, hit areas, effects, fight sounds and all records of them end
        // in this order.
        AudioManager.Instance.StopBgMusic();
        _SceneWallDic = null;
    }

    /// <summary>Places the camera behind the role, once the scene is there to be seen.</summary>
    public virtual void InitCameraFollow()
    {
        // Gap: the camera follows the role with the settings of the scene's row.
    }

    /// <summary>What a kind of scene builds beyond the rest.</summary>
    protected virtual void OnInitializeByType(LoadingData loadingData) { }

    /// <summary>Called once, a little after the scene said that its players stand.</summary>
    protected virtual void DoLoadFinishAction() { }
}
