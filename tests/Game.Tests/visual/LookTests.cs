/*
 * Tests how LookManager works out the appearance of a character from its fashion, weapon, figure
 * and talisman. The constructor fills small tables and LoadEntityConfig then takes them in, so
 * rows are set before that call. The sources mostly use different numbers, so a result shows which
 * row a part came from.
 */
using Game.Tests.Entities;

namespace Game.Tests.Visual;

/// <summary>Without scripts every look is in its first phase, 0.</summary>
public sealed class LookTests : FieldTest
{
    public LookTests()
    {
        SetTable(
            new ConfigSerDataLookPhase
            {
                key = "1,0",
                ID = 1,
                BodyPreset = -1,
                BodySkin = 5,
                BodyMaterial = -1,
                HeadSkin = 0,
                WeaponSkin = 9,
                Effect = [3, 101],
            },
            new ConfigSerDataLookPhase { key = "2,0", ID = 2, WeaponSkin = 6, WeaponMaterial = -1, Effect = [4, 102] });
        SetTable(new ConfigSerDataEquip { key = "1", EquipId = 1, WeaponSkin = 7, WeaponMaterial = 8, Effect = [4, 103] });
        SetTable(new ConfigSerDataFigure { key = "1", ID = 1, BodyPreset = 20, BodySkin = -1, Effect = [1, 104] });
        SetTable(new ConfigSerDataTalisman { key = "1", ID = 1, ShowPhase = 1, Effect = [2, 105] });
        SetTable(
            new ConfigSerDataTalismanLevel { key = "1", Level = 1, Phase = 0 },
            new ConfigSerDataTalismanLevel { key = "2", Level = 2, Phase = 1 });
        EntityManager.LoadEntityConfig();
    }

    [Fact]
    public void Equipment_fashion_and_figures_replace_only_the_parts_that_they_set()
    {
        var style = new p_fashion_style
        {
            model_id = 1,
            body_skin = 2,
            body_mat = 3,
            head_skin = 4,
            weapon_skin = 1,
            weapon_id = 1,
            fashion_id = 1,
        };
        var look = LookManager.Instance.GetLookDataByFashion(style, 99);
        // -1 in a row keeps the earlier value, so model 1 and body material 3 of the style
        // survive, while head skin 0 does replace 4. The equipped weapon goes over the fashion: 7
        // wins against 9.
        Assert.Equal((1, 5, 3, 0, 7, 8),
            (look.modelId, look.bodySkinId, look.bodyMatId, look.headSkinId, look.weaponSkinId, look.weaponMatId));
        Assert.Equal([0, 0, 0, 101, 103], look.effects!);

        style.fashion_weapon_id = 2;
        look = LookManager.Instance.GetLookDataByFashion(style, 99);
        // The fashion weapon wins over the equipped one in skin and at effect point 4, but its
        // material of -1 lets 8 through.
        Assert.Equal((6, 8, 102), (look.weaponSkinId, look.weaponMatId, look.effects![4]));

        style.special_figure = 1;
        look = LookManager.Instance.GetLookDataByFashion(style, 99);
        // A figure starts afresh: even its skin of -1 is taken over, and the earlier weapon and
        // effects are gone.
        Assert.Equal((20, -1, 0, 104),
            (look.modelId, look.bodySkinId, look.weaponSkinId, Assert.Single(look.effects!, static id => id > 0)));
    }

    /// <summary>
    /// Level 1 is in phase 0, below the show phase 1; level 2 reaches it; level 3 has no row.
    /// </summary>
    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(99, 1, false)]
    [InlineData(99, 2, true)]
    [InlineData(99, 3, false)]
    public void Other_players_show_a_talisman_only_from_its_show_phase_on(long role, int level, bool isShown) =>
        Assert.Equal(isShown, LookManager.Instance.IsShowTalisman(1, level, role));

    /// <summary>
    /// The list is as long as the highest point plus one. A later pair wins, so point 3 gets 103; a
    /// last number without a partner is dropped, a negative point is skipped, and an empty input
    /// gives null.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3, 101, 1, 102, 3, 103 }, new[] { 0, 102, 0, 103 })]
    [InlineData(new[] { 1, 7, 2 }, new[] { 0, 7 })]
    [InlineData(new[] { -1, 7 }, new int[0])]
    [InlineData(new int[0], null)]
    public void Pairs_of_point_and_effect_become_a_list_with_one_effect_for_each_point(int[] pairs, int[]? effects) =>
        Assert.Equal(effects, LookManager.ConvertEffectArr(pairs));
}
