/*
 * Lets a Lua script log in to the sample server and enter the town over a real connection. Events
 * from the game reach the script's `onEvent`, which answers them by calling the managers and
 * sending raw messages. The test waits for the last expected message, then compares the order of
 * messages, the server's journal and the logs.
 */
using System.Text;
using Engine.Generated;
using Game.Tests.Net;
using SampleServer;

namespace Game.Tests;

/// <summary>A script does everything from choosing the server to entering the town.</summary>
public sealed class ScriptedLoginTests : ConnectionTest
{
    /// <summary>
    /// The loader finds no files, so scripts have just the bindings and the code passed to `Run`.
    /// </summary>
    private readonly LuaState scripts = new(static _ => null);

    public ScriptedLoginTests()
    {
        scripts.Use(EngineScripts.All);
        scripts.Use(GameScripts.All);
        // The function is looked up by name at each event, so the script may define `onEvent`
        // later.
        Script = (name, value) => scripts.TryCall("onEvent", [name, value], out _);
    }

    public override void Dispose()
    {
        // The base goes first, because events that it still raises would call into the script
        // state.
        base.Dispose();
        scripts.Dispose();
    }

    [Fact]
    public void A_script_logs_in_and_enters_the_town()
    {
        ChooseServer(0);
        // The string is interpolated to insert the port, so a Lua table in it would need escaped
        // braces. The script logs in on connecting, notes the number at the head of each message
        // and sends its choice when 202 arrives.
        Run($"""
            messages = ''
            function onEvent(event, message)
              if event == CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA then LoginManager.Instance:LoginServer('阿青', 3) end
              if event ~= CoreEvent.C2L_PROTO_TO_LUA then return end
              local id = ByteBuffer(message):ReadShort()
              messages = messages .. id .. ' '
              if id ~= 202 then return end
              local choice = ByteBuffer()
              choice:WriteByte(4)
              choice:WriteShort(217)
              choice:WriteLong('10001')
              LuaSocketManager.Instance:Send(choice:ToBytes())
            end
            ServerListManager.Instance.selectIp = '127.0.0.1'
            ServerListManager.Instance.selectPort = {Server.Port}
            LoginManager.Instance:EnterGame()
            """);
        Until(() => ScriptMessages().Contains(402));
        // Further messages may follow 402, so only the beginning is compared.
        Assert.StartsWith("202 217 205 402", (string)Run("return messages")[0]!);
        Assert.Equal(true, Run("return LoginManager.Instance.isConnectSuccess")[0]);
        var login = (m_client_login_tos)MessageCodec.Decode(typeof(m_client_login_tos), Server.Journal[0].Body);
        Assert.Equal(("阿青", 3), (login.account, login.server_id));

        Run("LoginManager.Instance:Disconnect()");
        Assert.False(IsOnline);
        Assert.Empty(Server.Faults);
        Assert.Empty(LoggedErrors);
    }

    private object?[] Run(string code) => scripts.Run(Encoding.UTF8.GetBytes(code), "test");
}
