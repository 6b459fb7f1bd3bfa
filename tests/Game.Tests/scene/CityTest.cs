namespace Game.Tests.Scenes;

/// <summary>A city that the hero has entered; others come and go as the scripts say.</summary>
public abstract class CityTest : SceneTest
{
    protected const int Hero = 500;

    protected CityTest()
    {
        // What walks by the server's clock must not move on a slow machine while a test looks at it.
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        Package.AddShaders();
        EnterLogin();
        FightManager.EndInitialize();
        Global.Instance.roleId = Hero;
        City.TocSelfEnter(Player(Hero, Vector3.Zero));
    }

    protected static CityModel City => CityModel.Instance;

    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        base.Dispose();
    }

    protected static SceneLuaToCs Player(long id, Vector3 place, int team = 0) =>
        new() { id = id, name = $"云游客{id}", heroType = 10001, pos = place, team_id = team, moveSpeedPeace = 500 };

    protected static EntityBase? Find(long id) => EntityManager.Instance.GetUpdateEntity(id);
}
