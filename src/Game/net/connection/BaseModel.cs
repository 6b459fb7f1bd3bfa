/// <summary>
/// A part of the game that exchanges messages with the server: it registers its handlers once and sends through `NetAppLayer`.
/// </summary>
public abstract class BaseModel<T> : SingletonComponent<T> where T : BaseModel<T>
{
    protected override void OnStart() => InitTocHandle();

    /// <summary>Registers the model's handlers with <see cref="AddTocHandle"/>.</summary>
    protected abstract void InitTocHandle();

    protected static void AddTocHandle<TMessage>(Action<TMessage> handle) where TMessage : BaseToSC =>
        NetAppLayer.Instance.AddTocHandle(typeof(TMessage), message => handle((TMessage)message));

    public void SendTos(BaseToSC message) => NetAppLayer.Instance.SendTos(message);
}
