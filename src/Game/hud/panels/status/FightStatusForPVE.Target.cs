/// <summary>The boss's bar and buffs: visible from the first hit on the boss to its death.</summary>
public sealed partial class FightStatusForPVE
{
    private SceneObject? goTarget;
    private UiText? txtTargetName;
    private UiText? txtTargetLevel;
    private UiImage? imgTargetHead;
    private FightBar? targetStatus;
    private ArmorPips? _targetArmor;
    private BuffIconList? m_targetBuffs;
    private EntityInfo? targetEntity;

    /// <summary>Whether the boss was hit.</summary>
    private bool m_showTarget;

    public void UpdateTargetInfo(int id, string name, int level)
    {
        if (!goTarget.Exists()) return;
        (txtTargetName!.Text, txtTargetLevel!.Text) = (name, level.ToString());
    }

    private void InitTargetInfo(SceneObject target)
    {
        goTarget = target;
        (txtTargetName, txtTargetLevel) = (target.Find("txtName")!.Get<UiText>(), target.Find("txtLevel")!.Get<UiText>());
        imgTargetHead = target.Find("imgHead")!.Get<UiImage>();
        targetStatus = target.Find("item_Health")!.GetOrAdd<FightBar>();
        _targetArmor = new ArmorPips(target.Find("item_Armor/num")!);
        m_targetBuffs = new BuffIconList(target.Find("BuffIconList")!);
        target.Active = m_showTarget = false;
    }

    private void OnShowTargetStatus(EntityBase? target)
    {
        if (target is null) return;
        ShowOwnerOf(target);
        // A fighter that was removed and revived may have full HP at once, without a change of HP.
        UpdatePlayerInfo(target);
        if (target.power != EntityPowerMask.Boss) return;
        (m_showTarget, targetEntity) = (false, new EntityInfo(target));
        if (target.IsDead) return;
        UpdateTargetInfo(target.entityData.configId, target.name ?? "", target.level);
        SpriteManager.Instance.SetImage1(imgTargetHead, $"Boss_{target.entityData.modelId}");
        targetStatus!.Show(target);
        _targetArmor!.Show(target);
        // Otherwise the buffs of an earlier boss would stay visible.
        m_targetBuffs!.SetBuffIconList(target.GetBuffIconList());
    }

    private void OnHideTargetStatus(EntityBase entity)
    {
        ShowOwnerOf(entity);
        // The boss's part of the panel hides by itself when its bar is empty.
        if (targetEntity?.GID == entity.gid) targetEntity = null;
        UpdatePlayerInfo(entity);
        CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_DIE, entity.gid);
    }

    private void ShowFirstTarget()
    {
        if (m_showTarget) return;
        m_showTarget = true;
        ShowTarget();
    }

    private void ShowTarget() => goTarget!.Active = m_showTarget && !m_hideLeft && (EntityBase?)targetEntity is { IsDead: false };
}
