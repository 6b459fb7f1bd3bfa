/*
 * Makes sure that the log console exists, fills it with sixty numbered lines, a long warning and a
 * trace, and then adds a component that draws the pages of two debug menus on each tool GUI pass.
 */
namespace Tours.Scenes;

/// <summary>The log console over a scene, and the pages of the debug menu below it.</summary>
internal static class ConsoleScene
{
    public static void Build()
    {
        TestScenes.AddCamera(Vector3.Zero, 14, 30);
        TestScenes.AddGround();
        InGameLogConsole.EnsureExists();
        for (var i = 1; i <= 60; i++) EngineLog.Info($"第 {i} 行：进入青石镇");
        EngineLog.Warning("The lantern at the gate has no light; it stays dark until somebody finds its oil, which may take the whole evening.");
        InGameLogConsole.Trace("the last line");
        new SceneObject("Menu").Add<Menu>();
    }

    public sealed class Menu : Component
    {
        private readonly IDebugMenu[] pages = [new FightDebug(), new PatchDebug()];

        protected override void OnToolGui()
        {
            // Keeps the pages out of the upper 400 units.
            ToolGui.Space(400);
            foreach (var page in pages)
            {
                ToolGui.Label(page.GetPageName());
                // A page may give no callback; then just its name appears.
                page.GetDrawMenuCB()?.Invoke(false);
            }
        }
    }
}
