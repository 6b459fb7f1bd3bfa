namespace Engine;

/// <summary>Something that was typed: a key, or a text without a key, with the held modifiers.</summary>
public readonly record struct Stroke(Key Key, string Text, bool WithShift, bool WithControl);
