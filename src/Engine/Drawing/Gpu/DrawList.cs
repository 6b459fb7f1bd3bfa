using System.Numerics;

namespace Engine;

/// <summary>
/// A part of a drawable with its material. The drawable defines the numbers: a sub-mesh, a first bone, vertex or index, a count.
/// </summary>
/// <param name="Bits">Bits for the shader besides its keywords.</param>
/// <param name="Without">Keywords of the material that don't count here.</param>
internal readonly record struct DrawItem(
    Drawable Owner, Material? Material, int Part, int First, int Count, ulong Bits, ulong Without);

/// <summary>All parts that a camera will draw, in order. It is reused for every picture.</summary>
internal sealed class DrawList(Camera camera)
{
    /// <summary>The queue of a canvas's picture, which has no material of its own.</summary>
    private const int PictureQueue = 3000;

    private DrawItem[] items = new DrawItem[64];
    private ulong[] keys = new ulong[64];
    private int[] order = new int[64];
    private Vector3 eye, forward;
    private ViewVolume view;

    private Comparison<int> ByHierarchy => field ??= CompareInHierarchy;

    public Camera Camera => camera;

    public int Count { get; private set; }

    /// <summary>From the camera to the parts that are added next.</summary>
    public float Distance { get; set; }

    /// <summary>The camera's axes, for drawables that face the camera.</summary>
    public Vector3 Right { get; private set; }

    public Vector3 Up { get; private set; }

    public ref readonly DrawItem this[int index] => ref items[order[index]];

    /// <summary>The direction from the camera to a position, of any length.</summary>
    public Vector3 SightTo(Vector3 place) => camera.IsOrthographic ? forward : place - eye;

    /// <summary>Empties the list, without keeping references.</summary>
    public void Clear()
    {
        Array.Clear(items, 0, Count);
        Count = 0;
    }

    /// <summary>Whether the camera may see the box. If so, parts that are added next are sorted by its distance.</summary>
    public bool Shows(in Bounds bounds)
    {
        if (!view.Holds(in bounds)) return false;
        Distance = Vector3.Dot(bounds.Centre - eye, forward);
        return true;
    }

    public void Fill()
    {
        Clear();
        (eye, forward) = (camera.Object.Position, camera.Object.Forward);
        (Right, Up) = (camera.Object.Right, camera.Object.Up);
        view = new ViewVolume(camera.ViewProjection);
        var all = Drawable.Running;
        var next = 0;
        while (next < all.Count)
        {
            try
            {
                while (next < all.Count) Collect(all[next++]);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
        Sort();
    }

    private void Collect(Drawable drawable)
    {
        if (!drawable.IsFor(camera)) return;
        if (drawable.Picture is { } picture)
        {
            if (picture.IndexCount == 0) return;
            Distance = Vector3.Dot(drawable.Object.Position - eye, forward);
            Add(drawable, null, 0);
            return;
        }
        var bounds = drawable.WorldBounds;
        if (!Shows(in bounds)) return;
        drawable.MarkSeen();
        drawable.RaiseBeforeDrawing(camera);
        drawable.Collect(this);
    }

    public void Add(Drawable owner, Material? material, int part, int first = 0, int count = 0, ulong bits = 0,
        ulong without = 0)
    {
        if (Count == items.Length)
        {
            Array.Resize(ref items, Count * 2);
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref order, Count * 2);
        }
        items[Count] = new DrawItem(owner, material, part, first, count, bits, without);
        keys[Count] = KeyOf(owner, material, without);
        order[Count] = Count++;
    }

    public static bool IsTransparent(in DrawItem item) =>
        item.Material is null || item.Material.Queue >= Material.TransparentQueue;

    /// <summary>
    /// The smaller key is drawn first. It orders by sorting order and queue; then solid parts by shader, material and keywords,
    /// nearest first, and transparent ones farthest first.
    /// </summary>
    private ulong KeyOf(Drawable owner, Material? material, ulong without)
    {
        var queue = material?.Queue ?? PictureQueue;
        var key = (ulong)(ushort)(Math.Clamp(owner.SortingOrder, short.MinValue, short.MaxValue) - short.MinValue) << 48
            | (ulong)Math.Clamp(queue, 0, 0x1FFF) << 35;
        var far = BitConverter.SingleToUInt32Bits(Math.Max(Distance, 0));
        // Of a material's parts, those that look for shadows come last: the shadow map is still being drawn at first.
        if (material is not null && queue < Material.TransparentQueue)
            return key | (ulong)(material.Shader.Id & 0xFF) << 27 | (ulong)(material.Id & 0xFFF) << 15
                | (without == 0 ? 1UL << 14 : 0) | far >> 18;
        // Without perspective, the hierarchy decides instead of the distance.
        return camera.IsOrthographic ? key : key | ~far;
    }

    private void Sort()
    {
        keys.AsSpan(0, Count).Sort(order.AsSpan(0, Count));
        for (var (first, end) = (0, 1); first < Count; first = end++)
        {
            while (end < Count && keys[end] == keys[first]) end++;
            var equal = order.AsSpan(first, end - first);
            if (equal.Length == 1) continue;
            // Solid objects hide each other by depth, so any constant order is sufficient, and sorting by hierarchy takes much
            // longer.
            if (IsTransparent(in items[equal[0]])) equal.Sort(ByHierarchy);
            else equal.Sort();
        }
    }

    private int CompareInHierarchy(int a, int b)
    {
        var (one, other) = (items[a].Owner.Object, items[b].Owner.Object);
        return one.ComesAfter(other) ? 1 : other.ComesAfter(one) ? -1 : a.CompareTo(b);
    }
}
