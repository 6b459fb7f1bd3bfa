using System.Numerics;
using System.Text.Json;

namespace SampleServer;

/// <summary>An event in a skill's timeline that the server carries out itself, `Time` seconds after the cast.</summary>
internal abstract record SkillEvent(float Time)
{
    /// <summary>Timelines name an event by these names or by their numbers.</summary>
    private enum Event
    {
        Summon = 6,
        SceneBuff = 7,
        Buff = 21,
    }

    private enum BuffAction
    {
        None,
        Mark,
        Clear,
        ClearMark,
    }

    /// <summary>Null for events that only the clients carry out: actions, effects, hits.</summary>
    public static SkillEvent? Read(JsonElement step, float phase)
    {
        var time = phase + Number("time");
        return Word<Event>("event") switch
        {
            Event.Buff => new BuffEvent(
                time, (int)Number("buffConfId"), IsTaking: Word<BuffAction>("actionType") >= BuffAction.Clear),
            Event.SceneBuff => new AreaEvent(
                time, (int)Number("configId"), Number("duration"), Number("range"), (int)Number("effectId"),
                (int)Number("limitId"), (int)Number("limitCount")),
            Event.Summon => new SummonEvent(
                time, [.. step.GetProperty("summonPos").EnumerateArray().Select(static part => part.GetSingle())]),
            _ => null,
        };

        float Number(string name) => step.TryGetProperty(name, out var value) ? value.GetSingle() : 0;

        T Word<T>(string name) where T : struct, Enum =>
            step.TryGetProperty(name, out var value) && Enum.TryParse<T>(value.ToString(), out var known) ? known : default;
    }
}

/// <summary>Gives the caster the buffs of a section, which stay until another such event takes them.</summary>
internal sealed record BuffEvent(float Time, int Section, bool IsTaking) : SkillEvent(Time);

/// <summary>Ground at the caster's feet gives a section's buffs to every fighter on it.</summary>
internal sealed record AreaEvent(float Time, int Section, float Seconds, float Width, int Effect, int Sort, int MostOfSort)
    : SkillEvent(Time);

/// <summary>Monsters come to help, at an offset from the caster that turns with its facing.</summary>
internal sealed record SummonEvent(float Time, float[] Offset) : SkillEvent(Time)
{
    public Vector2 PlaceBy(Fighter caster)
    {
        var ahead = caster.Facing;
        return caster.Place + new Vector2(ahead.Y, -ahead.X) * Offset[0] + ahead * Offset[2];
    }
}
