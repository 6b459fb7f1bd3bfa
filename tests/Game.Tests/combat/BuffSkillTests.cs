/*
 * Makes monsters use their skills on the hero in a stepped scene and follows the resulting buffs
 * from beginning to end. The tests with monsters place one with AddInFrontOfHero and call Cast,
 * which steps frames until a given condition holds; then they step time further and read counters,
 * HP or positions. The test of the burns leaves out the skills and adds its buffs through
 * BufferProcesser, as it looks at the HUD.
 */
namespace Game.Tests.Combat;

/// <summary>The buffs that the sample's monsters give with their skills.</summary>
public sealed class BuffSkillTests : HitTest
{
    private const int Lantern = 1011, Fox = 1021;
    private const int Frozen = 1021, Burning = 1022, Poisoned = 1024, Burst = 1025, Pulling = 1026;
    private const int Roll = 2001, Spikes = 2002, Roar = 3003, Bite = 4001, Flame = 4002;

    [Theory]
    [InlineData(Fox, Bite, Frozen)]
    [InlineData(Lantern, Flame, Burning)]
    [InlineData(OldSprout, Spikes, Poisoned)]
    public void A_hit_gives_its_buff(int monster, int skill, int buff)
    {
        Cast(AddInFrontOfHero(monster), skill, () => Hero.HasBuffId(buff));
        StepSeconds(20);
        Assert.Equal((0, 0, 0, true),
            (Hero.Charactor.mFreeze, Hero.Charactor.mBurn, Hero.Charactor.mPoison, Hero.CanMoveUnderBuff()));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>The hero takes half of the remaining damage of three poisons at once, and entities nearby are hit too.</summary>
    [Fact]
    public void A_roll_ends_the_poison_of_the_spikes_with_damage()
    {
        var friend = AddPlayer(7, isEnemy: false, new Vector3(-2, 0, 0));
        Give(friend, new FightAttr { HP = 5000 });
        var sprout = AddInFrontOfHero(OldSprout);
        for (var i = 0; i < 3; i++)
        {
            // The cooldown is cleared before each of the three casts, since Cast demands that the
            // skill is accepted. The condition reads i within the same round, so it waits for the
            // first, second and third poison in turn.
            sprout.SkillCtrl!.GetSkill(Spikes)!.ChangeCDTick(0);
            Cast(sprout, Spikes, () => Hero.Charactor.mPoison > i);
        }
        StepSeconds(1);
        Hero.SetCurrHpValue(5000);
        var friendHp = friend.Hp;
        Cast(sprout, Roll, () => Hero.HasBuffId(Burst));
        Assert.Equal(0, Hero.Charactor.mPoison);
        // From 5000 HP the hero must lose between 600 and 2000, so a burst that just removed the
        // poisons would fail here.
        Assert.InRange(Hero.Hp, 3000, 4400);
        StepSeconds(0.5f);
        Assert.InRange(friend.Hp, 1, friendHp - 1);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Two_burns_show_their_name_once_and_a_number_each()
    {
        ScenesManager.Instance.currentScene!.isPause = true;
        Hud.PlateTests.PlaceCamera();
        for (var i = 0; i < 2; i++) BufferProcesser.AddBuffer(Hero, null, Enemy, BuffHelper.ToLevelId(Burning, 1), 0);
        Assert.Equal((2, 1), (Enemy.Charactor.mBurn, Shown().Count));
        // The tuple is evaluated from left to right, so the second count covers the time from 0.95
        // to about 1.05 seconds, when both burns do their first damage.
        Assert.Equal((0, 2), (NewIn(0.95f), NewIn(0.1f)));

        static HashSet<SceneObject> Shown() => [.. ViewTree.HudCanvas!.Find("FightHudContent")!.Children.ToArray()
            .Where(static child => child.Active && child.GetBelow<UiText>() is not null
                && child.LocalPosition != HudElement.HUD_TRANS_FAR_POS)];

        // Compares neighbouring frames, so a text that is hidden in one frame and comes back in a
        // later one counts as new.
        static int NewIn(float seconds)
        {
            var count = 0;
            for (var shown = Shown(); seconds > 0; seconds -= Frame)
            {
                StepFrames(1, Frame);
                var now = Shown();
                count += now.Except(shown).Count();
                shown = now;
            }
            return count;
        }
    }

    [Fact]
    public void The_lions_roar_pulls_its_enemies_towards_it()
    {
        var lion = AddInFrontOfHero(Lion, 6);
        // The lion itself bears the pulling buff; on the hero only the position shows it.
        Cast(lion, Roar, () => lion.HasBuffId(Pulling));
        var before = Distance();
        StepSeconds(0.5f);
        Assert.InRange(before - Distance(), 1, 3);
        StepSeconds(1.5f);
        var after = Distance();
        StepSeconds(0.5f);
        Assert.Equal(after, Distance(), 0.01f);

        float Distance() => Vector3.Distance(lion.position, Hero.position);
    }

    private static EntityBase AddInFrontOfHero(int copyId, float distance = 1.2f)
    {
        var monster = AddMonster(copyId, new Vector3(distance, 0, 0));
        monster.forward = -Vector3.UnitX;
        return monster;
    }

    /// <summary>
    /// Requires that the skill is accepted, then steps at most 120 frames until the condition
    /// holds. The last check tells success from running out of frames.
    /// </summary>
    private void Cast(EntityBase monster, int skill, Func<bool> happens)
    {
        StepSeconds(1.5f);
        Assert.Equal(SkillResult.None, monster.UseSkill(skill, 1, Hero.gid, null, false));
        for (var i = 0; i < 120 && !happens(); i++) StepFrames(1, Frame);
        Assert.True(happens());
    }
}
