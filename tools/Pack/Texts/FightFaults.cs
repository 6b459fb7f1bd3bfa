namespace Pack.Texts;

/// <summary>
/// Finds faults of fights and skills that show only when several texts and tables are compared. What packing a text or table
/// reports by itself, no check repeats.
/// </summary>
internal static partial class FightFaults
{
    private static readonly Func<FightContent, IEnumerable<string>>[] Checks =
    [
        OfSkillFiles, OfPlaces, OfViews, OfMonsters, OfStrengths, OfOwnSkills, OfPets, OfSkills, OfBuffs, OfBuffLevels, OfTrees,
    ];

    public static IEnumerable<string> Find(string folder)
    {
        try
        {
            var content = new FightContent(folder);
            return Checks.SelectMany(check => check(content)).Distinct();
        }
        catch (InvalidDataException)
        {
            // Packing the texts reports it.
            return [];
        }
    }
}
