/*
 * Enters the duel by a request to the server and has the hero cast his first skill by hand. The
 * effects are then followed from the skill's cooldown to the bars of the enemy team's panel.
 */
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    private const int Duel = 2002;

    [Fact]
    public void A_player_fights_by_hand_in_a_team()
    {
        Play(static server =>
        {
            // The rival waits until the first picture is taken.
            server.RivalsRest = true;
            LogIn();
            AwaitTown();
            NetAppLayer.Instance.SendTos(new m_fight_enter_tos { type = (int)FightType.CLEAR_SPY, copy_id = Duel });
            Player.Await("FightStatusForGVG");
            Player.Await(static () => World.Find("LoadingPanel") is null && EntityManager.Instance.EntityRole is { isBorn: true },
                "the fight");
            SceneHost.Picture("teams-begin", 60);
            server.RivalsRest = false;

            var hero = EntityManager.Instance.EntityRole!;
            // Held from before the cast, so that the wait below can watch its CD rise above 0.
            var skill = hero.GetSkill(hero.entityData.skillInUse![0], true)!;
            Cast(server, hero, FirstSkill, hero.entityData.skillInUse[0]);
            Player.Await(() => skill.CD > 0, "the server's answer to the press");
            SceneHost.Picture("teams-cast", 10);
            var life = World.Find("FightStatusForGVG/EnemyTeam")!;
            // A full bar stands at 1, so a single bar below that is enough, whichever member of
            // the team was hit.
            Player.AwaitUnseen(() => life.GetAllBelow<UiSlider>().Exists(static bar => bar.Value < 1), "a wound on the panel");
            SceneHost.Picture("teams-wounds", 10);
        });
    }
}
