/*
 * Holds one buff id, read from the entity's data, and gives it to the living local player who
 * enters the box, then kills itself.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>A buff that lies on the ground for the first player who reaches it.</summary>
public sealed class EntityBuff : EntityBase
{
    private int _bufferId;

    public override void OnBoxEnter(Collider other)
    {
        if (other.Object.Tag is not (GameTag.Role or GameTag.Player) || _bufferId <= 0) return;
        if (EntityManager.GidOf(other.Object) is not { } id
            || EntityManager.Instance.GetUpdateEntity(id) is not { IsDead: false, IsLocal: true } finder) return;
        BufferProcesser.AddBuffer(this, null, finder, _bufferId, 0);
        // Cleared before `Kill`, so that another contact can't give the buff twice.
        _bufferId = 0;
        Kill();
    }

    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, null, isTrigger: true, isScriptEnabled: true);
        // A missing or unreadable id becomes 0, which `OnBoxEnter` ignores.
        _bufferId = data.thing is [var id, ..] && int.TryParse(id, CultureInfo.InvariantCulture, out var level) ? level : 0;
    }
}
