using GameData;
using MORV.EntityExt;

namespace Tours.Scenes;

/// <summary>The panels of a fight, with fighters to show.</summary>
internal static class FightPanelScenes
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes => [new("fight-panel", BuildPanel)];

    private static void BuildPanel()
    {
        Arena.Open();
        Arena.UntilBorn(Arena.AddHero(Vector3.Zero));
        Arena.UntilBorn(Arena.AddMonster(Arena.Sprout, new Vector3(2, 0, 2)));
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
    }
}
