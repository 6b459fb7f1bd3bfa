/*
 * Plan turns a cast into timed events in the list of due ones, and RunEvents carries out those
 * whose time has come through Do. RunEvents then darkens ground that has run out and checks the
 * rest against each fighter: buffs are given on entry and lifted on exit, and LitGround.Given
 * remembers who holds which. It has to be called again and again as time moves on, for nothing
 * here waits by itself. Helpers join both the fighters and the opponents, so that they can be hit
 * and also act.
 */
using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>What casts bring about besides hits: buffs, ground that gives buffs, and helpers.</summary>
internal sealed partial class ServerFight
{
    private readonly List<(float At, Fighter Caster, Skill Skill, SkillEvent SkillEvent)> due = [];
    private readonly List<LitGround> grounds = [];

    private void Plan(Fighter caster, Skill skill, int combo, bool goesOn = false)
    {
        // A new cast breaks off the one before, which would still move the caster.
        due.RemoveAll(next => next.Caster == caster && next.SkillEvent is MoveEvent or SubstituteEvent);
        // Event times count from the cast: one at 0.4 seconds, planned at 12, is due at 12.4.
        // Buffs and ground from an earlier cast stay due.
        due.AddRange(skill.EventsOf(combo, goesOn).Select(skillEvent => (time + skillEvent.Time, caster, skill, skillEvent)));
    }

    private void RunEvents()
    {
        // FindAll makes a new list, so entries can be removed during the loop. An event whose
        // caster cannot act is removed too: it is lost, not put off.
        foreach (var next in due.FindAll(next => next.At <= time))
        {
            due.Remove(next);
            // A caster that fell or was stunned meanwhile does it no more.
            if (next.Caster.CanAct) Do(next.Caster, next.Skill, next.SkillEvent);
        }
        // The copy is needed because Darken takes ground out of the list.
        foreach (var ground in grounds.ToArray())
        {
            if (ground.EndsAt <= time) Darken(ground);
            else foreach (var fighter in fighters) Visit(ground, fighter);
        }
    }

    private void Do(Fighter caster, Skill skill, SkillEvent skillEvent)
    {
        // The first case that fits is taken, so the taking and returning events stand before the
        // plain ones of their type.
        switch (skillEvent)
        {
            case BuffEvent { IsTaking: true } states:
                var levels = skill.BuffsFor(states.Section, Relation.Self).ToHashSet();
                Lift(caster, [.. caster.Buffs.Where(buff => levels.Contains(buff.Level))]);
                break;
            case BuffEvent states: Give(caster, caster, skill.BuffsFor(states.Section, Relation.Self)); break;
            case AreaEvent ground: Light(caster, skill, ground); break;
            case InvincibleEvent roll: caster.BecomeInvincible(roll.Seconds); break;
            case MoveEvent move: Dash(caster, move.EndFor(caster), move.Seconds); break;
            case SubstituteEvent { IsReturning: true } home: Dash(caster, caster.Substitute, home.Seconds); break;
            // A later returning event dashes back to this place.
            case SubstituteEvent: caster.Substitute = caster.Place; break;
            case SummonEvent helpers:
                foreach (var (group, count, most) in skill.Helpers)
                    for (var i = 0; i < count; i++) Call(caster, group, most, helpers.PlaceBy(caster) + i * Vector2.UnitX);
                break;
        }
    }

    private void Dash(Fighter caster, Vector2 end, float seconds) =>
        caster.GoTo(Ground.StepOf(caster.Place, end, isDash: true), seconds);

    /// <summary>Gives buffs that end only when they are lifted.</summary>
    private Buff[] Give(Fighter source, Fighter target, IEnumerable<int> levels)
    {
        // The levels must be ones for which a buff can be made, as a missing one is not skipped
        // here.
        Buff[] given = [.. levels.Select(level => Buff.Make(tables, ++latestBuff, level, source, 0)!)];
        foreach (var buff in given)
        {
            buff.StayOn();
            Attach(buff, target);
        }
        return given;
    }

    private void Light(Fighter caster, Skill skill, AreaEvent skillEvent)
    {
        var others = grounds.FindAll(ground => ground.Owner == caster && ground.SkillEvent.Sort == skillEvent.Sort);
        // New ground is added at the end, so the oldest goes first. With 2 alight and room for 2,
        // 2 + 1 - 2 = 1 goes dark; a count below 1 takes none.
        foreach (var old in others.Take(others.Count + 1 - skillEvent.MostOfSort)) Darken(old);
        var ground = new LitGround(NextThing(), caster, skill, skillEvent, caster.Place, time + skillEvent.Seconds);
        grounds.Add(ground);
        var cell = FightGround.CellOf(ground.Place);
        Player.Send(new m_fight_add_scene_buff_toc
        {
            gid = ground.Id,
            owner_id = caster.Id,
            born_pos = new p_kvi { key = cell.tx, value = cell.tz },
            range = skillEvent.Width,
            effect_id = skillEvent.Effect,
            duration = (long)(skillEvent.Seconds * 1000),
            seg = skillEvent.Section,
            limit_id = skillEvent.Sort,
            skill_id = skill.Id,
            skill_lv = 1,
        });
    }

    private void Visit(LitGround ground, Fighter fighter)
    {
        var isInside = ground.Holds(fighter);
        // Only a change matters: who stays inside gets nothing twice. A dead fighter counts as
        // outside and so loses the buffs.
        if (isInside == ground.Given.ContainsKey(fighter)) return;
        if (isInside)
        {
            var buffs = ground.Skill.BuffsFor(ground.SkillEvent.Section, ground.Owner.To(fighter));
            ground.Given[fighter] = Give(ground.Owner, fighter, buffs);
        }
        else if (ground.Given.Remove(fighter, out var given)) Lift(fighter, given);
    }

    private void Darken(LitGround ground)
    {
        grounds.Remove(ground);
        // These buffs have no end of their own, so they must be lifted from all who are still
        // inside.
        foreach (var (fighter, given) in ground.Given) Lift(fighter, given);
        Player.Send(new m_fight_del_gid_toc { gid = [ground.Id] });
    }

    /// <summary>Calls a helper; if the caster has too many of its group, the oldest ones go.</summary>
    private void Call(Fighter caster, int group, int most, Vector2 place)
    {
        if (tables.Find("MonsterGroup", group) is not { } row) return;
        var others = fighters.FindAll(fighter => fighter.Master == caster && fighter.Group == group && !fighter.IsDead);
        // Makes room for one more: with 3 helpers and a limit of 3, one goes.
        foreach (var old in others.Take(others.Count + 1 - most))
        {
            Remove(old);
            Player.Send(new m_fight_del_gid_toc { gid = [old.Id] });
        }
        // Places in a fight are flat, so the height comes from the caster's record, or is 0
        // without one.
        var record = new FighterRecords(tables).Monster(
            NextThing(), row.Int("MonsterID"), group, caster.Camp,
            new Vector3(place.X, caster.Record?.pos?.ty ?? 0, place.Y), out var traits);
        // The count above finds helpers by their master, so it is set before the helper joins.
        var helper = new Fighter(record, traits, tables) { Master = caster };
        fighters.Add(helper);
        opponents.Add(new Opponent(helper, this));
        Player.Send(new m_fight_add_char_toc { monsters = [record] });
    }
}
