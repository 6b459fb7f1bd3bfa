namespace SampleServer;

/// <summary>A state that lies on a fighter until its time is over.</summary>
internal sealed class Buff
{
    private const int Stun = 1, Freeze = 41, Burn = 42, Shield = 51, ChangedTrait = 65;
    private const int LevelsOfABuff = 1000, Full = 10_000;
    private const int HelpfulKind = 1;
    private const float Milliseconds = 1000;

    private readonly int kind;
    private readonly int[] arguments;

    /// <summary>The traits that the buff changes, each by a share of its value and a number.</summary>
    private readonly (int Trait, int Share, int Amount)[] changes = [];

    /// <summary>What a burn takes each time, besides its shares of the fighter's health.</summary>
    private readonly int burn;
    private float untilNextBurn;

    private Buff(DesignTables tables, int id, DesignRow level, DesignRow family, Fighter source, int hit)
    {
        (Id, Level, Family, Source, Odds) = (id, level.Key, family.Key, source, level.Int("Odd"));
        Left = level.Int("Time") / Milliseconds;
        kind = family.Int("State");
        arguments = level.Ints("Args");
        if (kind == ChangedTrait) changes = [.. ReadChanges(tables, arguments, family.Int("IsBenefit") == HelpfulKind ? 1 : -1)];
        if (kind != Burn) return;
        burn = arguments[0] * hit / Full + arguments[3];
        untilNextBurn = arguments[4] / Milliseconds;
    }

    public int Id { get; private set; }

    /// <summary>A row of `SkillBuff`; `Family` is the row of `SkillBuffBase` that all levels of a buff share.</summary>
    public int Level { get; }

    public int Family { get; }

    public Fighter Source { get; }

    /// <summary>The chance that a hit gives the buff, in ten-thousandths.</summary>
    public int Odds { get; }

    public float Left { get; private set; }

    public bool Stuns => kind is Stun or Freeze;

    public bool Shields => kind == Shield;

    /// <summary>A hit that jumps on to another target takes the buff along.</summary>
    public bool IsContagious => kind == Burn;

    /// <summary>How much damage the buff takes in place of a fighter with that health.</summary>
    public int ShieldFor(int health) => Shields ? (int)((long)health * arguments[0] / Full) + arguments[1] : 0;

    public int BurnFor(Fighter fighter) =>
        burn + (int)(((long)fighter[Trait.Health] * arguments[1] + (long)fighter.Health * arguments[2]) / Full);

    /// <param name="hit">The damage of the hit that brings the buff.</param>
    public static Buff? Make(DesignTables tables, int id, int level, Fighter source, int hit) =>
        tables.Find("SkillBuff", level) is { } row && tables.Find("SkillBuffBase", level / LevelsOfABuff) is { } family
            ? new Buff(tables, id, row, family, source, hit)
            : null;

    /// <summary>From now on the buff ends only when it is lifted.</summary>
    public void StayOn() => Left = float.MaxValue;

    /// <summary>A burn goes on at the times of the one that it replaces. Fast hits would delay it for ever.</summary>
    public void KeepPaceOf(Buff old) => untilNextBurn = old.untilNextBurn;

    /// <summary>The same buff for another fighter; its time runs apart from this one's.</summary>
    public Buff CopyAs(int id)
    {
        var copy = (Buff)MemberwiseClone();
        copy.Id = id;
        return copy;
    }

    public bool Changes(Trait trait) => Array.Exists(changes, change => change.Trait == (int)trait);

    /// <summary>What the buff makes of a trait's value.</summary>
    public int Change(Trait trait, int value)
    {
        foreach (var change in changes)
            if (change.Trait == (int)trait) value += (int)((long)value * change.Share / Full) + change.Amount;
        return value;
    }

    /// <summary>Lets time pass; true when the buff burns its fighter now.</summary>
    public bool Pass(float seconds)
    {
        Left -= seconds;
        if (kind != Burn || (untilNextBurn -= seconds) > 0) return false;
        untilNextBurn = arguments[4] / Milliseconds;
        return true;
    }

    /// <summary>Attributes that are split by skill or buff have one number more. No trait here is one of them.</summary>
    private static IEnumerable<(int Trait, int Share, int Amount)> ReadChanges(DesignTables tables, int[] list, int sign)
    {
        const int undivided = 1;
        for (int i = 0, size; i < list.Length; i += size)
        {
            size = tables.Find("AttributeTmp", list[i])?.Int("StructType") == undivided ? 3 : 4;
            if (size == 3) yield return (list[i], sign * list[i + 1], sign * list[i + 2]);
        }
    }
}
