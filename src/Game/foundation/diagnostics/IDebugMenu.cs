/// <summary>A page of a developer's debug menu.</summary>
public interface IDebugMenu
{
    string GetPageName();

    /// <summary>Draws the page's menu; the argument is whether a debugger is attached.</summary>
    Action<bool>? GetDrawMenuCB();

    /// <summary>Returns a text to show during the game; null if the page has none.</summary>
    Func<string>? GetDrawInfoCB();

    bool IsShowInfoByDefalut();

    /// <summary>Called every frame.</summary>
    void OnUpdate();

    /// <summary>Runs as a routine when the page starts.</summary>
    IEnumerator<Wait>? OnStart();
}
