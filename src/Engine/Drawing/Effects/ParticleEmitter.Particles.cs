using System.Numerics;

namespace Engine;

/// <summary>The start, movement and look of particles.</summary>
public sealed partial class ParticleEmitter
{
    /// <summary>In seconds.</summary>
    [Stored] public Spread Life { get; set; } = 1;

    [Stored] public Spread StartSpeed { get; set; } = 1;

    [Stored] public Spread StartSize { get; set; } = 0.2f;

    /// <summary>In degrees around the direction of view.</summary>
    [Stored] public Spread StartAngle { get; set; }

    [Stored] public Color StartColor { get; set; } = Color.White;

    /// <summary>Degrees in a second.</summary>
    [Stored] public Spread Spin { get; set; }

    /// <summary>Downward acceleration, in units by the second squared.</summary>
    [Stored] public float Gravity { get; set; }

    /// <summary>The fraction of a particle's speed that is lost in a second.</summary>
    [Stored] public float Drag { get; set; }

    /// <summary>Factors over a particle's life, 0 to 1.</summary>
    [Stored] public KeyframeCurve? SizeOverLife { get; set; }

    [Stored] public ColorRamp? ColorOverLife { get; set; }

    [Stored] public EmitterShape Shape { get; set; } = EmitterShape.Cone;

    /// <summary>The radius in x, or the full size of a box.</summary>
    [Stored] public Vector3 ShapeSize { get; set; } = new(0.2f);

    /// <summary>The angle between a cone's axis and its side, in degrees.</summary>
    [Stored] public float ShapeAngle { get; set; } = 20;

    /// <summary>
    /// The number of pictures in the texture, horizontally and vertically. They are shown during a particle's life, from the
    /// upper left on.
    /// </summary>
    [Stored] public int SheetColumns { get; set; } = 1;

    [Stored] public int SheetRows { get; set; } = 1;

    /// <summary>Above 0, particles point in the direction of flight and are extended by their way of so many seconds.</summary>
    [Stored] public float Stretch { get; set; }

    /// <summary>
    /// Whether particles lie in the object's x-z plane instead of facing the camera: flat on the ground for an upright object.
    /// </summary>
    [Stored] public bool LiesFlat { get; set; }

