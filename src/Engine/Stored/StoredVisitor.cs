namespace Engine;

/// <summary>
/// Visits the stored fields of a component or record, and either reads or sets them. Copying visits the original, then the copy;
/// reading a template visits the new object.
/// </summary>
public abstract class StoredVisitor
{
    public delegate void ItemVisit<T>(StoredVisitor fields, ref T? item);

    /// <summary>Whether the visitor sets the fields; properties are only written back in that case.</summary>
    public abstract bool Sets { get; }

    /// <summary>Numbers, booleans, enumerations, vectors, colours.</summary>
    public abstract void Value<T>(string name, ref T value) where T : unmanaged;

    public abstract void Text(string name, ref string? text);

    /// <summary>A reference to an object, a component or an asset.</summary>
    public abstract void Link<T>(string name, ref T? target) where T : Destroyable;

    /// <summary>A plain record that belongs to its holder.</summary>
    public void Record<T>(string name, ref T? record) where T : class, IStored, new()
    {
        var count = EnterItems(name, record is null ? 0 : 1, isList: false);
        if (count < 0) return;
        if (Sets) record = count == 0 ? null : new T();
        if (count > 0)
        {
            EnterItem(0);
            record!.VisitStored(this);
            LeaveItem();
        }
        LeaveItems();
    }

    /// <summary>An array of plain values, stored as a block.</summary>
    public abstract void Block<T>(string name, ref T[]? values) where T : unmanaged;

    public void List<T>(string name, ref List<T>? list, ItemVisit<T> visit)
    {
        var count = EnterItems(name, list?.Count ?? 0, isList: true);
        if (count < 0) return;
        if (Sets) list = new List<T>(count);
        for (var i = 0; i < count; i++)
        {
            EnterItem(i);
            var item = Sets ? default : list![i];
            visit(this, ref item);
            if (Sets) list!.Add(item!);
            LeaveItem();
        }
        LeaveItems();
    }

    public void Array<T>(string name, ref T[]? array, ItemVisit<T> visit)
    {
        var count = EnterItems(name, array?.Length ?? 0, isList: true);
        if (count < 0) return;
        if (Sets) array = new T[count];
        for (var i = 0; i < count; i++)
        {
            EnterItem(i);
            visit(this, ref array![i]!);
            LeaveItem();
        }
        LeaveItems();
    }

    /// <summary>Starts a record or list. Returns the number of items that follow, or -1 to leave the field unchanged.</summary>
    protected abstract int EnterItems(string name, int count, bool isList);

    protected abstract void LeaveItems();

    /// <summary>For visitors that pass everything on to another one.</summary>
    internal int EnterItemsOf(string name, int count, bool isList) => EnterItems(name, count, isList);

    internal void LeaveItemsOf() => LeaveItems();

    protected virtual void EnterItem(int index) { }

    protected virtual void LeaveItem() { }
}
