namespace MORV.EntityExt.Buffers;

/// <summary>What makes one buff: its rows, who gave it, and what it has of its own.</summary>
public sealed class BuffData
{
    /// <summary>0 until it is attached; the server's are positive, our own negative.</summary>
    public int GId;

    /// <summary>0 for none.</summary>
    public long AttackGId;

    /// <summary>The server reckons with it; here it only shows.</summary>
    public bool IsServerCtrl;

    /// <summary>Milliseconds; 0 for the table's time, negative or the greatest number for no end.</summary>
    public int Duration;

    /// <summary>In place of the row's.</summary>
    public int[]? Args;
    public object[]? ExtraArgs;

    /// <summary>How often it counts; 0 counts once.</summary>
    public int OverlayCount;
    public ConfSkillLevel? Skill;
    public ConfigSerDataSkillBuff Conf = null!;
    public ConfigSerDataSkillBuffBase BaseConf = null!;

    /// <summary>Gives the time, and those that change it.</summary>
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
