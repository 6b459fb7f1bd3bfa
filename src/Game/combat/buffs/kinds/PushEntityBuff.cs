namespace MORV.EntityExt.Buffers;

/// <summary>
/// Drags its bearer to a place in front of its caster; the place may move along with the caster. For a server's
/// buff the server names the place.
/// </summary>
[BuffKind(BuffTypeEnum.BulletPullMonsters)]
public sealed class PushEntityBuff : BuffBase
{
    private Vector3 _tPoint;

    protected override int LeastArgs => 4;

    private bool IsBound => !IsServerCtrl && GetArgs(0) == 1;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config)
    {
        // Without a caster the bearer stays where it is.
        _tPoint = Entity.position;
        if (!IsServerCtrl) Aim(Caster);
        else if (GetObjectArgs<int[]>(0) is [var x, var z, ..] && ScenesManager.Instance.currentScene is { } scene)
            _tPoint = scene.GetAPathingPos(x, z);
    }

    protected override void OnActive()
    {
        if (Entity.UnCapture > 0) SetInterrupt();
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (Entity.UnCapture > 0) return;
        if (IsBound && Caster is { IsDead: false } caster) Aim(caster);
        var (way, step) = (_tPoint.SubOnXZ(Entity.position), GetArgs(1) / Constants.UnitOfDistance * deltaTime);
        Entity.MoveStep(way.LengthSquared() > step * step ? way.Normalized() * step : way, out _);
    }

    private void Aim(EntityBase? caster)
    {
        if (caster is null) return;
        var direction = Vector3.Transform(caster.forward, Space.FromAngles(0, GetArgs(3), 0)).NormalizeOnXZ();
        _tPoint = caster.position + direction * (GetArgs(2) / Constants.UnitOfDistance);
    }
}
