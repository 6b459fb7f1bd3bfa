using System.Numerics;

namespace SampleServer;

/// <summary>Ground that a skill changed for a while; it gives buffs to the fighters on it.</summary>
internal sealed record LitGround(long Id, Fighter Owner, Skill Skill, AreaEvent SkillEvent, Vector2 Place, float EndsAt)
{
    /// <summary>Each fighter on the ground, with the buffs that it got there.</summary>
    public Dictionary<Fighter, Buff[]> Given { get; } = [];

    /// <summary>A square, as the clients measure it too.</summary>
    public bool Holds(Fighter fighter)
    {
        var way = Vector2.Abs(fighter.Place - Place);
        return !fighter.IsDead && MathF.Max(way.X, way.Y) <= SkillEvent.Width / 2;
    }
}
