using MORV.EntityExt;
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at what is no fighter.</summary>
public class ThingTours
{
    [Fact]
    public void HeroesRideAndThingsFallAndFlyToWhoeverComes()
    {
        var errors = SceneHost.Visit("street", static () =>
        {
            SceneHost.Picture("street", 150);
            return EngineLog.ErrorCount;
        });
        Assert.Equal(0, errors);

        var left = SceneHost.Visit("drops", static () =>
        {
            var role = EntityManager.Instance.EntityRole!;
            int[] moments = [8, 10, 60, 30];
            for (var i = 0; i < moments.Length; i++) SceneHost.Picture($"drops_{i}", moments[i]);
            role.position = Arena.Middle + new Vector3(0, 0, 0.5f);
            for (var i = 4; i < 7; i++) SceneHost.Picture($"drops_{i}", 20);
            for (var i = 0; i < 60; i++) World.StepUnseen();
            return EntityManager.Instance.GetAllEntity().Count(static entity => entity is EntityDrop);
        });
        Assert.Equal(4, left);
    }
}
