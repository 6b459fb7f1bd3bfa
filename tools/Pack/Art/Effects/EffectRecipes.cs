/*
 * Yields one bundle recipe per entry of EffectArt.All; its callback gives the entry's build
 * function a fresh EffectBuilder and returns what Finish collects.
 */
using Pack.Bundles;

namespace Pack.Art.Effects;

/// <summary>One bundle for each effect, named by its id.</summary>
internal static class EffectRecipes
{
    public static IEnumerable<BundleRecipe> All()
    {
        foreach (var (id, build) in EffectArt.All)
        {
            yield return new BundleRecipe($"prefab/effect/{id}", [], others =>
            {
                var effect = new EffectBuilder(id.ToString(), others);
                build(effect);
                return effect.Finish();
            });
        }
    }
}
