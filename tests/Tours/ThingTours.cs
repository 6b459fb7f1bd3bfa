/*
 * Takes pictures of the street, then follows drops by their gid from the fall until a hero who
 * comes near has gathered them.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at entities that don't fight: mounts and drops.</summary>
public class ThingTours
{
    [Fact]
    public void Heroes_ride_and_drops_fall_and_fly_to_a_hero_nearby()
    {
        SceneHost.Visit("street", static () =>
        {
            SceneHost.Picture("street", 150);
            return true;
        });

        var left = SceneHost.Visit("drops", static () =>
        {
            var role = EntityManager.Instance.EntityRole!;
            int[] moments = [8, 10, 60, 30];
            for (var i = 0; i < moments.Length; i++) SceneHost.Picture($"drops_{i}", moments[i]);
            var fallen = Drops();
            Assert.NotEmpty(fallen);
            role.position = Arena.Middle + new Vector3(0, 0, 0.5f);
            for (var i = 4; i < 7; i++) SceneHost.Picture($"drops_{i}", 20);
            // Waits for at most 600 steps. Only drops seen before the hero moved count, so new
            // ones can't prolong the wait, and those still left fail the test.
            for (var i = 0; i < 600 && fallen.Intersect(Drops()).Any(); i++) World.StepUnseen();
            return fallen.Intersect(Drops()).ToList();
        });
        Assert.Empty(left);
    }

    private static List<long> Drops() =>
        [.. EntityManager.Instance.GetAllEntity().Where(static entity => entity is EntityDrop).Select(static drop => drop.gid)];
}
