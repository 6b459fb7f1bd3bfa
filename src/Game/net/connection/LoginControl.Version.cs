/// <summary>Checks for a newer version at every return to the login.</summary>
public sealed partial class LoginControl
{
    private int _silentVersionCheckSerial;

    /// <summary>Never reset, since the alert's only button ends the client.</summary>
    private bool _isShowingVersionUpdateAlert;

    private void CheckVersionSilently()
    {
        if (_isShowingVersionUpdateAlert || ConnectionHost.Current.VersionAddress is not { } address) return;
        StartRoutine(CheckVersion(address, ++_silentVersionCheckSerial));
    }

    private IEnumerator<Wait> CheckVersion(string address, int serial)
    {
        using var request = new UrlRequest($"{address}?time={TimeUtil.GetTimeStamp()}");
        yield return Wait.Until(request);
        if (serial != _silentVersionCheckSerial || _isShowingVersionUpdateAlert
            || request.Text is not { Length: > 0 } text) yield break;
        var host = ConnectionHost.Current;
        if (!host.IsOutdated(text) || _loginManager.isConnectSuccess) yield break;
        _isShowingVersionUpdateAlert = true;
        host.ShowAlert("客户端有资源更新，请重新进入游戏", _ => host.Quit(), "确定");
    }
}
