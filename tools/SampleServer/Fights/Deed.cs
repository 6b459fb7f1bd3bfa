using System.Numerics;
using System.Text.Json;

namespace SampleServer;

/// <summary>Something in a skill's timeline that the server does itself, so many seconds after the cast.</summary>
internal abstract record Deed(float Time)
{
    /// <summary>Texts say the name or the number.</summary>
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

    /// <summary>Null for what is the clients' business: poses, effects, blows.</summary>
    public static Deed? Read(JsonElement step, float phase)
    {
        var time = phase + Number("time");
        return Word<Event>("event") switch
        {
            Event.Buff => new StateDeed(time, (int)Number("buffConfId"), IsTaking: Word<BuffAction>("actionType") >= BuffAction.Clear),
            Event.SceneBuff => new GroundDeed(
                time, (int)Number("configId"), Number("duration"), Number("range"), (int)Number("effectId"), (int)Number("limitId"), (int)Number("limitCount")),
            Event.Summon => new HelpersDeed(time, [.. step.GetProperty("summonPos").EnumerateArray().Select(static part => part.GetSingle())]),
            _ => null,
        };

        float Number(string name) => step.TryGetProperty(name, out var value) ? value.GetSingle() : 0;

        T Word<T>(string name) where T : struct, Enum =>
            step.TryGetProperty(name, out var value) && Enum.TryParse<T>(value.ToString(), out var known) ? known : default;
    }
}

/// <summary>The caster gets the states of a section, which stay until they are taken.</summary>
internal sealed record StateDeed(float Time, int Section, bool IsTaking) : Deed(Time);

/// <summary>Ground at the caster's feet gives a section's states to whoever stands on it.</summary>
internal sealed record GroundDeed(float Time, int Section, float Seconds, float Width, int Effect, int Sort, int MostOfSort) : Deed(Time);

/// <summary>Monsters come to help, at a place that counts from the caster in his facing.</summary>
internal sealed record HelpersDeed(float Time, float[] Offset) : Deed(Time)
{
    public Vector2 PlaceBy(Fighter caster)
    {
        var ahead = caster.Facing;
        return caster.Place + new Vector2(ahead.Y, -ahead.X) * Offset[0] + ahead * Offset[2];
    }
}
