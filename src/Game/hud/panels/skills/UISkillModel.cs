/// <summary>
/// The hero that shows skills in a panel of the scripts. It has a single stage, which survives scene changes and is hidden during
/// them.
/// </summary>
[ForScripts]
public sealed class UISkillModel : Component
{
    public static SceneObject? UISkillModelGO;

    private static readonly Vector3 Facing = new(0, -30, 0);
    private static readonly bool resets = GameReset.Join(static () => UISkillModelGO = null);

    private readonly EventScope m_events = new();
    private UIModelData? _modelData;
    private EntityBase? entity;

    public static void SetActive(bool value) => UISkillModelGO.IfExists()?.Active = value;

    /// <param name="parent">Unused: `modelData` names the parent.</param>
    public void Init(SceneObject? parent, int heroType, UIModelData modelData)
    {
        (modelData.entityType, modelData.attrId, modelData.eulerAngles) = ((int)EntityType.SkillShow, heroType, Facing);
        _modelData = modelData;
        entity = UIModelManager.Instance.ShowModelEntity(modelData);
    }

    /// <summary>Shows a skill, unless another one is still being shown.</summary>
    public void UseSkill(int id, int lv)
    {
        if (_modelData is not null) UIModelManager.Instance.UseSkill(_modelData.key, id, lv);
    }

    public void Dispose()
    {
        m_events.Clear();
        if (UISkillModelGO == Object) UISkillModelGO = null;
        // If the hero was destroyed together with its stage, there is nothing to dispose of.
        if (_modelData is not null && (entity?.sceneObject.Exists() ?? false))
            UIModelManager.Instance.DisposeModel(_modelData.key);
        (_modelData, entity) = (null, null);
    }

    protected override void OnStart()
    {
        UISkillModelGO = Object;
        Object.SurvivesSceneChange = true;
        m_events.Listen(CoreEvent.SCENE_START_CHANGE_SCENE, () => ShowFigure(false));
        m_events.Listen(CoreEvent.SCENE_ENTER_SCENE, () => ShowFigure(true));
    }

    protected override void OnDestroy() => Dispose();

    private void ShowFigure(bool isShown)
    {
        if (entity is { sceneObject: { } figure } && figure.Exists()) figure.Active = isShown;
    }
}
