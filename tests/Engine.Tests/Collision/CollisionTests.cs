/*
 * Checks how colliders report contacts, how a capsule controller moves against obstacles and what
 * rays find. The tests build objects with Box and Hero, advance the world with StepFrames and
 * compare the outcome. Contacts arrive through Listener components, which write lines such as
 * "area Enter hero" into one static list; a test clears it between phases when only the latest
 * lines matter. Moves and rays are called directly and give their result at once, without a frame
 * in between.
 */
using System.Numerics;

namespace Engine.Tests.Collision;

public sealed class CollisionTests : WorldTest
{
    /// <summary>
    /// Static because the nested listeners hold no reference to the test instance. It outlives a
    /// test, so the constructor has to empty it.
    /// </summary>
    private static readonly List<string> Contacts = [];

    /// <summary>
    /// xUnit creates a new instance for each test, so this runs before each one. Without it,
    /// contacts or layer rules of an earlier test would carry over.
    /// </summary>
    public CollisionTests()
    {
        Contacts.Clear();
        Layers.Reset();
    }

    [Fact]
    public void A_trigger_reports_enter_stay_and_exit_to_both_objects_whichever_of_them_moves()
    {
        var area = Box("area", Vector3.Zero, new Vector3(2), isTrigger: true);
        var hero = Hero(new Vector3(5, 0, 0));
        hero.Object.Add<Listener>();
        area.Object.Add<Listener>();
        StepFrames(2);
        // The area ends at x = 1 and the hero stands at x = 5, so two frames must pass without a
        // report.
        Assert.Empty(Contacts);
        hero.Object.Position = Vector3.Zero;
        StepFrames(1);
        // Sorting makes the comparison independent of which object is told first.
        Assert.Equal(["area Enter hero", "hero Enter area"], Contacts.Order());
        Contacts.Clear();
        StepFrames(1);
        Assert.Equal(["area Stay hero", "hero Stay area"], Contacts.Order());
        Contacts.Clear();
        area.Object.Position = new Vector3(0, 0, 9);
        // Two frames pass but one exit for each object is expected, so an exit must not repeat.
        StepFrames(2);
        Assert.Equal(["area Exit hero", "hero Exit area"], Contacts.Order());
    }

    [Fact]
    public void A_new_trigger_reports_objects_that_were_already_inside_and_the_exit_of_removed_ones()
    {
        var wall = Box("wall", Vector3.Zero, Vector3.One, isTrigger: false);
        var hero = Hero(new Vector3(0.2f, 0, 0));
        StepFrames(1);
        // The others have already spent a frame in the world and do not move, so the new trigger
        // itself must lead to the contacts being found.
        Box("area", Vector3.Zero, new Vector3(2), isTrigger: true).Object.Add<Listener>();
        StepFrames(1);
        Assert.Equal(["area Enter hero", "area Enter wall"], Contacts.Order());
        Contacts.Clear();
        hero.Object.Destroy();
        // The hero leaves with its whole object, the wall only by its collider. Both names must
        // still be readable when the exits are reported.
        wall.Enabled = false;
        StepFrames(2);
        Assert.Equal(["area Exit hero", "area Exit wall"], Contacts.Where(c => !c.Contains("Stay")).Order());
    }

    [Fact]
    public void Colliders_that_are_hidden_together_and_still_touch_afterwards_have_neither_left_nor_entered()
    {
        var all = new SceneObject("all");
        var (area, hero) = (Box("area", Vector3.Zero, new Vector3(2), isTrigger: true), Hero(Vector3.Zero));
        area.Object.Add<Listener>();
        area.Object.SetParent(all);
        hero.Object.SetParent(all);
        StepFrames(1);
        // Nothing changes during this first absence, so it must add no line. During the second the
        // hero moves away, which must add just the exit. The exact list below also rules out a
        // Stay in the frame of the return.
        Hide(static () => { });
        Hide(() => hero.Object.Position = new Vector3(5, 0, 0));
        Assert.Equal(["area Enter hero", "area Exit hero"], Contacts);
        hero.Object.Position = Vector3.Zero;
        StepFrames(1);
        Contacts.Clear();
        // The object of an entity that was removed meanwhile may serve another one. A hidden listener is told of no exits.
        Hide(() =>
        {
            // The hero's own object is switched off for a frame too, while its parent is already
            // inactive. It then returns as "next", which must count as a new arrival and not as
            // the old contact going on.
            hero.Object.Active = false;
            StepFrames(1);
            (hero.Object.Name, hero.Object.Active) = ("next", true);
        });
        Assert.Equal(["area Enter next"], Contacts);

        void Hide(Action meanwhile)
        {
            // The frame before the return lets the world notice the absence. Without it both
            // switches would fall between two frames and the test would prove nothing.
            all.Active = false;
            StepFrames(1);
            meanwhile();
            all.Active = true;
            StepFrames(1);
        }
    }

