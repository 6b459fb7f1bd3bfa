/*
 * Fixes the rules by which events reach their listeners. Most tests use a dispatcher of their own
 * and collect what arrives in the received list, whose order then shows who was called and when.
 * The others go through the static CoreDispatcher, partly by way of EventScope, and therefore
 * remove their listeners before they end. The last test reads the constants of CoreEvent by
 * reflection to keep their texts in step with the scripts.
 */
using System.Reflection;

namespace Game.Tests.Foundation;

public sealed class EventBusTests : GameTest
{
    private const string Name = "TEST_EVENT";

    private readonly EventDispatcher bus = new();
    private readonly List<string> received = [];

    [Fact]
    public void A_dispatch_reaches_only_listeners_of_its_own_types()
    {
        bus.AddEventListener(Name, () => received.Add("none"));
        bus.AddEventListener<int>(Name, value => received.Add($"int {value}"));
        bus.AddEventListener<long>(Name, value => received.Add($"long {value}"));
        // The declared type decides, not the value: this listener misses the plain int 1 and the
        // text, and gets 3 only because the sender casts it to object.
        bus.AddEventListener<object?>(Name, value => received.Add($"object {value}"));
        bus.AddEventListener<int, int>(Name, (a, b) => received.Add($"ints {a} {b}"));

        bus.Dispatch(Name);
        bus.Dispatch(Name, 1);
        bus.Dispatch(Name, 2L);
        bus.Dispatch(Name, (object)3);
        bus.Dispatch(Name, 4, 5);
        bus.Dispatch(Name, "no listener takes a text");
        bus.Dispatch("another name", 6);

        Assert.Equal(["none", "int 1", "long 2", "object 3", "ints 4 5"], received);
    }

    [Fact]
    public void A_running_dispatch_calls_the_listeners_it_began_with()
    {
        EventCallback second = () => received.Add("second");
        EventCallback late = () => received.Add("late");
        // Declared before it is assigned because the callback has to name itself in order to
        // remove itself.
        EventCallback first = null!;
        first = () =>
        {
            received.Add("first");
            bus.RemoveEventListener(Name, first);
            bus.RemoveEventListener(Name, second);
            bus.AddEventListener(Name, late);
        };
        bus.AddEventListener(Name, first);
        bus.AddEventListener(Name, second);

        // The list of listeners is fixed at the start: second is still called although first has
        // just removed it, and late has to wait for the next dispatch.
        bus.Dispatch(Name);
        Assert.Equal(["first", "second"], received);

        received.Clear();
        bus.Dispatch(Name);
        Assert.Equal(["late"], received);
    }

    /// <summary>An event whose listener closes a panel does not reach that panel's listeners.</summary>
    [Fact]
    public void A_cleared_scope_receives_nothing_from_a_running_dispatch()
    {
        var (closing, panel) = (new EventScope(), new EventScope());
        List<int> received = [];
        // This listener must be added before the panel's, so that the panel is cleared while its
        // own callback is still waiting in the same dispatch.
        closing.Listen<int>("tap", _ => panel.Clear());
        panel.Listen<int>("tap", received.Add);
        CoreDispatcher.Dispatch("tap", 1);
        // A cleared scope can be used again. The closing scope is emptied next, as it would
        // otherwise clear the panel before the 2 arrives.
        panel.Listen<int>("tap", received.Add);
        closing.Clear();
        CoreDispatcher.Dispatch("tap", 2);
        panel.Clear();
        Assert.Equal([2], received);
    }

    [Fact]
    public void A_callback_is_added_only_once_under_a_name()
    {
        // Each use of Record makes a new delegate, but delegates for the same method and object
        // are equal, so the second is recognized and one removal is enough.
        bus.AddEventListener(Name, Record);
        bus.AddEventListener(Name, Record);
        bus.Dispatch(Name);
        Assert.Single(received);

        bus.RemoveEventListener(Name, Record);
        Assert.False(bus.HasEventListener(Name));
        bus.Dispatch(Name);
        Assert.Single(received);
    }

    [Fact]
    public void An_error_of_a_listener_reaches_the_sender()
    {
        bus.AddEventListener(Name, () => throw new InvalidOperationException());
        bus.AddEventListener(Name, Record);
        // Throws demands the exact type, so the error must arrive unwrapped. The listener after
        // the failing one is not called.
        Assert.Throws<InvalidOperationException>(() => bus.Dispatch(Name));
        Assert.Empty(received);
    }

    [Fact]
    public void A_dispatch_makes_no_garbage()
    {
        var sum = 0f;
        // The ten listeners are spread over two names, five each. The long and the float would
        // cost memory if they were boxed on their way.
        for (var i = 0; i < 10; i++) bus.AddEventListener<long, float>($"{Name}{i % 2}", (_, hp) => sum += hp);
        Assert.Equal(0, GarbageOf(() => bus.Dispatch("TEST_EVENT1", 7L, 0.5f)));
    }

    [Fact]
    public void Events_for_the_scripts_are_dispatched_under_one_name()
    {
        object?[]? sent = null;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            "_$_DispatchToLuaEvent", (name, a, b, c) => sent = [name, a, b, c]);
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_CLICK_NPC, 7);
        // The original name travels as the first argument, and unused places are filled with null.
        Assert.Equal([CoreEvent.C2L_CLICK_NPC, 7, null, null], sent);

        CoreDispatcher.RemoveEventListeners();
        Assert.False(CoreDispatcher.HasEventListener(CoreDispatcher.DispatchToLuaEvent));
    }

    [Fact]
    public void Event_names_have_the_texts_that_scripts_use()
    {
        var texts = typeof(CoreEvent).GetFields(BindingFlags.Public | BindingFlags.Static)
            .ToDictionary(field => field.Name, field => (string)field.GetValue(null)!);
        Assert.InRange(texts.Count, 152, int.MaxValue);
        Assert.Equal(texts.Count, texts.Values.Distinct().Count());

        // These names differ from their texts. The trailing space and the unusual spelling below
        // are part of the text that is matched, so tidying them would cut the connection to the
        // scripts.
        var odd = texts.Where(pair => pair.Key != pair.Value).ToDictionary();
        Assert.Equal(9, odd.Count);
        Assert.Equal("C2L_START_GUIDE_BY_CMD ", odd["C2L_START_GUIDE_BY_CMD"]);
        Assert.Equal("SCENE_ENTITY_LOAD_FINISH", odd["SCENE_ENTITY_INIT_FINISH"]);
        Assert.Equal("C2L_TEST_CAHT_ADD_MSG", odd["C2L_TEST_CHAT_ADD_MSG"]);
    }

    private void Record() => received.Add("received");
}
