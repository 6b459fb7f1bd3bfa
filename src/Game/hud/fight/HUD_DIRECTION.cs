namespace UIHud;

/// <summary>The direction in which a number moves.</summary>
public enum HUD_DIRECTION
{
    /// <summary>Away from the attacker.</summary>
    FORWARD = 1,
    UP = 2,
    LEFT = 3,
    RIGHT = 4,
    DOWN = 5,
    ADD_HP = 6,
    CRIT_HIT = 7,
}
