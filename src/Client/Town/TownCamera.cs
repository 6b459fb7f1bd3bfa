/*
 * Holds the camera above and behind a target. Follow takes the view from the scene's row and jumps
 * to the goal; OnLateStep then closes a part of the remaining distance each frame.
 */
using System.Numerics;
using Engine;
using GameData;

namespace Client;

/// <summary>Looks down at somebody from the south and follows softly.</summary>
internal sealed class TownCamera : Component
{
    private const float Softness = 5;

    private float distance;
    private float height;

    public SceneObject? Target { get; private set; }

    /// <summary>Looks as the scene's table row says.</summary>
    public void Follow(SceneObject target, ConfigSerDataScene scene)
    {
        Target = target;
        // Five switches come first.
        (height, distance) = (scene.Camera[5], scene.Camera[8]);
        Object.Get<Camera>()!.FieldOfView = scene.Camera[7];
        Object.Angles = new Vector3(scene.Camera[9], scene.Camera[10], 0);
        // After the angles, since Goal steps back along Forward, which follows from them.
        Object.Position = Goal(target);
    }

    protected override void OnCreate() => Object.Get<Camera>()!.Clear = ClearMode.Sky;

    protected override void OnLateStep()
    {
        // The share doesn't depend on the frame rate: 0.02 seconds cover 1 - e^-0.1, about 10% of
        // the way, as do two frames of 0.01.
        if (Target.Exists()) Object.Position = Vector3.Lerp(Object.Position, Goal(Target), 1 - MathF.Exp(-Softness * Clock.FrameTime));
    }

    private Vector3 Goal(SceneObject target) => target.Position + new Vector3(0, height, 0) - Object.Forward * distance;
}
