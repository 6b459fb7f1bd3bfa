namespace Game.Tests.Scenes;

/// <summary>The player's hero in a town. Tests add, change and remove players as the scripts do.</summary>
public abstract class CityTest : SceneTest
{
    protected const int Hero = 500;

    protected CityTest()
    {
        // On a slow machine, entities that follow the server's time would move between two frames.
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
