/*
 * Puts a sample phone and its settings behind the platform's static entry points for one test, and
 * collects what comes back: the number of restarts and the events meant for scripts. The
 * constructor registers a listener and fills process-wide state. Dispose has to follow it, or the
 * next test would find this phone still active and this object still listening.
 */
namespace Game.Tests.Shell;

/// <summary>The object that receives the platform's messages, with the sample phone and its settings.</summary>
internal sealed class PlatformFixture : IDisposable
{
    public PlatformFixture()
    {
        Platform.Activity = Phone = new SamplePhone(Settings) { Restarts = () => Restarts++ };
        PluginTool.Instance.Init();
        GameDefine.IsSdk = GameDefine.IsOpenLog = true;
        GameLogManager.Instance.IsEnableLog = true;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
    }

    public static PhoneSettings Settings { get; } =
        PhoneSettings.Read(Path.Combine(AppContext.BaseDirectory, "settings", "phone.json"));

    public SceneObject Host { get; } = new(Platform.HostName);

    public SamplePhone Phone { get; }

    public int Restarts { get; private set; }

    /// <summary>Events for the scripts: name and first argument.</summary>
    public List<(string Name, object? Value)> ScriptEvents { get; } = [];

    public void Dispose()
    {
        // Names the same event, type arguments and method as the registration, since these
        // identify the listener.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
        (Platform.Activity, Platform.Channel, PluginTool.Instance.activity) = (null, null, null);
    }

    private void RecordScriptEvent(string name, object? value, object? second, object? third) => ScriptEvents.Add((name, value));
}
