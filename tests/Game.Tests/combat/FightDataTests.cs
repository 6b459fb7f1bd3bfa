/*
 * Checks what `FightData` makes of raw attributes, and how armour and remembered damage of a hero
 * change as time passes. The first tests build `FightData` directly from a server record or a flat
 * list, or read it from a monster that was added to the field. The later ones change a hero and
 * then move the clock with `StepSeconds`, so their results depend on the order of changes and
 * steps.
 */
using Game.Tests.Entities;

namespace Game.Tests.Combat;

/// <summary>The attributes with which fighters begin, and values that return to normal with time.</summary>
public sealed class FightDataTests : FieldTest
{
    /// <summary>Attributes as the server sends them, with the maximum and present HP that follow from them.</summary>
    [Theory]
    [InlineData("HP=10000 HPx=1000", 11000, 11000)]
    [InlineData("HP=10000 CurrentHP=5000 CurrentHPx=5000", 10000, 2500)]
    [InlineData("HP=10000 CurrentHP=-1", 10000, 10000)]
    [InlineData("HP=10000 CurrentHP=0", 10000, 0)]
    public void A_fighter_begins_with_the_HP_that_the_server_sends(string record, int maximum, int current)
    {
        var props = record.Split(' ').Select(static term => term.Split('='))
            .Select(static term =>
                new p_prop_item_1 { type = (int)Enum.Parse<FightAttrId>(term[0]), value = int.Parse(term[1]) });
        var fight = new FightData(new p_player { props_1 = [.. props] });
        // Ratios count in ten-thousandths: 10000 HP with an HPx of 1000 gives 11000, and 5000
        // CurrentHP with a CurrentHPx of 5000 gives 2500. A CurrentHP of -1 stands for full HP,
        // while 0 stays 0.
        Assert.Equal((maximum, current), (fight.MaxHp, fight.CurHp));
        Assert.False(fight.BaseAttr.HasSimple((int)FightAttrId.HPx) || fight.Attr.HasSimple((int)FightAttrId.CurrentHPx));
    }

    /// <summary>The old sprout is an elite of level 20, with less attack, but more defence and HP than that row.</summary>
    [Fact]
    public void A_monster_has_the_attributes_of_its_level_times_factors_of_its_kind()
    {
        var row = EntityManager.GetMonsterConf(2020)!;
        var attr = AddMonster(OldSprout).Charactor.mData!.Attr;
        Assert.Equal((92, 84, 7016, row.Crit), (attr.PhyAtk, attr.PhyDef, attr.HP, attr.Crit));
    }

    [Fact]
    public void An_incomplete_list_of_attributes_counts_up_to_its_fault()
    {
        // PhyAtk takes one number, BuffDmgAdd a key and a value. The last BuffDmgAdd has its key 7
        // but no value, so the 9 read before it must survive.
        var fight = new FightData(null, null,
            [(int)FightAttrId.PhyAtk, 5, (int)FightAttrId.BuffDmgAdd, 7, 9, (int)FightAttrId.BuffDmgAdd, 7]);
        Assert.Equal((5, 9), (fight.Attr.PhyAtk, fight.Attr.GetComplex(FightAttrId.BuffDmgAdd, 7)));
        Assert.Contains(LoggedErrors, static line => line.Contains("附加属性列表不完整"));
    }

    [Theory]
    [InlineData(3000, 3)]
    [InlineData(5000, 5)]
    [InlineData(500, 1)]
    public void Broken_armor_comes_back_after_its_time(int changedTo, float seconds)
    {
        var hero = AddRole();
        hero.Charactor.mData!.ArmorRetime = 3000;
        hero.SetArmor(-hero.Armor);
        Assert.True(hero.BrokeArmorFirst);
        StepSeconds(1);
        Assert.Equal((0, false), (hero.Armor, hero.BrokeArmorFirst));
        hero.SetArmorTime(changedTo);
        // The time counts from the break, not from the change: for 3000 the checks fall at 2.9 s
        // and 3.1 s. With 500 the time is already over after the first second, so the armour is
        // back without another step.
        if (seconds > 1)
        {
            StepSeconds(seconds - 1.1f);
            Assert.Equal(0, hero.Armor);
            StepSeconds(0.2f);
        }
        Assert.Equal(500, hero.Armor);
    }

    [Fact]
    public void Damage_is_remembered_for_ten_seconds()
    {
        var hero = AddRole();
        hero.IncreaseClearing(100);
        StepSeconds(9);
        Assert.Equal(100, hero.ClearingValue);
        StepSeconds(2);
        Assert.Equal(0, hero.ClearingValue);
    }
}
