/// <summary>Functions that only some channels have. A channel overrides those; the others do nothing.</summary>
public abstract class IPlatformSDKExt
{
    public virtual void InvokeCommonFunction(int functionCode, string args) { }

    public virtual void ShowTip(string tip) { }

    /// <param name="userExtData">A JSON object with data of the player's role.</param>
    public virtual void SetUserExtInfo(string userExtData) { }

    public virtual string GetSdkVersion() => "";

    public virtual void releaseResource() { }

    public virtual void SendBIData(string callbackMethod, string metric, string jsonString) { }

    public virtual string? GetManifestData(string name) => "";

    public virtual bool IsVPlusOpen() => false;

    public virtual void InvokeVPlusFunction() { }

    public virtual bool isQQhulianOpen() => false;

    public virtual void invokeQQPayFunction(string vipType, string openMonth, string aid) { }

    public virtual bool isSpecialFunctionOpen(int functionCode, string channel) => false;

    public virtual void invokeSpecialFunction(int functionCode, string channel) { }

    public virtual void shareQQ(string funcCode, string img) { }

    public virtual void Share(string funcCode, string img) { }
}
