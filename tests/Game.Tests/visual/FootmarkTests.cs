/*
 * Tests when walking characters leave footmarks and raise dust. A hero or another player is given
 * footmarks, a dust id or a look, set walking or casting, and then asked whether its RunDustCtrl
 * is visible or how many marks lie in the scene. The cases cross these effects with hiding,
 * standing still and a change of look during a run.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

public sealed class FootmarkTests : FieldTest
{
    private const int Mark = 31;

    /// <summary>
    /// Inactive pictures under the root don't count as marks. The name is Mark written as text, so
    /// the two must change together.
    /// </summary>
    private static int Marks => World.Find("_Effect")!.Children.ToArray().Count(static mark => mark.Name == "31" && mark.Active);

    [Theory]
    [InlineData(new[] { Mark, 1000, 100 }, true, 0)]
    [InlineData(new[] { Mark, 1000, 100, 50, 0, 0 }, false, 0)]
    [InlineData(new[] { Mark, 5000, 100, 50, 0, 0 }, true, 5)]
    public void Footmarks_appear_while_the_hero_walks_and_not_while_it_casts_in_place(int[] args, bool walks, int atLeast)
    {
        AddEffect(Mark);
        var role = AddRole();
        AddMonster(Sprout, new Vector3(0, 0, 2));
        // Marks looks up "_Effect" without a null check, so the manager is called up first, also
        // for the cases that leave no mark.
        _ = EffectManager.Instance;
        EffectAssetManager.Instance.PreloadEffect([Mark]);
        StepUntil(static () => EffectAssetManager.Instance.AssetCacheRoot.ChildCount == 1);
        role.SetFootmark(args);
        // Again in every frame, since the untouched joystick stops the hero.
        if (walks) World.Find("Services")!.Get<GlobalTimer>()!.CallEvery(0, 0, () => role.MoveTo(Vector3.UnitX));
        else Assert.Equal(SkillResult.None, role.UseSkill(1002, 1, 0, null, false));
        StepSeconds(1);
        // In the cases with 0 the range is 0 to 0, so not one mark may show; the walk with 5 must
        // give 5 to 10.
        Assert.InRange(Marks, atLeast, atLeast * 2);
        role.SetFootmark(null);
        Assert.Equal(0, Marks);
    }

    [Fact]
    public void A_hidden_hero_that_starts_to_walk_raises_no_dust()
    {
        var role = AddRole();
        role.SetRunDustId(Mark);
        role.SetVisible(false);
        role.MoveTo(Vector3.UnitX);
        Assert.Equal((true, false), (role.isMoving, role.RunDustCtrl!.IsVisible));
        role.SetVisible(true);
        Assert.True(role.RunDustCtrl.IsVisible);
    }

    [Fact]
    public void A_hero_that_gets_a_look_with_dust_during_a_run_raises_it_at_once()
    {
        var role = AddRole();
        role.InitDustAndFootmark(0, 0, null);
        role.MoveTo(Vector3.UnitX);
        role.InitDustAndFootmark(1, Mark, null);
        Assert.True(role.RunDustCtrl!.IsVisible);
        role.StopMove();
        // The same look given to a standing hero must not start dust.
        role.InitDustAndFootmark(1, Mark, null);
        Assert.False(role.RunDustCtrl.IsVisible);
    }

    /// <summary>Only the own hero leaves footmarks.</summary>
    [Fact]
    public void Other_players_raise_dust_also_in_clothes_that_leave_footmarks()
    {
        var player = AddPlayer(5, isEnemy: false);
        player.InitDustAndFootmark(2, Mark, [Mark, 1000, 100, 50, 0, 0]);
        player.MoveTo(Vector3.UnitX);
        Assert.True(player.RunDustCtrl!.IsVisible);
    }

    [Fact]
    public void Players_whose_models_are_switched_off_raise_no_dust_and_cast_no_shadow()
    {
        var player = AddPlayer(5, isEnemy: false);
        // The child "2" is the shadow, which may appear some frames after the player.
        StepUntil(() => player.transform!.Find("2") is not null);
        player.SetRunDustId(Mark);
        player.MoveTo(Vector3.UnitX);
        foreach (var isShown in new[] { false, true })
        {
            EntityManager.Instance.EntityPlayerModelEnable = isShown;
            Assert.Equal((isShown, isShown), (player.RunDustCtrl!.IsVisible, player.transform!.Find("2")!.Active));
        }
    }
}
