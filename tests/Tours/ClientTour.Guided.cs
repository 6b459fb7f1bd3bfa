/*
 * Plays as a newcomer would and checks that the guide on the screen is enough to get through a
 * fight. One test reaches the fight through the mayor, lets TurnCamera check the arrow, then hands
 * over to FollowMarks, which keeps reading GuidePanel/Mark and works Input until ResultPanel
 * shows. The other test keeps the hero close to the lion and rolls at each hint, while
 * LeaveLionAlone removes the other enemies. Both need the town to be loaded before they go on.
 */
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    /// <summary>How long a player takes to see something and to move a finger there.</summary>
    private const int FramesOfReaction = 9;

    /// <summary>Nothing but the marked buttons is pressed, from the town to the victory.</summary>
    [Theory]
    [InlineData("guided")]
    [InlineData("guided-fire")]
    public void A_newcomer_wins_the_first_fight_by_pressing_what_the_screen_shows(string pictures)
    {
        Play(server =>
        {
            if (pictures == "guided")
            {
                LogIn();
            }
            else
            {
                ChooseSorceress(server);
                Player.Press("HeroPanel/BtnEnter");
            }
            AwaitTown();
            Player.Press("MainPanel/BtnNext");
            Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the mayor");
            SceneHost.Picture(pictures + "-talk", 20);
            Player.Press(World.Find("TalkPanel/Answers")!.Children.ToArray().First(static answer => answer.Active));
            Player.AwaitUnseen(static () => World.Find("UIFight") is not null && World.Find("GuidePanel") is not null,
                "the fight");
            TurnCamera();
            var seconds = FollowMarks(pictures);
            SceneHost.Picture(pictures + "-result", 20);
            Assert.Equal("得胜", Player.TextOf("ResultPanel/Box/TxtOutcome"));
            // The clock starts in FollowMarks, so the talk, the loading and the camera check don't
            // count. The upper bound lies below the 330 seconds at which FollowMarks gives up.
            Assert.InRange(seconds, 75, 240);
        });
    }

    [Fact]
    public void The_lion_misses_a_newcomer_who_rolls_when_told()
    {
        Play(static _ =>
        {
            LogIn();
            AwaitTown();
            LuaScrManager.Instance.GetMainState()!.Run("require('fight.Fight').enter(1, 2001)"u8, "tour");
            EntityBase? lion = null;
            Player.AwaitUnseen(() => (lion = LeaveLionAlone()) is not null, "the lion");
            var casts = new HashSet<int>();
            // Ends only after eight rolls and two different skills, so a lion that repeats one
            // skill eight times gets a ninth round.
            for (var rolls = 0; rolls < 8 || casts.Count < 2; rolls++)
            {
                Player.AwaitUnseen(() =>
                {
                    LeaveLionAlone();
                    // The hero is put back only between skills, since moving it during one would
                    // undo the roll under test. With a radius of 1 it stands 2.2 from the lion's
                    // centre.
                    if (!lion!.IsSkillExecuting()) Hero.position = lion.position - Vector3.UnitZ * (lion.radius + 1.2f);
                    // Both are refilled at each check, so that the fight outlasts all the rounds.
                    Hero.SetCurrHpValue(Hero.MaxHp);
                    lion.SetCurrHpValue(lion.MaxHp);
                    return World.Find("GuidePanel/Words") is { ActiveInScene: true }
                        && Player.TextOf("GuidePanel/Words/Text") == "对手要出手了，快躲！";
                }, "the hint to roll");
                var (skill, health) = (lion!.GetCurrentSkill()!.skillId, Hero.Hp);
                casts.Add(skill);
                Pass(0.25f);
                Player.Press("UIFight/SkillButtons/btnJump");
                Pass(1);
                Assert.True(Hero.Hp >= health, $"the lion's skill {skill} hits");
            }
        });
    }

    /// <summary>All enemies are in the north, so the arrow points down while the camera looks south.</summary>
    private static void TurnCamera()
    {
        const int yaw = 10;
        Player.AwaitUnseen(static () => World.Find("GuidePanel/Mark/Way") is not null, "the arrow");
        var view = CameraSmoothManager.Instance.SaveFollow().Arguments;
        // 0 comes last, so FollowMarks starts with the camera towards the enemies.
        foreach (var degrees in new[] { 180, 0 })
        {
            view[yaw] = degrees;
            CameraSmoothManager.Instance.SetCameraFollowImme(Hero.position, view);
            Pass(0.2f);
            var arrow = World.Find("GuidePanel/Mark/Way")!.LocalAngles.Z * Space.DegreesToRadians;
            // An angle of 0 points up. The cosine is positive in the upper half, so 170 degrees,
            // at about -0.98, counts as down.
            Assert.Equal(degrees == 0, MathF.Cos(arrow) > 0);
        }
    }

    /// <summary>Kills all enemies but the lion, which is returned once it is there.</summary>
    private static EntityBase? LeaveLionAlone()
    {
        const int lion = 1003;
        var enemies = EntityManager.Instance.GetAllEntity().FindAll(static entity =>
            entity is EntityMonster { isBorn: true, IsDead: false, camp: EntityCampMask.Enemy });
        foreach (var enemy in enemies)
            if (enemy.entityData.configId != lion) enemy.SetHp(int.MinValue, isMakeDead: true);
        // Null until the lion is born and again once it is dead, so the test polls for it.
        return enemies.Find(static enemy => enemy.entityData.configId == lion);
    }

    /// <summary>Presses what the guide's ring marks until the fight is over, and returns the seconds that it took.</summary>
    private static float FollowMarks(string pictures)
    {
        var (start, shown) = (Clock.UnscaledTime, new HashSet<string>());
        Vector2? held = null;
        while (World.Find("ResultPanel") is null)
        {
            Assert.True(Clock.UnscaledTime - start < 330, "the fight has no end");
            var mark = World.Find("GuidePanel/Mark") is { ActiveInScene: true } found ? found : null;
            var words = mark is null ? "" : Player.TextOf("GuidePanel/Words/Text");
            if (mark is not null && shown.Add(words)) SceneHost.Picture($"{pictures}-{shown.Count}");
            // Only X and Y are compared. A mark that moves at all is a new place, and the finger
            // is lifted for it.
            var place = mark is null ? (Vector2?)null : new Vector2(mark.Position.X, mark.Position.Y);
            // A button is held only when the guide's words say so, else tapped.
            if (held is not null && (held != place || !words.StartsWith("按住") && !words.StartsWith("推动")))
            {
                Input.Lift();
                held = null;
                // One frame without a finger lets the client see the release before the next
                // touch.
                World.StepUnseen(1 / 30f);
            }
            if (place is { } target)
            {
                if (held is null) Input.TouchAt(target);
                held = place;
                if (mark!.Find("Way") is { Active: true } way)
                {
                    // The client must see the press on the button before the finger moves, or
                    // there is no drag.
                    World.StepUnseen(1 / 30f);
                    // An angle of 0 gives (0, 1), up, and 90 gives (-1, 0), left. The finger goes
                    // 80 units that way.
                    var (sin, cos) = MathF.SinCos(way.LocalAngles.Z * MathF.PI / 180);
                    Input.TouchAt(target + new Vector2(-sin, cos) * 80);
                }
            }
            for (var i = 0; i < FramesOfReaction; i++) World.StepUnseen(1 / 30f);
        }
        if (held is not null) Input.Lift();
        return (float)(Clock.UnscaledTime - start);
    }
}
