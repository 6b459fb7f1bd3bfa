namespace Game.Tests.Combat;

/// <summary>Every kind of buff, on a fighter who keeps nothing of it, however it ends.</summary>
public sealed class BuffKindTests : HitTest
{
    private const int BuffId = 99;

    private static readonly Action<EntityBase>[] Ends =
    [
        static bearer => bearer.BuffCtrl!.RemoveByConfigId(BuffId),
        static _ => StepSeconds(2),
        static bearer =>
        {
            bearer.Kill();
            bearer.Rebirth(10000);
            StepSeconds(1.5f);
        },
    ];

    [Fact]
    public void What_a_buff_changes_is_as_it_was_when_it_ends()
    {
        var (acting, kept) = (0, new List<string>());
        foreach (var kind in Enum.GetValues<BuffTypeEnum>())
        {
            // A settlement comes with the hit that it settles.
            if (kind == BuffTypeEnum.Settle || BuffManager.Instance.Create(kind) is not { } made) continue;
            BuffManager.Instance.Reclaim(made);
            var bearer = AddPlayer(5, isEnemy: true, new Vector3(3, 0, 3));
            Give(bearer, new FightAttr { HP = 10000, PhyDef = 300, PhyAtk = 500 });
            var before = State(bearer);
            for (var end = 0; end < Ends.Length; end++)
            {
                bearer.BuffCtrl!.Attach(Hero, MakeBuff((int)kind));
                StepSeconds(0.3f);
                if (!State(bearer).SequenceEqual(before)) acting++;
                Ends[end](bearer);
                StepFrames(2);
                var after = State(bearer);
                if (!after.SequenceEqual(before)) kept.Add($"{kind}, end {end}: {string.Join(" ", before.Zip(after).Where(static v => v.First != v.Second))}");
            }
            Field.RemoveEntity(bearer);
            StepFrames(1);
        }
        Assert.True(kept.Count == 0, string.Join("\n", kept));
        Assert.InRange(acting, 20, int.MaxValue);
    }

    [Fact]
    public void One_of_the_servers_buffs_without_its_arguments_is_skipped_alone()
    {
        var before = State(Enemy);
        foreach (var kind in Enum.GetValues<BuffTypeEnum>())
        {
            var buff = MakeBuff((int)kind);
            (buff.IsServerCtrl, buff.Args) = (true, []);
            Enemy.AttackBuffer(Hero, buff);
            StepFrames(2);
            Enemy.RemoveBuffByConfigId(BuffId);
        }
        StepFrames(2);
        Assert.Equal(before, State(Enemy));
        Assert.Contains(LoggedErrors, static line => line.Contains(nameof(MotionStateBuff)));
        Assert.DoesNotContain(LoggedErrors, line => line.Contains($"{Enemy}: "));
    }

    /// <summary>All attributes, speed, and what the bearer may do.</summary>
    private static float[] State(EntityBase bearer) =>
    [
        .. Values(bearer).Select(static value => (float)value), bearer.MoveSpeed, bearer.CanMoveUnderBuff() ? 1 : 0, bearer.IsInvincible ? 1 : 0,
        bearer.localScale.X,
    ];

    private static BuffData MakeBuff(int kind)
    {
        int[] args = [(int)FightAttrId.PhyAtk, 1000, 50, 100, 1000, 50, 100, 1000, 50, 100, 1000, 50];
        return new BuffData
        {
            AttackGId = 1,
            Args = args,
            Conf = new ConfigSerDataSkillBuff { ID = BuffHelper.ToLevelId(BuffId, 1), Odd = 10000, Time = 2000, Args = args },
            BaseConf = new ConfigSerDataSkillBuffBase { ID = BuffId, Name = "", State = kind, IsBenefit = 1, Replace = [1] },
        };
    }
}
