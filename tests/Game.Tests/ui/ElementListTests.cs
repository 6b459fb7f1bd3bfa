/*
 * Checks that an element list hides and shows its elements together with itself and brings back
 * the state that each one had. The constructor builds a list of an active object, the list itself
 * and an inactive object, then runs a frame; Show switches the list and runs another.
 */
namespace Game.Tests;

public sealed class ElementListTests : GameTest
{
    private readonly AdvancedElementList list;
    private readonly SceneObject first;
    private readonly SceneObject second;

    public ElementListTests()
    {
        list = new SceneObject("List").Add<AdvancedElementList>();
        (first, second) = (new SceneObject("First"), new SceneObject("Second") { Active = false });
        list.elementList = [first, list, second];
        StepFrames(1);
    }

    [Fact]
    public void Elements_are_hidden_and_shown_with_their_list()
    {
        Show(false);
        Assert.Equal((false, false), (first.Active, second.Active));
        Show(true);
        Assert.Equal((true, false), (first.Active, second.Active));

        Show(false);
        second.Active = true;
        Show(true);
        Assert.Equal((true, true), (first.Active, second.Active));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void An_element_switched_just_before_the_list_is_hidden_needs_UpdateState(bool updatesState, bool showsAgain)
    {
        // No frame passes between this switch and the hiding, so without UpdateState the list
        // still goes by the earlier state and shows the element again.
        first.Active = false;
        if (updatesState) list.UpdateState();
        Show(false);
        Show(true);
        Assert.Equal(showsAgain, first.Active);
    }

    [Fact]
    public void Elements_are_found_by_their_index()
    {
        first.Add<UiText>();
        // Index 1 holds the list component and not a scene object, hence null.
        Assert.Equal((first, null), (UtilsForUI.GetElementSceneObject(list, 0), UtilsForUI.GetElementSceneObject(list, 1)));
        Assert.Same(first.Get<UiText>(), UtilsForUI.GetElementComponent<UiText>(list, 0));

        // The reference of the list to itself has to point to the copy, not back to the source.
        var copied = new Template(list.Object).Copy().Get<ElementList>()!;
        Assert.Same(copied, copied.elementList![1]);
    }

    private void Show(bool isShown)
    {
        list.Object.Active = isShown;
        StepFrames(1);
    }
}
