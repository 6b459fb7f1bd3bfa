namespace MORV.EntityExt;

/// <summary>
/// An event in a skill's timeline. Times are in seconds, distances in units, angles in degrees. A node made by code has the
/// values of its field initializers; in a node read from text missing values are 0, unless `VisitFields` names another default.
/// </summary>
[Listed]
public abstract partial class SkillEventBase : IJsonRecord
{
    private const int LevelWindow = 1000;

    public SkillInfo? skillInfo;
    public SkillEventBase? parent;
    public SKILL_EVENT_TYPE eventType;
    public int key;

    /// <summary>The levels of the skill at which the event runs: 0 for all, 3 for 3 and above, 5002 for 2, 3 and 4.</summary>
    public int level;

    /// <summary>Seconds after the parent has run.</summary>
    public float time;

    /// <summary>How often the event runs; 0 for never.</summary>
    public int times = 1;
    public float interval;
    public bool recover;
    public List<SkillEventBase> children = [];

    public static SkillEventBase InstanceSkillEvent(SKILL_EVENT_TYPE type)
    {
        var node = ClassList<SkillEventBase>.Find((int)type)?.Make()
            ?? throw new ArgumentOutOfRangeException(nameof(type), type, "No event of a skill has this number.");
        node.eventType = type;
        return node;
    }

    public static SkillEventBase InstanceSkillEvent(JsonNode json) => InstanceSkillEvent((SKILL_EVENT_TYPE)json["event"].toInt());

    internal static SkillEventBase Make(JsonFields fields, SkillInfo? skillInfo, SkillEventBase? parent)
    {
        var type = default(SKILL_EVENT_TYPE);
        fields.Value("event", ref type);
        var node = InstanceSkillEvent(type);
        (node.skillInfo, node.parent) = (skillInfo, parent);
        return node;
    }

    public virtual void VisitFields(JsonFields fields)
    {
        fields.Value("event", ref eventType);
        fields.Value("key", ref key);
        fields.Value("level", ref level);
        fields.Value("time", ref time);
        fields.Value("times", ref times);
        fields.Need("times");
        fields.Value("interval", ref interval);
        fields.Value("recover", ref recover);
        fields.List("children", children, item => Make(item, skillInfo, this));
    }

    /// <summary>Whether the event runs at a level of the skill.</summary>
    public bool CanExecute(int lv) => level switch
    {
        <= 0 => true,
        < LevelWindow => lv >= level,
        _ => lv >= level % LevelWindow && lv < level / LevelWindow,
    };
}
