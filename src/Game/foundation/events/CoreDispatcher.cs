/*
 * Gives the whole program one shared EventDispatcher through static methods. Each method passes
 * its arguments on unchanged, apart from DispatchToLua, which sends every script event under one
 * common name with the real name as the first value. Listeners are matched by event name and by
 * exact parameter types, so sender and listener must agree on both.
 */
namespace GameEvent;

/// <summary>The event bus for core and scripts.</summary>
[ForScripts]
public static class CoreDispatcher
{
    /// <summary>The name under which all events for the scripts are sent. The script host listens to it.</summary>
    public const string DispatchToLuaEvent = "_$_DispatchToLuaEvent";

    /// <summary>
    /// Static, so a listener and the object it belongs to stay referenced until the listener is
    /// removed.
    /// </summary>
    private static readonly EventDispatcher dispatcher = new();

    /// <summary>
    /// Adding an equal listener again under the same name has no effect.
    /// </summary>
    public static void AddEventListener(string type, EventCallback listener) =>
        dispatcher.AddEventListener(type, listener);

    public static void AddEventListener<T1>(string type, EventCallback<T1> listener) =>
        dispatcher.AddEventListener(type, listener);

    public static void AddEventListener<T1, T2>(string type, EventCallback<T1, T2> listener) =>
        dispatcher.AddEventListener(type, listener);

    public static void AddEventListener<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener) =>
        dispatcher.AddEventListener(type, listener);

    /// <summary>
    /// A listener for DispatchToLuaEvent needs this form with the types string, object, object and
    /// object, because DispatchToLua sends the name and three values, with null for those left out.
    /// </summary>
    public static void AddEventListener<T1, T2, T3, T4>(string type, EventCallback<T1, T2, T3, T4> listener) =>
        dispatcher.AddEventListener(type, listener);

    public static void AddEventListener<T1, T2, T3, T4, T5>(string type, EventCallback<T1, T2, T3, T4, T5> listener) =>
        dispatcher.AddEventListener(type, listener);

    /// <summary>
    /// Needs a delegate equal to the added one: the same method on the same object will do, but a
    /// lambda written out again won't.
    /// </summary>
    public static void RemoveEventListener(string type, EventCallback listener) =>
        dispatcher.RemoveEventListener(type, listener);

    public static void RemoveEventListener<T1>(string type, EventCallback<T1> listener) =>
        dispatcher.RemoveEventListener(type, listener);

    public static void RemoveEventListener<T1, T2>(string type, EventCallback<T1, T2> listener) =>
        dispatcher.RemoveEventListener(type, listener);

    public static void RemoveEventListener<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener) =>
        dispatcher.RemoveEventListener(type, listener);

    public static void RemoveEventListener<T1, T2, T3, T4>(string type, EventCallback<T1, T2, T3, T4> listener) =>
        dispatcher.RemoveEventListener(type, listener);

    public static void RemoveEventListener<T1, T2, T3, T4, T5>(string type, EventCallback<T1, T2, T3, T4, T5> listener) =>
        dispatcher.RemoveEventListener(type, listener);

    /// <summary>Removes all listeners of a name; without a name those of all names, including the script host's.</summary>
    public static void RemoveEventListeners(string? type = null) => dispatcher.RemoveEventListeners(type);

    /// <summary>
    /// Also true if the listeners take other parameters than the sender passes, so a Dispatch may
    /// still call none of them.
    /// </summary>
    public static bool HasEventListener(string type) => dispatcher.HasEventListener(type);

    /// <summary>
    /// Reaches only listeners without parameters.
    /// </summary>
    public static void Dispatch(string type) => dispatcher.Dispatch(type);

    /// <summary>Calls the listeners with an `object` parameter, whatever the value's type is.</summary>
    public static void Dispatch(string type, object? param) => dispatcher.Dispatch(type, param);

    /// <summary>
    /// Keeps the static type of the argument: 5 reaches listeners for int, but not those for long
    /// or object.
    /// </summary>
    public static void Dispatch<T1>(string type, T1 param) => dispatcher.Dispatch(type, param);

    public static void Dispatch<T1, T2>(string type, T1 param, T2 param2) =>
        dispatcher.Dispatch(type, param, param2);

    public static void Dispatch<T1, T2, T3>(string type, T1 param, T2 param2, T3 param3) =>
        dispatcher.Dispatch(type, param, param2, param3);

    public static void Dispatch<T1, T2, T3, T4>(string type, T1 param, T2 param2, T3 param3, T4 param4) =>
        dispatcher.Dispatch(type, param, param2, param3, param4);

    /// <summary>
    /// Five values are the most an event can carry; more need an object that holds them.
    /// </summary>
    public static void Dispatch<T1, T2, T3, T4, T5>(string type, T1 param, T2 param2, T3 param3, T4 param4, T5 param5) =>
        dispatcher.Dispatch(type, param, param2, param3, param4, param5);

    /// <summary>Sends an event to the scripts.</summary>
    public static void DispatchToLua(string type, object? param = null, object? param2 = null, object? param3 = null) =>
        dispatcher.Dispatch(DispatchToLuaEvent, type, param, param2, param3);
}
