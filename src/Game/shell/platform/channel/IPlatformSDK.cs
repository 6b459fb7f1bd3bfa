/// <summary>Functions that every channel has.</summary>
public interface IPlatformSDK
{
    void LoginSDK(string customParams);

    void LogoutSDK(string customParams);

    void ExitSDK(string exitCallback);

    /// <param name="payInfo">A JSON object; a missing required value throws.</param>
    void Pay(string payInfo);

    void Share(string customParams);

    int GetAgentId();
}
