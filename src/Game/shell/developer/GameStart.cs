/// <summary>
/// Leftovers of the first test scene: the difficulty that buttons of the fight panels choose, and the numbers of its skills.
/// </summary>
public sealed class GameStart : SingletonComponent<GameStart>
{
    public static ConfigSerCsv<ConfigSerDataRoleLevelUp>? msConfSerRoleLevelUp;
    public static ConfigSerCsv<ConfigSerDataCommon>? msConfSerCommon;
    public static ConfigSerCsv<ConfigSerDataSkill>? msConfSerSkill;

    /// <summary>1 to 3, set by the buttons.</summary>
    public static int hardLevel;
    public static SceneObject? raw;

    public int i;
    public string dropIDs = "";
    public UiInputField? atk;
    public UiInputField? def;
    public UiText? resDam;
    public UiText? resArmor;
    public bool isTest;

    /// <summary>In milliseconds; 0 for an unknown skill.</summary>
    public static int GetSkillCD(int skill) => Find(skill).CD;

    /// <summary>The factor of a hit's base damage; 1 for an unknown skill.</summary>
    public static int GetSkillBaseMul(int skill) => Find(skill).BaseMul;

    /// <summary>Doesn't register an instance, since a scene may hold several of these components.</summary>
    protected override void OnCreate() { }

    private static (int CD, int BaseMul) Find(int skill) => skill switch
    {
        1241 or (>= 12412 and <= 12414) => (8000, 3),
        1242 or (>= 12422 and <= 12424) => (8000, 2),
        1243 or (>= 12432 and <= 12434) => (12000, 5),
        1244 or (>= 12442 and <= 12444) => (12000, 3),
        2363 => (2000, 1),
        2365 => (20000, 6),
        2366 => (20000, 10),
        2106 or 2126 => (1500, 1),
        _ => (0, 1),
    };
}
