/// <summary>The question whether to leave the game. The back key opens it, and closes it if it is open.</summary>
internal static class ExitQuestion
{
    private static readonly Stack<AlertController> boxes = [];

    public static void Ask(Action leave) => boxes.Push(Alert.Show("是否退出游戏？", _ => leave(), null));

    /// <summary>Answers an open question with "no"; false if none is open.</summary>
    public static bool Cancel()
    {
        while (boxes.TryPop(out var box))
        {
            if (!box.Exists()) continue;
            box.OnClickCancleBtn();
            return true;
        }
        return false;
    }
}
