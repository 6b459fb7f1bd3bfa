/*
 * Builds the tree of fight sound groups: the nesting of the helper's calls is the nesting of the
 * tree, and a group made without children gets an empty list, not null.
 */
using Engine;

namespace Pack.Art.Sounds;

/// <summary>The sound groups of fights, with their volumes relative to each other.</summary>
internal static class FightMixer
{
    public static SoundGroups Make() => new()
    {
        Name = "AudioMixer/FightSoundMixer",
        Root = Group("Master", 1, Group("Articulo", 1), Group("BornDie", 0.9f), Group("AttackDefend", 0.9f),
            Group("Skill", 1, Group("Role", 0.9f), Group("Other", 0.6f)), Group("Rebirth", 1), Group("Run", 0.5f)),
    };

    private static SoundGroup Group(string name, float volume, params SoundGroup[] groups) =>
        new() { Name = name, Volume = volume, Groups = [.. groups] };
}
