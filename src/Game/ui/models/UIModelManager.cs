using System.Globalization;
using MORV.AvatarExt;

/// <summary>
/// Figures in panels, each under a key that the panel chooses. They are entities of the `EntityManager`; templates and scripts
/// draw them into the panel.
/// </summary>
[ForScripts]
public sealed class UIModelManager : Singleton<UIModelManager>
{
    private static readonly Vector3 BodySize = new(0.5f, 2, 0.5f);

    private readonly Dictionary<string, EntityBase> _entityDic = [];
    private readonly Dictionary<long, string> _gidDic = [];

    static UIModelManager() => World.ThingsDestroyed += static () =>
    {
        if (Exists) Instance.ForgetDestroyed();
    };

    public UIModelManager() => CoreDispatcher.AddEventListener<long>(CoreEvent.ENTITY_UI_MODEL_LOADED, OnEntityUIModelLoaded);

    /// <summary>Shows a figure, or changes the look of the one that the key already has.</summary>
    [NotForScripts]
    public EntityBase? ShowModelEntity(UIModelData data)
    {
        var look = LookManager.Instance.GetLookDataByUIModelData(data);
        var entity = KeepOrRemove(data);
        if (entity is null)
        {
            entity = Create(data, look);
            if (entity is null) return null;
        }
        else
        {
            if (look is not null) LookManager.Instance.SetEntityFashion(entity, look);
            OnEntityUIModelLoaded(entity.gid);
        }
        // A listener to the loaded model may have removed the figure, or shown another one under its key.
        if (Find(data.key) != entity) return Find(data.key);
        var figure = entity.sceneObject;
        if (data.parent.Exists()) figure.SetParent(data.parent);
        (figure.LocalPosition, figure.LocalAngles, figure.LocalScale) = (data.position, data.eulerAngles, data.scale);
        return entity;
    }

    public SceneObject? ShowModel(UIModelData data) => ShowModelEntity(data)?.sceneObject;

    /// <summary>Lets a figure's animations run even if no camera shows it.</summary>
    public void EnableForceUpdate(string key, bool enable)
    {
        if (Find(key) is { } entity) SetForceUpdate(entity, enable);
    }

    public void DisposeModel(string key)
    {
        if (Find(key) is not { } entity)
        {
            GameLogManager.Instance.LogWarning(
                GameLogDefine.Default, $"UIModel Dispose Error:{key}, _entityDic does not have this value");
            return;
        }
        _entityDic.Remove(key);
        _gidDic.Remove(entity.gid);
        if (!entity.sceneObject.Exists())
        {
            GameLogManager.Instance.LogError(
                GameLogDefine.Default, $"UIModel Dispose Error:{key}, entity is null or entity.sceneObject is null");
            entity.OnDispose();
            return;
        }
        SetForceUpdate(entity, false);
        ScenesManager.Instance.RemoveEntity(entity);
    }

    /// <summary>Shows a skill, unless another one is still being shown.</summary>
    public void UseSkill(string key, int skillId, int level)
    {
        if (Find(key) is not { } entity || entity.GetCurrentSkill() is { isExecuting: true }) return;
        entity.SetSkillCDTick(skillId, 0);
        entity.UseSkill(skillId, level, 0, Vector3.Zero, true);
    }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public void SetAnimatorController(string key, string? controllerName) { }

    public void SetAnimatorState(string key, int state) => Find(key)?.SetAnimatorState(state);

    public void SetVisible(string key, bool visible) => Find(key)?.SetVisible(visible);

    /// <summary>Forgets all keys; the figures stay.</summary>
    public void Clear() => _entityDic.Clear();

    internal void OnEntityUIModelLoaded(long gid)
    {
        if (_gidDic.TryGetValue(gid, out var key)) CoreDispatcher.DispatchToLua($"{CoreEvent.C2L_ENTITY_UI_MODEL_LOADED},{key}");
    }

    private static void SetForceUpdate(EntityBase entity, bool enable)
    {
        if (entity.sceneObject.GetBelow<ModelPropsProxy>(hiddenToo: true)?.Renderer is SkinnedRenderer renderer)
            renderer.UpdatesOffScreen = enable;
    }

    /// <summary>Null also if other code removed the figure and it stands under another key by now.</summary>
    private EntityBase? Find(string key) =>
        _entityDic.GetValueOrDefault(key) is { } entity && _gidDic.GetValueOrDefault(entity.gid) == key ? entity : null;

    /// <summary>The key's figure, if only its look has to change; otherwise it is removed and the result is null.</summary>
    private EntityBase? KeepOrRemove(UIModelData data)
    {
        if (Find(data.key) is not { } entity) return null;
        if (EntityManager.Instance.GetUpdateEntity(entity.gid) != entity)
        {
            _gidDic.Remove(entity.gid);
            _entityDic.Remove(data.key);
            return null;
        }
        if (entity.sceneObject.Exists() && entity.entityData.modelId == (data.lookDataForLua?.modelId ?? 0)) return entity;
        DisposeModel(data.key);
        return null;
    }

    private EntityBase? Create(UIModelData data, LookData? look)
    {
        var gid = SceneBase.GID;
        var record = new EntityData
        {
            isUIEntity = true,
            name = gid.ToString(CultureInfo.InvariantCulture),
            entityType = (EntityType)data.entityType,
            attrId = data.attrId,
            bodySize = BodySize,
            boxSize = BodySize,
            lifeTime = -1,
            gid = gid,
            display = new int[5],
        };
        if (look is not null) LookManager.Instance.SetEntityDataFashion(record, look);
        if (EntityManager.Instance.CreateEntity(record.entityType, gid) is not { } entity) return null;
        (_entityDic[data.key], _gidDic[gid]) = (entity, data.key);
        entity.InitData(record);
        return entity;
    }

    /// <summary>
    /// Forgets figures that were destroyed with their panel. Figures outlive scenes, so they would be updated forever.
    /// </summary>
    private void ForgetDestroyed()
    {
        foreach (var (gid, key) in _gidDic)
        {
            var entity = EntityManager.Instance.GetUpdateEntity(gid);
            if (entity?.sceneObject.Exists() ?? false) continue;
            if (Find(key)?.gid == gid) _entityDic.Remove(key);
            _gidDic.Remove(gid);
            entity?.OnDispose();
        }
    }
}
