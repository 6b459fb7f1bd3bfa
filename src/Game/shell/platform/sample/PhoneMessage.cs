/// <summary>A text for an operation of the object that hears the platform.</summary>
public sealed record PhoneMessage(string Operation, string Text)
{
    public void Send()
    {
        if (World.Find("/" + Platform.HostName) is { } host) host.SendText(Operation, Text);
        else EngineLog.Warning($"Nobody hears the phone's {Operation}.");
    }
}
