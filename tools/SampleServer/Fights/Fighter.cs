using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>A hero, pet or monster in a fight that the server runs: its health, place and skills.</summary>
internal sealed class Fighter
{
    private const float SpeedUnits = 100;

    private readonly Dictionary<int, int> traits;
    private readonly Dictionary<int, float> readyAt = [], castAt = [];
    private float staggersFor, invincibleFor;

    /// <summary>Where the fighter walks; null while it stands.</summary>
    private Vector2? goal;

    /// <summary>Whether the fighter walks on in a direction, not to a place.</summary>
    private bool isHeading;

    /// <summary>The speed at which a skill moves the fighter, and for how many seconds it still does.</summary>
    private Vector2 dash;
    private float dashesFor;

    public Fighter(p_player record, DesignTables tables)
        : this(record.role_id, record.camp, record.pos!, record.props_1!.ToDictionary(static p => p!.type, static p => p!.value))
    {
        Record = record;
        OwnerId = record.owner_id;
        Skills = SkillsOf(tables, record.skill_in_use!.Where(static id => id != 0));
    }

    public Fighter(p_monster record, Dictionary<int, int> traits, DesignTables tables)
        : this(record.gid, record.camp, record.pos!, traits)
    {
        (OwnerId, Group) = (record.owner_id, record.mg_id);
        Skills = SkillsOf(tables, record.skills!.Select(static skill => skill!.id));
    }

    private Fighter(long id, int camp, p_pos place, Dictionary<int, int> traits)
    {
        (Id, Camp, this.traits) = (id, camp, traits);
        Place = new Vector2(place.tx, place.tz);
        Revive();
    }

    public long Id { get; }

    public int Camp { get; }

    /// <summary>The hero to whom a pet belongs; 0 for fighters without an owner.</summary>
    public long OwnerId { get; }

    /// <summary>The row of the table of monster groups; 0 for heroes and pets.</summary>
    public int Group { get; }

    /// <summary>The caster whose skill called this fighter.</summary>
    public Fighter? Master { get; init; }

    /// <summary>Null for monsters.</summary>
    public p_player? Record { get; }

    public Skill[] Skills { get; } = [];

    public List<Buff> Buffs { get; } = [];

    public int Health { get; set; }

    public int Mana { get; set; }

    /// <summary>Takes damage before the health does.</summary>
    public int Shield { get; set; }

    public float Tiredness { get; set; }

    public int Armor { get; set; }

    public bool IsDead => Health <= 0;

    public bool CanAct => !IsDead && staggersFor <= 0 && !Buffs.Exists(static buff => buff.Stuns);

    public bool IsInvincible => invincibleFor > 0;

    public Vector2 Place { get; private set; }

    public Vector2 Facing { get; private set; } = Vector2.UnitY;

    /// <summary>The fighter at which the latest cast aims; null without a target.</summary>
    public Fighter? Target { get; private set; }

    /// <summary>Where the target stood at the cast.</summary>
    public Vector2 Aim { get; private set; }

    /// <summary>Where the fighter left something to which a skill brings it back.</summary>
    public Vector2 Substitute { get; set; }

    public p_attr_min Condition => new()
    {
        hp = Health,
        max_hp = this[Trait.Health],
        armor = Armor,
        move_speed = this[Trait.FightSpeed],
    };

    public int this[Trait trait]
    {
        get => Buffs.Aggregate(traits.GetValueOrDefault((int)trait), (value, buff) => buff.Change(trait, value));
        set => traits[(int)trait] = value;
    }

    public Relation To(Fighter other) => other == this ? Relation.Self : other.Camp == Camp ? Relation.Friend : Relation.Enemy;

    public bool IsReady(Skill skill, float now) => readyAt.GetValueOrDefault(skill.Id) <= now;

    /// <summary>No cast takes the last of the health or the armor.</summary>
    public bool CanPay(Skill skill) => Mana >= skill.Cost && Health > skill.HealthCost(this[Trait.Health])
        && (skill.ArmorCost == 0 || Armor > skill.ArmorCost);

