using System.Numerics;
using Engine;

namespace Client;

/// <summary>Looks down at somebody from the south and follows softly.</summary>
internal sealed class TownCamera : Component
{
    private const float Distance = 13;
    private const float Softness = 5;

    public SceneObject? Target { get; set; }

    protected override void OnCreate()
    {
        Object.Tag = "MainCamera";
        var camera = Object.Add<Camera>();
        (camera.FieldOfView, camera.Clear) = (45, ClearMode.Sky);
        Object.Angles = new Vector3(36, 0, 0);
    }

    protected override void OnLateStep()
    {
        if (!Target.Exists()) return;
        var goal = Target.Position + new Vector3(0, 1, 0) - Object.Forward * Distance;
        var share = 1 - MathF.Exp(-Softness * Clock.FrameTime);
        Object.Position = Vector3.DistanceSquared(goal, Object.Position) > 400 ? goal : Vector3.Lerp(Object.Position, goal, share);
    }
}
