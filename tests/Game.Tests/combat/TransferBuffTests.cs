/*
 * Checks a buff that passes damage from the entity that bears it to the one that cast it. `Link`
 * puts the buff on, and a hit of 750 on `Enemy` shows how the loss is divided.
 */
namespace Game.Tests.Combat;

public sealed class TransferBuffTests : HitTest
{
    private readonly EntityBase friend;

    public TransferBuffTests()
    {
        SetDamage();
        friend = AddPlayer(10, isEnemy: true, new Vector3(0, 0, 3));
        Give(friend, new FightAttr { HP = 10000 });
    }

    [Fact]
    public void The_buffs_caster_takes_a_share_of_the_damage_until_it_ends()
    {
        Link(Enemy, friend, 2000, 1, 0);
        Strike();
        // 2000 of 10000 is a share of 20%: of 750, friend takes 150 and Enemy 600. Without the
        // buff Enemy loses the full 750.
        Assert.Equal((9400, 9850), (Enemy.Hp, friend.Hp));
        Enemy.RemoveBuffByConfigId(99);
        Strike();
        Assert.Equal((8650, 9850), (Enemy.Hp, friend.Hp));
    }

    [Fact]
    public void Two_entities_that_share_their_HP_lose_the_same()
    {
        (AttrOf(Enemy).LifeShare, AttrOf(friend).LifeShare) = (1, 1);
        Link(Enemy, friend, 0, 1, 1);
        Link(friend, Enemy, 0, 1, 1);
        Strike();
        // 750 is halved into 375 each. The links run both ways, yet the loss is divided only once.
        Assert.Equal((9625, 9625), (Enemy.Hp, friend.Hp));
    }

    private static void Link(EntityBase bearer, EntityBase receiver, params int[] args) =>
        bearer.AttackBuffer(receiver, new BuffData
        {
            AttackGId = receiver.gid,
            Conf = new ConfigSerDataSkillBuff { ID = 99001, Odd = 10000, Time = 2000, Args = args },
            BaseConf = new ConfigSerDataSkillBuffBase
            {
                ID = 99,
                Name = "",
                State = (int)BuffTypeEnum.DamageTransfer,
                IsBenefit = 1,
                Replace = [1],
            },
        });
}