    /// <summary>Only the first cast of a chain costs anything; the later ones belong to it.</summary>
    public void Cast(Skill skill, Fighter? target, float now, bool isFirst = true)
    {
        (castAt[skill.Id], Target, Aim) = (now, target, target?.Place ?? Place);
        // At the limit of tiredness the chain ends, which counts as rest.
        if (!isFirst && skill.MostEffort > 0 && Tiredness >= skill.MostEffort) Tiredness = 0;
        if (!isFirst) return;
        readyAt[skill.Id] = now + skill.Cooldown;
        Mana -= skill.Cost;
        Health -= skill.HealthCost(this[Trait.Health]);
        Armor -= skill.ArmorCost;
        Tiredness += skill.Effort;
    }

    public void GainMana(int amount) => Mana = Math.Min(Mana + amount, this[Trait.Mana]);

    public float SecondsSince(Skill skill, float now) => now - castAt.GetValueOrDefault(skill.Id, float.MinValue);

    public void ForgetCooldowns() => readyAt.Clear();

    public void Stagger(float seconds) => staggersFor = Math.Max(staggersFor, seconds);

    public void BecomeInvincible(float seconds) => invincibleFor = seconds;

    public void Recover(float seconds)
    {
        const float recoveryPerSecond = 5;
        staggersFor -= seconds;
        invincibleFor -= seconds;
        Tiredness = Math.Max(Tiredness - recoveryPerSecond * seconds, 0);
    }

    /// <summary>Takes buffs away and adds others. The health rises and falls with the full health.</summary>
    public void ChangeBuffs(Buff[] lost, params Buff[] gained)
    {
        var full = this[Trait.Health];
        Buffs.RemoveAll(lost.Contains);
        Buffs.AddRange(gained);
        if (!IsDead) Health = Math.Max(Health + this[Trait.Health] - full, 0);
    }

    /// <summary>Restores health, mana and armor, and removes all buffs.</summary>
    public void Revive()
    {
        Buffs.Clear();
        Shield = 0;
        (Health, Mana, Armor) = (this[Trait.Health], this[Trait.Mana], this[Trait.Armor]);
    }

    public void TakeDamage(int damage)
    {
        var held = Math.Min(Shield, damage);
        Shield -= held;
        Health = Math.Max(Health - damage + held, 0);
    }

    /// <param name="degrees">From north to east.</param>
    public void Face(float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        Facing = new Vector2(sin, cos);
    }

    public void StandAt(Vector2 place) => (Place, goal, dashesFor) = (place, null, 0);

    /// <summary>
    /// Walks from a place that a client reports, or stops there. While a skill moves the fighter, the place lies on the skill's
    /// way, which goes on; the report only tells what the fighter does afterwards.
    /// </summary>
    public void WalkFrom(Vector2 place, Vector2? to)
    {
        if (dashesFor <= 0 || !CanAct) StandAt(place);
        (goal, isHeading) = (to, false);
    }

    /// <summary>
    /// Ends a walk to a place. A client that leaves it by a direction reports the direction first, which goes on to hold.
    /// </summary>
    public void EndWay(Vector2 place)
    {
        if (!isHeading) WalkFrom(place, null);
    }

    /// <summary>Walks on until the next order.</summary>
    public void Head(Vector2 from, Vector2 direction)
    {
        const float beyondAllWalls = 1000;
        WalkFrom(from, from + direction * beyondAllWalls);
        isHeading = true;
    }

    /// <param name="seconds">The time that a skill takes for the way; 0 walks.</param>
    public void GoTo(Vector2 place, float seconds = 0)
    {
        if (seconds > 0) (dash, dashesFor) = ((place - Place) / seconds, seconds);
        else (goal, isHeading) = (place, false);
    }

    public void Walk(float seconds, FightGround ground)
    {
        var dashes = Math.Min(seconds, dashesFor);
        Place += dash * dashes;
        // Rounded, since a rest of some nanoseconds would still count as a dash.
        dashesFor = MathF.Round(dashesFor - dashes, 3);
        if (goal is not { } end) return;
        var way = end - Place;
        var share = Math.Max(this[Trait.FightSpeed], 0) / SpeedUnits * (seconds - dashes) / way.Length();
        if (!(share < 1)) goal = null;
        var next = goal is null ? end : Place + way * share;
        // A way to a place leads around the walls.
        Place = isHeading ? ground.StepOf(Place, next) : next;
    }

    private static Skill[] SkillsOf(DesignTables tables, IEnumerable<int> ids) =>
        [.. ids.Select(id => Skill.Find(tables, id)).OfType<Skill>()];
}
