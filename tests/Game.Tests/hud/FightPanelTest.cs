/*
 * Gives the tests of the fight panel a hero, an open panel and a real time that they control.
 * `Clock.RealTimeSource` reads `Now`, which only `PassSeconds` moves on, together with the frames;
 * `StepFrames` alone leaves it standing. `Reopen` replaces the panel by one with another time
 * limit.
 */
namespace Game.Tests.Hud;

/// <summary>A fight with its panel and the player's hero.</summary>
public abstract class FightPanelTest : Entities.FieldTest
{
    protected const int SwordWave = 1002;

    protected FightPanelTest()
    {
        Clock.RealTimeSource = () => Now;
        Hero = AddRole();
    }

    protected EntityRole Hero { get; }

    protected double Now { get; private set; } = 100;

    protected static SceneObject Panel => FightMainUI.Instance.sceneObject!;

    public override void Dispose()
    {
        // The clock is static, so it must not keep reading the time of a finished test.
        Clock.RealTimeSource = null;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Opens the panel again, for a fight of `length` milliseconds, or of `seconds` if above 0.</summary>
    protected static void Reopen(int length, string? aim, int seconds)
    {
        FightUIManager.Destroy();
        StepFrames(1);
        // Row and loading data must be changed before `Load`, because the new panel shows its time
        // at once.
        var row = new ConfigSerCsv<ConfigSerDataFightMake>("FightMake", true).Find(QuietFight)!;
        (row.FinishTime, row.TimeType) = (length, aim!);
        Field.GetLoadingData().addParams![2] = seconds > 0
            ? new[] { new p_kvi { key = 997, value = seconds } }
            : Array.Empty<p_kvi>();
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
    }

    protected static T Piece<T>(SceneObject of, int index) where T : class =>
        UtilsForUI.GetElementComponent<T>(of.Get<ElementList>()!, index)!;

    protected static new Vector2 Middle(SceneObject button)
    {
        var middle = button.PointToWorld(new Vector3(button.Rect!.Centre, 0));
        return new Vector2(middle.X, middle.Y);
    }

    protected static void Tap(SceneObject button) => Input.Tap(Middle(button));

    /// <summary>Steps the frames, and the real time with them.</summary>
    protected void PassSeconds(float seconds)
    {
        // Rounds up to whole frames, so at least `seconds` pass.
        for (var i = 0; i < MathF.Ceiling(seconds / Frame); i++)
        {
            Now += Frame;
            StepFrames(1, Frame);
        }
    }
}
