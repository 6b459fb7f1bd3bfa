using System.Text.Json.Serialization;
using Client;

namespace SampleServer;

/// <summary>The role of an account: what stays when the player leaves.</summary>
internal sealed class Character
{
    public const int FirstHero = 10001;
    private const int StartLevel = 20, MostLevel = 30, TraitCount = 5, MostPoints = 40;

    /// <summary>The experience for one level; the clients' bars use the same number.</summary>
    private const int ExperienceOfLevel = 1000;

    public required long Id { get; init; }

    public required string Name { get; set; }

    /// <summary>A row of the client's table of heroes.</summary>
    public int Hero { get; set; } = FirstHero;

    public int Level { get; set; } = StartLevel;

    /// <summary>Since the last level. A new character begins so near to the next one that the first victory brings it.</summary>
    [JsonInclude]
    public int Experience { get; private set; } = 710;

    public p_fashion_style Clothes { get; set; } = Wardrobe.Swordsman;

    /// <summary>A row of the table of pets; 0 is none.</summary>
    public int Pet { get; set; } = 1;

    /// <summary>The mount, a row of the table of figures; 0 walks.</summary>
    public int Horse { get; set; }

    /// <summary>A row of the table of equipment; 0 is the hero's first weapon.</summary>
    [JsonIgnore]
    public int Weapon
    {
        get => Clothes.weapon_id;
        set => Clothes.weapon_id = value;
    }

    /// <summary>
    /// The points that the player has given to each trait, in the order of the client's sliders. Points beyond those of the level
    /// don't count.
    /// </summary>
    [JsonIgnore]
    public int[] Traits
    {
        get
        {
            var texts = Notes.GetValueOrDefault("TRAITS", "").Split(';');
            var points = Array.ConvertAll(texts, static text => int.TryParse(text, out var number) ? number : 0);
            var areAllowed = points.Length == TraitCount
                && Array.TrueForAll(points, static number => number is >= 0 and <= MostPoints) && points.Sum() <= 10 + 2 * Level;
            return areAllowed ? points : new int[TraitCount];
        }
    }

    /// <summary>The floor of the tower that comes next.</summary>
    public int Floor { get; set; } = 1;

    /// <summary>What the character owns: counts by the numbers of the goods.</summary>
    public Dictionary<int, int> Bag { get; init; } = [];

    /// <summary>Values that the client stores on the server.</summary>
    public Dictionary<string, string> Notes { get; init; } = [];

    /// <param name="hero">A row of the table of heroes; its first clothes come with it.</param>
    public static Character Make(long id, string name, int hero) => new()
    {
        Id = id,
        Name = name.Length > 0 ? name : "云游客" + (id - FirstHero + 1),
        Hero = hero,
        Clothes = hero == FirstHero ? Wardrobe.Swordsman : Wardrobe.Sorceress,
    };

    public void AddExperience(int experience)
    {
        Experience += experience;
        for (; Experience >= ExperienceOfLevel && Level < MostLevel; Level++) Experience -= ExperienceOfLevel;
        Experience = Math.Min(Experience, ExperienceOfLevel);
    }

    public p_account_role Account => new()
    {
        role_id = Id,
        role_name = Name,
        hero_id = Hero,
        level = Level,
        fashion_style = Clothes,
    };
}
