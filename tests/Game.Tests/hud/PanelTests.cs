using System.Numerics;
using MORV.EntityExt;

namespace Game.Tests.Hud;

/// <summary>The panels that a fight opens by itself.</summary>
public sealed class PanelTests : Entities.FieldTest
{
    [Fact]
    public void Wounds_leave_no_garbage()
    {
        EntityBase[] fighters = [AddRole(), AddMonster(Lion, new Vector3(3, 0, 0))];
        foreach (var fighter in fighters)
        {
            var life = fighter.MaxHp / 2;
            Assert.Equal(0, GarbageOf(() => fighter.SetCurrHpValue(life ^= 1)));
        }
        Assert.True(FightMainUI.Instance.sceneObject!.Find("FightStatusForPVE/Target")!.Active);
    }
}
