namespace Engine;

public sealed partial class Camera
{
    private readonly List<DrawCommands>[] commands = [[], []];

    internal DrawList List => field ??= new DrawList(this);

    /// <summary>Adds steps to everything that this camera draws from now on.</summary>
    public void Add(DrawStage stage, DrawCommands steps) => commands[(int)stage].Add(steps);

    public void Remove(DrawStage stage, DrawCommands steps) => commands[(int)stage].Remove(steps);

    public void RemoveCommands(DrawStage stage) => commands[(int)stage].Clear();

    /// <summary>
    /// Draws once, now, also while the component is switched off. With a replacement all things are drawn by that shader;
    /// with a tag besides, only those whose shader has a word of the tag in common with it. Does nothing without a window.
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
