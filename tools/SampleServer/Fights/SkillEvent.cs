using System.Numerics;
using System.Text.Json;

namespace SampleServer;

/// <summary>An event in a skill's timeline that the server carries out itself, `Time` seconds after the cast.</summary>
internal abstract record SkillEvent(float Time)
{
    /// <summary>Null for events that only the clients carry out, such as actions, and for those of higher levels.</summary>
    /// <param name="phase">The time at which the event's phase begins.</param>
    /// <param name="end">The time at which the cast ends.</param>
    public static SkillEvent? Read(JsonElement step, float phase, float end)
    {
        const int levels = 1000;
        // Two levels may stand in one number: the first one without the event, then the first one with it.
        if (Number("level") % levels > 1) return null;
        var time = phase + Number("time");
        return Word("event") switch
        {
            "Buff" or "21" => new BuffEvent(
                time, (int)Number("buffConfId"), IsTaking: Word("actionType") is "Clear" or "2" or "ClearMark" or "3"),
            "SceneBuff" or "7" => new AreaEvent(
                time, (int)Number("configId"), Number("duration"), Number("range"), (int)Number("effectId"),
                (int)Number("limitId"), (int)Number("limitCount")),
            "Summon" or "6" => new SummonEvent(
                time, step.TryGetProperty("summonPos", out var place)
                    ? [.. place.EnumerateArray().Select(static part => part.GetSingle())] : [0, 0, 0]),
            "State" or "16" when step.TryGetProperty("isInvincible", out var flag) && flag.ValueKind == JsonValueKind.True =>
                new InvincibleEvent(time, end - time),
            "Move" or "5" => new MoveEvent(
                time, Number("moveTime"), Number("moveDistance"),
                IsToTarget: Word("moveDirType") is not ("" or "CasterForward" or "0"),
                Beyond: step.TryGetProperty("relativePosition", out var offset) ? offset[2].GetSingle() : 0),
            "Substitute" or "19" => new SubstituteEvent(
                time, Number("homingTime"), IsReturning: Word("actionType") is "Return" or "1"),
            "AOE" or "3" when Word("posType") is "TargetInitialPos" or "2" =>
                new HitEvent(
                    time, Width: Number("maxRadius"),
                    Times: Math.Max((int)Number("hitTimes"), 1), Interval: Number("hitInteval")),
            "AOE" or "3" => new HitEvent(time),
            "Bullet" or "4" => HitOf(step.GetProperty("bulletInfo"), isSingle: Number("count") <= 1),
            "BulletEmitter" or "18" => HitOf(step.GetProperty("bullets")[0], isSingle: Number("emitCount") <= 1),
            _ => null,
        };

        HitEvent? HitOf(JsonElement bullet, bool isSingle)
        {
            // Half of a hero's width, which a bullet may also touch.
            const float body = 0.4f;
            if (!bullet.TryGetProperty("effectEventTrajectory", out var path)
                || !bullet.TryGetProperty("effectEventCollide", out var shape)) return null;
            var way = NumberOf(path, "distance");
            // Bullets without a way follow their target.
            var width = way == 0 || !isSingle ? float.PositiveInfinity
                : body + (shape.TryGetProperty("size", out var size) ? size[0].GetSingle() / 2 : NumberOf(shape, "maxRadius"));
            return new HitEvent(time, NumberOf(path, "trackTime"), way, width);
        }

        float Number(string name) => NumberOf(step, name);

        static float NumberOf(JsonElement of, string name) => of.TryGetProperty(name, out var value) ? value.GetSingle() : 0;

        // Timelines hold either the name or its number.
        string Word(string name) => step.TryGetProperty(name, out var value) ? value.ToString() : "";
    }
}

/// <summary>Gives the caster the buffs of a section, which stay until another such event takes them.</summary>
internal sealed record BuffEvent(float Time, int Section, bool IsTaking) : SkillEvent(Time);

/// <summary>Ground at the caster's feet gives a section's buffs to every fighter on it.</summary>
internal sealed record AreaEvent(float Time, int Section, float Seconds, float Width, int Effect, int Sort, int MostOfSort)
    : SkillEvent(Time);

/// <summary>For so many seconds no hit touches the caster.</summary>
internal sealed record InvincibleEvent(float Time, float Seconds) : SkillEvent(Time);

/// <summary>
/// The caster moves ahead, or up to its target. The client reports the new place only when the hero acts again.
/// </summary>
/// <param name="Beyond">How far behind the target the way ends, however long it is; 0 ends it in front of the target.</param>
internal sealed record MoveEvent(float Time, float Seconds, float Distance, bool IsToTarget, float Beyond) : SkillEvent(Time)
{
    public Vector2 EndFor(Fighter caster)
    {
        const float targetRadius = 0.5f;
        var ahead = caster.Place + caster.Facing * Distance;
        if (!IsToTarget || caster.Target is not { IsDead: false }) return ahead;
        // The target itself may have been thrown by now.
        var way = caster.Aim - caster.Place;
        var length = way.Length();
        return length == 0 ? ahead
            : caster.Place + way / length * (Beyond > 0 ? length + Beyond : Math.Clamp(length - targetRadius, 0, Distance));
    }
}

/// <summary>The caster leaves a thing behind, or returns to it.</summary>
internal sealed record SubstituteEvent(float Time, float Seconds, bool IsReturning) : SkillEvent(Time);

/// <summary>
/// A hit as the clients show it. For the player's fighters the client reports it; for those that the server moves, the server
/// carries it out.
/// </summary>
/// <param name="Flight">Seconds in which a bullet flies `Way`, or reaches the target that it follows; 0 without a bullet.</param>
/// <param name="Width">How far from the place at which the caster aimed a target is still hit.</param>
/// <param name="Times">How often the skill hits there, every `Interval` seconds.</param>
internal sealed record HitEvent(
    float Time, float Flight = 0, float Way = 0, float Width = float.PositiveInfinity, int Times = 1, float Interval = 0)
    : SkillEvent(Time)
{
    /// <summary>Whether the hit strikes all who stand near the place, not one target.</summary>
    public bool IsArea => Flight == 0 && !float.IsInfinity(Width);

    /// <summary>Bullets are aimed when they leave the caster, all else at the cast.</summary>
    public float AimsAt => Flight > 0 ? Time : 0;

    public float TimeTo(float distance) => Time + Flight * (Way > 0 ? Math.Min(distance / Way, 1) : 1);
}

/// <summary>Monsters come to help, at an offset from the caster that turns with its facing.</summary>
internal sealed record SummonEvent(float Time, float[] Offset) : SkillEvent(Time)
{
    public Vector2 PlaceBy(Fighter caster)
    {
        var ahead = caster.Facing;
        return caster.Place + new Vector2(ahead.Y, -ahead.X) * Offset[0] + ahead * Offset[2];
    }
}
