using System.Reflection;

namespace Game.Tests.Foundation;

public sealed class EventBusTests : GameTest
{
    private const string Name = "TEST_EVENT";

    private readonly EventDispatcher bus = new();
    private readonly List<string> heard = [];

    [Fact]
    public void A_dispatch_reaches_only_listeners_of_its_own_types()
    {
        bus.AddEventListener(Name, () => heard.Add("none"));
        bus.AddEventListener<int>(Name, value => heard.Add($"int {value}"));
        bus.AddEventListener<long>(Name, value => heard.Add($"long {value}"));
        bus.AddEventListener<object?>(Name, value => heard.Add($"object {value}"));
        bus.AddEventListener<int, int>(Name, (a, b) => heard.Add($"ints {a} {b}"));

        bus.Dispatch(Name);
        bus.Dispatch(Name, 1);
        bus.Dispatch(Name, 2L);
        bus.Dispatch(Name, (object)3);
        bus.Dispatch(Name, 4, 5);
        bus.Dispatch(Name, "nobody takes a text");
        bus.Dispatch("another name", 6);

        Assert.Equal(["none", "int 1", "long 2", "object 3", "ints 4 5"], heard);
    }

    [Fact]
    public void A_dispatch_under_way_calls_the_listeners_of_its_beginning()
    {
        EventCallback second = () => heard.Add("second");
        EventCallback late = () => heard.Add("late");
        EventCallback first = null!;
        first = () =>
        {
            heard.Add("first");
            bus.RemoveEventListener(Name, first);
            bus.RemoveEventListener(Name, second);
            bus.AddEventListener(Name, late);
        };
        bus.AddEventListener(Name, first);
        bus.AddEventListener(Name, second);

        bus.Dispatch(Name);
        Assert.Equal(["first", "second"], heard);

        heard.Clear();
        bus.Dispatch(Name);
        Assert.Equal(["late"], heard);
    }

    /// <summary>An event whose listener closes a panel does not reach that panel's listeners.</summary>
    [Fact]
    public void A_scope_that_was_cleared_hears_nothing_of_a_dispatch_under_way()
    {
        var (closing, panel) = (new EventScope(), new EventScope());
        List<int> heard = [];
        closing.Listen<int>("tap", _ => panel.Clear());
        panel.Listen<int>("tap", heard.Add);
        CoreDispatcher.Dispatch("tap", 1);
        panel.Listen<int>("tap", heard.Add);
        closing.Clear();
        CoreDispatcher.Dispatch("tap", 2);
        panel.Clear();
        Assert.Equal([2], heard);
    }

    [Fact]
    public void The_same_callback_stands_once_under_a_name()
    {
        bus.AddEventListener(Name, Hear);
        bus.AddEventListener(Name, Hear);
        bus.Dispatch(Name);
        Assert.Single(heard);

        bus.RemoveEventListener(Name, Hear);
        Assert.False(bus.HasEventListener(Name));
        bus.Dispatch(Name);
        Assert.Single(heard);
    }

    [Fact]
    public void An_error_of_a_listener_reaches_the_sender()
    {
        bus.AddEventListener(Name, () => throw new InvalidOperationException());
        bus.AddEventListener(Name, Hear);
        Assert.Throws<InvalidOperationException>(() => bus.Dispatch(Name));
        Assert.Empty(heard);
    }

    [Fact]
    public void A_dispatch_makes_no_garbage()
    {
        var sum = 0f;
        for (var i = 0; i < 10; i++) bus.AddEventListener<long, float>($"{Name}{i % 2}", (_, hp) => sum += hp);
        Assert.Equal(0, GarbageOf(() => bus.Dispatch("TEST_EVENT1", 7L, 0.5f)));
    }

    [Fact]
    public void Events_for_the_scripts_travel_under_the_bridge_name()
    {
        object?[]? sent = null;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            "_$_DispatchToLuaEvent", (name, a, b, c) => sent = [name, a, b, c]);
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_CLICK_NPC, 7);
        Assert.Equal([CoreEvent.C2L_CLICK_NPC, 7, null, null], sent);

        CoreDispatcher.RemoveEventListeners();
        Assert.False(CoreDispatcher.HasEventListener(CoreDispatcher.DispatchToLuaEvent));
    }

    [Fact]
    public void The_catalogue_holds_the_agreed_texts()
    {
        var texts = typeof(CoreEvent).GetFields(BindingFlags.Public | BindingFlags.Static)
            .ToDictionary(field => field.Name, field => (string)field.GetValue(null)!);
        Assert.InRange(texts.Count, 152, int.MaxValue);
        Assert.Equal(texts.Count, texts.Values.Distinct().Count());

        var odd = texts.Where(pair => pair.Key != pair.Value).ToDictionary();
        Assert.Equal(9, odd.Count);
        Assert.Equal("C2L_START_GUIDE_BY_CMD ", odd["C2L_START_GUIDE_BY_CMD"]);
        Assert.Equal("SCENE_ENTITY_LOAD_FINISH", odd["SCENE_ENTITY_INIT_FINISH"]);
        Assert.Equal("C2L_TEST_CAHT_ADD_MSG", odd["C2L_TEST_CHAT_ADD_MSG"]);
    }

    private void Hear() => heard.Add("heard");
}
