/*
 * Plays fights inside SceneHost.Visit, which hands the values gathered in the scene back to the
 * test for its assertions. One test counts the children of a running effect while the quality
 * level changes and then tears the current scene down; the other swaps a running hero's weapon and
 * records the animator's states. Both advance the world step by step, since loading and merging
 * finish some steps later.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at real fighters: dressed, flashing, running, linked.</summary>
public class FighterTours
{
    [Fact]
    public void Quality_settings_change_running_effects_and_effects_end_with_their_fight()
    {
        var (all, less, again, left) = SceneHost.Visit("fighters", static () =>
        {
            var effect = EffectManager.Instance.CreateEffect();
            effect.OnStart(new EffectStartData { effectId = 30001, playTime = 60, initPoint = Arena.Middle });
            while (!effect.Loaded) World.StepUnseen();
            var all = effect.Go!.ChildCount;
            EffectAssetManager.Instance.AssetLevel = 1;
            SceneHost.Picture("fighters", 10);
            var less = effect.Go!.ChildCount;
            EffectAssetManager.Instance.AssetLevel = 4;
            // Read without a step in between, so the higher level must bring the children back at
            // once.
            var again = effect.Go!.ChildCount;
            ScenesManagerLeave();
            World.StepUnseen();
            var left = World.Find("_Effect")!.ChildCount + World.Find("_Bullet")!.GetAllBelow<SceneRenderer>().Count;
            return (all, less, again, left);
        });
        // With only one child at the start, the fall to one would prove nothing.
        Assert.True(all > 1);
        Assert.Equal((1, all, 0), (less, again, left));

        static void ScenesManagerLeave() => MORV.SceneExt.ScenesManager.Instance.currentScene!.OnDestory();
    }

    [Fact]
    public void A_weapon_changes_while_its_bearer_runs()
    {
        const int glaive = 1104, steel = 1001;
        var (before, after, motions) = SceneHost.Visit(static () => Arena.Open(9), static () =>
        {
            var hero = Arena.AddHero(new Vector3(4, 0, 0), 90);
            Arena.AwaitBirth(hero);
            var figure = hero.transform!.GetBelow<SkinnedRenderer>()!;
            var (before, motions) = (figure.Mesh, new HashSet<string>());
            // The stick leads the hero to the left: it goes by the camera, which does not follow here.
            Input.Press(Key.D);
            SceneHost.Picture("weapon-before", 20);
            hero.SetWeapon(glaive, steel);
            // The new figure is merged in the background, which takes some frames.
            for (var i = 0; i < 50 || (figure.Mesh == before && i < 1800); i++)
            {
                World.StepUnseen();
                motions.Add(hero.AnimatorCtrl!.Animator!.CurrentState().FullName);
            }
            SceneHost.Picture("weapon-after");
            return (before, figure.Mesh, motions);
        });
        Assert.NotSame(before, after);
        Assert.Equal(["Base Layer.Run"], motions);
    }
}
