/*
 * Draws a random speed at the start, then lowers the texture window's X by speed times frame time
 * in each step.
 */
namespace com.game.uiBase;

/// <summary>Moves a repeating texture across its image at a constant speed.</summary>
[ForScripts]
public sealed class UVLoopAnimation : Component
{
    private UiRawImage? rawImage;
    private float speed;

    public void Start()
    {
        rawImage = Get<UiRawImage>();
        speed = RandomSource.Range(0.01f, 0.5f);
    }

    public void Update()
    {
        // At speed 0.1, a frame time of 0.02 lowers X by 0.002.
        if (rawImage.Exists()) rawImage.Window = rawImage.Window with { X = rawImage.Window.X - speed * Clock.FrameTime };
    }

    protected override void OnStart() => Start();

    protected override void OnStep() => Update();
}
