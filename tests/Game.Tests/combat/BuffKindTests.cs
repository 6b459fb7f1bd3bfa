/*
 * Gives a bearer each kind of buff that can be created, with one fixed list of arguments, and
 * checks that an array of its values returns to where it was after each way to end. A second test
 * sends the kinds to the enemy as server buffs with empty arguments and expects no change at all.
 * Both build their buffs with MakeBuff, under a single configuration ID, and compare the arrays
 * that State returns.
 */
namespace Game.Tests.Combat;

/// <summary>Each kind of buff, with each way to end: it is removed, its time is over, or its bearer dies.</summary>
public sealed class BuffKindTests : HitTest
{
    /// <summary>
    /// Shared by all kinds, so one call can remove whichever kind is on the bearer.
    /// </summary>
    private const int BuffId = 99;

    /// <summary>
    /// The index appears in the failure message as the number of the end. The second entry waits 2
    /// seconds, which together with the 0.3 seconds before it outlasts the buff's time of 2000 ms.
    /// </summary>
    private static readonly Action<EntityBase>[] Ends =
    [
        static bearer => bearer.BuffCtrl!.RemoveByConfigId(BuffId),
        static _ => StepSeconds(2),
        static bearer =>
        {
            // Rebirth takes time, so the state may only be compared after the wait that follows.
            bearer.Kill();
            bearer.Rebirth(10000);
            StepSeconds(1.5f);
        },
    ];

    [Fact]
    public void A_buff_takes_all_its_changes_back_when_it_ends()
    {
        // Failures are collected, so one run names all the kinds that keep a change.
        var (effective, kept) = (0, new List<string>());
        foreach (var kind in Enum.GetValues<BuffTypeEnum>())
        {
            // `Settle` buffs need the result of a formula.
            if (kind == BuffTypeEnum.Settle || BuffManager.Instance.Create(kind) is not { } made) continue;
            // Made only to learn whether the kind can be created, so it goes back to the manager
            // at once.
            BuffManager.Instance.Reclaim(made);
            var bearer = AddPlayer(5, isEnemy: true, new Vector3(3, 0, 3));
            Give(bearer, new FightAttr { HP = 10000, PhyDef = 300, PhyAtk = 500 });
            // Taken once for the three ends, so what the first end leaves behind also counts
            // against the next two.
            var before = State(bearer);
            for (var end = 0; end < Ends.Length; end++)
            {
                bearer.BuffCtrl!.Attach(Hero, MakeBuff((int)kind));
                StepSeconds(0.3f);
                if (!State(bearer).SequenceEqual(before)) effective++;
                Ends[end](bearer);
                StepFrames(2);
                var after = State(bearer);
                if (!after.SequenceEqual(before))
                    kept.Add($"{kind}, end {end}: {string.Join(" ", before.Zip(after).Where(static v => v.First != v.Second))}");
            }
            // Some kinds summon monsters, which leave goods: those would slow all that follow.
            foreach (var other in EntityManager.Instance.GetAllEntity().Where(one => one != Hero && one != Enemy).ToArray())
                Field.RemoveEntity(other);
            StepFrames(1);
        }
        Assert.True(kept.Count == 0, string.Join("\n", kept));
        // Without this the test would also pass if no buff did anything. One kind can count up to
        // three times, once for each end.
        Assert.InRange(effective, 20, int.MaxValue);
    }

    [Fact]
    public void A_buff_from_the_server_without_its_arguments_changes_nothing()
    {
        var before = State(Enemy);
        foreach (var kind in Enum.GetValues<BuffTypeEnum>())
        {
            // Only the arguments of the buff itself are emptied; its configuration still holds the
            // full list.
            var buff = MakeBuff((int)kind);
            (buff.IsServerCtrl, buff.Args) = (true, []);
            Enemy.AttackBuffer(Hero, buff);
            StepFrames(2);
            Enemy.RemoveBuffByConfigId(BuffId);
        }
        StepFrames(2);
        Assert.Equal(before, State(Enemy));
        // The missing arguments must be reported for this class at least, while no logged error
        // may carry the enemy's name followed by a colon.
        Assert.Contains(LoggedErrors, static line => line.Contains(nameof(MotionStateBuff)));
        Assert.DoesNotContain(LoggedErrors, line => line.Contains($"{Enemy}: "));
    }

    /// <summary>All attributes, the speed, whether the bearer can move and be hurt, and its size.</summary>
    private static float[] State(EntityBase bearer) =>
    [
        .. Values(bearer).Select(static value => (float)value), bearer.MoveSpeed, bearer.CanMoveUnderBuff() ? 1 : 0,
        bearer.IsInvincible ? 1 : 0, bearer.localScale.X,
    ];

    /// <summary>
    /// Only State differs between kinds. The list is long enough for kinds that read many
    /// arguments, and starts with an attribute ID for those that change an attribute.
    /// </summary>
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
