using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>
/// What the player's client reports of its fighters: steps, casts and hits. The server decides what comes of them.
/// </summary>
internal sealed partial class ServerFight
{
    /// <summary>Answers to a cast, by the client's numbers.</summary>
    private const byte Accepted = 0, CannotBreak = 2, IsCooling = 4, LacksMana = 5, Unknown = 13;

    /// <summary>Angles from here on stand for no direction.</summary>
    private const int NoDirection = 1000;

    /// <summary>Seconds after its cast in which a skill can still hit.</summary>
    private const float LongestSkill = 10;

    /// <summary>
    /// How far beyond a skill's reach a reported hit still counts: places on the client are ahead of the server's.
    /// </summary>
    private const float Leeway = 5;

    /// <summary>Seconds by which a client's clock may be ahead of the server's, which counts in ticks.</summary>
    private const float ClockLead = 0.3f;

    public override void Receive(BaseToSC message)
    {
        // In a ring the time begins with the player's first step, or with the later report that the client has loaded.
        if (isGoing && !isLoaded) (isLoaded, time) = (true, 0);
        switch (message)
        {
            case m_fight_load_finish_tos when !isLoaded:
                isLoaded = true;
                Player.Send(new m_fight_load_finish_toc { role_id = Hero.Id });
                break;
            case m_fight_move_tos move when OwnOf(move.gid) is { } fighter: Move(fighter, move); break;
            case m_fight_navmesh_path_tos path when OwnOf(path.gid) is { } fighter:
                var (place, goal) = (new Vector2(path.x, path.z), new Vector2(path.targetx, path.targetz));
                if (goal == place) fighter.EndWay(place);
                else fighter.WalkFrom(place, goal);
                break;
            case m_fight_skill_tos cast when OwnOf(cast.gid) is { } fighter: Cast(fighter, cast); break;
            case m_fight_hit_tos report when !IsOver: Hit(report); break;
            case m_fight_combine_hit_tos report when !IsOver && Find(report.atk_gid) is { } attacker && MayReport(attacker):
                Spread(attacker, report);
                break;
            case m_fight_change_pet_tos wish: ChangePet(wish); break;
        }
    }

    private static void Move(Fighter fighter, m_fight_move_tos move)
    {
        var place = new Vector2(move.x, move.z);
        if (move.face >= NoDirection) fighter.WalkFrom(place, null);
        else
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(move.face));
            fighter.Head(place, new Vector2(sin, cos));
        }
    }

    private void Cast(Fighter fighter, m_fight_skill_tos cast)
    {
        var skill = Array.Find(fighter.Skills, skill => skill.Id == cast.skill_id);
        var isFirst = cast.index == 0;
        // The refusal is meant for the hero's casts, not for the pet's.
        var answer = fighter == Hero && console.TakeRefusal() is { } refusal ? refusal
            : skill is null || !isGoing ? Unknown
            : !fighter.CanAct ? CannotBreak
            : isFirst && !fighter.IsReady(skill, time + ClockLead) ? IsCooling
            : isFirst && fighter.Mana < skill.Cost ? LacksMana
            : Accepted;
        var target = Find(cast.target_gid);
        if (answer == Accepted)
        {
            fighter.StandAt(new Vector2(cast.x, cast.z));
            fighter.Face(cast.face);
            // A press names no target.
            target ??= EnemiesOf(fighter).Where(enemy => Vector2.Distance(enemy.Place, fighter.Place) <= skill!.LockRange)
                .MinBy(enemy => Vector2.Distance(enemy.Place, fighter.Place));
            fighter.Cast(skill!, target, time, isFirst);
            Plan(fighter, skill!, cast.index, goesOn: cast.force_auto != 0);
        }
        console.Echo(Player, new m_fight_skill_toc
        {
            reason = answer,
            gid = cast.gid,
            skill_id = cast.skill_id,
            skill_lv = cast.skill_lv,
            force_auto = cast.force_auto,
            index = cast.index,
            target_gid = target?.Id ?? 0,
            x = cast.x,
            z = cast.z,
            face = cast.face,
        });
        if (answer == Accepted && isFirst) SendCosts(fighter, skill!);
    }

    private void Hit(m_fight_hit_tos report)
    {
        foreach (var hit in report.hits ?? [])
        {
            if (!isGoing || Find(hit!.atk_gid) is not { } attacker || !MayReport(attacker)) continue;
            if (Array.Find(attacker.Skills, skill => skill.Id == hit.skill_id) is not { } skill) continue;
            if (attacker.SecondsSince(skill, time) > LongestSkill) continue;
            foreach (var data in hit.hits ?? [])
            {
                if (Find(data!.gid) is not { } target) continue;
                if (Vector2.Distance(attacker.Place, target.Place) > skill.Reach + Leeway) continue;
                Strike(attacker, skill, hit.seg, [target], data.hit_type == FromBehind);
            }
        }
    }

    /// <summary>A hit that jumps from one target to the next takes the attacker's contagious buffs along.</summary>
    private void Spread(Fighter attacker, m_fight_combine_hit_tos report)
    {
        foreach (var jump in report.hits ?? [])
        {
            if (Find(jump!.jump_gid) is not { } source) continue;
            var carried = source.Buffs.FindAll(buff => buff.Source == attacker && buff.IsContagious);
            var targets = (jump.hits ?? []).Select(Find).OfType<Fighter>();
            foreach (var target in targets.Where(target => target != source && !target.IsDead))
                foreach (var buff in carried) Attach(buff.CopyAs(++latestBuff), target);
        }
    }

    /// <summary>The client reports hits of its own fighters, of monsters, and of opponents that were handed over to it.</summary>
    private bool MayReport(Fighter attacker) =>
        OwnOf(attacker.Id) is not null || attacker.Record is null
            || opponents.Exists(opponent => opponent.Fighter == attacker && opponent.IsHandedOver);

    /// <summary>The player's hero or its pet; null for a fighter that the player does not command.</summary>
    private Fighter? OwnOf(long id) =>
        Find(id) is { } fighter && (fighter == Hero || fighter.OwnerId == Hero.Id) ? fighter : null;
}
