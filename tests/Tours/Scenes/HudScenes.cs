using com.game.uiBase;
using MORV.EntityExt;
using UIHud;

namespace Tours.Scenes;

/// <summary>What floats over a fight.</summary>
internal static class HudScenes
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes => [new("numbers", BuildNumbers)];

    /// <summary>Everybody is wounded, and numbers of every kind of flight leave them again and again.</summary>
    private static void BuildNumbers()
    {
        Arena.Open();
        EntityBase[] fighters =
        [
            Arena.AddHero(new Vector3(0, 0, -1)), Arena.AddMonster(Arena.Sprout, new Vector3(-3, 0, 0.5f)),
            Arena.AddMonster(Arena.OldSprout, new Vector3(3, 0, 0.5f)), Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4)),
        ];
        foreach (var fighter in fighters) Arena.UntilBorn(fighter);
        // The lion shows himself first.
        for (var i = 0; i < 480; i++) World.StepUnseen();
        foreach (var fighter in fighters) fighter.SetCurrHpValue(fighter.MaxHp * 2 / 3);
        (FIGHT_HUD_TYPE Type, int Value)[] hits =
        [
            (FIGHT_HUD_TYPE.NORMAL, 128), (FIGHT_HUD_TYPE.BAO_JI, 3650), (FIGHT_HUD_TYPE.JIA_XUE, 1250), (FIGHT_HUD_TYPE.ZHONG_DU, 47),
            (FIGHT_HUD_TYPE.XUAN_YUN, 0), (FIGHT_HUD_TYPE.BEI_JI, 982),
        ];
        var next = 0;
        Arena.After(0.15f, () =>
        {
            var (type, value) = hits[next % hits.Length];
            var target = fighters[next++ % fighters.Length];
            var player = target == fighters[0] ? PLAYER_TYPE.ROLE : PLAYER_TYPE.OTHER;
            target.PopHpDam(value, type, player, fighters[0] == target ? fighters[1] : fighters[0], null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        }, again: true);
        for (var i = 0; i < 60; i++) World.StepUnseen();
    }
}
