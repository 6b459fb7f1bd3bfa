/// <summary>Something that the scene behind it shows through, bent: each camera that draws it keeps its picture of the solid things.</summary>
public sealed class CommandBufferRefraction : Component
{
    private const int GrabShaderLOD = 3000;
    private const string GrabShaderPropertyName = "_MORVGrabTexture";

    private static readonly Dictionary<Camera, DrawCommands> m_GrabBuffers = [];

    private Drawable? surface;

    /// <summary>Lets go of all cameras and their pictures.</summary>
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
        if (ShaderGlobals.HighestDetail < GrabShaderLOD || m_GrabBuffers.ContainsKey(camera)) return;
        // Each story comes with a camera of its own.
        foreach (var other in m_GrabBuffers.Keys) if (!other.Exists()) Forget(other);
        var grab = m_GrabBuffers[camera] = new DrawCommands();
        grab.KeepPicture(GrabShaderPropertyName);
        camera.Add(DrawStage.BeforeTransparent, grab);
    }

    private static void Forget(Camera camera)
    {
        if (!m_GrabBuffers.Remove(camera, out var grab)) return;
        if (camera.Exists()) camera.Remove(DrawStage.BeforeTransparent, grab);
        grab.Release();
    }
}
