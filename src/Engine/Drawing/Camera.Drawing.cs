namespace Engine;

public sealed partial class Camera
{
    private readonly List<DrawCommands>[] commands = [[], []];

    internal DrawList List => field ??= new DrawList(this);

    /// <summary>Adds steps to every drawing of this camera.</summary>
    public void Add(DrawStage stage, DrawCommands steps) => commands[(int)stage].Add(steps);

    public void Remove(DrawStage stage, DrawCommands steps) => commands[(int)stage].Remove(steps);

    public void RemoveCommands(DrawStage stage) => commands[(int)stage].Clear();

    /// <summary>
    /// Draws once, now, even if the component is disabled. With a replacement, everything is drawn by that shader; with a tag,
    /// only objects whose shader shares a word of that tag with it. Does nothing without a window.
    /// </summary>
    public void DrawNow(Shader? replacement = null, ShaderName tag = default) => Renderer.DrawNow(this, replacement, tag);

    internal void RunCommands(DrawStage stage, DrawTarget target)
    {
        var all = commands[(int)stage];
        for (var i = 0; i < all.Count; i++)
        {
            try
            {
                all[i].Run(target);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
