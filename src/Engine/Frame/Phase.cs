namespace Engine;

/// <summary>The phases of a frame in which a component can have a step.</summary>
public enum Phase
{
    Start,
    Fixed,
    Step,
    Late,
    ToolGui,
}
