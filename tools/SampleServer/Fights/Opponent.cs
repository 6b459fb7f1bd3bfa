using System.Numerics;

namespace SampleServer;

/// <summary>Moves one fighter as a player might: after the nearest enemy, with whatever skill is ready.</summary>
internal sealed class Opponent(Fighter fighter, ServerFight fight)
{
    private const float WindUp = 0.35f, Recovery = 0.9f, StepTime = 0.5f, Nearness = 1.5f, Crowded = 0.8f;

    /// <summary>The section of a timeline whose hits count.</summary>
    private const int Section = 1;

    private (Skill Skill, Fighter Target)? blow;
    private float strikesAt, freeAt, stepsAt;

    public Fighter Fighter => fighter;

    /// <summary>Then a client reports whom the fighter hits. Monsters' hits always come from there.</summary>
    public bool IsHandedOver { get; set; } = fighter.Record is null;

    public void Act()
    {
        if (!fighter.CanAct) blow = null;
        else if (blow is var (skill, target))
        {
            if (fight.Time < strikesAt) return;
            blow = null;
            if (!IsHandedOver && Reaches(skill, target)) fight.Strike(fighter, skill, Section, [target]);
        }
        else if (fight.Time >= freeAt) Choose();
    }

    private void Choose()
    {
        if (fight.EnemiesOf(fighter).MinBy(Distance) is not { } target) return;
        if (Distance(target) < Crowded)
        {
            freeAt = fight.Time + StepTime;
            StepBeside(target);
            return;
        }
        var ready = fighter.Skills.Where(skill => fighter.IsReady(skill, fight.Time) && fighter.Mana >= skill.Cost && skill.Hurts(Section, Relation.Enemy));
        // The rarer a skill can be cast, the sooner it is.
        if (ready.Where(skill => Reaches(skill, target)).MaxBy(static skill => skill.Cooldown) is { } best)
        {
            fight.Cast(fighter, best, target);
            blow = (best, target);
            (strikesAt, freeAt) = (fight.Time + WindUp, fight.Time + Recovery);
        }
        else if (fight.Time >= stepsAt)
        {
            stepsAt = fight.Time + StepTime;
            StepBeside(target);
        }
    }

    private void StepBeside(Fighter target)
    {
        var way = fighter.Place - target.Place;
        fight.Send(fighter, target.Place + (way == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(way)) * Nearness);
    }

    private bool Reaches(Skill skill, Fighter target) => Distance(target) <= skill.Reach;

    private float Distance(Fighter other) => Vector2.Distance(fighter.Place, other.Place);
}
