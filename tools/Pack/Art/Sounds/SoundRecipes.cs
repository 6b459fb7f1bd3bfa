using Pack.Bundles;

namespace Pack.Art.Sounds;

/// <summary>One bundle for each sound, named by its path in the table of sounds.</summary>
internal static class SoundRecipes
{
    public static IEnumerable<BundleRecipe> All() =>
        Noises.All.Concat(Tunes.All)
            .Select(static sound => new BundleRecipe("music/" + sound.Key, [], _ => [sound.Value()]) { IsMedia = true });
}
