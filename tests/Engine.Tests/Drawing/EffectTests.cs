/*
 * Checks particle emitters and trails by stepping frames of 0.1 seconds and counting particles or
 * measuring bounds. AddEmitter returns an emitter on an inactive object; activating the object
 * after the setup starts it, unless PlaysOnStart is off. Most expected counts follow from rate
 * times elapsed time plus the bursts that have come due.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class EffectTests : WorldTest
{
    [Fact]
    public void An_emitter_emits_bursts_and_a_steady_flow_and_starts_over_with_its_object()
    {
        var emitter = AddEmitter();
        (emitter.Rate, emitter.Life, emitter.Duration, emitter.Loops) = (10, 0.55f, 1, false);
        emitter.Bursts = [new ParticleBurst(0, 5), new ParticleBurst(0.5f, 7)];
        emitter.Object.Active = true;
        StepFrames(1, 0.1f);
        // The burst at 0 gives 5 and the flow of 10 a second gives 1.
        Assert.Equal(6, emitter.ParticleCount);
        StepFrames(5, 0.1f);
        // After 0.6 seconds, the bursts have given 5 + 7 and the flow 6. None may have expired
        // yet.
        Assert.Equal((18, true), (emitter.ParticleCount, emitter.IsAlive));

        emitter.Object.Active = false;
        emitter.Object.Active = true;
        Assert.Equal((0, 0f), (emitter.ParticleCount, emitter.Time));
        StepFrames(1, 0.1f);
        Assert.Equal(6, emitter.ParticleCount);
        // The clock passes 2 seconds, beyond the duration of 1 plus the life of 0.55, so nothing
        // is emitted or alive any more.
        StepFrames(20, 0.1f);
        Assert.False(emitter.IsAlive);
    }

    [Fact]
    public void Particles_do_not_use_up_the_random_numbers_of_the_game()
    {
        RandomSource.Seed(1);
        var expected = RandomSource.Unit;
        // Reading Unit draws a number, so the same seed is set again. If the random start speeds
        // drew from this source, the next number would differ from the expected one.
        RandomSource.Seed(1);
        var emitter = AddEmitter();
        (emitter.StartSpeed, emitter.Rate) = (new Spread(1, 2), 10);
        emitter.Object.Active = true;
        StepFrames(5, 0.1f);
        Assert.Equal((5, expected), (emitter.ParticleCount, RandomSource.Unit));
    }

    [Fact]
    public void Pause_stop_and_speed_apply_to_child_emitters_too()
    {
        var emitter = AddEmitter();
        var child = new SceneObject("Child", emitter.Object).Add<ParticleEmitter>();
        emitter.Rate = child.Rate = 20;
        emitter.Object.Active = true;
        child.PlaybackSpeed = 0;
        StepFrames(5, 0.1f);
        // The flow of 20 a second gives 10 in half a second, while the child stands still at speed
        // 0.
        Assert.Equal((10, 0), (emitter.ParticleCount, child.ParticleCount));
        child.PlaybackSpeed = 1;
        emitter.Pause();
        StepFrames(5, 0.1f);
        Assert.Equal((10, 0), (emitter.ParticleCount, child.ParticleCount));
        emitter.Play();
        StepFrames(1, 0.1f);
        // One frame adds 2 to both, so the pause and the restart of the parent have reached the
        // child.
        Assert.Equal((12, 2), (emitter.ParticleCount, child.ParticleCount));
        emitter.Stop(clear: true);
        StepFrames(5, 0.1f);
        Assert.Equal((0, 0), (emitter.ParticleCount, child.ParticleCount));
    }

    [Fact]
    public void A_pause_does_not_repeat_a_burst_but_setting_the_time_to_0_does()
    {
        var emitter = AddEmitter();
        (emitter.Rate, emitter.Life, emitter.Duration, emitter.Loops) = (0, 10, 0.1f, false);
        emitter.Bursts = [new ParticleBurst(0, 5)];
        emitter.Object.Active = true;
        StepFrames(3, 0.1f);
        emitter.Pause();
        emitter.Play();
        StepFrames(3, 0.1f);
        // With a life of 10 seconds nothing expires, so the count shows how often the burst of 5
        // was fired.
        Assert.Equal(5, emitter.ParticleCount);
        (emitter.Time, emitter.PlaybackSpeed) = (0, 1);
        emitter.Play();
        StepFrames(3, 0.1f);
        Assert.Equal(10, emitter.ParticleCount);
    }

    [Fact]
    public void An_emitter_started_while_hidden_appears_with_all_its_particles()
    {
        var emitter = AddEmitter();
        (emitter.PlaysOnStart, emitter.StartsFull, emitter.Rate, emitter.Life) = (false, true, 20, 10);
        emitter.Play();
        Assert.Equal(0, emitter.ParticleCount);
        emitter.Object.Active = true;
        // The particles must be there upon activation, before any frame is stepped.
        Assert.Equal(20, emitter.ParticleCount);
    }

    [Fact]
    public void Particles_in_world_space_stay_behind_and_fall()
    {
        var emitter = AddEmitter();
        (emitter.Shape, emitter.StartSpeed, emitter.StartSize, emitter.Life) = (EmitterShape.Point, 0, 0, 10);
        (emitter.Rate, emitter.Gravity, emitter.InWorldSpace) = (0, 2, true);
        emitter.Object.Position = new Vector3(5, 5, 5);
        emitter.Object.Active = true;
        emitter.Emit(1);
        // The particle was emitted at 5, 5, 5 and must stay there in x and z. Without size or
        // speed it is itself the centre of the bounds. One second at an acceleration of 2 lets it
        // fall about 1 unit, a little more or less depending on the steps.
        emitter.Object.Position = Vector3.Zero;
        StepFrames(10, 0.1f);
        var centre = emitter.WorldBounds.Centre;
        Assert.Equal((5f, 5f), (centre.X, centre.Z));
        Assert.InRange(centre.Y, 3.8f, 4.1f);
    }

    [Fact]
    public void A_trail_is_as_long_as_its_life_and_is_cleared_with_its_object()
    {
        var trail = new SceneObject("Trail").Add<TrailRenderer>();
        (trail.Life, trail.StartWidth) = (0.5f, 0);
        for (var i = 0; i < 20; i++)
        {
            trail.Object.Position += Vector3.UnitX;
            StepFrames(1, 0.1f);
        }
        // At 1 unit a frame, a life of 0.5 seconds keeps about five frames of the way. The width
        // of 0 adds nothing to the size.
        Assert.InRange(trail.WorldBounds.Size.X, 4, 5);
        trail.Object.Active = false;
        trail.Object.Active = true;
        Assert.True(trail.WorldBounds.IsEmpty);
    }

    /// <summary>The object is inactive, so that the emitter starts only after a test has set it up.</summary>
    private static ParticleEmitter AddEmitter() => new SceneObject("Emitter") { Active = false }.Add<ParticleEmitter>();
}
