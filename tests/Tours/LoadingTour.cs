/*
 * Changes scenes through ScenesManager and pictures the panels that cover the loading. The first
 * test opens a fight and then swaps to another one once for each of the four ways, with Choose
 * fixing the random pick just before. The second shows how the sides are presented, against
 * monsters and against players. Fight builds the argument list for SwapScene out of the fighters
 * that NewFighter describes, and Player.Await holds the test until a condition is met.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>The loading panels that cover a change of scene.</summary>
public sealed class LoadingTour
{
    private const int Court = 2002;
    /// <summary>
    /// The index is what the random draw yields; the names serve only to label the pictures.
    /// </summary>
    private static readonly string[] Ways = ["boards", "dissolving", "blind", "water"];

    [Fact]
    public void The_last_picture_of_a_fight_covers_the_change_to_another_fight_on_the_same_map()
    {
        var covers = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            var scenes = ScenesManager.Instance;
            Global.Instance.roleId = 1;
            scenes.SwapScene(Court, 0, Fight(FightType.SINGLE_NORMAL, 0));
            Player.Await(() => scenes.IsInFight && World.Find("LoadingPanel") is null, "the court");
            SceneHost.Picture("ways-before", 90);

            var covers = new List<(bool IsOldGone, bool IsNewThere)>();
            for (var way = 0; way < Ways.Length; way++)
            {
                // Has to come right before the swap, since another draw in between would move the
                // pick.
                Choose(way);
                scenes.SwapScene(Court, 0, Fight(FightType.SINGLE_NORMAL, way + 1));
                // The panel takes its picture of the old fight in the first frame, however long that is.
                for (var i = 0; i < 4; i++) GameWindow.ShowFrame(i == 0 ? 1 / 3f : 1 / 60f);
                SceneHost.Picture($"ways-{Ways[way]}-1", 7);
                // The cover proves itself only if the old fight's entities are gone while the
                // loading still runs.
                var isOldSceneGone = scenes.IsLoading && EntityManager.Instance.GetAllEntity().Count == 0;
                for (var i = 2; i < 6; i++) SceneHost.Picture($"ways-{Ways[way]}-{i}", 21);
                Player.Await(static () => World.Find("FightLoadingPanel") is null, "the end of the way");
                covers.Add((isOldSceneGone, scenes.IsInFight && scenes.entityRole is not null));
                SceneHost.Picture($"ways-{Ways[way]}-6", 30);
            }
            return covers;
        });
        Assert.All(covers, static cover => Assert.Equal((true, true), cover));
    }

    [Fact]
    public void The_sides_of_a_fight_see_each_other_while_it_loads()
    {
        SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            var scenes = ScenesManager.Instance;
            Global.Instance.roleId = 1;
            scenes.SwapScene(Court, 0, Fight(FightType.GANG_FIGHT_MONSTER, 0));
            SceneHost.Picture("sides-monster", 2);
            // The question can be answered while the fight loads.
            Input.Press(Key.Escape);
            SceneHost.Picture("sides-exit", 10);
            Input.Release(Key.Escape);
            Player.Press("AlertBox/BtnGrid/Btn_Cancle");
            Assert.Null(World.Find("AlertBox"));
            Player.Await(() => scenes.IsInFight, "the court");
            scenes.SwapScene(Court, 0,
                Fight(FightType.PVP, 0, isSync: true,
                    NewFighter(2, "流火", 10002, 2), NewFighter(4, "小乙", 10001, 2), NewFighter(5, "慕容上官诸葛侯", 10001, 2)));
            SceneHost.Picture("sides-loading", 40);
            var corners = new Vector3[4];
            // Corner 2 is the upper right one: the last card must not reach over the right edge.
            World.Find("UIPVPLoading/Right")!.Children[^1].Rect!.GetWorldCorners(corners);
            Assert.InRange(corners[2].X, 0, Screen.Width);
            LoadingManager.Instance.FinishPVPLoadingPanel(1);
            LoadingManager.Instance.FinishPVPLoadingPanel(2);
            SceneHost.Picture("sides-loaded", 20);
            // Nothing uses this value; the checks of this test run inside the scene.
            return true;
        });
    }

    /// <summary>Seeds the random numbers so that the loading panel picks this way.</summary>
    private static void Choose(int way)
    {
        // Tries 1, 2, 3 and so on, and ends only if the way can be drawn, that is from 0 to 3.
        for (var seed = 1; ; seed++)
        {
            RandomSource.Seed(seed);
            if (RandomSource.Range(0, Ways.Length) != way) continue;
            // The trial draw used up the first number, so the same seed is set again and the
            // panel's draw repeats it.
            RandomSource.Seed(seed);
            return;
        }
    }

    private static object?[] Fight(FightType type, int place, bool isSync = false, params p_player[] others)
    {
        var hero = NewFighter(1, "云游客沈青锋", 10001, 1);
        // Each place lies 3 further along x and 2 along z: place 0 gives (-4, -8), place 4 gives
        // (8, 0).
        hero.pos = new p_pos { tx = place * 3 - 4, ty = -1000, tz = -8 + place * 2 };
        var fox = new p_player { role_id = 3, owner_id = 1, ai_type = 2, hero_type = 1, level = 9, quality = 3, camp = 1 };
        // A normal single fight leaves out the fox and any others passed in.
        p_player[] players = type == FightType.SINGLE_NORMAL ? [hero] : [hero, fox, .. others];
        return [0, players, Array.Empty<p_kvi>(), (int)type, isSync, null];
    }

    private static p_player NewFighter(long id, string name, int hero, int camp) => new()
    {
        role_id = id,
        role_name = name,
        hero_type = hero,
        level = 18,
        camp = camp,
        fashion = new p_fashion_style
        {
            model_id = 1001,
            body_skin = 1001,
            body_mat = 1001,
            weapon_skin = 1101,
            weapon_mat = 1001,
        },
        props_1 = [new p_prop_item_1 { type = (int)FightAttrId.HP, value = 5000 }],
    };
}
