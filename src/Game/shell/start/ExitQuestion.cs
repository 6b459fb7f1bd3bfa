/// <summary>The question whether to leave the game. The back key opens it, and closes it if it is open.</summary>
internal static class ExitQuestion
{
    private static AlertController? box;

    /// <summary>Does nothing if the question is open. It lies above loading pictures too.</summary>
    public static void Ask(Action leave)
    {
        if (!box.Exists()) box = Alert.Show("是否退出游戏？", _ => leave(), null, parentGO: ViewTree.SysAlertCanvas);
    }

    /// <summary>Answers an open question with "no"; false if it isn't open.</summary>
    public static bool Cancel()
    {
        if (!box.Exists()) return false;
        box.OnClickCancleBtn();
        return true;
    }
}
