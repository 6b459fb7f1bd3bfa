using Client;

namespace SampleServer;

/// <summary>A client and the role that it plays.</summary>
internal sealed class Player(Session session)
{
    /// <summary>
    /// Experience comes as goods of these numbers, but never goes into the bag. The second kind lay on the ground.
    /// </summary>
    public const int Experience = 4;
    private const int FallenExperience = 5;

    /// <summary>What a thing is worth that the character already has, and could not use twice.</summary>
    private const int ExperienceForSecond = 50;

    public Session Session { get; } = session;

    /// <summary>Null until the player has entered the game.</summary>
    public Character? Character { get; set; }

    /// <summary>The character as others see it on the maps; null until the player has entered the game.</summary>
    public p_map_role? Role { get; set; }

    public int Map { get; set; }

    /// <summary>Which of several equal maps it is: a guild's, or a player's own.</summary>
    public long MapParameter { get; set; }

    /// <summary>Whether the others on the map see the player. In a fight, or on the way to another map, they do not.</summary>
    public bool IsOnMap { get; set; }

    /// <summary>Null outside fights.</summary>
    public Fight? Fight { get; set; }

    /// <summary>When the player left the last fight.</summary>
    public DateTime LeftFight { get; set; }

    public string Account { get; set; } = "";

    /// <summary>The number under which a player without a role tries out heroes.</summary>
    public long ReservedId { get; set; }

    /// <summary>Whether both are on the same copy of the same map, or went to a fight from there.</summary>
    public bool SharesMapWith(Player other) => Map == other.Map && MapParameter == other.MapParameter;

    /// <summary>
    /// Gives the character experience, and things into the bag, and tells the player. A thing that the character already has
    /// becomes experience, and is told with the count 0.
    /// </summary>
    public void Give(params IEnumerable<(int Goods, int Count)> things)
    {
        var awards = new List<p_kvi>();
        var experience = 0;
        foreach (var (goods, count) in things)
        {
            if (goods is Experience or FallenExperience) experience += count;
            else
            {
                var isNew = Character!.Bag.TryAdd(goods, 1);
                if (!isNew) experience += ExperienceForSecond;
                awards.Add(new p_kvi { key = goods, value = isNew ? 1 : 0 });
            }
        }
        if (experience > 0) awards.Insert(0, new p_kvi { key = Experience, value = experience });
        if (awards.Count > 0) Send(new m_common_award_notify_toc { awards = [.. awards] });
        if (experience > 0) AddExperience(experience);
    }

    private void AddExperience(int experience)
    {
        Character!.AddExperience(experience);
        Role!.level = Character.Level;
        Send(new m_hero_add_exp_toc { new_level = Character.Level, new_exp = Character.Experience });
    }

    public void Send(BaseToSC message)
    {
        var type = ((IWireObject)message).Class;
        // Only what the client's core handles goes to it; the scripts hear everything else.
        var packet = MessageCatalogue.Find(type.Id)!.IsHandledByCore ? PacketType.Core : PacketType.Script;
        Session.SendMessage(packet, type.Id, MessageCodec.Encode(message));
    }
}
