using System.Numerics;

namespace SampleServer;

/// <summary>
/// Moves one fighter as a player might: keeps the distance from which its attacks reach the nearest enemy, and uses whatever
/// skill is ready.
/// </summary>
internal sealed class Opponent(Fighter fighter, ServerFight fight)
{
    private const float Recovery = 0.9f, StepTime = 0.5f;

    /// <summary>Shares of the attack's reach: where the fighter likes to stand, and where an enemy is too near.</summary>
    private const float Stance = 0.7f, Crowded = 0.45f;

    /// <summary>Between two retreats an enemy may strike.</summary>
    private const float Patience = 1.2f;

    /// <summary>The section of a timeline whose hits count.</summary>
    private const int Section = 1;

    /// <summary>Degrees off the straight way back, for a fighter at a wall.</summary>
    private static readonly float[] WaysBack = [0, 40, -40, 80, -80, 110, -110];

    private readonly float reach =
        fighter.Skills.Where(static skill => !skill.IsPassive).MinBy(static skill => skill.Cooldown)?.Reach ?? 0;
    private readonly List<(float At, Skill Skill, Vector2 Place)> falls = [];
    private (Skill Skill, Fighter Target)? hit;

    /// <summary>The place on which the present skill falls, or to which its bullet flies.</summary>
    private Vector2 aim;
    private float aimsAt, strikesAt, freeAt, stepsAt, retreatsAt;

    public Fighter Fighter => fighter;

    /// <summary>On, a client reports the fighter's hits. It always does so for monsters.</summary>
    public bool IsHandedOver { get; set; } = fighter.Record is null;

    public void Act()
    {
        Fall();
        if (!fighter.CanAct) hit = null;
        else if (hit is var (skill, target))
        {
            if (fight.Time <= aimsAt) aim = target.Place;
            if (fight.Time < strikesAt) return;
            hit = null;
            if (IsHandedOver) return;
            if (skill.FirstHit is { IsArea: true } rain)
            {
                falls.AddRange(Enumerable.Range(0, rain.Times).Select(i => (fight.Time + i * rain.Interval, skill, aim)));
                Fall();
            }
            else if (Meets(skill, target)) fight.Strike(fighter, skill, Section, [target]);
        }
        else if (fight.Time >= freeAt) Choose();
    }

    /// <summary>Hits all who stand where a skill falls. That goes on when its caster is stunned.</summary>
    private void Fall()
    {
        foreach (var fall in falls.FindAll(fall => fall.At <= fight.Time))
        {
            falls.Remove(fall);
            if (fighter.IsDead) continue;
            var rain = fall.Skill.FirstHit;
            var struck = fight.EnemiesOf(fighter).Where(enemy => Vector2.Distance(enemy.Place, fall.Place) <= rain.Width);
            fight.Strike(fighter, fall.Skill, Section, [.. struck], parts: rain.Times);
        }
    }

    private void Choose()
    {
        if (fight.EnemiesOf(fighter).MinBy(Distance) is not { } target) return;
        if (Distance(target) < reach * Crowded && fight.Time >= retreatsAt)
        {
            (freeAt, retreatsAt) = (fight.Time + StepTime, fight.Time + Patience);
            var places = WaysBack.Select(degrees => StandFrom(target, degrees));
            fight.Send(fighter, places.MaxBy(place => Vector2.Distance(place, target.Place)));
            return;
        }
        var ready = fighter.Skills.Where(skill => fighter.IsReady(skill, fight.Time) && fighter.CanPay(skill)
            && !skill.Moves && skill.Hurts(Section, Relation.Enemy));
        // Of the skills that reach the target, the one with the longest cooldown comes first.
        if (ready.Where(skill => Reaches(skill, target)).MaxBy(static skill => skill.Cooldown) is { } best)
        {
            fight.Cast(fighter, best, target);
            (hit, aim) = ((best, target), target.Place);
            (aimsAt, strikesAt) = (fight.Time + best.FirstHit.AimsAt, fight.Time + best.FirstHit.TimeTo(Distance(target)));
            freeAt = fight.Time + Recovery;
        }
        else if (fight.Time >= stepsAt)
        {
            stepsAt = fight.Time + StepTime;
            fight.Send(fighter, StandFrom(target, 0));
        }
    }

    /// <summary>The place at the favourite distance from the target, on the fighter's side of it or turned from there.</summary>
    private Vector2 StandFrom(Fighter target, float degrees)
    {
        var way = fighter.Place == target.Place ? Vector2.UnitY : Vector2.Normalize(fighter.Place - target.Place);
        var turned = Vector2.Transform(way, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));
        return FightGround.Inside(target.Place + turned * reach * Stance);
    }

    /// <summary>Whether the hit finds the target where the clients show the skill.</summary>
    private bool Meets(Skill skill, Fighter target)
    {
        var width = skill.FirstHit.Width;
        if (float.IsInfinity(width)) return Reaches(skill, target);
        // A bullet flies on past the place at which it was aimed.
        var (line, way) = (aim - fighter.Place, target.Place - fighter.Place);
        return Reaches(skill, target) && MathF.Abs(line.X * way.Y - line.Y * way.X) <= width * line.Length();
    }

    private bool Reaches(Skill skill, Fighter target) => Distance(target) <= skill.Reach;

    private float Distance(Fighter other) => Vector2.Distance(fighter.Place, other.Place);
}
