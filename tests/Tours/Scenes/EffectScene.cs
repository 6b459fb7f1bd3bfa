/*
 * Shows three particle emitters and a line side by side over a ground. Build makes one dot texture
 * for both particle materials, gets each emitter from Add in an inactive state, sets it up and
 * switches all three on together at the end. The beam is a plain line whose points come from
 * BeamAt.
 */
namespace Tours.Scenes;

/// <summary>Sparks, smoke, leaves, a ring of light and a beam.</summary>
internal static class EffectScene
{
    private const int BeamPoints = 24;

    public static void Build()
    {
        TestScenes.AddCamera(new Vector3(0, 1.2f, 0), 9, 25);
        TestScenes.AddGround();
        var dot = MakeDot();
        var glow = new Material(Shader.BuiltIn("Glow")) { MainTexture = dot };
        var soft = new Material(Shader.BuiltIn("Unlit")) { MainTexture = dot };

        var sparks = Add("Sparks", new Vector3(-3, 0.2f, 0), glow);
        (sparks.Rate, sparks.Life, sparks.StartSpeed, sparks.StartSize) =
            (90, new Spread(0.5f, 1.1f), new Spread(3, 5), new Spread(0.05f, 0.1f));
        (sparks.Gravity, sparks.Stretch, sparks.ShapeAngle, sparks.InWorldSpace) = (7, 0.05f, 30, true);
        sparks.ColorOverLife =
            new ColorRamp(new ColorKey(0, new Color(1, 0.9f, 0.6f)), new ColorKey(1, new Color(0.9f, 0.2f, 0.05f, 0)));

        // Life and duration are both 2.2 seconds, so at 14 puffs a second about 31 are alive at
        // once.
        var smoke = Add("Smoke", new Vector3(-1, 0.2f, 1), soft);
        (smoke.Rate, smoke.Life, smoke.StartSpeed, smoke.StartSize) = (14, 2.2f, new Spread(0.7f, 1.1f), new Spread(0.5f, 0.8f));
        (smoke.StartAngle, smoke.Spin, smoke.StartsFull, smoke.Duration) = (new Spread(0, 360), new Spread(-40, 40), true, 2.2f);
        smoke.SizeOverLife = KeyframeCurve.Line(0, 0.5f, 1, 2);
        // Alpha climbs from 0 to 0.6 in the first fifth of a puff's life and then sinks back to 0,
        // so no puff appears or vanishes abruptly.
        smoke.ColorOverLife = new ColorRamp(new ColorKey(0, new Color(0.4f, 0.42f, 0.46f, 0)),
            new ColorKey(0.2f, new Color(0.45f, 0.47f, 0.5f, 0.6f)),
            new ColorKey(1, new Color(0.7f, 0.74f, 0.78f, 0)));

        var ring = Add("Ring", new Vector3(1.2f, 0.3f, 0), glow);
        (ring.Rate, ring.Shape, ring.ShapeSize, ring.StartSpeed) = (0, EmitterShape.Ring, new Vector3(0.3f), 1.5f);
        (ring.Life, ring.StartSize, ring.StartColor, ring.Duration) = (1.2f, 0.22f, TestScenes.Water, 1.2f);
        // Takes back the upward turn from Add, so the ring keeps the axes of the world.
        ring.Object.Rotation = Quaternion.Identity;
        // With a rate of 0, this burst of 36 is the ring's one source of particles.
        ring.Bursts = [new ParticleBurst(0, 36)];

        var beam = new SceneObject("Beam").Add<LineRenderer>();
        beam.SharedMaterial = new Material(Shader.BuiltIn("Glow"));
        (beam.StartWidth, beam.EndWidth) = (0.25f, 0.05f);
        beam.Colors = new ColorRamp(TestScenes.Gold, TestScenes.Lantern);
        foreach (var emitter in new[] { sparks, smoke, ring }) emitter.Object.Active = true;
        for (var i = 0; i < BeamPoints; i++) beam.SetPoint(i, BeamAt(i));
    }

    /// <summary>
    /// Point 0 lies at x 2.4 and point 23, the last one drawn, at 2.4 + 23 * 0.08 = 4.24. The sine
    /// moves the height between 1.05 and 1.35.
    /// </summary>
    public static Vector3 BeamAt(int point) => new(2.4f + point * 0.08f, 1.2f + MathF.Sin(point * 0.5f) * 0.15f, 0);

    /// <summary>A round dot, full in the middle and clear at its edge.</summary>
    public static Texture MakeDot(int size = 32)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            // Maps pixel centres to the range from -1 to 1: at size 32 the first column gives 0.5
            // / 32 * 2 - 1, about -0.97.
            var place = new Vector2(i % size + 0.5f, i / size + 0.5f) / size * 2 - Vector2.One;
            pixels.AsSpan(i * 4, 3).Fill(255);
            // Alpha is 1 in the middle, 0.75 halfway out and 0 at the rim. Towards the corners the
            // difference is negative, so it is clamped before it becomes a byte.
            pixels[i * 4 + 3] = (byte)(Math.Clamp(1 - place.LengthSquared(), 0, 1) * 255);
        }
        return new Texture(size, size, pixels);
    }

    private static ParticleEmitter Add(string name, Vector3 position, Material material)
    {
        // Emitters send particles forward, so these are turned upwards. They stay inactive until they are set up.
        var upwards = new Vector3(-90, 0, 0);
        var emitter = new SceneObject(name) { Position = position, Angles = upwards, Active = false }.Add<ParticleEmitter>();
        emitter.SharedMaterial = material;
        return emitter;
    }
}
