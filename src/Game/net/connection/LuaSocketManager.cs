namespace LuaSocket;

/// <summary>The scripts' way to the server: they build and read whole payloads themselves.</summary>
[ForScripts]
public sealed class LuaSocketManager : Singleton<LuaSocketManager>
{
    /// <summary>Sends a payload: type, message id and body. Whatever its id, it is counted and repeated.</summary>
    public void Send(byte[] payload) => NetAppLayer.Instance.Send(payload, null, ifSync: true);

    /// <summary>Hands the scripts a message: its id and body.</summary>
    public void ReceiveForLua(byte[] message) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_PROTO_TO_LUA, message);
}
