using System.Numerics;

namespace SampleServer;

/// <summary>Ground that a skill changed for a while, and what it gives to those who stand on it.</summary>
internal sealed record LitGround(long Id, Fighter Owner, Skill Skill, GroundDeed Deed, Vector2 Place, float EndsAt)
{
    /// <summary>The states by whom they lie on.</summary>
    public Dictionary<Fighter, Buff[]> Given { get; } = [];

    /// <summary>The clients see a square box.</summary>
    public bool Holds(Fighter fighter)
    {
        var way = Vector2.Abs(fighter.Place - Place);
        return !fighter.IsDead && MathF.Max(way.X, way.Y) <= Deed.Width / 2;
    }
}