    [Fact]
    public void Colliders_that_a_listener_hides_before_their_contact_is_reported_enter_each_other_afterwards()
    {
        var all = new SceneObject("all");
        var (area, hero) = (Box("area", Vector3.Zero, new Vector3(2), isTrigger: true), Hero(Vector3.Zero));
        area.Object.SetParent(all);
        hero.Object.SetParent(all);
        // The area hides the common parent during its own report, while the hero's report of the
        // same contact is still due. That one must be dropped, and must come as an Enter once the
        // parent is active again.
        area.Object.Add<Storyteller>();
        hero.Object.Add<Listener>();
        StepFrames(1);
        Assert.False(all.Active);
        Assert.Empty(Contacts);
        all.Active = true;
        StepFrames(1);
        Assert.Equal(["hero Enter area"], Contacts);
    }

    [Fact]
    public void Layers_that_may_not_meet_neither_touch_nor_block_each_other()
    {
        // The area spans x from -1 to 1 and the wall from 0.5 to 1.5, so they overlap, and only
        // this rule keeps the wall out of the reports.
        Layers.SetMeeting(3, 4, false);
        Box("area", Vector3.Zero, new Vector3(2), isTrigger: true, layer: 3).Object.Add<Listener>();
        Box("wall", new Vector3(1, 0, 0), Vector3.One, isTrigger: false, layer: 4);
        var hero = Hero(new Vector3(-0.2f, 0, 0), layer: 3);
        StepFrames(1);
        Assert.Equal(["area Enter hero"], Contacts);
        // The way from x = -0.2 to 4.8 leads straight through the wall.
        Assert.Equal(CollisionSides.None, hero.Move(new Vector3(5, 0, 0)));
    }

    [Fact]
    public void Passing_layers_touch_but_do_not_block()
    {
        // The area ends at x = 0.5 and the wall begins at 0, so their contact is reported, yet a
        // hero of layer 3 crosses the same wall unhindered.
        Layers.SetPassing(3, 4, true);
        Box("area", Vector3.Zero, Vector3.One, isTrigger: true, layer: 3).Object.Add<Listener>();
        Box("wall", new Vector3(0.5f, 0, 0), Vector3.One, isTrigger: false, layer: 4);
        StepFrames(1);
        Assert.Equal(["area Enter wall"], Contacts);
        Assert.Equal(CollisionSides.None, Hero(new Vector3(-2, 0, 0), layer: 3).Move(new Vector3(5, 0, 0)));
    }

    [Fact]
    public void A_controller_slides_along_walls_stops_in_corners_and_reports_sides()
    {
        // The wall's face is at x = 1.5 and the hero reaches 0.5 from its centre, so it stops at x
        // = 1 but keeps its full 3 units along z.
        Box("wall", new Vector3(2, 0, 0), new Vector3(1, 4, 20), isTrigger: false);
        var hero = Hero(Vector3.Zero);
        Assert.Equal(CollisionSides.Sides, hero.Move(new Vector3(3, 0, 3)));
        Assert.Equal(1, hero.Object.Position.X, 0.05f);
        Assert.Equal(3, hero.Object.Position.Z, 0.05f);

        Box("end", new Vector3(0, 0, 5), new Vector3(20, 4, 1), isTrigger: false);
        // Repeated pushes into the corner must not creep through either wall. The second face is
        // at z = 4.5, hence the limit of 4.
        for (var i = 0; i < 20; i++) hero.Move(new Vector3(0.5f, 0, 0.5f));
        Assert.Equal(1, hero.Object.Position.X, 0.05f);
        Assert.Equal(4, hero.Object.Position.Z, 0.05f);

        // A position set directly must hold exactly, and the next move must start there, with no
        // side left over from the corner.
        hero.Object.Position = new Vector3(0, 50, 0);
        Assert.Equal(new Vector3(0, 50, 0), hero.Object.Position);
        Assert.Equal(CollisionSides.None, hero.Move(new Vector3(0, 0, 1)));
    }

