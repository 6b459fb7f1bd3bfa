/*
 * Checks what the shell's connection host tells about the script protocol, the account, the device
 * and the version. The tests set the static state that the host reads, such as SDK, GameDefine and
 * VersionManager, and compare its answers.
 */
using GameUpdate;

namespace Game.Tests.Shell;

public sealed class ShellConnectionHostTests : ScriptHostTest
{
    private readonly PlatformFixture platform;
    private readonly ShellConnectionHost host = new();

    /// <summary>
    /// Created here and not in a field initializer, which would run before the base constructor.
    /// </summary>
    public ShellConnectionHostTests() => platform = new PlatformFixture();

    public override void Dispose()
    {
        platform.Dispose();
        // The setting is static, and the version test expects no address at its start.
        GameDefine.IsOpenUpdate = 0;
        base.Dispose();
    }

    [Fact]
    public void The_host_describes_account_device_and_scripts()
    {
        Start("", ("proto_md5.lua", "return 'mark'"));
        platform.Host.Add<NativeFunctionTool>();
        // Read twice, because a second reading must give the same mark.
        Assert.Equal(("mark", "mark"), (host.ReadScriptProtocolMark(), host.ReadScriptProtocolMark()));

        Assert.False(host.Account.IsUsed);
        SDK.loginPlatform = SDK.isLogin = true;
        (SDK.Instance.uid, SDK.Instance.accessToken, SDK.Instance.channelStr) = ("u1", "secret", "渠道");
        Assert.Equal((true, true, "u1", "secret"),
            (host.Account.IsUsed, host.Account.IsLoggedIn, host.Account.Uid, host.Account.AccessToken));

        var device = host.DescribeDevice();
        Assert.Equal((1, 1, "渠道", "移动", "64GB"),
            (device.source, device.affiliate, device.creative, device.service, device.storage_total_free));
        Assert.Equal((Device.Id, $"{Screen.PixelWidth}*{Screen.PixelHeight}"), (device.udid, device.ratio));
        // No channel runs, and without a window the graphics card is unknown.
        Assert.Equal(["sdk_version", "graphics_device_name"], p_machine_info.Class.Fields
            .Where(field => field.Form != FieldForm.Int32 && string.IsNullOrEmpty(field.In<string>(device)))
            .Select(static field => field.Name));
    }

    [Theory]
    [InlineData("1.2.3.4", false)]
    [InlineData("1.2.3.5", true)]
    [InlineData("1.3.0.0", true)]
    [InlineData("1.0.0.0f", true)]
    [InlineData("1.0.0.0", false)]
    [InlineData("<html>a.b.c.d</html>", false)]
    public void A_newer_version_is_noticed(string record, bool isOutdated)
    {
        Assert.Null(host.VersionAddress);
        GameDefine.IsOpenUpdate = 2;
        Assert.EndsWith("version.txt", host.VersionAddress);
        VersionManager.localVersion = VersionManager.curVersion = GameVersion.Create("1.2.3.4");
        Assert.Equal(isOutdated, host.IsOutdated(record));
    }
}
