namespace Game.Tests.Hud;

/// <summary>A fight with its panel and a hero, whose player's clock goes along with the frames.</summary>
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
        Clock.RealTimeSource = null;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static void Reopen(int length, string? words, int fact)
    {
        FightUIManager.Destroy();
        StepFrames(1);
        var row = new ConfigSerCsv<ConfigSerDataFightMake>("FightMake", true).Find(QuietFight)!;
        (row.FinishTime, row.TimeType) = (length, words!);
        Field.GetLoadingData().addParams![2] = fact > 0 ? new[] { new p_kvi { key = 997, value = fact } } : Array.Empty<p_kvi>();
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

    protected void Live(float seconds)
    {
        for (var i = 0; i < MathF.Ceiling(seconds / Frame); i++)
        {
            Now += Frame;
            StepFrames(1, Frame);
        }
    }
}
