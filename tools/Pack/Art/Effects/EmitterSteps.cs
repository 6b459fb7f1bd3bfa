using System.Numerics;
using Engine;

namespace Pack.Art.Effects;

/// <summary>Methods that configure an emitter step by step: number, life, size, direction.</summary>
internal static class EmitterSteps
{
    private static readonly ColorRamp FadeOut =
        new(new ColorKey(0, Color.White), new ColorKey(0.35f, Color.White), new ColorKey(1, new Color(1, 1, 1, 0)));
    private static readonly ColorRamp InAndOut =
        new(new ColorKey(0, new Color(1, 1, 1, 0)), new ColorKey(0.3f, Color.White), new ColorKey(1, new Color(1, 1, 1, 0)));

    /// <summary>Emits all particles at once, after a delay.</summary>
    public static ParticleEmitter Burst(this ParticleEmitter emitter, int count, Spread life, Spread size, float after = 0)
    {
        (emitter.Duration, emitter.Life, emitter.StartSize, emitter.Delay) = (0.1f, life, size, after);
        emitter.Bursts = [new ParticleBurst(0, count)];
        emitter.ColorOverLife = FadeOut;
        return emitter;
    }

    /// <summary>Emits particles at a constant rate, for some seconds or, with 0, without end.</summary>
    public static ParticleEmitter Stream(this ParticleEmitter emitter, float rate, Spread life, Spread size, float seconds = 0)
    {
        (emitter.Rate, emitter.Life, emitter.StartSize, emitter.Loops) = (rate, life, size, seconds <= 0);
        emitter.Duration = seconds > 0 ? seconds : 1;
        emitter.ColorOverLife = InAndOut;
        return emitter;
    }

    /// <summary>Emits single particles without end, each when the life of the last one is over.</summary>
    public static ParticleEmitter Pulse(this ParticleEmitter emitter, float life, float size)
    {
        emitter.Burst(1, life, size);
        (emitter.Loops, emitter.Duration, emitter.ColorOverLife) = (true, life, InAndOut);
        return emitter;
    }

    /// <summary>Emits one particle that stays unchanged until the effect ends.</summary>
    public static ParticleEmitter Lasting(this ParticleEmitter emitter, float size)
    {
        emitter.Burst(1, 1e6f, size);
        emitter.ColorOverLife = null;
        return emitter;
    }

    /// <summary>Particles rise from a disc, and spread by an angle.</summary>
    public static ParticleEmitter Up(this ParticleEmitter emitter, Spread speed, float angle = 25, float radius = 0.15f)
    {
        emitter.Object.LocalAngles = new Vector3(-90, 0, 0);
        return emitter.Ahead(speed, angle, radius);
    }

    public static ParticleEmitter Ahead(this ParticleEmitter emitter, Spread speed, float angle = 25, float radius = 0.1f)
    {
        (emitter.Shape, emitter.StartSpeed, emitter.ShapeAngle, emitter.ShapeSize) =
            (EmitterShape.Cone, speed, angle, new Vector3(radius));
        return emitter;
    }

    /// <summary>Particles fly in all directions.</summary>
    public static ParticleEmitter Around(this ParticleEmitter emitter, Spread speed, float radius = 0.1f)
    {
        (emitter.Shape, emitter.StartSpeed, emitter.ShapeSize) = (EmitterShape.Sphere, speed, new Vector3(radius));
        return emitter;
    }

    /// <summary>Particles fly outwards over the ground.</summary>
    public static ParticleEmitter Outwards(this ParticleEmitter emitter, Spread speed, float radius)
    {
        (emitter.Shape, emitter.StartSpeed, emitter.ShapeSize) = (EmitterShape.Ring, speed, new Vector3(radius));
        return emitter;
    }

    /// <summary>Particles lie on the ground, or, with `angles`, in a plane of their own.</summary>
    public static ParticleEmitter Flat(this ParticleEmitter emitter, float turn = 0, Vector3 angles = default)
    {
        (emitter.LiesFlat, emitter.StartSpeed, emitter.StartAngle, emitter.Object.LocalAngles) = (true, 0, turn, angles);
        return emitter;
    }

    public static ParticleEmitter At(this ParticleEmitter emitter, float height, float ahead = 0, float aside = 0)
    {
        emitter.Object.LocalPosition = new Vector3(aside, height, ahead);
        return emitter;
    }

    /// <summary>Particles change their size during their life.</summary>
    public static ParticleEmitter Growing(this ParticleEmitter emitter, float from, float to)
    {
        // The size changes fastest at first.
        emitter.SizeOverLife = new KeyframeCurve(new CurveKey(0, from, 0, (to - from) * 2.4f), new CurveKey(1, to));
        return emitter;
    }

    public static ParticleEmitter Falling(this ParticleEmitter emitter, float gravity, float drag = 0)
    {
        (emitter.Gravity, emitter.Drag) = (gravity, drag);
        return emitter;
    }

    public static ParticleEmitter Turning(this ParticleEmitter emitter, Spread degreesPerSecond, bool fromAnywhere = true)
    {
        emitter.Spin = degreesPerSecond;
        if (fromAnywhere) emitter.StartAngle = new Spread(0, 360);
        return emitter;
    }

    /// <summary>Particles are stretched along their flight.</summary>
    public static ParticleEmitter Streaking(this ParticleEmitter emitter, float seconds = 0.05f)
    {
        emitter.Stretch = seconds;
        return emitter;
    }

    /// <summary>Particles stay behind when the entity that carries the effect moves.</summary>
    public static ParticleEmitter StayBehind(this ParticleEmitter emitter)
    {
        emitter.InWorldSpace = true;
        return emitter;
    }
}
