/*
 * Runs Lua code against a live fight to check that scripts can start effects, extend them and use
 * skills. The constructor adds a hero and an enemy, loads the engine's scripts before the game's,
 * and publishes both fighters as Lua globals. A test then passes code to Run, which returns the
 * script's results as an array, and checks those along with the state of the C# objects.
 */
using System.Text;
using Engine.Generated;

namespace Game.Tests.Entities;

/// <summary>How scripts use fighters and effects.</summary>
public sealed class FieldScriptTests : FieldTest
{
    private readonly LuaState scripts = new(static _ => null);
    private readonly EntityBase hero, enemy;

    public FieldScriptTests()
    {
        ComponentKind.Register(GameComponents.All);
        (hero, enemy) = (AddRole(), AddMonster(Sprout, new Vector3(3, 0, 0)));
        scripts.Use(EngineScripts.All);
        scripts.Use(GameScripts.All);
        // Lua code can't name C# objects by itself, so this function stores a passed object as a
        // global, such as hero or enemy.
        Run("function know(name, value) _G[name] = value end");
        scripts.TryCall("know", ["hero", hero], out _);
        scripts.TryCall("know", ["enemy", enemy], out _);
    }

    /// <summary>
    /// The Lua state goes first, while the scene whose objects it refers to still exists.
    /// </summary>
    public override void Dispose()
    {
        scripts.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Scripts_start_an_effect_with_their_own_data()
    {
        var made = Run("""
            local data, other = EffectStartData(), EffectStartData()
            data.effectId, data.playTime, data.initPoint, data.timeSpace = 31, 2, Vector3(1, 2, 3), enemy:GetTimeSpace()
            local effect, unused = EffectManager.Instance:CreateEffect(), EffectManager.Instance:CreateEffect()
            effect:OnStart(data)
            EffectManager.Instance:AddEffectToRecycleList(unused)
            return effect, unused, data.playTime, other.effectId
            """);
        var (effect, unused) = ((Effect)made[0]!, (Effect)made[1]!);
        // The effectId of 0 in the second data object shows that the two don't share their fields.
        Assert.Equal((2, 0, 31, new Vector3(1, 2, 3)), (made[2], made[3], effect.effectId, effect.Position));
        StepFrames(2);
        // An effect that is returned twice must not be handed out twice.
        EffectManager.Instance.AddEffectToRecycleList(unused);
        StepFrames(2);
        Assert.NotSame(EffectManager.Instance.CreateEffect(), EffectManager.Instance.CreateEffect());
        // With the frames above, more than the playTime of 2 seconds has passed, so the effect
        // must have finished by itself.
        StepSeconds(2);
        Assert.True(effect.isFinish);
    }

    [Fact]
    public void Scripts_add_components_to_an_effect_by_name()
    {
        const int id = 31;
        AddEffect(id);
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData { effectId = id, playTime = 2, initPoint = new Vector3(-3, 0, 0) });
        StepUntil(() => effect.Loaded);
        scripts.TryCall("know", ["effect", effect], out _);

        Run("effect:AddComp('MORV.EntityExt.MonoSuckEffectTrajectory', enemy)");
        Assert.Throws<LuaException>(() => Run("effect:AddComp('Nothing')"));
        // The effect starts 6 units from the enemy, at X = -3 against 3. After nine tenths of its
        // remaining life it must be within 1.5 of the enemy's point, and it still exists to be
        // measured.
        StepSeconds(effect.SurplusLifetime * 0.9f);
        Assert.InRange(Vector3.Distance(effect.Position, enemy.GetEffectPoint(2)!.Position), 0, 1.5f);
    }

    [Fact]
    public void Scripts_let_the_hero_use_a_skill()
    {
        // The method fills the table that the script passes in, and Lua counts from 1, so ready[1]
        // is the first usable skill.
        Assert.Equal(1001, Run("local ready = {} hero:GetCanUseSkills(ready) return ready[1]")[0]);
        // SkillResult.None means that nothing prevented the skill, which is why it must be
        // executing right after.
        Assert.Equal((int)SkillResult.None, Run("return hero:UseSkill(1001, 1, 0, nil, true)")[0]);
        Assert.True(hero.IsSkillExecuting());
    }

    private object?[] Run(string code) => scripts.Run(Encoding.UTF8.GetBytes(code), "test");
}
