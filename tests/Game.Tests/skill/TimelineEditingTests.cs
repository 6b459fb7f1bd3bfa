/*
 * Builds a timeline and checks the keys and parent links of its nodes after each group of edits. A
 * key is the position among the siblings, shifted by the level, plus the key of the parent: 211 is
 * the second child of phase 11.
 */
namespace Game.Tests.Skills;

public sealed class TimelineEditingTests
{
    [Fact]
    public void Each_change_renumbers_the_keys_of_all_events()
    {
        var info = new SkillInfo();
        for (var i = 0; i < 3; i++) info.AddCombo();
        Assert.Equal([3, 13, 23, 33, 43], Keys(info.skillEvents[2]));

        var phase = info.skillEvents[0].children[0];
        phase.AddChild();
        phase.AddChild();
        var first = phase.children[0];
        // Puts a new node in the place of first and first below it, hence 10111 under 111.
        first.MoveDownEvent();
        Assert.Equal([11, 111, 10111, 211], Keys(phase));
        Assert.Same(first, phase.children[0].children[0]);

        first.MoveUpEvent();
        first.RightMoveEvent();
        Assert.Equal([111, 211, 311], phase.children.Select(static node => node.key));
        Assert.Same(first, phase.children[2]);
        phase.Insert(phase.children[0], SkillEventBase.InstanceSkillEvent(SKILL_EVENT_TYPE.Sound));
        first.Delete();
        // Moving a deleted node changes nothing.
        first.MoveUpEvent();
        Assert.Equal([11, 111, 211, 311], Keys(phase));
        Assert.All(phase.children, node => Assert.Equal((phase, info), (node.parent, node.skillInfo)));

        // There is no combo 7, so nothing happens. Removing the one at index 0 leaves the others
        // their keys.
        info.DeleteCombo(7);
        info.DeleteCombo(0);
        Assert.Equal([2, 3], info.skillEvents.Select(static combo => combo.key));
    }

    private static IEnumerable<int> Keys(SkillEventBase node) => node.children.SelectMany(Keys).Prepend(node.key);
}
