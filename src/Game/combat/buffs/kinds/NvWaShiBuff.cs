using System.Globalization;

namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>
/// Revives its bearer a few times. All such buffs share one count, which lasts until the bearer leaves the scene.
/// </summary>
[BuffKind(BuffTypeEnum.Talisman_NvWaShi)]
public sealed class NvWaShiBuff : SelfRebirthBuff
{
    protected override int LeastArgs => 4;

    public override int Priority => 0;

    protected override bool Rise()
    {
        if (!Succeeds(GetArgs(1))) return false;
        var key = string.Create(CultureInfo.InvariantCulture, $"ConfID:{BaseConf.ID}, SkillID:{RawData.Skill?.ID ?? 0}");
        var data = Ctrl.GetCustomDataDefault<NvWaShiData>(key);
        if (GetArgs(0) >= 0 && data.Counter >= GetArgs(0)) return false;
        if (!Revive(Entity, BuffHelper.CommomFinialAdditionValue(this, Entity.MaxHp, GetArgs(2), GetArgs(3), 1), AttackGId))
            return false;
        data.Counter++;
        return true;
    }

    private sealed class NvWaShiData
    {
        public int Counter;
    }
}
