using System.Runtime.CompilerServices;

namespace GameData;

/// <summary>The objects of a stream by id. Writers count ids up from 1; others cost more but are read as well.</summary>
internal sealed class StreamObjects(int streamLength)
{
    private const int BytesAnObject = 16;

    /// <summary>An empty text takes so many; no id that counts up goes beyond what fits.</summary>
    private const int LeastBytesAnObject = 6;

    private readonly Dictionary<int, object> sparse = [];
    private object?[] dense = new object?[streamLength / BytesAnObject + 64];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(int id, object value)
    {
        // Nothing refers to objects with negative ids: structures and enumerations.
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

    /// <summary>Null while it has not come yet.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public object? Find(int id) => (uint)id < (uint)dense.Length && dense[id] is { } found ? found : sparse.GetValueOrDefault(id);
}
