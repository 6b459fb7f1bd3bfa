using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>Makes the records of a fight's heroes, pets and monsters from the design tables.</summary>
internal sealed class FighterRecords(DesignTables tables)
{
    /// <summary>The `ai_type` of a pet's record.</summary>
    private const int Pet = 2;
    private const long PetIds = 1_000_000;

    private const int HeroClass = 8000;
    private const int NormalAttack = 2, Roll = 3, Passive = 1;
    private const int Slots = 6, NormalAttackSlot = 4, RollSlot = 5;

    /// <summary>Weapons whose own normal attack replaces the hero's.</summary>
    private static readonly Dictionary<int, int> AttacksOfWeapons = new() { [102] = 1111, [103] = 1011 };

    /// <summary>The attributes that each of a hero's traits raises, by a hundredth for every point.</summary>
    private static readonly string[][] Traits = [["PhyAtk", "MagAtk"], ["MovingSpeedFight"], ["Magic"], ["HP"], ["Crit"]];

    /// <summary>Attributes that have no column in the table `Monster`.</summary>
    private static readonly Dictionary<string, int> Further = new() { ["Magic"] = 400, ["MovingSpeedSafe"] = 350 };

    public p_player HeroOf(Character character, int camp, Vector3 place, float face) => new()
    {
        role_id = character.Id,
        role_name = character.Name,
        level = character.Level,
        camp = camp,
        hero_type = character.Hero,
        props_1 = Strength(HeroClass + character.Level,
            name => 1 + (Array.FindIndex(Traits, trait => trait.Contains(name)) is >= 0 and var i ? character.Traits[i] / 100f : 0)),
        skills = [.. SkillsOf(character).Select(static skill => new p_skill { id = skill.Key, level = 1 })],
        skill_in_use = Buttons(character),
        pos = At(place),
        dir = new p_pos { ty = face },
        fashion = character.Clothes,
    };

    /// <summary>A pet has three fifths of the strength that its level would give a hero.</summary>
    /// <param name="kind">A row of the table of pets.</param>
    public p_player PetOf(Character owner, int kind, int camp, Vector3 place, float face)
    {
        var row = tables.Find("Pet", kind)!;
        var body = tables.Find("Char", row.Int("CharID"))!;
        var (skills, attack) = (row.Ints("SkillList"), row.Int("CommonSkill"));
        return new p_player
        {
            role_id = owner.Id + PetIds * kind,
            ai_type = Pet,
            owner_id = owner.Id,
            level = owner.Level,
            camp = camp,
            hero_type = row.Key,
            // Speeds and times are no strength: a pet gets them in full.
            props_1 = Strength(
                HeroClass + owner.Level, static name => name.StartsWith("Moving") || name.EndsWith("Time") ? 1 : 0.6f),
            skills = [.. skills.Append(attack).Select(static skill => new p_skill { id = skill, level = 1 })],
            // A pet needs no buttons: the skills for which there are no slots follow behind them.
            skill_in_use =
            [
                .. skills.Concat(new int[NormalAttackSlot]).Take(NormalAttackSlot), attack, 0, .. skills.Skip(NormalAttackSlot),
            ],
            pos = At(place),
            dir = new p_pos { ty = face },
            fashion = new p_fashion_style
            {
                model_id = body.Int("ModelId"),
                body_skin = body.Int("BodySkinId"),
                body_mat = body.Int("BodyMatId"),
            },
        };
    }

    /// <param name="copy">A row of the table of fight monsters.</param>
    public p_monster Monster(long id, int copy, int group, int camp, Vector3 place, out Dictionary<int, int> traits)
    {
        const int classSize = 1000;
        var row = tables.Find("Copy", copy)!;
        var level = row.Int("Level");
        traits = Strength(row.Int("Power") * classSize + level)
            .ToDictionary(static trait => trait.type, static trait => trait.value);
        var health = traits[(int)Trait.Health];
        return new p_monster
        {
            gid = id,
            copy_id = copy,
            mg_id = group,
            level = level,
            camp = camp,
            attr = new p_attr_min
            {
                hp = health,
                max_hp = health,
                armor = traits[(int)Trait.Armor],
                move_speed = traits[(int)Trait.FightSpeed],
            },
            // The list names each skill with its level.
            skills = [.. row.Ints("SkillList").Chunk(2).Select(static skill => new p_skill { id = skill[0], level = skill[1] })],
            pos = At(place),
            dir = new p_pos { ty = 180 },
        };
    }

    private IEnumerable<DesignRow> SkillsOf(Character character)
    {
        var own = tables["SkillBase"].Where(row => row.Ints("SchoolType").Contains(character.Hero));
        return AttacksOfWeapons.TryGetValue(character.Weapon, out var attack)
            ? own.Where(static skill => skill.Int("SkillType") != NormalAttack).Append(tables.Find("SkillBase", attack)!)
            : own;
    }

    private int[] Buttons(Character character)
    {
        var buttons = new int[Slots];
        var free = 0;
        foreach (var skill in SkillsOf(character))
        {
            switch (skill.Int("SkillType"))
            {
                case Passive: break;
                case NormalAttack: buttons[NormalAttackSlot] = skill.Key; break;
                case Roll: buttons[RollSlot] = skill.Key; break;
                case var _ when free < NormalAttackSlot: buttons[free++] = skill.Key; break;
            }
        }
        return buttons;
    }

    /// <summary>A row of `Monster` as attributes; `AttributeTmp` gives the number for each column's name.</summary>
    /// <param name="share">By which each attribute is multiplied, by its name.</param>
    private p_prop_item_1[] Strength(int row, Func<string, float>? share = null)
    {
        var strength = tables.Find("Monster", row) ?? throw new InvalidDataException($"The table Monster has no row {row}.");
        return
        [
            .. from attribute in tables["AttributeTmp"]
               let name = attribute["EName"]
               let value = strength.Int(name) + Further.GetValueOrDefault(name)
               where value != 0 && attribute.Int("StructType") == 1
               select new p_prop_item_1 { type = attribute.Key, value = (int)(value * (share?.Invoke(name) ?? 1)) },
        ];
    }

    private static p_pos At(Vector3 place) => new() { tx = place.X, ty = place.Y, tz = place.Z };
}
