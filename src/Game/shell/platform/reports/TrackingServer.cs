/*
 * Queues text records and posts them singly: TryPost only adds to the queue, while OnStep first
 * checks a finished request and then starts the next one. So at most one request is open, and
 * records leave in the order in which they were added. The Send_ methods put nothing into the
 * queue; the server choice only stores the id that GetClientId returns. The Get methods give
 * device, clock and fixed values as text.
 */
using System.Globalization;
using System.Text;

/// <summary>Sends records of player actions, one after another. No code adds records yet.</summary>
public sealed class TrackingServer : SingletonComponent<TrackingServer>
{
    /// <summary>
    /// In milliseconds: OnStep divides it by 1000f, so the request's silence limit is 5 seconds.
    /// </summary>
    public const int TimeOut = 5000;

    private static readonly Encoding _encoding = Encoding.UTF8;

    private readonly Queue<string> _dataList = [];
    private UrlRequest? _request;
    private int _serverId;
    private string? _ratioStr;
    private string? _equipmentExtra;

    /// <summary>The address to which records are sent.</summary>
    internal string Address { get; set; } = ServiceSettings.Current.TrackingServer + "/TrackingServer/api";

    public void TryPost(string paramData) => _dataList.Enqueue(paramData);

    public void Send_Equipment_Open_App() { }

    public void Send_Equipment(string equipment, string kingdom, string phylum, string classfield) { }

    public void Send_Equipment_Update_Check_Start() { }

    public void Send_Equipment_Update_Check_Ok() { }

    public void Send_Equipment_Update_Check_Fail() { }

    public void Send_Equipment_Login_Page() { }

    public void Send_Equipment_Register() { }

    public void Send_Equipment_Fat_Register() { }

    /// <summary>
    /// The id is 0 until the first call, and GetClientId then gives "0".
    /// </summary>
    public void Send_Equipment_Server_Choice(int serverId) => _serverId = serverId;

    public void Send_Equipment_Login() { }

    public void Send_Equipment_Actor_Choice() { }

    public string GetUrl() => Address;

    public string GetSnid() => "999";

    public string GetTimeKey() => "1";

    public string GetUdid() => Device.Id;

    public string GetClientId() => _serverId.ToString(CultureInfo.InvariantCulture);

    public string GetSimulator() => "0";

    public string GetCreative() => "1";

    public string GetClientVersion() => "1.0.0.1";

    /// <summary>
    /// Built at the first call and then kept, so a later change of the screen size doesn't show. A
    /// screen of 1920 by 1080 gives "1920*1080".
    /// </summary>
    public string GetRatio() =>
        _ratioStr ??= string.Create(CultureInfo.InvariantCulture, $"{Screen.PixelWidth}*{Screen.PixelHeight}");

    public string GetPhone() => Device.Model;

    public string GetSystem() => Device.SystemName;

    public string GetDate() => Clock.UtcNow.ToLocalTime().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public string GetTime() => Clock.UtcNow.ToLocalTime().ToString("HH:mm:ss", CultureInfo.InvariantCulture);

    public string GetEquipmentValue() => "";

    /// <summary>
    /// Adding 1023 before the whole-number division rounds up to full gigabytes: 7800 MB gives 8823
    /// / 1024 = 8, and 8192 MB also stays 8. The text is kept after the first call.
    /// </summary>
    public string GetEquipmentExtra() => _equipmentExtra ??= string.Create(
        CultureInfo.InvariantCulture, $"ram:{(Device.MemoryMegabytes + 1023) / 1024}GB,CPU:{Device.Processor}");

    protected override void OnStep()
    {
        // The finished request is cleared before the queue is read, so the next record can start
        // in the same step.
        if (_request is { IsDone: true })
        {
            CheckAnswer(_request);
            _request = null;
        }
        if (_request is null && _dataList.TryDequeue(out var data))
            _request = new UrlRequest(GetUrl(), _encoding.GetBytes(data), silenceLimit: TimeOut / 1000f, keepsConnection: false);
    }

    protected override void OnDestroy()
    {
        _request?.Dispose();
        base.OnDestroy();
    }

    /// <summary>Logs a failure; the record isn't sent again.</summary>
    private static void CheckAnswer(UrlRequest request)
    {
        // A failure is tested first, since only an answered request has a text to compare; "0" is
        // the one answer that counts as success.
        if (request.Failure is { } failure) EngineLog.Exception(failure);
        else if (request.Text != "0") EngineLog.Error("TrackingServer Response Error:" + request.Text);
    }
}
