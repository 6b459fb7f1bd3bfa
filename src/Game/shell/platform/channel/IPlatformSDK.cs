/// <summary>What every channel can do for the game.</summary>
public interface IPlatformSDK
{
    void LoginSDK(string customParams);

    void LogoutSDK(string customParams);

    void ExitSDK(string exitCallback);

    /// <param name="payInfo">A JSON object; one that lacks a needed value is an error.</param>
    void Pay(string payInfo);

    void Share(string customParams);

    int GetAgentId();
}
