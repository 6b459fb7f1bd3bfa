/*
 * Keeps listeners of every signature as plain delegates in one list per event name. The typed
 * methods for adding and removing all lead to Add and Remove, while each Dispatch walks the list
 * and calls the delegates whose type fits its own parameters. Dispatch reads the list without a
 * copy, so Add and Remove must keep to the rules that ListenersOf describes.
 */
using System.Runtime.InteropServices;

namespace GameEvent;

/// <summary>
/// Listeners by event name, called in the order in which they were added. Only for the main thread. Exceptions in listeners reach
/// the sender.
/// </summary>
public sealed class EventDispatcher
{
    /// <summary>
    /// A list can mix signatures, and it stays here when its last listener is removed.
    /// </summary>
    private readonly Dictionary<string, List<Delegate>> listenersByName = [];

    public void AddEventListener(string type, EventCallback listener) => Add(type, listener);

    public void AddEventListener<T1>(string type, EventCallback<T1> listener) => Add(type, listener);

    public void AddEventListener<T1, T2>(string type, EventCallback<T1, T2> listener) => Add(type, listener);

    public void AddEventListener<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener) => Add(type, listener);

    public void AddEventListener<T1, T2, T3, T4>(string type, EventCallback<T1, T2, T3, T4> listener) => Add(type, listener);

    public void AddEventListener<T1, T2, T3, T4, T5>(string type, EventCallback<T1, T2, T3, T4, T5> listener) =>
        Add(type, listener);

    /// <summary>
    /// Does nothing if the name or the listener is unknown.
    /// </summary>
    public void RemoveEventListener(string type, EventCallback listener) => Remove(type, listener);

    public void RemoveEventListener<T1>(string type, EventCallback<T1> listener) => Remove(type, listener);

    public void RemoveEventListener<T1, T2>(string type, EventCallback<T1, T2> listener) => Remove(type, listener);

    public void RemoveEventListener<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener) => Remove(type, listener);

    public void RemoveEventListener<T1, T2, T3, T4>(string type, EventCallback<T1, T2, T3, T4> listener) =>
        Remove(type, listener);

    public void RemoveEventListener<T1, T2, T3, T4, T5>(string type, EventCallback<T1, T2, T3, T4, T5> listener) =>
        Remove(type, listener);

    /// <summary>Removes all listeners of a name, or of all names without one.</summary>
    public void RemoveEventListeners(string? type = null)
    {
        // Drops the lists but leaves their contents alone, so a dispatch that is running still
        // reaches the rest of its listeners.
        if (type is null) listenersByName.Clear();
        else listenersByName.Remove(type);
    }

    /// <summary>
    /// Tests the list's content, since a name can have an empty list.
    /// </summary>
    public bool HasEventListener(string type) => !ListenersOf(type).IsEmpty;

    public void Dispatch(string type)
    {
        // An exception ends the loop, so later listeners miss the event. A Dispatch from within a
        // listener looks up the list anew and sees changes that this loop doesn't.
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback callback) callback();
    }

    /// <summary>Calls the listeners with an `object` parameter, whatever the value's type is.</summary>
    public void Dispatch(string type, object? param) => Dispatch<object?>(type, param);

    public void Dispatch<T1>(string type, T1 param)
    {
        // T1 is the type at the call, not that of the value: a string passed as object reaches
        // EventCallback<object>, but not EventCallback<string>. Listeners with another signature
        // are passed over without an error.
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback<T1> callback) callback(param);
    }

    public void Dispatch<T1, T2>(string type, T1 param, T2 param2)
    {
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback<T1, T2> callback) callback(param, param2);
    }

    public void Dispatch<T1, T2, T3>(string type, T1 param, T2 param2, T3 param3)
    {
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback<T1, T2, T3> callback) callback(param, param2, param3);
    }

    public void Dispatch<T1, T2, T3, T4>(string type, T1 param, T2 param2, T3 param3, T4 param4)
    {
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback<T1, T2, T3, T4> callback) callback(param, param2, param3, param4);
    }

    public void Dispatch<T1, T2, T3, T4, T5>(string type, T1 param, T2 param2, T3 param3, T4 param4, T5 param5)
    {
        // As in the other forms, the type test must stay, because the list may hold delegates that
        // can't take these five values.
        foreach (var listener in ListenersOf(type))
            if (listener is EventCallback<T1, T2, T3, T4, T5> callback) callback(param, param2, param3, param4, param5);
    }

    /// <summary>
    /// The present listeners. A running dispatch neither calls listeners that are added meanwhile nor skips removed ones, since
    /// adding only appends after the span and removing creates a new list.
    /// </summary>
    private ReadOnlySpan<Delegate> ListenersOf(string type) =>
        listenersByName.TryGetValue(type, out var listeners) ? CollectionsMarshal.AsSpan(listeners) : [];

    private void Add(string type, Delegate listener)
    {
        if (!listenersByName.TryGetValue(type, out var listeners)) listenersByName[type] = listeners = [];
        // Delegates are equal if they have the same method and target. Refusing a second one keeps
        // its first place in the order and means that a single Remove is enough.
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    private void Remove(string type, Delegate listener)
    {
        // Returning early avoids building a new list when there is nothing to remove.
        if (!listenersByName.TryGetValue(type, out var listeners) || !listeners.Contains(listener)) return;
        // FindAll keeps the order. If A removes B while A, B and C are being called, that run
        // still calls B from the old list, and the next one calls A and C. Removing in place would
        // shift the entries under the running loop.
        listenersByName[type] = listeners.FindAll(other => !other.Equals(listener));
    }
}
