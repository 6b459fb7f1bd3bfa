using com.game.uiBase;
using Engine;

/// <summary>Asks whether the player wants to leave. Asked for again while it stands, it stays the only one.</summary>
internal static class ExitQuestion
{
    private static AlertController? open;

    public static void Show(Action? beforeLeaving = null)
    {
        if (open.Exists()) return;
        open = Alert.Show("是否退出游戏？", _ =>
        {
            beforeLeaving?.Invoke();
            GameWindow.AskToClose();
        }, null);
    }
}
