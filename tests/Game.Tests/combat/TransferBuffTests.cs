using System.Numerics;
using GameData;
using MORV.EntityExt;
using MORV.EntityExt.Buffers;

namespace Game.Tests.Combat;

public sealed class TransferBuffTests : HitTest
{
    [Fact]
    public void WhoeverGaveTheBuffTakesAShareOfTheDamageUntilItEnds()
    {
        SetDamage();
        var friend = AddPlayer(10, isEnemy: true, new Vector3(0, 0, 3));
        Give(friend, new FightAttr { HP = 10000 });
        Enemy.AttackBuffer(friend, new BuffData
        {
            AttackGId = friend.gid,
            Conf = new ConfigSerDataSkillBuff { ID = 99001, Odd = 10000, Time = 2000, Args = [2000, 1, 0] },
            BaseConf = new ConfigSerDataSkillBuffBase { ID = 99, Name = "", State = (int)BuffTypeEnum.DamageTransfer, IsBenefit = 1, Replace = [1] },
        });
        Strike();
        Assert.Equal((9400, 9850), (Enemy.Hp, friend.Hp));
        Enemy.RemoveBuffByConfigId(99);
        Strike();
        Assert.Equal((8650, 9850), (Enemy.Hp, friend.Hp));
    }
}
