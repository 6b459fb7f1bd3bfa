namespace MORV.EntityExt.Buffers;

/// <summary>The data that a buff is made from: its rows, its attacker, and values of its own.</summary>
public sealed class BuffData
{
    /// <summary>0 until the buff is attached. Ids from the server are positive, those made here negative.</summary>
    public int GId;

    /// <summary>The entity that gave the buff; 0 for none.</summary>
    public long AttackGId;

    /// <summary>Whether the server computes the buff's effects; this client then only shows the buff.</summary>
    public bool IsServerCtrl;

    /// <summary>Milliseconds; 0 for the table's time, negative or the greatest number for no end.</summary>
    public int Duration;

    /// <summary>Arguments in place of those of the row.</summary>
    public int[]? Args;
    public object[]? ExtraArgs;

    /// <summary>How many times the buff counts; 0 counts as 1.</summary>
    public int OverlayCount;
    public ConfSkillLevel? Skill;
    public ConfigSerDataSkillBuff Conf = null!;
    public ConfigSerDataSkillBuffBase BaseConf = null!;

    /// <summary>The formula that gives the buff its time, and those that change that time.</summary>
    public FightFormulaResult? FormulaResult;
    public List<FightFormulaResult>? FormulaResults;
    public StateType State;

    public enum StateType
    {
        None,
        Active,
        DeActive,
        Destroyed,
    }

    /// <summary>The copy gets an id of its own when it is attached.</summary>
    public BuffData Clone()
    {
        var copy = (BuffData)MemberwiseClone();
        copy.GId = 0;
        return copy;
    }
}
