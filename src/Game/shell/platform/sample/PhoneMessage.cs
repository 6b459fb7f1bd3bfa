/// <summary>A text for a method of the object that receives the platform's answers.</summary>
public sealed record PhoneMessage(string Operation, string Text)
{
    public void Send()
    {
        if (World.Find("/" + Platform.HostName) is { } host) host.SendText(Operation, Text);
        else EngineLog.Warning($"No object takes the phone's {Operation}.");
    }
}
