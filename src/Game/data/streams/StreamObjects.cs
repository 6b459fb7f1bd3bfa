using System.Runtime.CompilerServices;

namespace GameData;

/// <summary>
/// The stream's objects by id, and links to those that may come later. Writers count ids up from 1; others are read, too, but
/// more slowly.
/// </summary>
/// <remarks>A thread uses the same lists for all its streams: new ones for each would take a fifth of an import's time.</remarks>
internal sealed class StreamObjects : IDisposable
{
    /// <summary>
    /// The size of an empty text, the smallest object. Ids that are counted up can't exceed the number of objects that fit into
    /// the stream.
    /// </summary>
    private const int LeastBytesAnObject = 6;

    /// <summary>About as many as large tables have: lists that grow leave their old memory behind.</summary>
    private const int BytesALink = 32;

    [ThreadStatic] private static StreamObjects? idle;

    private Dictionary<int, object> sparse = [];
    private object?[] dense = [];
    private int lastDense;

    public List<StreamLink> ArrayLinks { get; } = [];

    public List<StreamLink> ListLinks { get; } = [];

    public List<StreamLink> RecordLinks { get; } = [];

    public static StreamObjects For(int streamLength)
    {
        var objects = idle ?? new StreamObjects();
        idle = null;
        objects.lastDense = streamLength / LeastBytesAnObject;
        if (objects.dense.Length <= objects.lastDense) objects.dense = new object?[objects.lastDense + 1];
        objects.RecordLinks.EnsureCapacity(streamLength / BytesALink);
        return objects;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(int id, object value)
    {
        // No object refers to negative ids, which structures and enumerations have.
        if (id < 0) return;
        if (Find(id) is not null) throw new InvalidDataException($"Two objects have the id {id}.");
        if (id <= lastDense) dense[id] = value;
        else sparse[id] = value;
    }

    /// <summary>Null if the object has not been read yet.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public object? Find(int id) => (uint)id <= (uint)lastDense ? dense[id] : sparse.GetValueOrDefault(id);

    /// <summary>Forgets the objects and keeps the lists for the thread's next stream.</summary>
    public void Dispose()
    {
        Array.Clear(dense, 0, lastDense + 1);
        sparse = [];
        ArrayLinks.Clear();
        ListLinks.Clear();
        RecordLinks.Clear();
        idle = this;
    }
}

/// <summary>A place for an object that may come later in the stream.</summary>
internal readonly record struct StreamLink(object Target, int Place, int Id);
