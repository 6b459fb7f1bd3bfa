namespace MORV.EntityExt;

/// <summary>
/// Something in a skill's timeline. Times are seconds, distances units, angles degrees. A node made by code has the values that
/// stand at its fields; one that is read has 0 for whatever its text lacks, where no other value is named.
/// </summary>
[Listed]
public abstract partial class SkillEventBase : IJsonRecord
{
    private const int LevelWindow = 1000;

    public SkillInfo? skillInfo;
    public SkillEventBase? parent;
    public SKILL_EVENT_TYPE eventType;
    public int key;

    /// <summary>0 always, 3 from level 3 on, 5002 for the levels 2, 3 and 4.</summary>
    public int level;

    /// <summary>After the node above has fired.</summary>
    public float time;

    /// <summary>How often it runs; 0 never.</summary>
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

    public static SkillEventBase Read(JsonNode json, SkillInfo? skillInfo, SkillEventBase? parent)
    {
        var node = InstanceSkillEvent(json);
        (node.skillInfo, node.parent) = (skillInfo, parent);
        node.FromJsonNode(json);
        return node;
    }

    public virtual void VisitFields(JsonFields fields)
    {
        fields.Value("event", ref eventType);
        fields.Value("key", ref key);
        fields.Value("level", ref level);
        fields.Value("time", ref time);
        fields.Value("times", ref times);
        fields.Value("interval", ref interval);
        fields.Value("recover", ref recover);
        fields.List("children", children, json => Read(json, skillInfo, this));
    }

    /// <summary>Whether it runs at a level of the skill.</summary>
    public bool CanExecute(int lv) => level switch
    {
        <= 0 => true,
        < LevelWindow => lv >= level,
        _ => lv >= level % LevelWindow && lv < level / LevelWindow,
    };
}
