using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>A fight that the server runs, against a hero that it moves. Here are its course and what a hit does.</summary>
internal sealed partial class ServerFight : Fight
{
    /// <summary>
    /// Kinds of fights. In a ring the opponent waits there already, so that the player enters without waiting; in the other one
    /// guilds meet.
    /// </summary>
    public const int Ring = 8, BetweenGuilds = 37;

    /// <summary>The task of a fighter who leads a side.</summary>
    private const int Leader = 1;

    /// <summary>Kinds of hits, by the client's numbers.</summary>
    private const int Normal = 101, FromBehind = 102, Critical = 108;

    private const float LongestWait = 30, OpponentLoads = 1.5f, EndDelay = 1;

    /// <summary>
    /// How late the client's clock can be: it starts when the court is shown, and slows with slow motion. A fight that ends
    /// earlier would still show time.
    /// </summary>
    private const float ClockLag = 2;

    private const int Endurance = 5;
    private const float ArmorReturns = 5;

    private readonly DesignTables tables;
    private readonly FightConsole console;
    private readonly List<Fighter> fighters = [];
    private readonly List<Opponent> opponents = [];
    private readonly Dictionary<Fighter, float> brokenArmor = [];
    private readonly float longest;
    private float time;
    private float? endsAt;
    private bool isLoaded, isOpponentLoaded, isGoing;
    private int latestBuff;

    /// <param name="met">
    /// The role on the map that the player challenged; the opponent has its name, level and looks. Null without one.
    /// </param>
    public ServerFight(FightGround ground, DesignTables tables, FightConsole console, Player player, int type,
        p_map_role? met = null)
        : base(ground, player, type)
    {
        (this.tables, this.console) = (tables, console);
        longest = ground.Seconds + ClockLag;
        var records = new FighterRecords(tables);
        var character = player.Character!;
        Join(records.HeroOf(character, OwnCamp, ground.PlaceOf(isOwnSide: true, 0), 0));
        if (character.Pet != 0) Join(records.PetOf(character, character.Pet, OwnCamp, ground.PlaceOf(isOwnSide: true, 1), 0));
        var rival = Join(records.HeroOf(RivalOf(character, type, met), OtherCamp, ground.PlaceOf(isOwnSide: false, 0), 180));
        // The panel of a ring names only those who lead a side.
        Hero.Record!.camp_job = rival.Record!.camp_job = Leader;
        // The opponent hits less often than a player does, so each hit counts for more.
        rival[Trait.DamageBonusRatio] += 20_000;
        opponents.Add(new Opponent(rival, this));
    }

    private Fighter Hero => fighters[0];

    public IEnumerable<Fighter> EnemiesOf(Fighter fighter) =>
        fighters.Where(other => other.Camp != fighter.Camp && !other.IsDead);

    public float Time => time;

    /// <summary>Once a hero has fallen, no hit counts any more: the other hero could fall too and turn the outcome.</summary>
    private bool IsDecided => fighters.Exists(static fighter => fighter is { Record: not null, OwnerId: 0, IsDead: true });

    public override void Begin()
    {
        Announce(isSynchronised: true, [.. fighters.Select(static fighter => fighter.Record!)]);
        if (Type == Ring) Go();
    }

    public override void Tick(float seconds)
    {
        time += seconds;
        if (!isGoing)
        {
            AwaitPlayers();
            return;
        }
        // A fighter that fell after the result would contradict it.
        if (IsOver) return;
        foreach (var fighter in fighters.ToArray()) Live(fighter, seconds);
        RunEvents();
        if (isLoaded && !console.RivalsRest)
            foreach (var opponent in opponents) opponent.Act();
        endsAt ??= IsDecided ? time + EndDelay : time >= longest ? time : null;
        if (!(endsAt <= time)) return;
        var isWon = !EnemiesOf(Hero).Any();
        if (isWon) Player.Give(RewardOfVictory);
        Finish(isWon ? OwnCamp : OtherCamp);
    }

    public override void ShowState()
    {
        SendHits([], fighters);
        foreach (var fighter in fighters)
        {
            SendMana(fighter);
            SendShield(fighter);
            SendSpeed(fighter);
        }
    }

