namespace LuaSocket;

/// <summary>Lets scripts exchange messages with the server. They build and read whole payloads themselves.</summary>
[ForScripts]
public sealed class LuaSocketManager : Singleton<LuaSocketManager>
{
    /// <summary>Sends a payload: type, message id and body. It is always counted, and repeated after a lost connection.</summary>
    public void Send(byte[] payload) => NetAppLayer.Instance.Send(payload, null, ifSync: true);

    /// <summary>Passes a message to the scripts: its id and body.</summary>
    public void ReceiveForLua(byte[] message) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_PROTO_TO_LUA, message);
}
