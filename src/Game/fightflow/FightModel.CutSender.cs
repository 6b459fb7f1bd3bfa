public sealed partial class FightModel
{
    /// <summary>Sends at most one message of a type within a time span, and always the newest.</summary>
    public sealed class CutSender(Action<BaseToSC> sender)
    {
        private readonly Dictionary<Type, Entry> Datas = [];

        /// <summary>Sets the seconds between two messages of the type; only types set here can be sent.</summary>
        public void SetExpireTime<T>(float time) where T : BaseToSC
        {
            if (!Datas.TryGetValue(typeof(T), out var entry)) Datas[typeof(T)] = entry = new Entry();
            entry.ExpireTime = time;
        }

        public T? GetProto<T>() where T : BaseToSC => Datas.GetValueOrDefault(typeof(T))?.ProtoData as T;

        public void Send<T>(T proto) where T : BaseToSC
        {
            if (!Datas.TryGetValue(typeof(T), out var entry)) throw new InvalidOperationException(typeof(T).Name);
            entry.SetProto(proto);
        }

        public void Update()
        {
            foreach (var entry in Datas.Values) entry.Send(sender);
        }

        /// <summary>Drops messages that were not sent yet.</summary>
        public void MakeDirty()
        {
            foreach (var entry in Datas.Values) entry.SetDirty();
        }

        private sealed class Entry
        {
            private float LastTime;
            private bool IsSended = true;

            public float ExpireTime { get; set; }

            public BaseToSC? ProtoData { get; private set; }

            public void SetProto(BaseToSC proto) => (ProtoData, IsSended) = (proto, false);

            public void SetDirty() => (LastTime, IsSended) = (0, true);

            public void Send(Action<BaseToSC> sender)
            {
                var now = CTimerManager.Instance.time;
                if (IsSended || now < LastTime) return;
                (IsSended, LastTime) = (true, now + ExpireTime);
                sender(ProtoData!);
            }
        }
    }
}
