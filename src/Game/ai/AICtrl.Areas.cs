namespace MORV.EntityExt;

/// <summary>The areas in which the entity notices enemies, and the marks that show these areas.</summary>
public sealed partial class AICtrl
{
    private const int Circle = 0;
    private const int Sector = 1;
    private const int AllAround = 360;

    /// <summary>Enemies are noticed only within this height above and below the entity's feet.</summary>
    private const float HeightOfView = 5;

    private readonly List<EntityInfo> _alertEntities = [];
    private readonly Mark guardMark = new();
    private readonly Mark alertMark = new();

    /// <summary>The enemies that the last check found in the guarded area.</summary>
    [NotForScripts]
    public List<EntityInfo> AlertEntities => _alertEntities;

    /// <summary>Adds aggro for every enemy within `CombatRange`; true if there is any enemy.</summary>
    public bool DoCombatArea()
    {
        if (Entity.CombatRange <= 0) return false;
        var found = ListHelper<EntityTargetData>.DefaultList;
        var any = FindEnemies(found, AllAround, Entity.CombatRange);
        foreach (var target in found)
            if (target.entity.canBeAttack) AddAggroTarget(target.entity, 1);
        found.Clear();
        return any;
    }

    /// <summary>Finds the enemies in the guarded area; true if there are any.</summary>
    public bool DoGuardArea()
    {
        if (!GetGuardArea(out var angle, out var radius, out _)) return false;
        var found = ListHelper<EntityTargetData>.DefaultList;
        FindEnemies(found, angle, radius);
        _alertEntities.Clear();
        foreach (var target in found)
            if (target.entity.canBeAttack) _alertEntities.Add(new EntityInfo(target.entity));
        found.Clear();
        return _alertEntities.Count > 0;
    }

    public void SetGuardVisible(bool isVisible)
    {
        if (!isVisible || !GetGuardArea(out _, out var radius, out var effect) || effect == 0) guardMark.Hide();
        else guardMark.Show(Entity, effect, 0, Entity.localScale * (radius / Constants.UnitOfDistance));
    }

    public void SetAlertVisible(bool isVisible)
    {
        if (isVisible) alertMark.Show(Entity, AttentionEffect, AttentionPoint, Entity.localScale);
        else alertMark.Hide();
    }

    /// <summary>Shows the marks that belong to the present state; a corpse has none.</summary>
    [NotForScripts]
    public void RefreshMarks()
    {
        var state = Entity.IsDead ? null : _stateMachine?.GetCurrentState()?.StateID;
        SetGuardVisible(state is AIState.Idle or AIState.Alert);
        SetAlertVisible(state == AIState.Alert);
    }

    /// <summary>
    /// A circle is listed as kind, radius and mark, a sector as kind, angle, radius and mark. The mark may be missing.
    /// </summary>
    private bool GetGuardArea(out int angle, out int radius, out int effect)
    {
        (angle, radius, effect) = new ReadOnlySpan<int>(Entity.GuardRange) switch
        {
            [Circle, var r, .. var rest] => (AllAround, r, rest is [var mark, ..] ? mark : 0),
            [Sector, var a, var r, .. var rest] => (a, r, rest is [var mark, ..] ? mark : 0),
            _ => (0, 0, 0),
        };
        return radius > 0;
    }

    private bool FindEnemies(List<EntityTargetData> found, int angle, int radius)
    {
        var (entities, reach) = (EntityManager.Instance, radius / Constants.UnitOfDistance);
        return angle >= AllAround
            ? entities.GetEntityListInCircle(found, Entity.gid, Entity.camp, Entity.position, 0, reach,
                -HeightOfView, HeightOfView, EntityCampMask.Enemy, -1)
            : entities.GetEntityListInSector(found, Entity.gid, Entity.camp, Entity.position, Entity.forward, angle, 0, reach,
                -HeightOfView, HeightOfView, EntityCampMask.Enemy, -1);
    }

    /// <summary>An effect that is created when it is first shown, and then kept.</summary>
    private sealed class Mark
    {
        private long gid;

        private Effect? Shown => gid == 0 ? null : EffectManager.Instance.GetUpdateEffect(gid);

        public void Show(EntityBase owner, int effectId, int effectPoint, Vector3 scale)
        {
            if (Shown is { } effect) effect.SetVisible(true);
            else gid = owner.StartEffect(effectId, float.MaxValue, effectPoint, isFollow: true, scale).gid;
        }

        public void Hide() => Shown?.SetVisible(false);

        public void Dispose()
        {
            Shown?.OnDispose();
            gid = 0;
        }
    }
}
