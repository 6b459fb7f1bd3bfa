using System.Buffers;

namespace GameBase.UtilsExt;

/// <summary>
/// Walks lists that the calls inside may change: every item that was there at the start comes once, in its order. The
/// caller checks whether an item has left the list meanwhile.
/// </summary>
public static class Walk
{
    public static Snapshot<T> Over<T>(ICollection<T> items) => new(items);

    /// <summary>Use it in a "foreach" alone: its buffer is lent for that long.</summary>
    public ref struct Snapshot<T>
    {
        private readonly T[] buffer;
        private readonly int count;
        private int at = -1;

        internal Snapshot(ICollection<T> items)
        {
            count = items.Count;
            buffer = ArrayPool<T>.Shared.Rent(count);
            items.CopyTo(buffer, 0);
        }

        public readonly T Current => buffer[at];

        public readonly Snapshot<T> GetEnumerator() => this;

        public bool MoveNext() => ++at < count;

        public readonly void Dispose() => ArrayPool<T>.Shared.Return(buffer, clearArray: true);
    }
}
