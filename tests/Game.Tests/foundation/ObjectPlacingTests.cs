/*
 * Checks the extension methods that hide, show and place scene objects. SetActiveSelf and
 * SetActiveZExt hide an object by moving it far away and leave its active state alone, so
 * GetActive still says true. Each test starts with a new target at Home.
 */
namespace Game.Tests.Foundation;

public sealed class ObjectPlacingTests : GameTest
{
    /// <summary>
    /// Near 10000 a float has steps of about 0.001, so adding the offset and taking it off again
    /// would turn 1.2345 into 1.234375. Exact equality with Home therefore shows that the old
    /// position was remembered.
    /// </summary>
    private static readonly Vector3 Home = new(1.2345f, 2, -3);

    private readonly SceneObject target;

    public ObjectPlacingTests() => target = new SceneObject("Target") { Position = Home };

    [Fact]
    public void SetActiveSelf_hides_an_object_by_moving_it_away()
    {
        target.SetActiveSelf(true);
        Assert.Equal(Home, target.Position);
        target.SetActiveSelf(false);
        // Hiding twice must add the offset only once.
        target.SetActiveSelf(false);
        Assert.Equal(Home + new Vector3(10000), target.Position);
        Assert.True(target.GetActive());
        target.SetActiveSelf(true);
        Assert.Equal(Home, target.Position);

        target.SetActiveSelf(false);
        // The copy is taken while hidden and must be able to return by itself. The target is then
        // shifted by 1, so it comes back by subtraction, hence the tolerance.
        var copy = target.Copy();
        target.Position += Vector3.UnitX;
        target.SetActiveSelf(true);
        Assert.Equal(0, Vector3.Distance(Home + Vector3.UnitX, target.Position), 1e-3f);
        copy.SetActiveSelf(true);
        Assert.Equal(Home, copy.Position);

        // An inactive object is not moved away. Only the heights are compared because the target
        // is still shifted along X.
        target.Active = false;
        target.SetActiveSelf(false);
        Assert.Equal(copy.Position.Y, target.Position.Y, 1e-3f);

        // An object that was moved while hidden is shown at its new place.
        copy.SetActiveSelf(false);
        // Taking off the offset here would give -9999 on each axis, so the new position has to be
        // kept as it is.
        copy.Position = Vector3.One;
        copy.SetActiveSelf(true);
        Assert.Equal(Vector3.One, copy.Position);
    }

    [Fact]
    public void SetActiveZExt_hides_an_object_by_its_depth()
    {
        target.SetActiveZExt(false);
        Assert.Equal(Home with { Z = -10000 }, target.Position);
        target.SetActiveZExt(true);
        // Showing sets the depth to 0 and does not bring back the -3 of Home.
        Assert.Equal(Home with { Z = 0 }, target.Position);
        Assert.True(target.GetActive());
    }

    [Fact]
    public void Missing_and_destroyed_objects_count_as_hidden_and_ignore_changes()
    {
        // Extension methods can be called on null, so a missing object needs no check by the
        // caller.
        SceneObject? missing = null;
        target.Destroy();
        foreach (var gone in new[] { missing, target })
        {
            gone.SetActiveExt(true);
            gone.SetActiveSelf(false);
            gone.SetActiveZExt(false);
            gone.SetParentExt(null, true);
            Assert.False(gone.GetActive());
        }
        Assert.Equal(Home, target.Position);
    }

    [Fact]
    public void Single_coordinates_can_be_set_and_all_be_reset()
    {
        var parent = new SceneObject("Parent") { Position = new Vector3(10, 0, 0) };
        target.SetParentExt(parent, keepWorldPose: true);
        // SetX works in world space: with the parent at 10, a world x of 5 is a local x of -5.
        Assert.Equal(new Vector3(5, 2, -3), target.SetX(5));
        // The tuple runs SetY before SetZ, so its second item holds both changes.
        Assert.Equal(new Vector3(5, 6, 7), (target.SetY(6), target.SetZ(7)).Item2);
        Assert.Equal(-5, target.LocalPosition.X);

        target.LocalAngles = new Vector3(10, 20, 30);
        // Only the Y angle is replaced, and the new local rotation is returned.
        Assert.Equal(target.SetRotateY(50), target.LocalRotation);
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 50, 30), target.LocalAngles), 1e-3f);

        target.ResetAll();
        // The reset clears the local position, which puts the object at its parent and not at the
        // world's origin.
        Assert.Equal(parent.Position, target.Position);
        Assert.Equal((Quaternion.Identity, Vector3.One), (target.LocalRotation, target.LocalScale));
        Assert.Equal(new Vector2(667, -375), new Vector3(1, 0, 9).ViewToAnchroed());
    }
}
