using Pack.Art.Figures;

namespace Game.Tests.Art;

public sealed class PersonMotionTests : GameTest
{
    /// <summary>Below the ground, the own hero's scarf would glow as if it were behind a wall.</summary>
    [Fact]
    public void The_scarf_and_the_sword_of_a_fallen_hero_lie_on_the_ground()
    {
        var rig = PersonArt.MakeRig();
        var hero = new SceneObject("Hero");
        var bones = rig.Build(hero);
        var animator = hero.Add<Animator>();
        animator.Graph = ActionGraph.Make("graph", PersonArt.Moves(rig));
        animator.Play("Die", 0, 1);
        animator.Evaluate(0);
        Assert.All(["Scarf1", "Scarf2", "Scarf3"], name => Assert.InRange(bones[rig[name]]!.Position.Y, 0, 0.2f));
        // The hand holds a sword forwards and a staff upwards.
        var hand = bones[rig["HandR"]]!;
        Assert.All([hand.Forward, hand.Up], held => Assert.InRange(held.Y, -0.2f, 0.2f));
    }
}
