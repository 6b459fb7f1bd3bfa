using System.Buffers;

namespace GameBase.UtilsExt;

/// <summary>
/// Enumerates lists that may change meanwhile: every item that was in the list at the start comes once, in order. The caller must
/// check whether an item has been removed since.
/// </summary>
public static class Walk
{
    public static Snapshot<T> Over<T>(ICollection<T> items) => new(items);

    /// <summary>Only for use in a "foreach", since its buffer is returned at the end.</summary>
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
