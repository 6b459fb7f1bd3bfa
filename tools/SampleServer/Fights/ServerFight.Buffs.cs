/*
 * Puts buffs on through Attach and takes them off through Lift; both change the fighter first and
 * then tell the client, so the values sent are the new ones. Lay rolls a buff's odds before it
 * attaches it, GivePassiveBuffs hands the buffs of passive skills to Give, and Throw shows a
 * flight as a buff that exists only in the message. They number buffs from latestBuff, which has
 * to rise before each use, since the client is told by number which buffs end.
 */
using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>Gives buffs to fighters and takes them back, and tells the client.</summary>
internal sealed partial class ServerFight
{
    private void Lay(int level, Fighter source, Fighter target, int hit)
    {
        // The number is used up even when no buff comes of it. Odds count in ten-thousandths: 2500
        // lets the rolls 0 to 2499 pass, a quarter of them.
        if (Buff.Make(tables, ++latestBuff, level, source, hit) is { } buff && Dice.Next(10_000) < buff.Odds)
            Attach(buff, target);
    }

    private void GivePassiveBuffs(Fighter fighter)
    {
        const int section = 1;
        // Needs a fighter with a record, which monsters lack. Skills that are not found drop out
        // at OfType.
        foreach (var skill in fighter.Record!.skills!.Select(skill => Skill.Find(tables, skill!.id)).OfType<Skill>())
            if (skill.IsPassive) Give(fighter, fighter, skill.BuffsFor(section, Relation.Self));
    }

    private void Attach(Buff buff, Fighter target)
    {
        Buff[] before = [.. target.Buffs.Where(other => other.Family == buff.Family)];
        if (before is [var old, ..]) buff.KeepPaceOf(old);
        // Both at once: in between, the health could fall to 0.
        target.ChangeBuffs(before, buff);
        // Lift reports the end of the old buffs before the new one is announced, and it may set
        // the shield to 0, so the new shield has to come last.
        Lift(target, before);
        SendBuff(target, new p_buff_min { from_gid = buff.Source.Id, buff_id = buff.Id, buff_type = buff.Level });
        SendChanges(target, buff);
        if (buff.ShieldFor(target[Trait.Health]) is > 0 and var shield) Protect(target, shield);
    }

    /// <summary>The clients show the flight; here the target stands where it will land, and cannot act until then.</summary>
    private void Throw(Fighter attacker, Fighter target, Flight flight)
    {
        const int throwing = 100_000_001, thousandths = 1000;
        // The landing place is set first because the message reads it back from the target, in
        // thousandths: 12.5 goes out as 12500.
        target.StandAt(Ground.LandingOf(target.Place, target.Place + flight.WayOf(target, attacker)));
        target.Stagger(flight.Seconds);
        SendBuff(target, new p_buff_min
        {
            from_gid = attacker.Id,
            buff_id = ++latestBuff,
            buff_type = throwing,
            param_int =
            [
                .. flight.Numbers, flight.Strength, (int)(target.Place.X * thousandths), (int)(target.Place.Y * thousandths),
            ],
        });
    }

    private void SendBuff(Fighter fighter, p_buff_min buff) =>
        Player.Send(new m_fight_buff_change_toc { adds = [new p_buff_min_add { gid = fighter.Id, b_min = [buff] }] });

    private void Lift(Fighter fighter, Buff[] buffs)
    {
        if (buffs.Length == 0) return;
        fighter.ChangeBuffs(buffs);
        if (buffs.Any(static buff => buff.Shields)) Protect(fighter, 0);
        SendChanges(fighter, buffs);
        int[] ids = [.. buffs.Select(static buff => buff.Id)];
        Player.Send(new m_fight_buff_change_toc { rems = [new p_buff_min_del { gid = fighter.Id, buff_ids = ids }] });
    }

    /// <summary>Of the traits that buffs change, the clients need those that can be seen.</summary>
    private void SendChanges(Fighter fighter, params Buff[] buffs)
    {
        if (Array.Exists(buffs, static buff => buff.Changes(Trait.FightSpeed))) SendSpeed(fighter);
        if (Array.Exists(buffs, static buff => buff.Changes(Trait.Health))) SendHits([], [fighter]);
    }

    /// <summary>The clients move the figures.</summary>
    private void SendSpeed(Fighter fighter)
    {
        const int attribute = 5;
        SendValue(fighter, attribute, (int)Trait.FightSpeed, fighter[Trait.FightSpeed]);
    }

    private void Protect(Fighter fighter, int shield)
    {
        fighter.Shield = shield;
        SendShield(fighter);
    }

    private void SendShield(Fighter fighter)
    {
        const int temporaryHealth = 1;
        // Sends what is left of the shield and, beside it, what the present buffs give in full,
        // worked out from the fighter's health trait as it is now.
        SendValue(
            fighter, temporaryHealth, fighter.Shield, fighter.Buffs.Sum(buff => buff.ShieldFor(fighter[Trait.Health])));
    }
}