    /// <summary>Sends a fighter that the server moves to a place.</summary>
    public void Send(Fighter fighter, Vector2 goal)
    {
        Player.Send(new m_fight_navmesh_path_toc
        {
            gid = fighter.Id,
            x = fighter.Place.X,
            z = fighter.Place.Y,
            targetx = goal.X,
            targetz = goal.Y,
        });
        fighter.GoTo(goal);
    }

    /// <summary>Lets a fighter that the server moves cast a skill, from the place where the clients see it.</summary>
    public void Cast(Fighter fighter, Skill skill, Fighter target)
    {
        const int fromServer = 1, ownPlace = -10_000;
        // The clients would let the caster slide on to the end of its way.
        Send(fighter, fighter.Place);
        fighter.Cast(skill, target, time);
        var way = target.Place - fighter.Place;
        var face = float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));
        fighter.Face(face);
        Plan(fighter, skill, 0);
        console.Echo(Player, new m_fight_skill_toc
        {
            if_server_active = fromServer,
            gid = fighter.Id,
            skill_id = skill.Id,
            skill_lv = 1,
            target_gid = target.Id,
            y = ownPlace,
            face = face,
        });
        SendCosts(fighter, skill);
    }

    /// <summary>One section of a skill hits its targets; the clients hear the result.</summary>
    /// <param name="parts">Into how many hits the damage is divided.</param>
    public void Strike(
        Fighter attacker, Skill skill, int section, IEnumerable<Fighter> targets, bool isFromBehind = false, int parts = 1)
    {
        if (IsDecided) return;
        var damages = new List<p_damage>();
        var struck = new List<Fighter>();
        foreach (var target in targets.Where(static target => !target.IsDead))
        {
            var relation = attacker.To(target);
            var damage = 0;
            if (skill.Hurts(section, relation, target.IsInvincible))
            {
                var isCritical = Dice.Next(10_000) < attacker[Trait.Critical] - target[Trait.CriticalResistance];
                damage = DamageOf(attacker, skill, section, target, (isCritical ? 1.5f : 1) * (isFromBehind ? 2 : 1)) / parts;
                damages.Add(new p_damage
                {
                    atk_gid = attacker.Id,
                    gid = target.Id,
                    buff_base_id = -skill.Id,
                    hp = damage,
                    type = [isCritical ? Critical : isFromBehind ? FromBehind : Normal],
                });
                Wear(attacker, target);
                target.TakeDamage(damage);
                // As much as in the fights that the client runs, by the table of formulas.
                target.GainMana(Math.Clamp(damage / 20, 1, 15) + (isCritical ? 10 : 0));
                struck.Add(target);
                if (target.Armor == 0 && skill.ThrowOf(section) is { } flight) Throw(attacker, target, flight);
            }
            foreach (var buff in skill.BuffsFor(section, relation, target.IsInvincible)) Lay(buff, attacker, target, damage);
        }
        SendHits(damages, struck);
        if (struck.Count == 0) return;
        attacker.GainMana(5);
        foreach (var fighter in struck.Append(attacker).Where(static fighter => fighter[Trait.Mana] > 0)) SendMana(fighter);
    }

    private static Character RivalOf(Character of, int type, p_map_role? met)
    {
        const long id = 900_001;
        var isSwordsman = of.Hero == Character.FirstHero;
        return new Character
        {
            Id = id,
            Name = met?.role_name ?? (type, isSwordsman) switch
            {
                (BetweenGuilds, true) => "赤焰帮·焰娘",
                (BetweenGuilds, false) => "赤焰帮·洪七",
                (_, true) => "流火",
                (_, false) => "青锋",
            },
            Hero = met?.hero_type ?? (isSwordsman ? Character.FirstHero + 1 : Character.FirstHero),
            // Townsfolk have no level.
            Level = met is { level: > 0 } ? met.level : of.Level - 1,
            Clothes = met?.fashion ?? (isSwordsman ? Wardrobe.Sorceress : Wardrobe.Swordsman),
            Pet = 0,
        };
    }

    private Fighter Join(p_player record)
    {
        // With the health that they have against monsters, heroes would fell each other in a few seconds.
        record.props_1!.First(static trait => trait!.type == (int)Trait.Health)!.value *= Endurance;
        var fighter = new Fighter(record, tables);
        fighters.Add(fighter);
        return fighter;
    }

    private Fighter? Find(long id) => fighters.Find(fighter => fighter.Id == id);

    private void AwaitPlayers()
    {
        if (!isOpponentLoaded && time >= OpponentLoads)
        {
            isOpponentLoaded = true;
            Player.Send(new m_fight_load_finish_toc { role_id = opponents[0].Fighter.Id });
        }
        if (time >= LongestWait || isLoaded && isOpponentLoaded) Go();
    }

    private void Go()
    {
        (isGoing, time) = (true, 0);
        Player.Send(new m_fight_go_toc());
        // Pets wait hidden until the server calls them.
        foreach (var pet in fighters.Where(fighter => fighter.OwnerId == Hero.Id))
            Player.Send(new m_fight_change_pet_toc { new_gid = pet.Id, attr_min = pet.Condition });
        foreach (var fighter in fighters) GivePassiveBuffs(fighter);
    }

    /// <param name="factor">By which a special hit is stronger. No factor and no ratio changes the fixed bonus.</param>
    private static int DamageOf(Fighter attacker, Skill skill, int section, Fighter target, float factor)
    {
        const float full = 10_000;
        var hit = Math.Max(attacker[Trait.PhysicalAttack] - target[Trait.PhysicalDefence], 0)
            + Math.Max(attacker[Trait.MagicalAttack] - target[Trait.MagicalDefence], 0);
        var bonus = attacker[Trait.DamageBonusRatio] + skill.Bonus(section, Trait.DamageBonusRatio);
        var ratio = Math.Max(1 + (bonus - target[Trait.DamageReductionRatio]) / full, 0.1f);
        var damage = hit * ratio * factor + attacker[Trait.DamageBonus] + skill.Bonus(section, Trait.DamageBonus);
        return Math.Max((int)(damage * (0.95f + Dice.NextSingle() / 10)), 1);
    }

    private void Wear(Fighter attacker, Fighter target)
    {
        if (target.Armor == 0) return;
        target.Armor = Math.Max(target.Armor - attacker[Trait.ArmorBreaking], 0);
        if (target.Armor == 0) brokenArmor[target] = time + ArmorReturns;
    }

    private void Live(Fighter fighter, float seconds)
    {
        const int burning = 301;
        if (fighter.IsDead) return;
        fighter.Recover(seconds);
        if (fighter.CanAct) fighter.Walk(seconds, Ground);
        foreach (var buff in fighter.Buffs.ToArray())
        {
            if (!buff.Pass(seconds) || fighter.IsDead || IsDecided) continue;
            var burn = buff.BurnFor(fighter);
            fighter.TakeDamage(burn);
            var damage = new p_damage
            {
                atk_gid = buff.Source.Id,
                gid = fighter.Id,
                buff_base_id = buff.Family,
                hp = burn,
                type = [burning],
            };
            SendHits([damage], [fighter]);
        }
        Lift(fighter, [.. fighter.Buffs.Where(static buff => buff.Left <= 0)]);
        if (!brokenArmor.TryGetValue(fighter, out var returns) || returns > time) return;
        brokenArmor.Remove(fighter);
        fighter.Armor = fighter[Trait.Armor];
        SendHits([], [fighter]);
    }

    private void SendHits(List<p_damage> damages, List<Fighter> struck)
    {
        if (struck.Count == 0) return;
        console.Hits.Send(Player, new m_fight_hit_toc
        {
            hits = [.. damages],
            attr_mins =
            [
                .. struck.Select(static fighter => new p_fight_attr
                {
                    gid = fighter.Id, hp = fighter.Health, max_hp = fighter[Trait.Health], armor = fighter.Armor,
                }),
            ],
        });
        foreach (var fighter in struck.Where(static fighter => fighter.Buffs.Exists(static buff => buff.Shields)))
            SendShield(fighter);
    }

    private void SendCosts(Fighter fighter, Skill skill)
    {
        const int tiredness = 4;
        if (skill.Cost > 0) SendMana(fighter);
        if (skill.Effort > 0) SendValue(fighter, tiredness, (int)fighter.Tiredness);
        if (skill.ArmorCost > 0 || skill.HealthCost(1) > 0) SendHits([], [fighter]);
    }

    private void SendMana(Fighter fighter)
    {
        const int mana = 2;
        SendValue(fighter, mana, fighter.Mana, fighter[Trait.Mana]);
    }

    private void SendValue(Fighter fighter, int kind, params int[] values) =>
        Player.Send(new m_fight_rare_notify_toc
        {
            notifys = [new p_rare_notify { gid = fighter.Id, type = kind, pars = values }],
        });
}