    [Fact]
    public void A_controller_lands_climbs_low_steps_and_bumps_its_head()
    {
        // Tops and undersides decide the heights below: the ground ends at y = 0, the step at 0.2,
        // the high block at 1, and the roof begins at 3.5. With 0.5 to each side, the hero rests
        // at 0.5 and bumps at 3.
        Box("ground", new Vector3(0, -1, 0), new Vector3(40, 2, 40), isTrigger: false);
        Box("step", new Vector3(5, 0.1f, 0), new Vector3(4, 0.2f, 40), isTrigger: false);
        Box("high", new Vector3(9, 0.5f, 0), new Vector3(4, 1, 40), isTrigger: false);
        Box("roof", new Vector3(0, 4, 0), new Vector3(4, 1, 4), isTrigger: false);
        var hero = Hero(new Vector3(0, 1.5f, 0));
        Assert.Equal(CollisionSides.Below, hero.Move(new Vector3(0, -3, 0)));
        Assert.Equal(0.5f, hero.Object.Position.Y, 0.05f);
        Assert.Equal(CollisionSides.Above, hero.Move(new Vector3(0, 9, 0)));
        Assert.Equal(3, hero.Object.Position.Y, 0.05f);
        hero.Move(new Vector3(0, -9, 0));
        // These moves would add up to 10 units. The hero climbs the step of 0.2 to y = 0.7, then
        // the rise of 0.8 at x = 7 stops it at 6.5. The downward part keeps it on the floor.
        for (var i = 0; i < 100; i++) hero.Move(new Vector3(0.1f, -0.1f, 0));
        Assert.Equal(0.7f, hero.Object.Position.Y, 0.05f);
        Assert.Equal(6.5f, hero.Object.Position.X, 0.1f);
    }

    /// <summary>
    /// Bit n of the mask admits layer n. Bit 0 finds the near trigger, bit 5 looks past it to the
    /// far box, and bit 6 matches nothing, so null is expected.
    /// </summary>
    [Theory]
    [InlineData(1u << 0, "near")]
    [InlineData(1u << 5, "far")]
    [InlineData(1u << 6, null)]
    public void A_ray_finds_the_nearest_collider_of_its_layers_triggers_too(uint mask, string? expected)
    {
        Box("near", new Vector3(0, 0, 5), Vector3.One, isTrigger: true);
        Box("far", new Vector3(0, 0, 9), Vector3.One, isTrigger: false, layer: 5);
        var found = Collisions.Ray(new Ray(Vector3.Zero, Vector3.UnitZ), 100, mask, out var hit);
        Assert.Equal(expected, found ? hit.Object.Name : null);
        if (!found) return;
        // The front face lies half a unit before the centre: 4.5 for "near" and 8.5 for "far". The
        // last ray is only 3 long and must miss both.
        Assert.Equal(hit.Object.Position.Z - 0.5f, hit.Distance, 0.001f);
        Assert.True(Space.Same(-Vector3.UnitZ, hit.Normal));
        Assert.False(Collisions.Ray(new Ray(Vector3.Zero, Vector3.UnitZ), 3, mask, out _));
    }

    [Fact]
    public void A_ray_ignores_colliders_around_its_origin_and_a_changed_layer_counts_at_once()
    {
        // This box reaches 2 units to each side of the ray's origin, so the ray starts inside it
        // and has to go on to the far one.
        var around = Box("around", Vector3.Zero, new Vector3(4), isTrigger: true);
        var far = Box("far", new Vector3(0, 0, 9), Vector3.One, isTrigger: false);
        Assert.True(Collisions.Ray(new Ray(Vector3.Zero, Vector3.UnitZ), 100, Layers.All, out var hit));
        Assert.Same(far, hit.Collider);

        Layers.SetMeeting(3, 4, false);
        around.Object.Add<Listener>();
        Hero(Vector3.Zero, layer: 3).Object.Name = "hero";
        StepFrames(1);
        // Nothing moves here. The change from layer 0 to 4 alone must end the contact with the
        // hero on layer 3, without a Stay before the exit.
        around.Object.Layer = 4;
        StepFrames(2);
        Assert.Equal(["around Enter hero", "around Exit hero"], Contacts);
    }

