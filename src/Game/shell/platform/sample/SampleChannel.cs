/*
 * Plays a channel from its settings: properties and configuration values are returned at once,
 * while start, login, logout and payment are answered later. These requests go through Answer,
 * which waits on PhoneTimer and then calls the listener; if a problem is set, the player sees its
 * text and the listener's failure method is called instead. SetListener must have run before an
 * answer falls due, or that answer is dropped.
 */
using System.Globalization;

/// <summary>A channel whose only player always logs in and pays, unless the settings say otherwise.</summary>
public sealed class SampleChannel(ChannelSettings settings, float answerSeconds) : IChannelSdk
{
    private IChannelListener? listener;
    /// <summary>
    /// Counts the calls of Pay, including those that fail, so the first order is "sample-1" and no
    /// number repeats within this object.
    /// </summary>
    private int orders;

    public bool IsAutoInitInOnCreateEnabled => settings.StartsByItself;

    public string SdkVersion => settings.SdkVersion;

    public string ChannelName => settings.Name;

    public string ChannelVersion => settings.Version;

    public string ParentChannelType => settings.ParentType;

    public bool HasExitDialog => settings.HasExitDialog;

    public string? GetConfigValue(string name) => settings.Values.GetValueOrDefault(name);

    public void SetListener(IChannelListener listener)
    {
        this.listener = listener;
        // The game needn't call Initialize in this case; the result still arrives only after the
        // usual delay.
        if (settings.StartsByItself) Initialize();
    }

    public void Initialize() =>
        Answer(settings.StartProblem, static l => l.OnInitialized(), static (l, why) => l.OnInitializeFailed(why));

    public void Login() => Answer(settings.LoginProblem,
        l => l.OnLoggedIn(new ChannelUser(settings.Uid, settings.UserName, settings.Token)),
        static (l, why) => l.OnLoginFailed(why));

    public void Logout() => Answer(static l => l.OnLoggedOut());

    /// <summary>
    /// The listener hears of the exit only through the alert's callback, and then after the same
    /// delay as other answers.
    /// </summary>
    public void ShowExitDialog() => Alert.Show($"要离开{settings.Name}吗？", _ => Answer(static l => l.OnExitConfirmed()), null);

    public void EndGame() => GameWindow.AskToClose();

    public void Pay(ChannelOrder order, ChannelRole role)
    {
        EngineLog.Info($"The channel sells: {order}");
        // Created before the delay, so success and failure report the same payment, and two quick
        // calls keep separate numbers.
        var payment = new ChannelPayment($"sample-{++orders}", order.GameOrderId, order.Extras);
        Answer(settings.PayProblem, l =>
        {
            // The invariant culture keeps the decimal point on every machine: a price of 6 is
            // shown as 6.00.
            Say(string.Create(CultureInfo.InvariantCulture, $"已支付{order.Price:f2}元：{order.GoodsName}"));
            l.OnPaid(payment);
        }, (l, _) => l.OnPayFailed(payment));
    }

    public void Report(ChannelReport kind, ChannelRole role) => EngineLog.Info($"The channel hears: {kind} {role}");

    public bool IsFunctionSupported(int functionCode) => settings.Functions.ContainsKey(functionCode);

    public void CallFunction(int functionCode)
    {
        // This answer goes to the platform's host object as a PhoneMessage, not to the listener.
        // An unknown number is ignored.
        if (settings.Functions.TryGetValue(functionCode, out var answer)) PhoneTimer.After(answerSeconds, answer.Send);
    }

    /// <summary>Does nothing: this channel needs no such events.</summary>
    public void PassLifecycle(string step, PlatformActivity activity) { }

    /// <summary>Shows a message, as a real channel does itself.</summary>
    private static void Say(string words) => CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, words);

    /// <summary>
    /// The listener is read when the time is up, not when the request is made, so one that was set
    /// in between still gets the answer.
    /// </summary>
    private void Answer(Action<IChannelListener> call) => PhoneTimer.After(answerSeconds, () =>
    {
        if (listener is not null) call(listener);
    });

    /// <summary>
    /// The problem's text is shown before the failure is reported, which is why Pay can ignore it
    /// in its own failure call.
    /// </summary>
    private void Answer(string? problem, Action<IChannelListener> succeed, Action<IChannelListener, string> fail) =>
        Answer(l =>
        {
            if (problem is null)
            {
                succeed(l);
                return;
            }
            Say(problem);
            fail(l, problem);
        });
}
