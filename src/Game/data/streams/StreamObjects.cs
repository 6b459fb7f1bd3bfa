using System.Runtime.CompilerServices;

namespace GameData;

/// <summary>The stream's objects by id. Writers count ids up from 1; others are read, too, but more slowly.</summary>
internal sealed class StreamObjects(int streamLength)
{
    private const int BytesAnObject = 16;

    /// <summary>
    /// The size of an empty text, the smallest object. Ids that are counted up can't exceed the number of objects that fit into
    /// the stream.
    /// </summary>
    private const int LeastBytesAnObject = 6;

    private readonly Dictionary<int, object> sparse = [];
    private object?[] dense = new object?[streamLength / BytesAnObject + 64];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(int id, object value)
    {
        // No object refers to negative ids, which structures and enumerations have.
        if (id < 0) return;
        if ((uint)id >= (uint)dense.Length && id <= streamLength / LeastBytesAnObject)
            Array.Resize(ref dense, Math.Max(dense.Length * 2, id + 1));
        if ((uint)id < (uint)dense.Length)
        {
            if (dense[id] is not null) throw new InvalidDataException($"Two objects have the id {id}.");
            dense[id] = value;
        }
        else if (!sparse.TryAdd(id, value))
        {
            throw new InvalidDataException($"Two objects have the id {id}.");
        }
    }

    /// <summary>Null if the object has not been read yet.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public object? Find(int id) => (uint)id < (uint)dense.Length && dense[id] is { } found ? found : sparse.GetValueOrDefault(id);
}