    [Fact]
    public void A_replaced_collision_mesh_leaves_nothing_behind()
    {
        var ground = new SceneObject("ground").Add<MeshCollider>();
        Vector3[] corners = [new(-5, 0, -5), new(-5, 0, 5), new(5, 0, 5), new(5, 0, -5)];
        // The first facet uses the corner that is not a number and must not spoil the other two,
        // which together cover the square.
        ground.Mesh = new Mesh { Positions = [.. corners, new(float.NaN)], Indices = [0, 1, 4, 0, 2, 3, 0, 1, 2] };
        Assert.True(Drop(-2));
        ground.Mesh = new Mesh { Positions = corners, Indices = [0, 2, 3] };
        Assert.False(Drop(-2));
        Assert.True(Drop(2));
        ground.Mesh = null;
        Assert.False(Drop(2));

        // At z = 0 the diagonal divides the square: x = -2 hits facet 0 1 2 and x = 2 hits facet 0
        // 2 3. So each half can be checked alone after a replacement.
        static bool Drop(float x) => Collisions.Ray(new Ray(new Vector3(x, 9, 0), -Vector3.UnitY), 20, 1, out _);
    }

    [Fact]
    public void A_mesh_can_be_stood_on_and_a_position_that_is_not_a_number_does_no_harm()
    {
        var ground = new SceneObject("ground").Add<MeshCollider>();
        // The slope rises from y = 0 at x = -5 to 2 at x = 5. It is 1 high under the hero, whose
        // centre rests about 0.51 above that, and 1.5 high at x = 2.5.
        ground.Mesh = new Mesh
        {
            Positions = [new(-5, 0, -5), new(-5, 0, 5), new(5, 2, 5), new(5, 2, -5)],
            Indices = [0, 1, 2, 0, 2, 3],
        };
        var hero = Hero(new Vector3(0, 5, 1));
        Hero(new Vector3(float.NaN));
        StepFrames(1);
        Assert.Equal(CollisionSides.Below, hero.Move(new Vector3(0, -9, 0)));
        Assert.InRange(hero.Object.Position.Y, 1.45f, 1.6f);
        Assert.True(Collisions.Ray(new Ray(new Vector3(2.5f, 9, 1), -Vector3.UnitY), 20, 1, out var hit));
        Assert.Equal(1.5f, hit.Point.Y, 0.01f);
    }

    [Fact]
    public void A_damaged_mesh_is_logged_and_does_not_affect_other_colliders()
    {
        // Indices 1 and 2 point past the only position. The error must be logged once, not again
        // in the second frame.
        new SceneObject("damaged").Add<MeshCollider>().Mesh = new Mesh { Positions = [default], Indices = [0, 1, 2] };
        Box("wall", Vector3.Zero, Vector3.One, isTrigger: false);
        StepFrames(2);
        Assert.Single(LoggedErrors);
        Assert.True(Collisions.Ray(new Ray(new Vector3(0, 9, 0), -Vector3.UnitY), 20, 1, out _));
    }

    /// <summary>
    /// The controller keeps its default measures, on which the expected stopping places in these
    /// tests depend.
    /// </summary>
    private static CapsuleController Hero(Vector3 at, int layer = 0) =>
        new SceneObject("hero") { Position = at, Layer = layer }.Add<CapsuleController>();

    private static BoxCollider Box(string name, Vector3 at, Vector3 size, bool isTrigger, int layer = 0)
    {
        var box = new SceneObject(name) { Position = at, Layer = layer }.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (size, isTrigger);
        return box;
    }

    /// <summary>Hides everything at the first contact, as a story does.</summary>
    private sealed class Storyteller : Component
    {
        /// <summary>
        /// Switching itself off keeps it from hiding the parent again when the contact returns. Its
        /// object must have a parent.
        /// </summary>
        protected override void OnContactEnter(Collider other) => (Enabled, Object.Parent!.Active) = (false, false);
    }

    /// <summary>
    /// The listener's own object comes first in a line. Names are read when the event arrives, so a
    /// renamed object appears under its new name.
    /// </summary>
    private sealed class Listener : Component
    {
        protected override void OnContactEnter(Collider other) => Contacts.Add($"{Object.Name} Enter {other.Object.Name}");

        protected override void OnContactStay(Collider other) => Contacts.Add($"{Object.Name} Stay {other.Object.Name}");

        protected override void OnContactExit(Collider other) => Contacts.Add($"{Object.Name} Exit {other.Object.Name}");
    }
}
