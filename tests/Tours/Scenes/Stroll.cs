/*
 * Turns and then advances its object each frame, closing a circle of radius about 1.4 every 4.8
 * seconds.
 */
namespace Tours.Scenes;

/// <summary>Walks in a circle.</summary>
internal sealed class Stroll : Component
{
    private const float Speed = 1.8f;
    private const float Turn = 75;

    protected override void OnStep()
    {
        Object.Angles += new Vector3(0, Turn * Clock.FrameTime, 0);
        Object.Position += Object.Forward * Speed * Clock.FrameTime;
    }
}
