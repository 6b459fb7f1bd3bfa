/*
 * Runs the sample game's login scripts against a NetAppLayer and judges them by its m_sendPackID,
 * the running count that each test compares with the packets it expects. The constructor builds
 * the scene objects first, then loads the script modules and replaces two of their entries. After
 * that, a test plays both player and server: Session.start begins a login, and Events.send
 * delivers connection events and login answers straight to the scripts.
 */
namespace Game.Tests.Net;

/// <summary>The login in the scripts of the sample game.</summary>
public sealed class SampleLoginTests : ScriptHostTest
{
    private readonly NetAppLayer net;

    public SampleLoginTests()
    {
        net = new SceneObject("ClientSocket").Add<NetAppLayer>();
        new SceneObject("Root").Add<LoginControl>();
        Start("Session, Events = require 'login.Session', require 'base.Events'", SampleScripts);
        // rawset writes the entry directly, past any metatable, so calling apply from here on does
        // nothing.
        Value("rawset(require 'base.Settings', 'apply', function() end)");
        // The scripts find server '1' already chosen, as no test picks one.
        Value("rawset(require 'login.Servers', 'chosen', { server_id = '1' })");
    }

    [Fact]
    public void Only_the_first_answer_to_a_login_chooses_the_role()
    {
        // Each answer arrives twice, yet the count grows by one per login: 1 after the first
        // round, 2 after the second.
        for (var login = 1; login <= 2; login++)
        {
            Value("Session.start '阿青'");
            for (var answer = 0; answer < 2; answer++)
                Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = { { role_id = '10001' } } })");
            Assert.Equal(login, net.proto.m_sendPackID);
        }
    }

    /// <summary>The server would reserve another id for the account, under which its hero fights a trial.</summary>
    [Fact]
    public void An_answered_login_is_not_sent_again_when_the_connection_resumes()
    {
        Value("Session.start '阿青'");
        // The connection event is what sends the login here, so the count is 1 before any answer.
        Value("Events.send(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA)");
        Assert.Equal(1, net.proto.m_sendPackID);
        Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = {}, last_role = '10001' })");
        // The same event as before the answer; the count staying at 1 shows that the login is not
        // repeated.
        Value("Events.send(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA)");
        Assert.Equal(1, net.proto.m_sendPackID);
    }

    [Fact]
    public void A_late_answer_for_another_account_chooses_no_role()
    {
        foreach (var account in new[] { "阿青", "小乙" })
        {
            Value($"Session.start '{account}'");
            Value("Events.send(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA)");
        }
        // Two logins were sent, so two answers are owed in order. This first one belongs to the
        // earlier account and must leave the count at 2; the next one chooses the role and makes
        // it 3.
        Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = {}, last_role = '10001' })");
        Assert.Equal(2, net.proto.m_sendPackID);
        Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = { { role_id = '10002' } } })");
        Assert.Equal(3, net.proto.m_sendPackID);
    }

    [Fact]
    public void Another_server_owes_no_answers_for_earlier_accounts()
    {
        foreach (var account in new[] { "阿青", "小乙" })
        {
            // A new port for each account makes it another server, so the very first answer
            // already counts for the current account.
            ServerListManager.Instance.selectPort++;
            Value($"Session.start '{account}'");
            Value("Events.send(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA)");
        }
        var sent = net.proto.m_sendPackID;
        Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = { { role_id = '10002' } } })");
        Assert.Equal(sent + 1, net.proto.m_sendPackID);
    }

    [Fact]
    public void The_server_hears_of_a_logout_before_the_chosen_role_has_entered()
    {
        Value("Session.start '阿青'");
        Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = { { role_id = '10001' } } })");
        var sent = net.proto.m_sendPackID;
        Value("Events.send(CoreEvent.LOGIN_RESET_LOGIN)");
        Assert.Equal(sent + 1, net.proto.m_sendPackID);
    }
}
