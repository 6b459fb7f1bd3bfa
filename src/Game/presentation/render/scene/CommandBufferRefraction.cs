/// <summary>
/// A surface that shows the scene behind it distorted. Each camera that draws it keeps a copy of its picture without transparent
/// objects.
/// </summary>
public sealed class CommandBufferRefraction : Component
{
    private const int GrabShaderLOD = 3000;
    private const string GrabShaderPropertyName = "_MORVGrabTexture";

    private static readonly Dictionary<Camera, DrawCommands> m_GrabBuffers = [];

    private Drawable? surface;

    /// <summary>Removes the copies of all cameras.</summary>
    public static void Cleanup()
    {
        foreach (var camera in m_GrabBuffers.Keys) Forget(camera);
    }

    protected override void OnEnable()
    {
        surface = Get<Drawable>();
        surface?.BeforeDrawing += Grab;
    }

    protected override void OnDisable() => surface?.BeforeDrawing -= Grab;

    private static void Grab(Camera camera)
    {
        if (ShaderGlobals.HighestDetail < GrabShaderLOD) return;
        if (!m_GrabBuffers.TryGetValue(camera, out var grab)) grab = AddGrab(camera);
        // All drawing waits for the copy, so there is none while the surface is out of sight.
        grab.OnlyFrame = Clock.FrameCount;
    }

    private static DrawCommands AddGrab(Camera camera)
    {
        // Stories create cameras of their own, so remove those that no longer exist.
        foreach (var other in m_GrabBuffers.Keys) if (!other.Exists()) Forget(other);
        var grab = m_GrabBuffers[camera] = new DrawCommands();
        grab.KeepPicture(GrabShaderPropertyName);
        camera.Add(DrawStage.BeforeTransparent, grab);
        return grab;
    }

    private static void Forget(Camera camera)
    {
        if (!m_GrabBuffers.Remove(camera, out var grab)) return;
        if (camera.Exists()) camera.Remove(DrawStage.BeforeTransparent, grab);
        grab.Release();
    }
}
