/*
 * Plays a duel as the sorceress and judges skills 1103, 1104 and 1105 by what they leave in the
 * client: entities, buffs, health, armor and position. The hero and the rival are looked up once
 * and handed to three steps that run in turn. Each step notes the state it needs, casts through
 * Cast and waits until the effects show. The last one also reads the requests that reached the
 * server.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

/// <summary>Skills with parts that the server carries out: ground that gives buffs, helpers, costs.</summary>
public sealed partial class ClientTour
{
    [Fact]
    public void A_sorceress_lights_the_ground_calls_a_fox_and_returns_to_her_lantern()
    {
        Play(static server =>
        {
            ChooseSorceress(server);
            Player.Press("HeroPanel/BtnEnter");
            AwaitTown();
            GoTo("切磋", "sorcery-loading");
            var (hero, rival) = (EntityManager.Instance.EntityRole!, EntityManager.Instance.GetUpdateEntity(Rival)!);
            Player.AwaitUnseen(() => Vector3.Distance(hero.position, rival.position) < 3, "the rival");
            // Set only when the two stand less than 3 apart, so the rival comes to rest close to
            // the hero.
            server.RivalsRest = true;

            LightGround(server, hero, rival);
            CallFox(server, hero);
            LeaveLantern(server, hero);
        });
    }

    private static void LightGround(GameServer server, EntityBase hero, EntityBase rival)
    {
        // Taken before the cast, so that damage from the very first moment counts too.
        var health = rival.Hp;
        Cast(server, hero, SecondSkill, 1103);
        Player.AwaitUnseen(() => FindAll(EntityType.SceneBuff) == 1 && IsStronger(hero) && rival.Hp < health,
            "lit ground and burning rain");
        SceneHost.Picture("sorcery-ground", 10);
        // The buff must end along with the ground; either one left over keeps the wait going.
        Player.AwaitUnseen(() => FindAll(EntityType.SceneBuff) == 0 && !IsStronger(hero), "the ground's end");
    }

    private static void CallFox(GameServer server, EntityBase hero)
    {
        var (health, armor) = (hero.Hp, hero.Armor);
        Cast(server, hero, "UIFight/SkillButtons/btnSkill3", 1104);
        Player.AwaitUnseen(() => FindAll(EntityType.Monster) == 1, "the fox");
        SceneHost.Picture("sorcery-fox", 40);
        // Both values were read before the cast and the rival rests, so the drop in health and
        // armor shows the skill's price.
        Assert.True(hero.Hp < health && hero.Armor < armor);
    }

    private static void LeaveLantern(GameServer server, EntityBase hero)
    {
        const string lantern = "UIFight/SkillButtons/btnSkill4";
        var start = hero.position;
        Cast(server, hero, lantern, 1105);
        Player.AwaitUnseen(() => Vector3.Distance(hero.position, start) > 3 && hero.Charactor.CurTemporaryHp > 0,
            "the leap and the tea");
        SceneHost.Picture("sorcery-lantern", 5);
        // The same button has a second meaning now: the first cast took the hero more than 3 away,
        // this one must bring him back to within 0.3 of the start.
        Cast(server, hero, lantern, 1105);
        Player.AwaitUnseen(() => Vector3.Distance(hero.position, start) < 0.3f, "the way back");
        SceneHost.Picture("sorcery-return", 10);
        var casts = Find<m_fight_skill_tos>(server).Where(static cast => cast.skill_id == 1105);
        // Both requests carry skill 1105 and differ in the index: 0 for the leap, 1 for the
        // return.
        Assert.Equal([0, 1], casts.Select(static cast => cast.index));
    }

    /// <summary>Whether a buff changes the hero's attributes.</summary>
    private static bool IsStronger(EntityBase hero)
    {
        // The list is there only because the call asks for one by reference; the answer is the
        // returned bool.
        List<BuffBase>? buffs = null;
        return hero.BuffCtrl!.GetBuffers(ref buffs, (int)BuffTypeEnum.CommonValue);
    }

    private static int FindAll(EntityType type) =>
        EntityManager.Instance.GetAllEntity().Count(entity => entity.entityType == type);
}
