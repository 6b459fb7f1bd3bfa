/*
 * Checks which places a warning zone covers and how running zones are looked up. The constructor
 * adds the effect and the role that the theories need; each case then ties zones to effects and
 * questions WarningManager. The first theory asks the same question before the effect has loaded,
 * after it, and once the zone's second is over.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

/// <summary>Zones five units in front of the hero. A zone warns only once its effect is loaded.</summary>
public sealed class WarningTests : FieldTest
{
    private const int Mark = 77;

    public WarningTests()
    {
        AddEffect(Mark);
        AddRole();
    }

    /// <summary>
    /// The asking radius of 0.5 widens circles and boxes: the circle ends at 5 + 2 + 0.5 = 7.5, the
    /// box begins at 5 - 0.5 = 4.5 and reaches 1 + 0.5 = 1.5 to each side. A sector's straight
    /// sides are not widened: 1.5 ahead, 90 degrees allow x up to 1.5, so 1.6 is out.
    /// </summary>
    [Theory]
    [InlineData(SKILL_AOE_TYPE.Circle, 0, 7.5f, true)]
    [InlineData(SKILL_AOE_TYPE.Circle, 0, 7.6f, false)]
    [InlineData(SKILL_AOE_TYPE.Sector, 1.4f, 6.5f, true)]
    [InlineData(SKILL_AOE_TYPE.Sector, 1.6f, 6.5f, false)]
    [InlineData(SKILL_AOE_TYPE.Rectangle, 0, 4.6f, true)]
    [InlineData(SKILL_AOE_TYPE.Rectangle, 0, 4.4f, false)]
    [InlineData(SKILL_AOE_TYPE.Rectangle, 1.4f, 7, true)]
    [InlineData(SKILL_AOE_TYPE.Rectangle, 1.6f, 7, false)]
    [InlineData((SKILL_AOE_TYPE)9, 0, 5, false)]
    public void A_zone_warns_entities_that_it_touches_while_it_lasts(SKILL_AOE_TYPE shape, float x, float z, bool isIn)
    {
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData { effectId = Mark, playTime = float.MaxValue, initPoint = new Vector3(0, 0, 5) });
        var zone = WarningManager.Create(new WarningData(1, 0, 1001, 0, new SkillEventWarning
        {
            duration = 1,
            aoeType = shape,
            aoeRadius = 2,
            aoeAngle = 90,
            aoeLength = 4,
            aoeWidth = 2,
        }), effect);
        var place = new Vector3(x, 0, z);
        Assert.Equal(0, WarningManager.IsWarning(place, 0.5f));
        // On a busy machine the zone would end before its effect has loaded.
        StepUntil(() => effect.Loaded, seconds: 0);
        Assert.Equal(isIn ? zone.GId : 0, WarningManager.IsWarning(place, 0.5f));
        StepSeconds(1);
        // The effect's own play time is float.MaxValue, so isFinish shows that the zone's end
        // finishes it.
        Assert.Equal((0, true), (WarningManager.IsWarning(place, 0.5f), effect.isFinish));
    }

    /// <summary>
    /// A skill of 0 matches both skills of caster 1; without a match Find returns false and an
    /// empty list, not null.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 2)]
    [InlineData(1, 1002, 1)]
    [InlineData(3, 0, 0)]
    public void Zones_are_found_by_their_caster_and_skill(int caster, int skill, int count)
    {
        foreach (var (owner, of) in new[] { (1, 1001), (1, 1002), (2, 1001) })
            WarningManager.Create(new WarningData(owner, 0, of, 0, new SkillEventWarning { duration = 1 }),
                EffectManager.Instance.CreateEffect());
        Assert.Equal((count > 0, count), (WarningManager.Find(out var found, caster, skill), found.Count));
    }
}
