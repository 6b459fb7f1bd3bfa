namespace Engine;

/// <summary>One thing that was typed: a key, or a text without one, with what was held meanwhile.</summary>
public readonly record struct Stroke(Key Key, string Text, bool WithShift, bool WithControl);