    private struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Size, Angle, Spin;
    }

    internal override void Collect(DrawList list)
    {
        if (count == 0 || MaterialOf(0) is not { } material) return;
        var quads = FrameGeometry.TakeQuads(count, out var first);
        var toWorld = InWorldSpace ? Matrix4x4.Identity : Object.ToWorld;
        // Sizes follow the object's scale in both spaces; otherwise an effect that is scaled down for a small monster would keep
        // its large sparks.
        var scale = Object.WorldScale.X;
        var (right, up) = LiesFlat ? (Object.Right, Object.Forward) : (list.Right, list.Up);
        for (var i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            var share = particle.Age / particle.Life;
            var position = InWorldSpace ? particle.Position : Vector3.Transform(particle.Position, toWorld);
            var size = particle.Size * scale * 0.5f * (SizeOverLife?.Evaluate(share) ?? 1);
            Vector3 x, y;
            if (Stretch > 0)
            {
                var flight = InWorldSpace ? particle.Velocity : Vector3.TransformNormal(particle.Velocity, toWorld);
                var along = flight.Normalized();
                x = Vector3.Cross(along, list.SightTo(position)).Normalized() * size;
                y = along * size + flight * (Stretch * 0.5f);
            }
            else
            {
                var (sin, cos) = MathF.SinCos(particle.Angle * Space.DegreesToRadians);
                x = (right * cos - up * sin) * size;
                y = (right * sin + up * cos) * size;
            }
            var color = (ColorOverLife is null ? StartColor : StartColor * ColorOverLife.Evaluate(share)).ToBytes();
            var (from, to) = SheetCell(share);
            var corners = quads.Slice(i * 4, 4);
            corners[0] = new QuadVertex(position - x - y, from, color);
            corners[1] = new QuadVertex(position - x + y, new Vector2(from.X, to.Y), color);
            corners[2] = new QuadVertex(position + x + y, to, color);
            corners[3] = new QuadVertex(position + x - y, new Vector2(to.X, from.Y), color);
        }
        list.Add(this, material, 0, first, count);
    }

    internal override void Draw(ShaderProgram program, in DrawItem item)
    {
        program.SetWorld(Matrix4x4.Identity);
        FrameGeometry.DrawQuads(item.First, item.Count);
    }

    private (Vector2 From, Vector2 To) SheetCell(float share)
    {
        var cells = SheetColumns * SheetRows;
        if (cells <= 1) return (Vector2.Zero, Vector2.One);
        var cell = Math.Min((int)(share * cells), cells - 1);
        var size = new Vector2(1f / SheetColumns, 1f / SheetRows);
        var from = new Vector2(cell % SheetColumns, SheetRows - 1 - cell / SheetColumns) * size;
        return (from, from + size);
    }

    private void Create(out Particle particle)
    {
        var (position, direction) = Place();
        particle = new Particle
        {
            Position = position,
            Velocity = direction * StartSpeed.Next(),
            Life = Math.Max(Life.Next(), 1e-3f),
            Size = StartSize.Next(),
            Angle = StartAngle.Next(),
            Spin = Spin.Next(),
        };
        if (!InWorldSpace) return;
        particle.Position = Object.PointToWorld(particle.Position);
        particle.Velocity = Vector3.TransformNormal(particle.Velocity, Object.ToWorld);
    }

    private (Vector3 Position, Vector3 Direction) Place()
    {
        var radius = ShapeSize.X;
        switch (Shape)
        {
            case EmitterShape.Sphere:
                var out3 = RandomSource.OnUnitSphere;
                return (out3 * radius * MathF.Cbrt(RandomSource.Unit), out3);
            case EmitterShape.Ring:
                // Steps of the golden ratio fill the ring evenly for any number of particles.
                ringShare = (ringShare + 0.618034f) % 1;
                var (ringSin, ringCos) = MathF.SinCos(ringShare * MathF.Tau);
                return (new Vector3(ringSin, 0, ringCos) * radius, new Vector3(ringSin, 0, ringCos));
            case EmitterShape.Box:
                return ((new Vector3(RandomSource.Unit, RandomSource.Unit, RandomSource.Unit) - new Vector3(0.5f)) * ShapeSize,
                    Vector3.UnitZ);
            case EmitterShape.Cone:
                var disc = RandomSource.InsideUnitCircle;
                var (sin, cos) = MathF.SinCos(ShapeAngle * Space.DegreesToRadians);
                return (new Vector3(disc * radius, 0), new Vector3(disc * sin, cos));
            default:
                return (Vector3.Zero, Vector3.UnitZ);
        }
    }

    private void Move(float seconds)
    {
        // Local particles also fall down in the world.
        var down = Gravity == 0 ? Vector3.Zero : Vector3.UnitY * (-Gravity * seconds);
        if (!InWorldSpace && down != Vector3.Zero) down = Object.DirectionFromWorld(down);
        var kept = Drag > 0 ? MathF.Exp(-Drag * seconds) : 1;
        var left = 0;
        for (var i = 0; i < count; i++)
        {
            var particle = particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life) continue;
            particle.Velocity = particle.Velocity * kept + down;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
            particles[left++] = particle;
        }
        count = left;
    }

    private void RefreshBounds()
    {
        bounds = Bounds.Empty;
        if (count == 0) return;
        var (low, high) = (particles[0].Position, particles[0].Position);
        var reach = 0f;
        for (var i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            (low, high) = (Vector3.Min(low, particle.Position), Vector3.Max(high, particle.Position));
            reach = Math.Max(reach, particle.Size + particle.Velocity.Length() * Stretch);
        }
        if (SizeOverLife is { } sizes)
        {
            var largest = 0f;
            foreach (var key in sizes.Keys) largest = Math.Max(largest, key.Value);
            reach *= Math.Max(largest, 1);
        }
        if (InWorldSpace) reach *= Math.Max(Object.WorldScale.X, 1);
        bounds = new Bounds(low - new Vector3(reach), high + new Vector3(reach));
    }
}
