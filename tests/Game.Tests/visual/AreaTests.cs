/*
 * Tests the areas of a skill while they hit and move. Open starts a circle of radius 6 whose
 * centre lies 3 beside the hero, so the monster 2 in front is inside it, about 3.6 from the
 * centre. One test removes the area from a listener to its own hit, the other moves the caster and
 * looks where the effect goes.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

/// <summary>Areas that hit twice around the hero, which has an enemy in front.</summary>
public sealed class AreaTests : FieldTest
{
    private const int Mark = 31;

    private readonly EntityRole role;

    public AreaTests()
    {
        role = AddRole();
        AddMonster(OldSprout, new Vector3(0, 0, 2));
    }

    /// <summary>Killing the last target may end the fight, which removes all areas.</summary>
    [Fact]
    public void A_hit_may_remove_the_area_that_it_comes_from()
    {
        var ends = 0;
        CoreDispatcher.AddEventListener<long, float, float>(CoreEvent.FIGHT_CHANGE_HP_ARMOR, End);
        // The area is set to hit twice, so that a second hit is still due when the first removes
        // it.
        var area = Open();
        StepFrames(2, Frame);
        // The listener goes before the checks, so that a failing one does not leave it on the
        // static dispatcher.
        CoreDispatcher.RemoveEventListener<long, float, float>(CoreEvent.FIGHT_CHANGE_HP_ARMOR, End);
        Assert.Equal((true, true), (ends > 0, area.isFinish));
        Assert.Empty(LoggedErrors);

        void End(long gid, float hp, float armor)
        {
            ends++;
            AOEManager.Instance.DisposeAllAOE();
        }
    }

    /// <summary>The area lies 3 ahead, turned by 90 degrees: the caster at X = 7 has it at X = 10.</summary>
    [Fact]
    public void The_effect_of_an_area_moves_with_the_caster()
    {
        AddEffect(Mark);
        Open();
        var all = World.Find("_Effect")!;
        // The effect may take some frames to load; its object is named after its id.
        StepUntil(() => all.Children.ToArray().Any(IsMark));
        role.position = new Vector3(7, 0, 0);
        StepFrames(1, Frame);
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 0, 0), all.Children.ToArray().Single(IsMark).Position), 0.01f);

        static bool IsMark(SceneObject o) => o.Name == "31";
    }

    private AOE Open()
    {
        var area = AOEManager.Instance.CreateAOE();
        area.OnStart(new AOEStartData
        {
            skillId = 1001,
            skillLv = 1,
            casterGid = role.gid,
            casterCamp = role.camp,
            skillEventAOE = new SkillEventAOE
            {
                shape = new AreaShape { aoeType = SKILL_AOE_TYPE.Circle, maxRadius = 6, maxPhaseY = 2 },
                effectId = Mark,
                isFollowEffectPoint = true,
                relativeAngle = 90,
                relativePoint = new Vector3(0, 0, 3),
                hitTimes = 2,
                hitInteval = 2,
                ConfigIds = [1],
            },
        });
        return area;
    }
}
