using MORV.EntityExt;

namespace Tours.Scenes;

/// <summary>What figures look like and what can happen to them, each on its own.</summary>
internal static class FighterScenes
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("fighters", BuildFighters),
    ];

    /// <summary>Heroes in parts, plain and dressed up, and those whom they fight.</summary>
    private static void BuildFighters()
    {
        Arena.Open();
        Arena.AddHero(new Vector3(-1.5f, 0, 0));
        Arena.AddHero(new Vector3(0, 0, 0), id: 2);
        var dressedUp = Arena.Plain();
        (dressedUp.weapon_id, dressedUp.head_skin, dressedUp.head_mat, dressedUp.back_skin, dressedUp.back_mat) = (103, 1201, 1001, 1301, 1001);
        Arena.AddHero(new Vector3(1.5f, 0, 0), id: 3, style: dressedUp);
        Arena.AddMonster(Arena.Sprout, new Vector3(-3.5f, 0, 0.5f));
        Arena.AddMonster(Arena.OldSprout, new Vector3(3.5f, 0, 0.5f));
        Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4));
    }
}
