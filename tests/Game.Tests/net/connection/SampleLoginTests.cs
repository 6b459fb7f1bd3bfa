namespace Game.Tests.Net;

/// <summary>The login in the scripts of the sample game.</summary>
public sealed class SampleLoginTests : ScriptHostTest
{
    [Fact]
    public void Only_the_first_answer_to_a_login_chooses_the_role()
    {
        var net = new SceneObject("ClientSocket").Add<NetAppLayer>();
        new SceneObject("Root").Add<LoginControl>();
        Start("Session, Events = require 'login.Session', require 'base.Events'", SampleScripts);
        Value("rawset(require 'base.Settings', 'apply', function() end)");
        for (var login = 1; login <= 2; login++)
        {
            Value("Session.start '阿青'");
            for (var answer = 0; answer < 2; answer++)
                Value("Events.send('m_client_login_toc', { succ = true, time = 0, roles = { { role_id = '10001' } } })");
            Assert.Equal(login, net.proto.m_sendPackID);
        }
    }
}
