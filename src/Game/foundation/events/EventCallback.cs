namespace GameEvent;

/// <summary>A listener of the event bus. It is only called for events with exactly its parameter types.</summary>
public delegate void EventCallback();

public delegate void EventCallback<T1>(T1 param);

public delegate void EventCallback<T1, T2>(T1 param, T2 param2);

public delegate void EventCallback<T1, T2, T3>(T1 param, T2 param2, T3 param3);

public delegate void EventCallback<T1, T2, T3, T4>(T1 param, T2 param2, T3 param3, T4 param4);

public delegate void EventCallback<T1, T2, T3, T4, T5>(T1 param, T2 param2, T3 param3, T4 param4, T5 param5);
