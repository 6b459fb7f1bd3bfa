/// <summary>A page of a developer's debug menu.</summary>
public interface IDebugMenu
{
    /// <summary>The page's title.</summary>
    string GetPageName();

    /// <summary>Draws the page's menu; it is told whether a debugger is attached.</summary>
    Action<bool>? GetDrawMenuCB();

    /// <summary>Gives a text to show beside the game, if the page has one.</summary>
    Func<string>? GetDrawInfoCB();

    bool IsShowInfoByDefalut();

    /// <summary>Called every frame.</summary>
    void OnUpdate();

    /// <summary>Runs as a routine when the page starts.</summary>
    IEnumerator<Wait>? OnStart();
}
